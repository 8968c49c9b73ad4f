#pragma once

#include "core/saves/ISaveableComponent.h"
#include "core/record/PlayerDatabase.h"
#include "core/Singletons.h"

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

    void AddMoney(double dollars);
    void AddFerrowMoney(double value);
    void AddSkillPoint(int value);
    void SetLevel(int level);
    /// Lets the prices of all products with a chart drift one step.
    void UpdateMarketPrices();
    void SetMaxLevelMoneyAndUnlockEverything();

protected:
    void WhenCreated() override;
    void WhenEnabled() override;
    void WhenDisabled() override;

private:
    void OnNextDayStarted();

    engine::Money startMoney;  // of a new game

    BOOST_DESCRIBE_CLASS(ScriptableSaver, (engine::Component),
                         (AddMoney, AddFerrowMoney, AddSkillPoint, SetLevel, UpdateMarketPrices,
                          SetMaxLevelMoneyAndUnlockEverything),
                         (), (startMoney))
};

}  // namespace core
