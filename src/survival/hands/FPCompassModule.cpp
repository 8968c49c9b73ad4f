#include "survival/hands/FPCompassModule.h"

#include "engine/data/describe.h"
#include "engine/time/Smooth.h"
#include "engine/time/Time.h"

#include <cmath>

namespace survival {

using namespace engine;

REGISTER_COMPONENT(FPCompassModule)
REGISTER_COMPONENT(WieldableDurabilityDepleter)

void FPCompassModule::LateFrame() {
    const auto* holder = m_Wieldable->Character();
    if (!holder || m_Wieldable->IsWornOut()) return;
    const float north = -holder->GetTransform().EulerAngles().y;
    m_Angle += std::remainder(north - m_Angle, 360.0f) * Share(m_RotationSpeed);
    m_CompassRose->SetLocalRotation(AngleAxis(m_Angle, m_CompassRoseRotationAxis));
}

void WieldableDurabilityDepleter::WhenCreated() {
    m_Wieldable = GetComponent<Wieldable>();
    m_Wieldable->onEquippingStarted.Add(this, [this] { SetDepleting(true); });
    m_Wieldable->onHolsteringStarted.Add(this, [this](float) { SetDepleting(false); });
}

void WieldableDurabilityDepleter::EachFrame() {
    const ItemProperty* durability = m_Wieldable->ItemDurability();
    if (!durability) return;
    if (m_DurabilityDepleted && !m_Wieldable->IsWornOut()) {
        m_DurabilityDepleted = false;
        m_OnDurabilityRestored.Raise();
    }
    if (!m_DepleteDurability || (sinceLast += Time::delta) < 1) return;
    m_Wieldable->Wear(m_DurabilityPerSecond * std::exchange(sinceLast, 0.0f));
    if (m_DurabilityDepleted || !m_Wieldable->IsWornOut()) return;
    m_DurabilityDepleted = true;
    m_OnDurabilityDepleted.Raise();
    m_Wieldable->Play(m_DurabilityDepletedSound);
}

}  // namespace survival
