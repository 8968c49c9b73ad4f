#pragma once

#include "core/Singletons.h"
#include "core/record/PlayerDatabase.h"
#include "core/saves/ISaveableComponent.h"

#include <memory>

namespace core {

/// Owns the player record: makes one for a new game, saves it, and puts the loaded one in its place. Its operations are
/// the developer's commands for it.
class ScriptableSaver : public pinnacrest::Singleton<ScriptableSaver>,
                        public ISaveableComponent,
                        public ISaveableManager {
public:
    std::unique_ptr<PlayerDatabase> playerDatabase;

    SaveList SaveMembers() override;
    void LoadMembers(const SaveList& members) override;
    bool IsVital() const override { return true; }

    /// The clock says it each morning, before all others hear of the new day.
    void OnNextDayStarted(int totalDays);

    void AddMoney(double dollars);
    void AddFerrowMoney(double value);
    void AddSkillPoint(int value);
    void SetLevel(int level);
    /// Lets the prices of all products with a chart drift one step.
    void UpdateMarketPrices();
    void SetMaxLevelMoneyAndUnlockEverything();
    static inline engine::Event<> OnUnlockEverything;

protected:
    void WhenCreated() override;

private:
    engine::Money startMoney;  // of a new game

    BOOST_DESCRIBE_CLASS(ScriptableSaver, (engine::Component),
                         (AddMoney, AddFerrowMoney, AddSkillPoint, SetLevel, UpdateMarketPrices,
                          SetMaxLevelMoneyAndUnlockEverything),
                         (), (startMoney))
};

}  // namespace core
