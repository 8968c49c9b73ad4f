/*
 * Turns the Play and Stop switches into a weight that moves a step per frame and scales the
 * source's volume.
 */
#include "world/sound/AudioEffect.h"

#include "engine/data/describe.h"
#include "engine/time/Noise.h"
#include "engine/time/Time.h"

namespace world {

using namespace engine;

REGISTER_COMPONENT(AudioEffect)

void AudioEffect::WhenCreated() {
    m_AudioSource = GetComponent<AudioSource>();
    m_IsPlaying = m_IsPlaying || m_PlayOnAwake;
}

void AudioEffect::EachFrame() {
    if (!m_AudioSource || (!m_IsPlaying && m_Weight == 0)) return;
    // With a fade of 0.5 s and a frame of 0.02 s the step is 0.04, so a full fade takes 25 frames;
    // a duration of 0 jumps there at once.
    const float step = m_FadeDuration > 0 ? Time::delta / m_FadeDuration : 1;
    m_Weight = MoveTowards(m_Weight, m_IsPlaying ? 1.0f : 0.0f, step);
    const float unrest = m_Noise.Intensity * Noise(static_cast<float>(Time::now) * m_Noise.Speed, 0);
    m_AudioSource->volume = m_Weight * m_Volume * (1 + unrest);
    if (m_Weight == 0) m_AudioSource->Stop();
    else if (!m_AudioSource->IsPlaying()) m_AudioSource->Play();
}

}  // namespace world
