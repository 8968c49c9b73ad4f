/*
 * Declares the movement states and their tuning values. Walk, run and crouch share one velocity
 * rule from their grounded base and differ in when they may be entered and what follows them; the
 * others bring rules of their own. Jump and airborne let gravity act and don't snap to the ground,
 * the reverse of the base class's defaults. Fields listed in the describe macros are settings,
 * while the unlisted ones track a slide, crouch or jump in progress.
 */
#pragma once

#include "engine/time/Curve.h"
#include "player/motion/PlayerMotionController.h"

namespace player {

// Standing still. Entering it drops the run flag and brings the capsule to full height, so it is
// refused where the ceiling is too low.
class CharacterIdleState : public CharacterMotionState {
public:
    MotionStateType StateType() const override { return MotionStateType::Idle; }
    // The controller raises this to 1 before using it as a step length.
    float StepCycleLength() const override { return 0; }
    bool IsStateValid() override;
    void OnStateEnter() override;
    engine::Vec3 UpdateVelocity(engine::Vec3 velocity, float delta) override;
    void UpdateLogic() override;

    BOOST_DESCRIBE_CLASS(CharacterIdleState, (CharacterMotionState), (), (), ())
};

/// On foot: towards where the keys say, by a speed of its own for each direction.
class CharacterGroundedState : public CharacterMotionState {
public:
    float StepCycleLength() const override { return m_StepLength; }
    engine::Vec3 UpdateVelocity(engine::Vec3 velocity, float delta) override;

protected:
    float m_Acceleration = 5, m_Damping = 8;  // share of the way to the wanted speed, per second
    engine::Curve m_SlopeSpeedMod = 1;        // uphill, by the ground's angle as a share of what can be climbed
    float m_StepLength = 1.2f;                // metres
    // Before the slope and VelocityMod are applied.
    float m_ForwardSpeed = 2.5f, m_BackSpeed = 2.5f, m_SideSpeed = 2.5f;  // metres a second

    BOOST_DESCRIBE_CLASS(CharacterGroundedState, (CharacterMotionState), (),
                         (m_Acceleration, m_Damping, m_SlopeSpeedMod, m_StepLength, m_ForwardSpeed, m_BackSpeed,
                          m_SideSpeed),
                         ())
};

// Full height on the ground. It gives way to Idle only once both the keys and the speed have died
// down.
class CharacterWalkState : public CharacterGroundedState {
public:
    MotionStateType StateType() const override { return MotionStateType::Walk; }
    bool IsStateValid() override;
    void OnStateEnter() override;
    void UpdateLogic() override;

    BOOST_DESCRIBE_CLASS(CharacterWalkState, (CharacterGroundedState), (), (), ())
};

// Keeps asking its own IsStateValid while active, so losing speed, turning sideways or a lock ends
// it in a walk.
class CharacterRunState : public CharacterGroundedState {
public:
    MotionStateType StateType() const override { return MotionStateType::Run; }
    bool IsStateValid() override;
    void OnStateEnter() override;
    void UpdateLogic() override;

private:
    // 3 lets a run begin above about 1.73 m/s, which an unburdened walk at 2.5 m/s reaches.
    float m_MinRunSpeed = 3;  // compared with the square of the speed

    BOOST_DESCRIBE_CLASS(CharacterRunState, (CharacterGroundedState), (), (), (m_MinRunSpeed))
};

// A lowered capsule with the grounded velocity rule. Its waiting times keep it from being entered
// and left in quick turns.
class CharacterCrouchState : public CharacterGroundedState {
public:
    MotionStateType StateType() const override { return MotionStateType::Crouch; }
    bool IsStateValid() override;
    void OnStateEnter() override;
    void OnStateExit() override;
    void UpdateLogic() override;

private:
    float m_CrouchHeight = 1;       // metres
    float m_CrouchDuration = 0.3f;  // seconds between going down and up
    // Game time up to which crouching is refused. It is moved on both at entering and at leaving,
    // and the wait before standing up is counted from it.
    double m_NextTimeCanCrouch = 0;

    BOOST_DESCRIBE_CLASS(CharacterCrouchState, (CharacterGroundedState), (), (), (m_CrouchHeight, m_CrouchDuration))
};

/// Out of a run into a crouch.
class CharacterSlideState : public CharacterMotionState {
public:
    MotionStateType StateType() const override { return MotionStateType::Slide; }
    float StepCycleLength() const override { return 1.5f; }
    bool IsStateValid() override;
    void OnStateEnter() override;
    engine::Vec3 UpdateVelocity(engine::Vec3 velocity, float delta) override;
    void UpdateLogic() override;

private:
    engine::Curve m_SlideSpeed = engine::Curve::Smooth({{0, 1}, {0.9f, 0}});  // by the seconds since it began
    engine::Curve m_SlideEnterSpeed = 1;                                      // by the speed at which it began
    float m_SlideImpulse = 10, m_SlideFriction = 10, m_SlideHeight = 1;
    // A slide begins above 4 m/s and may end below 2, so it doesn't stop as soon as it starts. An
    // input factor of 0 leaves only the sideways key to steer with.
    float m_MinSlideSpeed = 4, m_SlideStopSpeed = 2, m_InputFactor = 0;
    float m_SlopeAscendSpeedMod = 0.5f, m_SlopeDescendSpeedMod = 2;

    // Taken once on entering, with a length of at most 1; later steering is added to the goal and
    // doesn't change it.
    engine::Vec3 m_SlideDirection{0};
    double m_SlideStartTime = 0;
    // The enter speed curve times the impulse, cut to about a third when coming out of the air.
    float m_InitialSlideImpulseMod = 0;

    BOOST_DESCRIBE_CLASS(CharacterSlideState, (CharacterMotionState), (), (),
                         (m_SlideSpeed, m_SlideEnterSpeed, m_SlideImpulse, m_SlideFriction, m_SlideHeight,
                          m_MinSlideSpeed, m_SlideStopSpeed, m_InputFactor, m_SlopeAscendSpeedMod,
                          m_SlopeDescendSpeedMod))
};

// Covers the leap itself until the ground is left, when Airborne takes over. The count of jumps
// outlives the state and is refilled by landing.
class CharacterJumpState : public CharacterMotionState {
public:
    int DefaultJumpsCount() const { return m_JumpsCount; }
    // Changes the current maximum only; DefaultJumpsCount still returns the configured number.
    void SetMaxJumpsCount(int count);
    void ResetJumpsCount() { m_JumpsCountLeft = m_MaxJumpsCount; }

    MotionStateType StateType() const override { return MotionStateType::Jump; }
    float StepCycleLength() const override { return 1; }
    bool ApplyGravity() const override { return true; }
    bool SnapToGround() const override { return false; }
    bool IsStateValid() override;
    void OnStateEnter() override;
    engine::Vec3 UpdateVelocity(engine::Vec3 velocity, float delta) override;
    void UpdateLogic() override;

protected:
    void WhenReady() override;

private:
    float m_JumpHeight = 1;         // metres
    int m_JumpsCount = 1;           // before touching the ground again
    float m_JumpCooldown = 0.3f;    // seconds after landing
    float m_CoyoteJumpTime = 0.1f;  // seconds after walking off a ledge

    double m_NextTimeCanJump = 0;
    // The two are equal while no jump has been used since the last refill, which IsStateValid
    // relies on to spot a start in the air.
    int m_JumpsCountLeft = 1, m_MaxJumpsCount = 1;
    // False from entering until the first UpdateLogic, which runs after UpdateVelocity, so the
    // leap's speed is given once.
    bool hasLeapt = false;

    BOOST_DESCRIBE_CLASS(CharacterJumpState, (CharacterMotionState), (), (),
                         (m_JumpHeight, m_JumpsCount, m_JumpCooldown, m_CoyoteJumpTime))
};

// Flight with some steering, left by landing or by a further jump.
class CharacterAirborneState : public CharacterMotionState {
public:
    MotionStateType StateType() const override { return MotionStateType::Airborne; }
    float StepCycleLength() const override { return 1; }
    bool ApplyGravity() const override { return true; }
    bool SnapToGround() const override { return false; }
    bool IsStateValid() override { return !motor->IsGrounded(); }
    engine::Vec3 UpdateVelocity(engine::Vec3 velocity, float delta) override;
    void UpdateLogic() override;

private:
    // At full input, 5 adds 0.1 m/s in an update of 0.02 s.
    float m_AirborneControl = 5;     // metres a second, gained each second
    float m_LandVelocityMod = 0.8f;  // share of the speed that a flat landing leaves

    BOOST_DESCRIBE_CLASS(CharacterAirborneState, (CharacterMotionState), (), (), (m_AirborneControl, m_LandVelocityMod))
};

}  // namespace player
