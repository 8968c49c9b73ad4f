#pragma once

#include "engine/object/Component.h"
#include "engine/sound/SoundClip.h"

namespace world {

/// Loudspeaker messages, one of several every few minutes. Needs an AudioSource beside it.
class Anons : public engine::Component {
protected:
    void WhenStarted() override;
    void EachFrame() override;

private:
    float anonsPlayTime = 120;  // seconds
    std::vector<engine::SoundClip> anonsClips;
    double next = 0;  // game time

    BOOST_DESCRIBE_CLASS(Anons, (engine::Component), (), (), (anonsPlayTime, anonsClips))
};

}  // namespace world
