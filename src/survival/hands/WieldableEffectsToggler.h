#pragma once

#include "core/effects/LightEffect.h"
#include "engine/graphics/Particles.h"
#include "survival/hands/Wieldable.h"
#include "world/sound/AudioEffect.h"

namespace survival {

/// Lights, sounds and particles of a thing in the hands, switched on and off together: by its events, and by whoever
/// uses it. They don't work on a thing that is worn out.
class WieldableEffectsToggler : public engine::Component, public player::IUseHandler {
public:
    engine::Event<bool> onSwitched;

    void EnableEffects() { Switch(true); }
    void DisableEffects() { Switch(false); }
    void Use(player::UsePhase phase) override;

private:
    void Switch(bool on);

    std::vector<engine::Ref<core::LightEffect>> m_LightEffects;
    std::vector<engine::Ref<world::AudioEffect>> m_AudioEffects;
    std::vector<engine::Ref<engine::Particles>> m_Particles;
    engine::SoundClip m_SwitchSound;
    bool isOn = false;

    BOOST_DESCRIBE_CLASS(WieldableEffectsToggler, (engine::Component), (onSwitched, EnableEffects, DisableEffects), (),
                         (m_LightEffects, m_AudioEffects, m_Particles, m_SwitchSound))
};

}  // namespace survival
