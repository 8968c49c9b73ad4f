/*
 * Plays a randomly picked clip each time anonsPlayTime has passed, the first one a full interval
 * after the start.
 */
#include "world/sound/Anons.h"

#include "engine/data/describe.h"
#include "engine/sound/AudioSource.h"
#include "engine/time/Random.h"
#include "engine/time/Time.h"

namespace world {

using namespace engine;

REGISTER_COMPONENT(Anons)

void Anons::WhenStarted() { next = Time::now + anonsPlayTime; }

void Anons::EachFrame() {
    if (!Time::Reached(next)) return;
    // Counting on from the due time, not from now, keeps late frames from adding up.
    next += anonsPlayTime;
    auto* source = GetComponent<AudioSource>();
    if (!source || anonsClips.empty()) return;
    source->clip = Random::Pick(anonsClips);
    source->Play();
}

}  // namespace world
