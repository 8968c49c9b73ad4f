#pragma once

#include "engine/graphics/Light.h"

namespace core {

/// Lets the MovingLights below it shine as fires and torches do: they fade in and out, pulse and flicker.
class LightEffect : public engine::Component {
public:
    float IntensityMultiplier = 1;

    void Play(bool fadeIn);
    void Stop(bool fadeOut);
    bool IsPlaying() const { return playing; }

    /// A wave towards other values and back.
    struct PulseSettings {
        bool Enabled = false;
        bool Loop = true;    // otherwise the light goes out after one
        float Duration = 1;  // seconds
        float Strength = 1;  // share of the way to the values below
        float Intensity = 1, Range = 5;
        engine::Color Color;
        BOOST_DESCRIBE_CLASS(PulseSettings, (), (Enabled, Loop, Duration, Strength, Intensity, Range, Color), (), ())
    };
    struct NoiseSettings {
        bool Enabled = false;
        float Strength = 0.2f;  // share by which intensity and range rise and fall
        float Speed = 5;        // flickers a second
        BOOST_DESCRIBE_CLASS(NoiseSettings, (), (Enabled, Strength, Speed), (), ())
    };

protected:
    void WhenCreated() override;
    void EachFrame() override;

private:
    void Apply();

    bool m_PlayOnAwake = false;
    float m_Intensity = 1, m_Range = 5;  // as a MovingLight has them
    engine::Color m_Color;
    float m_FadeInTime = 0.5f, m_FadeOutTime = 0.5f;  // seconds
    PulseSettings m_Pulse;
    NoiseSettings m_Noise;

    std::vector<engine::Ref<engine::MovingLight>> lights;
    bool playing = false;
    float weight = 0;  // 0 is dark, 1 fully faded in
    float pulseTimer = 0;

    BOOST_DESCRIBE_CLASS(LightEffect, (engine::Component), (IntensityMultiplier, Play, Stop), (),
                         (m_PlayOnAwake, m_Intensity, m_Range, m_Color, m_FadeInTime, m_FadeOutTime, m_Pulse, m_Noise))
};

}  // namespace core
