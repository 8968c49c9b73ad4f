#include "survival/hands/WieldableEffectsToggler.h"

#include "engine/data/describe.h"
#include "engine/sound/Sound.h"

namespace survival {

REGISTER_COMPONENT(WieldableEffectsToggler)

void WieldableEffectsToggler::Use(player::UsePhase phase) {
    if (phase != player::UsePhase::Start || useBlockers.Any()) return;
    Switch(!isOn);
    if (!m_SwitchSound.Empty()) engine::Sound::Play(m_SwitchSound);
    onUse.Raise();
}

void WieldableEffectsToggler::Switch(bool on) {
    isOn = on;
    for (const auto& light : m_LightEffects) {
        if (!light) continue;
        if (on) light->Play(true);
        else light->Stop(true);
    }
}

}  // namespace survival
