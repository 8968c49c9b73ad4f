#pragma once

#include "engine/object/Component.h"

namespace screens {

/// Plays the AudioSource beside it as loud as the player wants music in the menu.
class MainMenuMusic : public engine::Component {
public:
    void UpdateVolume();

protected:
    void WhenStarted() override;

private:
    static constexpr float VOLUME_MULTIPLIER = 0.25f;

    BOOST_DESCRIBE_CLASS(MainMenuMusic, (engine::Component), (UpdateVolume), (), ())
};

}  // namespace screens
