#pragma once

#include "engine/physics/Collider.h"

namespace shopfloor {

/// A probe on furniture that must touch something solid for the place to be good, such as the wall behind a board. It
/// sits beside a BoxCollider that is switched off and only gives its size.
class PlaceableColliders : public engine::Component {
public:
    bool HasTrigger() const;

private:
    BOOST_DESCRIBE_CLASS(PlaceableColliders, (engine::Component), (), (), ())
};

}  // namespace shopfloor
