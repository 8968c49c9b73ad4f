#include "survival/hands/WieldableEffectsToggler.h"

#include "engine/data/describe.h"
#include "engine/sound/Sound.h"

namespace survival {

REGISTER_COMPONENT(WieldableEffectsToggler)

void WieldableEffectsToggler::Use(player::UsePhase phase) {
    if (phase != player::UsePhase::Start || useBlockers.Any()) return;
    if (const auto* thing = GetComponent<Wieldable>(); thing && thing->IsWornOut()) return thing->SayWornOut();
    Switch(!isOn);
    if (!m_SwitchSound.Empty()) engine::Sound::Play(m_SwitchSound);
    onUse.Raise();
}

void WieldableEffectsToggler::Switch(bool on) {
    const auto* thing = GetComponent<Wieldable>();
    isOn = on && !(thing && thing->IsWornOut());
    onSwitched.Raise(isOn);
    for (const auto& light : m_LightEffects) isOn ? light->Play(true) : light->Stop(true);
    for (const auto& sound : m_AudioEffects) isOn ? sound->Play() : sound->Stop();
    for (const auto& cloud : m_Particles) isOn ? cloud->Play() : cloud->Stop();
}

}  // namespace survival
