#pragma once

#include "engine/object/Component.h"
#include "engine/sound/SoundClip.h"

namespace world {

/// Lets a loose thing knock when it hits something.
class CollisionAudioHandler : public engine::Component {
protected:
    void WhenHit(const engine::Collision& hit) override;

private:
    engine::SoundClip m_Audio;
    int m_MaxPlayCount = 0;           // then it keeps silent; 0: never
    float m_MinTimeThreshold = 0.5f;  // seconds from one knock to the next
    float m_MinSpeed = 2;             // metres a second; gentler hits aren't heard

    int m_CollisionsCount = 0;
    double m_NextTimeCanPlayAudio = 0;

    BOOST_DESCRIBE_CLASS(CollisionAudioHandler, (engine::Component), (), (),
                         (m_Audio, m_MaxPlayCount, m_MinTimeThreshold, m_MinSpeed))
};

}  // namespace world
