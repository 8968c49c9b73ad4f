#include "services/ads/MarketAdUnlockSave.h"

#include "core/record/PlayerDatabase.h"
#include "engine/data/describe.h"

#include <algorithm>

namespace services {

REGISTER_COMPONENT(MarketAdUnlockSave)

bool MarketAdUnlockSave::HasSaveData(int itemSpecialId) const {
    return std::any_of(adsUnlockData.begin(), adsUnlockData.end(),
                       [&](const MarketAdUnlockData& one) { return one.itemSpecialId == itemSpecialId; });
}

void MarketAdUnlockSave::UnlockNewItem(int itemSpecialId) {
    if (!HasSaveData(itemSpecialId)) adsUnlockData.push_back({itemSpecialId});
}

bool MarketAdUnlockSave::IsUnlocked(int itemSpecialId, int unlockLevel) {
    return core::PlayerDatabase::Instance()->level >= unlockLevel ||
           (Instance() && Instance()->HasSaveData(itemSpecialId));
}

}  // namespace services
