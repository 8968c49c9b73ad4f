#pragma once

#include "core/Singletons.h"
#include "core/saves/ISaveableComponent.h"

namespace services {

struct MarketAdUnlockData {
    int itemSpecialId = 0;
    BOOST_DESCRIBE_CLASS(MarketAdUnlockData, (), (itemSpecialId), (), ())
};

/// Products and furniture that a video has opened before their level came. They stay open.
class MarketAdUnlockSave : public core::pinnacrest::Singleton<MarketAdUnlockSave>,
                           public core::ISaveableComponent,
                           public core::ISaveableManager {
public:
    void UnlockNewItem(int itemSpecialId);
    bool HasSaveData(int itemSpecialId) const;

    /// Whether the player may order what needs this level.
    static bool IsUnlocked(int itemSpecialId, int unlockLevel);

    SaveList SaveMembers() override { return {adsUnlockData}; }
    void LoadMembers(const SaveList& members) override { members.Read(adsUnlockData); }

private:
    std::vector<MarketAdUnlockData> adsUnlockData;

    BOOST_DESCRIBE_CLASS(MarketAdUnlockSave, (engine::Component), (), (), ())
};

}  // namespace services
