#pragma once

#include "engine/object/object.h"

namespace shopfloor {

class Placeable;

/// Where people stand to take something from furniture or to fill it.
struct ItemTakePointData {
    engine::Ref<Placeable> placeable;
    bool afterBuildSnapPointsToGround = true;  // put them on the floor whenever the furniture is put down
    std::vector<engine::Ref<engine::Transform>> itemTakePoints;

    /// Follows the furniture from now on.
    void Init(engine::Component& owner, Placeable& furniture);
    void SnapTakePointsToGround();

    BOOST_DESCRIBE_CLASS(ItemTakePointData, (), (afterBuildSnapPointsToGround, itemTakePoints), (), ())
};

}  // namespace shopfloor
