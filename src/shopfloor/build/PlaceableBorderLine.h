#pragma once

#include "engine/physics/Collider.h"

namespace shopfloor {

/// Which neighbours a piece of furniture lines up with.
enum class SnapType { None, Normal, Shelf, Shelf_2x };
BOOST_DESCRIBE_ENUM(SnapType, None, Normal, Shelf, Shelf_2x)

/// The outline of a piece of furniture on the floor: what must be free, and where neighbours join. It is seen, and its
/// triggers are on, while any furniture is being moved.
class PlaceableBorderLine : public engine::Component {
public:
    bool isStorageModel = false;  // racks join racks only
    SnapType snapType = SnapType::Normal;
    engine::Ref<engine::BoxCollider> boxCollider;
    engine::Ref<engine::Transform> snapModel;  // its middle and its axes

private:
    BOOST_DESCRIBE_CLASS(PlaceableBorderLine, (engine::Component), (isStorageModel, snapType, boxCollider, snapModel),
                         (), ())
};

}  // namespace shopfloor
