#include "office/building/CoinMarket.h"

#include "engine/data/describe.h"
#include "world/day/WorldManager.h"

namespace office {

using namespace engine;

REGISTER_COMPONENT(CoinMarket)

Phrase CoinMarket::GetDaysName(int dayID) {
    return dayID < 0 || dayID > 6 ? Phrase() : Phrase::Entry("DaysTable/Day" + std::to_string(dayID));
}

void CoinMarket::WhenEnabled() {
    int day = world::WorldManager::GetDaysID() + 7;
    for (const Ref<Label>& name : dayNames) name->SetText(GetDaysName(--day % 7));
}

}  // namespace office
