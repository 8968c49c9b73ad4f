#pragma once

#include "engine/sound/AudioSource.h"

namespace world {

/// Lets the looping AudioSource beside it swell up and die away, with a little unrest in between: a fire, a heartbeat.
class AudioEffect : public engine::Component {
public:
    float m_Volume = 0;           // 0..1
    float m_FadeDuration = 0.5f;  // seconds

    void Play() { m_IsPlaying = true; }
    void Stop() { m_IsPlaying = false; }
    bool IsHeard() const { return m_Weight > 0; }

protected:
    void WhenCreated() override;
    void EachFrame() override;

private:
    struct NoiseSettings {
        float Intensity = 0.05f;  // how much louder it gets at most, as a share
        float Speed = 1;          // changes a second, about
        BOOST_DESCRIBE_CLASS(NoiseSettings, (), (Intensity, Speed), (), ())
    };

    bool m_PlayOnAwake = false;
    NoiseSettings m_Noise;

    engine::Ref<engine::AudioSource> m_AudioSource;
    bool m_IsPlaying = false;
    float m_Weight = 0;  // 0: silent, 1: as loud as it gets

    BOOST_DESCRIBE_CLASS(AudioEffect, (engine::Component), (m_Volume, m_FadeDuration, Play, Stop), (),
                         (m_PlayOnAwake, m_Noise))
};

}  // namespace world
