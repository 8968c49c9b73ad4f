/*
 * Turns the speed of a hit into a knock at this object's place, held back by a minimum speed, a
 * pause between knocks and an optional limit on their number.
 */
#include "world/sound/CollisionAudioHandler.h"

#include "engine/data/describe.h"
#include "engine/object/Transform.h"
#include "engine/physics/Collision.h"
#include "engine/sound/Sound.h"
#include "engine/time/Time.h"

#include <algorithm>

namespace world {

using namespace engine;

REGISTER_COMPONENT(CollisionAudioHandler)

void CollisionAudioHandler::WhenHit(const Collision& hit) {
    const float speed = hit.Speed();
    const bool isWornOut = m_MaxPlayCount > 0 && m_CollisionsCount >= m_MaxPlayCount;
    if (speed <= m_MinSpeed || !Time::Reached(m_NextTimeCanPlayAudio) || isWornOut) return;
    // Grows with the square of the speed: with m_MinSpeed 2, a hit at 3 m/s gives 9 / 2 / 10 =
    // 0.45, and from about 4.5 m/s on it is 1.
    Sound::PlayAt(m_Audio, GetTransform().Position(), std::clamp(speed * speed / m_MinSpeed / 10, 0.2f, 1.0f));
    m_NextTimeCanPlayAudio = Time::now + m_MinTimeThreshold;
    ++m_CollisionsCount;
}

}  // namespace world
