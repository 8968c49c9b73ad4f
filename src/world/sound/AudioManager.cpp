/*
 * Looks a sound up by its number and plays it, unless that sound's own delay since the last time
 * is still running.
 */
#include "world/sound/AudioManager.h"

#include "engine/data/describe.h"
#include "engine/sound/Sound.h"
#include "engine/time/Time.h"

#include <algorithm>

namespace world {

REGISTER_COMPONENT(AudioManager)

void AudioManager::PlayEffect2D(int id) {
    AudioManager* manager = Instance();
    if (!manager) return;
    // A reference, not a copy, because nextPlayTime is written back into the entry found here.
    std::vector<SoundEffect>& all = manager->soundEffects;
    const auto effect = std::find_if(all.begin(), all.end(), [&](const SoundEffect& one) { return one.id == id; });
    if (effect == all.end() || !engine::Time::Reached(effect->nextPlayTime)) return;
    effect->nextPlayTime = engine::Time::now + effect->delayTime;
    engine::Sound::Play(effect->audioClip, effect->volume);
}

}  // namespace world
