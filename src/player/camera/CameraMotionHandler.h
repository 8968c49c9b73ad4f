#pragma once

#include "player/Character.h"
#include "player/camera/MotionMixer.h"
#include "player/camera/Spring.h"
#include "player/motion/PlayerMotionController.h"

#include <optional>

namespace player {

/// Up and down with each step, and to the side of the foot that stands.
struct CameraBob {
    float m_BobSpeed = 2;  // of a bob that doesn't follow the steps: radians a second
    engine::Vec3 m_PositionAmplitude{0}, m_RotationAmplitude{0};  // metres, degrees
};
BOOST_DESCRIBE_STRUCT(CameraBob, (), (m_BobSpeed, m_PositionAmplitude, m_RotationAmplitude))

/// The slight unrest of somebody who breathes.
struct NoiseMotionModule {
    bool Enabled = false;
    float MaxJitter = 0, NoiseSpeed = 1;
    engine::Vec3 PositionAmplitude{0}, RotationAmplitude{0};
};
BOOST_DESCRIBE_STRUCT(NoiseMotionModule, (), (Enabled, MaxJitter, NoiseSpeed, PositionAmplitude, RotationAmplitude))

/// What lags behind when the player looks round, goes to the side or falls.
struct SwayMotionModule {
    float MaxLookSway = 4;
    engine::Vec3 LookPositionSway{0}, LookRotationSway{0};
    engine::Vec3 StrafePositionSway{0}, StrafeRotationSway{0};
    engine::Vec2 FallSway{0};
};
BOOST_DESCRIBE_STRUCT(SwayMotionModule, (),
                      (MaxLookSway, LookPositionSway, LookRotationSway, StrafePositionSway, StrafeRotationSway,
                       FallSway))

struct FallImpactMotionModule {
    engine::Vec2 FallImpactRange{2, 12};  // metres a second: nothing below the first, everything from the second on
    SpringForce PositionForce, RotationForce;
};
BOOST_DESCRIBE_STRUCT(FallImpactMotionModule, (), (FallImpactRange, PositionForce, RotationForce))

/// How the camera behaves in one state of movement.
struct CameraMotionState {
    MotionStateType StateType = MotionStateType::Idle;
    SpringSettings PositionSpring, RotationSpring;
    CameraBob Headbob;
    NoiseMotionModule Noise;
    SpringForce EnterForce, ExitForce;  // turn the camera when the state changes
};
BOOST_DESCRIBE_STRUCT(CameraMotionState, (),
                      (StateType, PositionSpring, RotationSpring, Headbob, Noise, EnterForce, ExitForce))

/// Lets the player's eyes feel the body: steps, turns, jumps, landings, and kicks from outside such as recoil.
class CameraMotionHandler : public CharacterBehaviour, public IMixedMotion {
public:
    void AddRotationForce(const SpringForce& force) { m_CustomForceSpring.AddForce(force); }
    void SetCustomForceSpringSettings(const SpringSettings& settings) { m_CustomForceSpring.Adjust(settings); }
    void ClearCustomForceSpringSettings() { m_CustomForceSpring.Adjust(m_ForceSpringSettings); }
    /// In addition to that of the steps; none ends it.
    void SetCustomHeadbob(std::optional<CameraBob> bob);
    /// In place of those that belong to the movement, as for somebody who sleeps.
    void SetCustomState(const CameraMotionState& state);
    void ClearCustomState() { m_CustomState.reset(); }
    /// Off: only changes of movement and kicks from outside are felt.
    void UpdateHeadbobStatus(bool active) { headBobEnabled = active; }

    engine::Vec3 MotionPosition() const override { return position; }
    engine::Quat MotionRotation() const override { return rotation; }
    void FixedUpdateTransform(float delta) override;
    void UpdateTransform(float delta) override;

protected:
    void OnInitialized() override;

private:
    struct Amplitudes {
        engine::Vec3 position{0}, rotation{0};
        void Follow(const CameraBob& bob, float delta);
    };
    struct Deltas {
        engine::Vec3 position{0}, rotation{0};
    };

    static constexpr int none = -1, custom = -2;  // in place of a number in m_States
    int WantedState() const;
    void ChangeState(int next);
    Deltas Noise() const;
    Deltas Sway();
    void OnFallImpact(float speed);

    engine::Ref<MotionMixer> m_MotionMixer;
    float m_SpringLerpSpeed = 20;
    SpringSettings m_ForceSpringSettings;
    SwayMotionModule m_Sway;
    FallImpactMotionModule m_FallImpact;
    std::vector<CameraMotionState> m_States;  // the first also serves types that have none
    bool headBobEnabled = true;

    Spring m_PositionSpring, m_RotationSpring, m_CustomForceSpring;
    std::optional<CameraMotionState> m_CustomState;
    CameraMotionState m_CurrentState;
    int current = none;
    CameraBob m_CustomHeadbob;
    Amplitudes stepBob, customBob;
    bool isRightFootDown = false;
    engine::Vec3 position{0};
    engine::Quat rotation = engine::noTurn;

    BOOST_DESCRIBE_CLASS(CameraMotionHandler, (CharacterBehaviour), (UpdateHeadbobStatus), (),
                         (m_MotionMixer, m_SpringLerpSpeed, m_ForceSpringSettings, m_Sway, m_FallImpact, m_States))
};

}  // namespace player
