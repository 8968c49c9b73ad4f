#pragma once

#include "engine/object/Component.h"

namespace shopfloor {

/// Furniture that the player can put anywhere in the shop.
class Placeable : public engine::Component {
public:
    bool buildingMoveActive = false;  // the player is looking for a new place for it

    // An override calls these first.
    virtual void StartMove(bool /*resetLastPosition*/) { buildingMoveActive = true; }
    virtual void PlaceOperation() { buildingMoveActive = false; }

private:
    BOOST_DESCRIBE_CLASS(Placeable, (engine::Component), (), (), ())
};

}  // namespace shopfloor
