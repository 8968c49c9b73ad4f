#pragma once

#include "engine/sound/SoundClip.h"
#include "player/Interactable.h"

namespace world {

/// The button at a stop of a bus line, as a child of it. It shows where the bus goes.
class InteractiveButton : public player::Interactable {
public:
    void OnInteract(player::ICharacter& character) override;

private:
    float m_PressThreshold = 0.3f;  // seconds between two presses
    engine::SoundClip m_PressAudio = "shop/switch";
    double m_NextTimeCanPress = 0;

    BOOST_DESCRIBE_CLASS(InteractiveButton, (player::Interactable), (), (), (m_PressThreshold, m_PressAudio))
};

}  // namespace world
