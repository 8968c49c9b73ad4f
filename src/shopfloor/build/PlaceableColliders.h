#pragma once

#include "engine/object/object.h"

namespace shopfloor {

/// A trigger on furniture that must touch something for the place to be good: a wall behind a picture, the table under
/// a lamp.
class PlaceableColliders : public engine::Component {
public:
    bool HasTrigger() const { return triggerCount > 0; }
    void ResetCollider() { triggerCount = 0; }

protected:
    void WhenTriggerEntered(engine::Collider& other) override;
    void WhenTriggerLeft(engine::Collider& other) override;

private:
    int triggerCount = 0;  // colliders of others that are inside

    BOOST_DESCRIBE_CLASS(PlaceableColliders, (engine::Component), (), (), ())
};

}  // namespace shopfloor
