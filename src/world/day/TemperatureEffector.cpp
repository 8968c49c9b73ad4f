#include "world/day/TemperatureEffector.h"

#include "engine/data/describe.h"
#include "engine/physics/Collider.h"
#include "engine/time/Time.h"
#include "player/characterModules.h"

namespace world {

using namespace engine;

REGISTER_COMPONENT(TemperatureEffector)

float TemperatureEffector::Radius() const { return Need<SphereCollider>().Radius(); }
void TemperatureEffector::SetRadius(float metres) { Need<SphereCollider>().SetRadius(metres); }

void TemperatureEffector::WhenTriggerStayed(Collider& collider) {
    const auto* character = collider.GetComponent<player::Character>();
    auto* body = character ? character->GetModule<player::ITemperatureManager>() : nullptr;
    if (!body) return;
    const float distance = glm::distance(GetTransform().Position(), collider.GetTransform().Position());
    const float nearness = Clamp01(1 - distance / Radius());
    body->SetTemperature(body->Temperature() + Time::delta * TemperatureStrength * nearness);
}

}  // namespace world
