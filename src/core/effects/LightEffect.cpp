/*
 * Drives the lights below one object from a single weight between 0 and 1. Play and Stop set the
 * goal, and the weight itself when there is no fade; EachFrame moves the weight towards the goal,
 * and Apply works out pulse and flicker and writes the result to each light.
 */
#include "core/effects/LightEffect.h"

#include "engine/data/describe.h"
#include "engine/time/Noise.h"
#include "engine/time/Time.h"

namespace core {

using engine::MovingLight;
using engine::Time;

REGISTER_COMPONENT(LightEffect)

void LightEffect::WhenCreated() {
    for (MovingLight* light : GetComponentsInChildren<MovingLight>(true)) lights.push_back(light);
    Apply();
    if (m_PlayOnAwake) Play(false);
}

void LightEffect::Play(bool fadeIn) {
    if (playing) return;
    playing = true;
    pulseTimer = 0;
    if (!fadeIn) weight = 1;
    Apply();
}

void LightEffect::Stop(bool fadeOut) {
    playing = false;
    if (!fadeOut) weight = 0;
    Apply();
}

void LightEffect::EachFrame() {
    if (!playing && weight == 0) return;
    pulseTimer += Time::delta;
    // The end of a single pulse counts as a stop, so the light then fades out.
    if (playing && m_Pulse.Enabled && !m_Pulse.Loop && pulseTimer >= m_Pulse.Duration) playing = false;
    const float fade = playing ? m_FadeInTime : m_FadeOutTime;
    // A fade time of 0 gives a step of 1, the whole way in one frame.
    weight = engine::MoveTowards(weight, playing ? 1.0f : 0.0f, fade > 0 ? Time::delta / fade : 1);
    Apply();
}

void LightEffect::Apply() {
    float wave = 0, flicker = 1;
    if (m_Pulse.Enabled && m_Pulse.Duration > 0) {
        // A single pulse is held at its end, where the wave is 0, while the light fades out.
        const float time = m_Pulse.Loop ? pulseTimer : std::min(pulseTimer, m_Pulse.Duration);
        // Rises from 0 to Strength at half the Duration and falls back to 0.
        wave = m_Pulse.Strength * (0.5f - 0.5f * std::cos(2 * engine::pi * time / m_Pulse.Duration));
    }
    if (m_Noise.Enabled)
        flicker += m_Noise.Strength * (2 * engine::Noise(static_cast<float>(Time::now) * m_Noise.Speed, 0.5f) - 1);
    const float intensity = engine::Lerp(m_Intensity, m_Pulse.Intensity, wave) * flicker;
    for (const auto& light : lights) {
        if (!light) continue;
        light->SetEnabled(weight > 0);
        light->SetStrength(intensity * IntensityMultiplier * weight);
        light->SetRange(engine::Lerp(m_Range, m_Pulse.Range, wave) * flicker);
        light->SetColor(engine::Lerp(m_Color, m_Pulse.Color, wave));
    }
}

}  // namespace core
