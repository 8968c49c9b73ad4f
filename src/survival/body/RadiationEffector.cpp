/*
 * Lets places add radiation to the bodies inside them or take it away. The effector finds the
 * RadiationManager through the collider's character and changes it for as long as the collider
 * stays; the manager itself depletes its value each frame while its owner lives.
 */
#include "survival/body/RadiationEffector.h"

#include "engine/data/describe.h"
#include "engine/time/Time.h"
#include "survival/items/Inventory.h"
#include "ui/MessageDisplayerUI.h"

namespace survival {

using namespace engine;

REGISTER_COMPONENT(RadiationManager)
REGISTER_COMPONENT(RadiationEffector)

void RadiationManager::EachFrame() {
    if (m_HealthManager && m_HealthManager->IsAlive()) DepleteStat();
}

RadiationManager* RadiationEffector::BodyOf(const Collider& collider) const {
    const auto* character = collider.GetComponentInParent<player::Character>();
    auto* pockets = character ? character->GetModule<Inventory>() : nullptr;
    // One matching item in an equipment container is enough; carried elsewhere it doesn't protect.
    const bool isProtected = pockets && pockets->GetItemCount(m_ProtectedBy, ItemContainerFlags::Equipment) > 0;
    return character && !isProtected ? character->GetModule<RadiationManager>() : nullptr;
}

void RadiationEffector::WhenTriggerEntered(Collider& collider) {
    if (!m_Warning.IsEmpty() && BodyOf(collider))
        ui::MessageDisplayerUI::ShowMessage_Center(m_Warning.Get(), true, ui::MessageDisplayerColorType::Red, true);
}

void RadiationEffector::WhenTriggerStayed(Collider& collider) {
    const float radius = m_RadiationRadius * RadiusMod;
    Need<SphereCollider>().SetRadius(radius);
    RadiationManager* body = BodyOf(collider);
    if (!body) return;
    const float distance = glm::distance(GetTransform().Position(), collider.GetTransform().Position());
    // At a quarter of the radius the share is 0.75. A collider can touch the trigger while its own
    // position lies beyond the rim, and the lower bound keeps that from reversing the effect.
    const float amount = Time::step * std::max(1 - distance / radius, 0.0f) * RadiationMod * m_RadiationStrength;
    body->SetRadiation(body->Radiation() + (m_StatChangeType == IncreaseStat ? amount : -amount));
}

}  // namespace survival
