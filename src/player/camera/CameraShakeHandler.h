#pragma once

#include "engine/data/Asset.h"
#include "engine/time/Curve.h"
#include "player/Character.h"
#include "player/camera/SpringMotion.h"

#include <vector>

namespace player {

struct ShakeSettings {
    engine::Vec3 PositionAmplitude{0}, RotationAmplitude{0};
    engine::Curve Decay = engine::Curve::Smooth({{0, 1}, {1, 0}});  // over its duration as 0..1
    float Duration = 2;                                             // seconds
    float Speed = 1;                                                // radians a second
};
BOOST_DESCRIBE_STRUCT(ShakeSettings, (), (PositionAmplitude, RotationAmplitude, Decay, Duration, Speed))

/// A shake with a place: a falling tree is felt only nearby.
class CameraShakeInfo : public engine::Asset {
public:
    float m_ShakeRadius = 10;  // metres
    ShakeSettings m_ShakeSettings;

    BOOST_DESCRIBE_CLASS(CameraShakeInfo, (engine::Asset), (m_ShakeRadius, m_ShakeSettings), (), ())
};

/// One shake under way: pushes a spring for the place and one for the turn.
class SpringShake {
public:
    SpringShake(ShakeSettings settings, float scale);
    bool IsDone() const;
    void Update(Spring& position, Spring& rotation) const;  // in each fixed step

private:
    ShakeSettings settings;
    float scale;
    engine::Vec3 sign;
    double end;
};

/// Shakes the player's view, from anywhere in the game:
///
///     CameraShakeHandler::DoShake(*treeFalls, tree->GetTransform().Position());
///     CameraShakeHandler::DoShake(recoil, 0.5f);
class CameraShakeHandler : public CharacterBehaviour, public SpringMotion {
public:
    static void DoShake(const ShakeSettings& settings, float scale = 1);
    /// Weaker with the distance.
    static void DoShake(const CameraShakeInfo& shake, engine::Vec3 place, float scale = 1);

    void FixedUpdateTransform(float delta) override;

protected:
    void OnInitialized() override;
    void WhenEnabled() override;
    void WhenDisabled() override;

private:
    static inline engine::Ref<CameraShakeHandler> instance;

    engine::Ref<MotionMixer> m_MotionMixer;
    float m_LerpSpeed = 20;
    SpringSettings m_SpringSettings;
    ShakeSettings m_GetHitShake;

    std::vector<SpringShake> m_Shakes;

    BOOST_DESCRIBE_CLASS(CameraShakeHandler, (CharacterBehaviour), (), (),
                         (m_MotionMixer, m_LerpSpeed, m_SpringSettings, m_GetHitShake))
};

}  // namespace player
