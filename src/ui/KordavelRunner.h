#pragma once

#include "engine/object/object.h"

namespace ui {

/// What the player has set.
struct SettingsProfile {
    float mouseSensivity = 0.5f;  // 0..1, as are the volumes
    bool inverseYaxis = false;
    bool useProductFillOutlineHelper = true;
    float ambientVolume = 1, footstepsVolumeMultiplier = 1, gameMusicVolume = 1;

    BOOST_DESCRIBE_CLASS(SettingsProfile, (),
                         (mouseSensivity, inverseYaxis, useProductFillOutlineHelper, ambientVolume,
                          footstepsVolumeMultiplier, gameMusicVolume),
                         (), ())
};

/// Holds the player's settings for the whole run of the program. It comes with the main menu; a scene that was started
/// without that has none.
class KordavelRunner : public engine::Component {
public:
    static KordavelRunner* Instance();

    SettingsProfile appliedSettings;
    engine::Event<> onApplySettings;
    engine::Event<> onResetSettings;  // the player went back to the defaults

protected:
    void WhenCreated() override;

private:
    BOOST_DESCRIBE_CLASS(KordavelRunner, (engine::Component), (appliedSettings), (), ())
};

}  // namespace ui
