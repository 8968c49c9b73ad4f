#pragma once

#include "engine/object/Component.h"

namespace world {

/// Warms whoever is near, as a campfire does; the nearer, the more. Beside a SphereCollider that is a trigger.
class TemperatureEffector : public engine::Component {
public:
    float TemperatureStrength = 0.1f;  // what it adds in a second at its middle; 1 is all the warmth there is

    float Radius() const;
    void SetRadius(float metres);

protected:
    void WhenTriggerStayed(engine::Collider& collider) override;

private:
    BOOST_DESCRIBE_CLASS(TemperatureEffector, (engine::Component), (TemperatureStrength, SetRadius), (), ())
};

}  // namespace world
