#include "survival/body/RadiationEffector.h"

#include "engine/data/describe.h"
#include "engine/time/Time.h"

namespace survival {

using namespace engine;

REGISTER_COMPONENT(RadiationManager)
REGISTER_COMPONENT(RadiationEffector)

void RadiationManager::EachFrame() {
    if (m_HealthManager && m_HealthManager->IsAlive()) DepleteStat();
}

void RadiationEffector::WhenTriggerStayed(Collider& collider) {
    const float radius = m_RadiationRadius * RadiusMod;
    Need<SphereCollider>().SetRadius(radius);
    const auto* character = collider.GetComponentInParent<player::Character>();
    auto* body = character ? character->GetModule<RadiationManager>() : nullptr;
    if (!body) return;
    const float distance = glm::distance(GetTransform().Position(), collider.GetTransform().Position());
    const float amount = Time::step * std::max(1 - distance / radius, 0.0f) * RadiationMod * m_RadiationStrength;
    body->SetRadiation(body->Radiation() + (m_StatChangeType == IncreaseStat ? amount : -amount));
}

}  // namespace survival
