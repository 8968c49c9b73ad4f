#pragma once

#include "core/LightEffect.h"
#include "engine/sound/SoundClip.h"
#include "player/characterModules.h"

namespace survival {

/// The lights of a thing in the hands, switched on and off together: by its events, and by whoever uses it.
class WieldableEffectsToggler : public engine::Component, public player::IUseHandler {
public:
    void EnableEffects() { Switch(true); }
    void DisableEffects() { Switch(false); }
    void Use(player::UsePhase phase) override;

private:
    void Switch(bool on);

    std::vector<engine::Ref<core::LightEffect>> m_LightEffects;
    engine::SoundClip m_SwitchSound;
    bool isOn = false;

    BOOST_DESCRIBE_CLASS(WieldableEffectsToggler, (engine::Component), (EnableEffects, DisableEffects), (),
                         (m_LightEffects, m_SwitchSound))
};

}  // namespace survival
