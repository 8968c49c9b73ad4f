#pragma once

#include "race/table/RaceTableController.h"

namespace race {

struct RaceTablePick {
    engine::Ref<RaceTableController> table;  // none: no table has a place
    engine::Ref<engine::Transform> walkPoint;
    engine::Ref<RaceTableChair> chair;  // none: to stand and watch
};

/// Rather a table that others are on the way to.
RaceTablePick GetEmptyRaceTable(const engine::Transform& customerTransform);
RaceTablePick GetEmptyRaceTable(const engine::Transform& customerTransform, RaceTableController& table);
/// Where to stand at this one; without a table when no place can be reached.
RaceTablePick GetPlaceToWatch(const engine::Transform& customerTransform, RaceTableController& table);

}  // namespace race
