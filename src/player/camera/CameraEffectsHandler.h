#pragma once

#include "engine/graphics/ScreenEffects.h"
#include "engine/time/Curve.h"
#include "player/Character.h"
#include "player/PlayerPauseHandler.h"

namespace player {

/// A passing change of the whole picture, as when somebody falls asleep.
struct CameraEffectSettings {
    struct Effect {
        bool Enabled = false;
        float ValueChange = 0;  // in the units of engine::ScreenEffects
        /// Over its duration as 0..1; what is seen also grows with that time.
        engine::Curve ValueChangeOverTime = engine::Curve::Smooth({{0, 1}, {1, 0}});

        float At(float time) const { return Enabled ? ValueChange * time * ValueChangeOverTime.At(time) : 0; }
        BOOST_DESCRIBE_CLASS(Effect, (), (Enabled, ValueChange, ValueChangeOverTime), (), ())
    };
    float Duration = 1;  // seconds
    Effect ExposureEffect, SaturationEffect, VignetteEffect, ChromaticAberationEffect;
};
BOOST_DESCRIBE_STRUCT(CameraEffectSettings, (),
                      (Duration, ExposureEffect, SaturationEffect, VignetteEffect, ChromaticAberationEffect))

/// Changes what the player sees: such effects, and the blur behind a screen that wishes for it.
class CameraEffectsHandler : public CharacterBehaviour {
public:
    /// Replaces one that is still under way.
    void DoAnimationEffect(CameraEffectSettings newEffect);

protected:
    void OnInitialized() override;
    void EachFrame() override;

private:
    engine::Ref<engine::ScreenEffects> m_Effects;
    float m_PauseBlur = 0.6f, m_PauseSaturation = -0.35f;

    CameraEffectSettings effect;
    double effectStart = -1;  // below 0: none is under way
    PlayerPauseParams wishes;
    float blurShare = 0, colorShare = 0;  // 0..1

    BOOST_DESCRIBE_CLASS(CameraEffectsHandler, (CharacterBehaviour), (), (),
                         (m_Effects, m_PauseBlur, m_PauseSaturation))
};

}  // namespace player
