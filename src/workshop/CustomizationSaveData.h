#pragma once

#include "core/Singletons.h"
#include "core/saves/ISaveableComponent.h"

namespace core {
struct SlotData;
}

namespace workshop {

/// Keeps which designs of their own the player has bought.
class CustomizationSaveData : public core::pinnacrest::Singleton<CustomizationSaveData>,
                              public core::ISaveableComponent {
public:
    bool IsUnlocked(const core::SlotData& slot) const;
    /// For its price, once. False, and nothing changes, while the player's level or money isn't enough.
    bool TryUnlock(const core::SlotData& slot);

    SaveList SaveMembers() override { return {unlockedSlots}; }
    void LoadMembers(const SaveList& members) override { members.Read(unlockedSlots); }

private:
    std::vector<std::string> unlockedSlots;  // by their names

    BOOST_DESCRIBE_CLASS(CustomizationSaveData, (engine::Component), (), (), ())
};

}  // namespace workshop
