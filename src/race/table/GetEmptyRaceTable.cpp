#include "race/table/GetEmptyRaceTable.h"

#include "engine/base/log.h"
#include "engine/navigation/navigation.h"
#include "engine/time/Random.h"
#include "shopfloor/registry/LinnetController.h"

namespace race {

using namespace engine;

RaceTablePick GetEmptyRaceTable(const Transform& customerTransform) {
    auto& tables = shopfloor::LinnetController::Instance()->raceTablesList;
    std::erase_if(tables, [](const auto& table) { return !table; });
    Random::Shuffle(tables);
    std::stable_sort(tables.begin(), tables.end(),
                     [](const auto& a, const auto& b) { return a->ComingCustomerCount() > b->ComingCustomerCount(); });
    for (const auto& table : tables)
        if (const RaceTablePick pick = GetEmptyRaceTable(customerTransform, *table); pick.table) return pick;
    return {};
}

RaceTablePick GetEmptyRaceTable(const Transform& customerTransform, RaceTableController& table) {
    const int coming = table.ComingCustomerCount();
    if (coming > 2 || (coming == 2 && Random::Float() <= 0.75f)) return {};
    const auto reachable = [&](const Ref<Transform>& point) {
        if (!point) LogError("item take point null ", table.Object().Path());
        return point && Navigation::CanReach(customerTransform.Position(), point->Position());
    };
    if (RaceTableChair* chair = table.chairsHolder.GetEmptyChair(true)) {
        const auto found = std::ranges::find_if(chair->walkPoins, reachable);
        if (found != chair->walkPoins.end()) return {&table, *found, chair};
    }
    auto& places = table.tableWalkPoints.itemTakePoints;
    Random::Shuffle(places);
    const auto found = std::ranges::find_if(places, reachable);
    if (found == places.end()) return {};
    return {&table, *found, nullptr};
}

}  // namespace race
