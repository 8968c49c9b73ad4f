#pragma once

#include "player/InteractionHandler.h"
#include "player/camera/CameraMotionHandler.h"
#include "player/camera/CameraShakeHandler.h"
#include "player/camera/SpringMotion.h"
#include "survival/hands/FPRecoilForce.h"
#include "survival/hands/WGTWieldableEventsListener.h"

namespace survival {

struct ForceModule {
    player::SpringForce PositionForce, RotationForce;
};
BOOST_DESCRIBE_STRUCT(ForceModule, (), (PositionForce, RotationForce))

/// Moves a thing in the hands as arms would that walk, turn and look about. It sits on the thing's model, beside a
/// MotionMixer. Lengths are about half a centimetre, turns about a degree, for each 1 in the data.
class FPWieldableMotion : public WGTWieldableEventsListener<FPWieldableMotion>, public player::SpringMotion {
public:
    void FixedUpdateTransform(float delta) override;

protected:
    void WhenCreated() override;
    void OnInitialized(player::ICharacter& character) override;
    void OnWieldableEquipped() override;

private:
    struct Pose {
        engine::Vec3 Position{0}, Rotation{0};
        BOOST_DESCRIBE_CLASS(Pose, (), (Position, Rotation), (), ())
    };
    struct State {
        player::MotionStateType StateType = player::MotionStateType::Idle;
        float OutsideForcesStrength = 1;  // how much turning, looking up and steps count
        player::SpringSettings PositionSpring, RotationSpring;
        Pose Offset;  // where it is held
        Pose Bob;     // how far it swings with the steps
        player::NoiseMotionModule Noise;
        player::SpringForce EnterForce, ExitForce;  // turn it when the state changes
        BOOST_DESCRIBE_CLASS(State, (),
                             (StateType, OutsideForcesStrength, PositionSpring, RotationSpring, Offset, Bob, Noise,
                              EnterForce, ExitForce),
                             (), ())
    };
    struct MotionStateEvent {
        std::vector<std::string> EventNames;
        struct State State;
        BOOST_DESCRIBE_CLASS(MotionStateEvent, (), (EventNames, State), (), ())
    };
    struct Sway {
        float MaxLookSway = 4, MaxStrafeSway = 5, MaxFallSway = 10;
        engine::Vec3 LookPositionSway{0}, LookRotationSway{0}, StrafePositionSway{0}, StrafeRotationSway{0};
        engine::Vec2 FallSway{0};
        BOOST_DESCRIBE_CLASS(Sway, (),
                             (MaxLookSway, MaxStrafeSway, MaxFallSway, LookPositionSway, LookRotationSway,
                              StrafePositionSway, StrafeRotationSway, FallSway),
                             (), ())
    };
    struct Step {
        player::MotionStateType StateType = player::MotionStateType::Walk;
        player::SpringForce PositionForce, RotationForce;
        BOOST_DESCRIBE_CLASS(Step, (), (StateType, PositionForce, RotationForce), (), ())
    };

    void Push(engine::Vec3 position, engine::Vec3 rotation);
    void ChangeState();
    void AddBob();
    void AddNoise();
    void AddSway();
    void AddViewOffset();
    void AddRetraction();
    void OnStep();
    void OnFallImpact(float speed);

    float m_SpringLerpSpeed = 40;
    Sway m_Sway;
    ForceModule m_ViewOffset;  // while looking steeply up or down
    ForceModule m_RetractionOffset;
    float m_RetractionDistance = 0;  // metres; something usable that is nearer pushes it back
    ForceModule m_FallImpactForce;
    std::vector<Step> m_Steps;
    std::vector<State> m_States;  // the first also serves types that have none
    /// From some event on it is held like this, however the character moves, until one of the second list: while
    /// aiming.
    std::vector<MotionStateEvent> m_MotionStateSettings;
    std::vector<std::string> m_MotionStateResetSettings;

    const State *current = nullptr, *m_CustomState = nullptr;  // of the lists above
    bool isRightFootDown = false;

    BOOST_DESCRIBE_CLASS(FPWieldableMotion, (engine::Component), (), (),
                         (m_SpringLerpSpeed, m_Sway, m_ViewOffset, m_RetractionOffset, m_RetractionDistance,
                          m_FallImpactForce, m_Steps, m_States, m_MotionStateSettings, m_MotionStateResetSettings))
};

/// Throws a thing in the hands about when it is used: a blow, a shot. It sits beside a MotionMixer, and listens to the
/// named events of the thing, whose number is the strength.
class FPWieldableRecoil : public WGTWieldableEventsListener<FPWieldableRecoil>, public player::SpringMotion {
public:
    void FixedUpdateTransform(float delta) override;

protected:
    void WhenCreated() override;
    void OnWieldableHolstered(float /*holsterSpeed*/) override { m_Shakes.clear(); }

private:
    struct RecoilEvent {
        std::vector<std::string> EventNames;
        FPRecoilForce Force;
        player::ShakeSettings Shake;
        BOOST_DESCRIBE_CLASS(RecoilEvent, (), (EventNames, Force, Shake), (), ())
    };

    float m_SpringLerpSpeed = 30;
    player::SpringSettings m_PositionSpringSettings, m_RotationSpringSettings;
    std::vector<RecoilEvent> m_RecoilSettings;

    std::vector<player::SpringShake> m_Shakes;

    BOOST_DESCRIBE_CLASS(FPWieldableRecoil, (engine::Component), (), (),
                         (m_SpringLerpSpeed, m_PositionSpringSettings, m_RotationSpringSettings, m_RecoilSettings))
};

}  // namespace survival
