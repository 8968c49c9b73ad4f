#include "race/table/GetEmptyRaceTable.h"

#include "engine/base/log.h"
#include "engine/navigation/navigation.h"
#include "engine/time/Random.h"
#include "shopfloor/registry/LinnetController.h"

namespace race {

using namespace engine;

namespace {

/// The first of them to which a path leads; null when there is none.
Transform* FirstReachable(const std::vector<Ref<Transform>>& points, const Transform& from,
                          const RaceTableController& table) {
    for (const Ref<Transform>& point : points) {
        if (!point) LogError("item take point null ", table.Object().Path());
        else if (Navigation::CanReach(from.Position(), point->Position())) return point.Get();
    }
    return nullptr;
}

}  // namespace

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

RaceTablePick GetPlaceToWatch(const Transform& customerTransform, RaceTableController& table) {
    auto& places = table.tableWalkPoints.itemTakePoints;
    Random::Shuffle(places);
    Transform* place = FirstReachable(places, customerTransform, table);
    return place ? RaceTablePick{&table, place, nullptr} : RaceTablePick{};
}

RaceTablePick GetEmptyRaceTable(const Transform& customerTransform, RaceTableController& table) {
    const int coming = table.ComingCustomerCount();
    if (coming > 2 || (coming == 2 && Random::Float() <= 0.75f)) return {};
    RaceTableChair* chair = table.chairsHolder.GetEmptyChair(true);
    if (!chair) return GetPlaceToWatch(customerTransform, table);
    Transform* way = FirstReachable(chair->walkPoins, customerTransform, table);
    return way ? RaceTablePick{&table, way, chair} : RaceTablePick{};  // behind furniture: no race to watch, either
}

}  // namespace race
