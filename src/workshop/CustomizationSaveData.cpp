#include "workshop/CustomizationSaveData.h"

#include "core/catalogue/BasePaintSlotScriptableObject.h"
#include "core/record/PlayerDatabase.h"
#include "engine/data/describe.h"

#include <algorithm>

namespace workshop {

REGISTER_COMPONENT(CustomizationSaveData)

bool CustomizationSaveData::IsUnlocked(const core::SlotData& slot) const {
    return std::find(unlockedSlots.begin(), unlockedSlots.end(), slot.name) != unlockedSlots.end();
}

bool CustomizationSaveData::TryUnlock(const core::SlotData& slot) {
    auto* player = core::PlayerDatabase::Instance();
    if (IsUnlocked(slot) || player->level < slot.unlockLevel) return false;
    if (!player->TryBuy(engine::Money(slot.unlockPrice), true)) return false;
    unlockedSlots.push_back(slot.name);
    return true;
}

}  // namespace workshop
