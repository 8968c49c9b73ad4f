/*
 * Plays a character's sounds in three ways. Those without a noticeable delay go straight to one
 * shared AudioSource, delayed ones wait in a queue that EachFrame works off, and each loop gets a
 * child object with its own source and an AudioEffect that fades it. Stopping a loop merely brings
 * its StopTime forward; EachFrame then lets it fade and destroys the object once it is no longer
 * heard.
 */
#include "world/sound/AudioPlayer.h"

#include "engine/data/describe.h"
#include "engine/time/Time.h"
#include "player/characterModules.h"

#include <algorithm>
#include <limits>

namespace world {

using namespace engine;

REGISTER_COMPONENT(AudioPlayer)

namespace {

constexpr float atOnce = 0.03f;    // seconds; nobody hears a shorter delay
constexpr float stopDelay = 0.3f;  // seconds
constexpr float bodyDistance = 3;  // metres: the character's own ears are closer than that
constexpr double forever = std::numeric_limits<double>::infinity();

}  // namespace

void AudioPlayer::OnInitialized() {
    m_AudioSource = &Object().AddComponent<AudioSource>();
    m_AudioSource->fullDistance = bodyDistance;
    if (auto* health = GetModule<player::IHealthManager>())
        health->onDeath.Add(this, &AudioPlayer::StopAllLoopingSounds);
}

void AudioPlayer::PlaySound(const StandardSound& sound) {
    if (sound.m_Delay > atOnce) m_QueuedSounds.push_back({sound, Time::now + sound.m_Delay});
    else if (m_AudioSource) m_AudioSource->PlayOnce(sound.m_Clip, sound.m_Volume);
}

void AudioPlayer::PlaySounds(const std::vector<StandardSound>& sounds) {
    for (const StandardSound& sound : sounds) PlaySound(sound);
}

void AudioPlayer::LoopSound(const StandardSound& sound, float duration) {
    if (sound.m_Clip.Empty()) return;
    // An entry whose effect is gone doesn't count as known: its object was destroyed, so a new one
    // has to be made.
    auto loop = std::find_if(m_LoopingSounds.begin(), m_LoopingSounds.end(),
                             [&](const LoopingSound& known) { return known.clip == sound.m_Clip && known.effect; });
    if (loop == m_LoopingSounds.end()) {
        // Stays inactive until the source is set up and the AudioEffect, which looks for that
        // source in WhenCreated, stands beside it.
        SceneObject& object = World::Get().CreateInactive(sound.m_Clip.name);
        object.GetTransform().SetParent(&GetTransform(), false);
        auto& source = object.AddComponent<AudioSource>();
        source.clip = sound.m_Clip;
        source.loop = true;
        source.fullDistance = bodyDistance;
        m_LoopingSounds.push_back({sound.m_Clip, 0, &object.AddComponent<AudioEffect>()});
        loop = std::prev(m_LoopingSounds.end());
        object.SetActive(true);
    }
    loop->StopTime = duration > 0 ? Time::now + duration : forever;
    loop->effect->m_Volume = sound.m_Volume;
    loop->effect->Play();
}

void AudioPlayer::StopLoopingSound(const StandardSound& sound, float delay) {
    // The earlier time wins: with 2 s left a delay of 0.5 s cuts the loop short, but with 0.2 s
    // left it doesn't prolong it.
    for (LoopingSound& loop : m_LoopingSounds)
        if (loop.clip == sound.m_Clip) loop.StopTime = std::min(loop.StopTime, Time::now + delay);
}

void AudioPlayer::StopAllLoopingSounds() {
    for (LoopingSound& loop : m_LoopingSounds) loop.StopTime = std::min(loop.StopTime, Time::now + stopDelay);
}

void AudioPlayer::EachFrame() {
    const auto isDue = [](const QueuedSound& queued) { return Time::Reached(queued.StartTime); };
    for (const QueuedSound& queued : m_QueuedSounds)
        if (isDue(queued)) m_AudioSource->PlayOnce(queued.Sound.m_Clip, queued.Sound.m_Volume);
    // The same test as in the loop above, so that what was played leaves the queue and isn't
    // played again.
    std::erase_if(m_QueuedSounds, isDue);

    for (LoopingSound& loop : m_LoopingSounds) {
        if (!loop.effect || !Time::Reached(loop.StopTime)) continue;
        loop.effect->Stop();
        // Comes round every frame until the fade is over, since destroying the object at once
        // would cut the sound off. Until then LoopSound can still revive the loop with a later
        // StopTime.
        if (!loop.effect->IsHeard()) Destroy(&loop.effect->Object());
    }
    std::erase_if(m_LoopingSounds, [](const LoopingSound& loop) { return !loop.effect; });
}

}  // namespace world
