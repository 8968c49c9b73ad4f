#pragma once

#include "engine/object/Component.h"
#include "engine/sound/SoundClip.h"

namespace world {

/// Loudspeaker messages, one of several every few minutes. Needs an AudioSource beside it.
class Anons : public engine::Component {
protected:
    void WhenStarted() override { CallLater("PlayNext", anonsPlayTime, anonsPlayTime); }

private:
    void PlayNext();

    float anonsPlayTime = 120;  // seconds
    std::vector<engine::SoundClip> anonsClips;

    BOOST_DESCRIBE_CLASS(Anons, (engine::Component), (), (), (PlayNext, anonsPlayTime, anonsClips))
};

}  // namespace world
