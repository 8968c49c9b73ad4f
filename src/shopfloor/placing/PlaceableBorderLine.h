#pragma once

#include "engine/physics/Collider.h"

namespace shopfloor {

/// Which furniture lines up with which: racks with racks, other furniture with other furniture. None: with nothing.
enum class SnapType { None, Furniture, Rack };
BOOST_DESCRIBE_ENUM(SnapType, None, Furniture, Rack)

/// The room that a piece of furniture, or the swing of a door, takes up. It is there only while furniture is moved:
/// nothing else can be put into it, neighbours line up at its sides, and the floor shows where it is. It sits beside a
/// BoxCollider that is a trigger and switched off; on furniture that one takes the size of the whole piece.
class PlaceableBorderLine : public engine::Component {
public:
    SnapType snapType = SnapType::Furniture;
    engine::BoxCollider& Box() const { return *boxCollider; }

protected:
    void WhenCreated() override;

private:
    void ShowOnFloor();

    engine::Ref<engine::BoxCollider> boxCollider;
    engine::Ref<engine::SceneObject> floorMark;  // a flat square, 1 m wide

    BOOST_DESCRIBE_CLASS(PlaceableBorderLine, (engine::Component), (snapType), (), (floorMark))
};

}  // namespace shopfloor
