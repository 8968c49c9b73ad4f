#include "survival/camp/StandingTorch.h"

#include "engine/data/describe.h"

namespace survival {

using engine::Time;

REGISTER_COMPONENT(StandingTorch)

void StandingTorch::EnableFire(bool on) {
    m_FireEnabled = on;
    m_FireFX->Burn(on);
    SetInteractionText(on ? m_DisableFireText : m_EnableFireText);
}

void StandingTorch::OnInteract(player::ICharacter& character) {
    Interactable::OnInteract(character);
    if (!InteractionEnabled() || !Time::Reached(m_NextToggleTime)) return;
    m_NextToggleTime = Time::now + m_MinToggleTime;
    EnableFire(!m_FireEnabled);
}

void StandingTorch::LoadMembers(const SaveList& members) {
    bool isOn = false;
    members.Read(isOn);
    EnableFire(isOn);
}

}  // namespace survival
