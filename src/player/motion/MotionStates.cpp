/*
 * Works out the player's velocity and the next state for each way of moving. UpdateVelocity adapts
 * the velocity it is given to input, ground and load; UpdateLogic then offers other states to the
 * controller in order of priority and stops when one is accepted. Whether a state can be entered
 * is decided by its own IsStateValid, so the conditions sit with the target. The states share the
 * input flags, and some clear them on entering so that one press doesn't count twice.
 */
#include "player/motion/MotionStates.h"

#include "engine/data/describe.h"
#include "engine/time/Smooth.h"

namespace player {

using namespace engine;
using enum MotionStateType;

REGISTER_COMPONENT(CharacterIdleState)
REGISTER_COMPONENT(CharacterWalkState)
REGISTER_COMPONENT(CharacterRunState)
REGISTER_COMPONENT(CharacterCrouchState)
REGISTER_COMPONENT(CharacterSlideState)
REGISTER_COMPONENT(CharacterJumpState)
REGISTER_COMPONENT(CharacterAirborneState)

namespace {

float Square(Vec2 v) { return glm::dot(v, v); }
float Square(Vec3 v) { return glm::dot(v, v); }
// (3, 0, 4) with length 1 becomes (0.6, 0, 0.8). A zero vector comes back as it is and never
// reaches Normalized.
Vec3 AtMost(Vec3 v, float length) { return Square(v) > length * length ? Normalized(v) * length : v; }
/// The mover follows the ground by itself; what is left of a fall ends with it.
Vec3 OnGround(Vec3 velocity) { return {velocity.x, 0, velocity.z}; }
// Gates the standing states, so that under a low ceiling the player stays down.
bool IsFullHeight(const CharacterControllerMotor& motor) { return motor.CanSetHeight(motor.DefaultHeight()); }

}  // namespace

// Idle

bool CharacterIdleState::IsStateValid() { return IsFullHeight(*motor); }
void CharacterIdleState::OnStateEnter() {
    input->RunInput = false;
    motor->SetHeight(motor->DefaultHeight());
}
// The step is delta itself, so at most 1 m/s is lost per second.
Vec3 CharacterIdleState::UpdateVelocity(Vec3 velocity, float delta) {
    return MoveTowards(OnGround(velocity), Vec3(0), delta);
}

void CharacterIdleState::UpdateLogic() {
    // Well above the speed at which walking ends, so that the two don't take turns.
    const bool moves = Square(input->RawMovementInput()) > 0.1f || Square(motor->Velocity()) > 0.04f;
    if (moves && controller->TrySetState(Walk)) return;
    if (input->JumpInput && controller->TrySetState(Jump)) return;
    if (input->CrouchInput && controller->TrySetState(Crouch)) return;
    if (!motor->IsGrounded()) controller->TrySetState(Airborne);
}

// On foot

Vec3 CharacterGroundedState::UpdateVelocity(Vec3 velocity, float delta) {
    const Vec2 raw = input->RawMovementInput();
    float speed = m_ForwardSpeed;
    // The later test wins: forwards and sideways together use the side speed, anything backwards
    // the back speed.
    if (std::abs(raw.x) > 0.01f) speed = m_SideSpeed;
    if (raw.y < 0) speed = m_BackSpeed;
    Vec3 goal = input->MovementInput() * speed;
    const float angle = motor->GroundSurfaceAngle();
    // Moving against the ground's normal means climbing. At 30 degrees with a limit of 45 the
    // curve is read at 0.67.
    const bool uphill = glm::dot(motor->GroundNormal(), motor->SimulatedVelocity()) < 0;
    if (angle > 5 && uphill) goal *= m_SlopeSpeedMod.At(angle / motor->SlopeLimit());
    goal *= controller->VelocityMod;
    const float rate = goal == Vec3(0) ? m_Damping : m_Acceleration;
    return glm::mix(OnGround(velocity), goal, Share(rate, delta));
}

bool CharacterWalkState::IsStateValid() { return motor->IsGrounded() && IsFullHeight(*motor); }
void CharacterWalkState::OnStateEnter() { motor->SetHeight(motor->DefaultHeight()); }

void CharacterWalkState::UpdateLogic() {
    const bool stands = Square(input->RawMovementInput()) < 0.1f && Square(motor->SimulatedVelocity()) < 0.01f;
    if (stands && controller->TrySetState(Idle)) return;
    if (input->RunInput && controller->TrySetState(Run)) return;
    // Slide is tried first because it needs speed; Crouch is what remains for a slow walker.
    if (input->CrouchInput && (controller->TrySetState(Slide) || controller->TrySetState(Crouch))) return;
    if (!motor->IsGrounded() && controller->TrySetState(Airborne)) return;
    if (input->JumpInput) controller->TrySetState(Jump);
}

bool CharacterRunState::IsStateValid() {
    const Vec3 way = input->MovementInput(), own = motor->GetTransform().DirectionToLocal(way);
    // UpdateLogic asks this during the run too, which is why the lock is tested here as well as in
    // TrySetState: a lock added in mid-run ends the run. Backwards and purely sideways input are
    // refused.
    return Square(way) > 0.1f && Square(motor->Velocity()) > m_MinRunSpeed && IsFullHeight(*motor) &&
           !controller->IsStateLocked(Run) && motor->IsGrounded() && std::abs(own.x) <= 0.9f && own.z >= 0;
}
void CharacterRunState::OnStateEnter() {
    motor->SetHeight(motor->DefaultHeight());
    input->CrouchInput = false;
}

void CharacterRunState::UpdateLogic() {
    // Needs no ground test here, since Airborne is valid only off the ground.
    if (controller->TrySetState(Airborne)) return;
    if (input->CrouchInput && (controller->TrySetState(Slide) || controller->TrySetState(Crouch))) return;
    if (!(input->RunInput && IsStateValid()) && controller->TrySetState(Walk)) return;
    if (input->JumpInput) controller->TrySetState(Jump);
}

bool CharacterCrouchState::IsStateValid() {
    return Time::now > m_NextTimeCanCrouch && motor->IsGrounded() && motor->CanSetHeight(m_CrouchHeight);
}
void CharacterCrouchState::OnStateEnter() {
    m_NextTimeCanCrouch = Time::now + m_CrouchDuration;
    motor->SetHeight(m_CrouchHeight);
}
// Starts the wait again, so that crouching can't follow at once on standing up.
void CharacterCrouchState::OnStateExit() { m_NextTimeCanCrouch = Time::now + m_CrouchDuration; }

void CharacterCrouchState::UpdateLogic() {
    if (controller->TrySetState(Airborne)) return;
    // Entering already put the time one duration ahead, so with 0.3 s standing up is considered
    // 0.6 s after going down.
    if (Time::now <= m_NextTimeCanCrouch + m_CrouchDuration) return;
    if (input->CrouchInput && !input->JumpInput && !input->RunInput) return;
    // With the crouch flag cleared, an attempt refused under a low ceiling is repeated in the next
    // update. The jump key is used up by standing up.
    input->CrouchInput = input->JumpInput = false;
    controller->TrySetState(Square(motor->SimulatedVelocity()) > 0.1f ? Walk : Idle);
}

// Sliding

bool CharacterSlideState::IsStateValid() {
    return glm::length(motor->Velocity()) > m_MinSlideSpeed && motor->IsGrounded() &&
           motor->CanSetHeight(m_SlideHeight);
}

void CharacterSlideState::OnStateEnter() {
    m_SlideDirection = AtMost(motor->SimulatedVelocity(), 1);
    m_SlideStartTime = Time::now;
    motor->SetHeight(m_SlideHeight);
    m_InitialSlideImpulseMod = m_SlideEnterSpeed.At(glm::length(motor->Velocity())) * m_SlideImpulse;
    // TrySetState records the state being left before this runs. With the defaults the impulse is
    // 10, or 3.3 out of the air.
    if (controller->PrevStateType() == Airborne) m_InitialSlideImpulseMod *= 0.33f;
    input->RunInput = false;
}

Vec3 CharacterSlideState::UpdateVelocity(Vec3 velocity, float delta) {
    const float seconds = static_cast<float>(Time::now - m_SlideStartTime);
    // With the defaults and a direction of length 1, the goal shrinks from 10 at the start to 0 at
    // 0.9 s.
    Vec3 goal = m_SlideDirection * (m_SlideSpeed.At(seconds) * m_InitialSlideImpulseMod);
    const float aside = input->RawMovementInput().x;
    if (std::abs(aside) > 0.01f) goal += AtMost(motor->GetTransform().DirectionToWorld({aside, 0, 0}), 1);
    // Input can turn the goal but not lengthen it, as the length from before is the cap.
    goal = AtMost(goal + input->MovementInput() * m_InputFactor, glm::length(goal));

    if (const float angle = motor->GroundSurfaceAngle(); angle > 3) {
        const Vec3 normal = motor->GroundNormal();
        const bool downhill = glm::dot(normal, motor->SimulatedVelocity()) > 0;
        // The normal's level part points down the slope, so this push speeds up a descent and
        // brakes a climb. At 30 degrees with a limit of 45 the defaults give 0.67 * 20 * delta
        // downhill and 0.67 * 10 * delta uphill.
        const float pull = std::min(angle, motor->SlopeLimit()) / motor->SlopeLimit() * delta *
                           (downhill ? m_SlopeDescendSpeedMod * 10 : m_SlopeAscendSpeedMod * 20);
        velocity += Vec3(normal.x, 0, normal.z) * pull;
    }
    if (motor->CollisionFlags() & CapsuleMover::Side) goal *= 0.1f;
    return glm::mix(OnGround(velocity), goal * controller->VelocityMod, Share(m_SlideFriction, delta));
}

void CharacterSlideState::UpdateLogic() {
    if (!motor->IsGrounded() && controller->TrySetState(Airborne)) return;
    const float speed = glm::length(motor->Velocity());
    if (speed < m_SlideStopSpeed) {
        if (input->RunInput && controller->TrySetState(Run)) return;
        // Between about 1.41 and 2 m/s the slide goes on unless a movement key is held.
        if ((speed * speed < 2 || Square(input->RawMovementInput()) > 0.1f) && controller->TrySetState(Crouch)) return;
    }
    if (input->JumpInput) controller->TrySetState(Jump);
}

// In the air

void CharacterJumpState::WhenReady() {
    m_JumpsCountLeft = m_MaxJumpsCount = m_JumpsCount;
    motor->onGroundedStateChanged.Add(this, [this](bool grounded) {
        // Only a landing refills the jumps and starts the cooldown.
        if (!grounded) return;
        ResetJumpsCount();
        m_NextTimeCanJump = Time::now + m_JumpCooldown;
    });
}

void CharacterJumpState::SetMaxJumpsCount(int count) {
    m_MaxJumpsCount = count;
    // In the air the refill waits for the landing.
    if (motor->IsGrounded()) ResetJumpsCount();
}

// Not a pure query, as it may take a jump off the count. That happens once between refills,
// because the count then no longer equals the maximum. With a maximum of 2, walking off a ledge
// leaves one jump after the coyote time.
bool CharacterJumpState::IsStateValid() {
    if (!IsFullHeight(*motor)) return false;
    const bool grounded = motor->IsGrounded() || Time::now < motor->LastGroundedChangeTime() + m_CoyoteJumpTime;
    // A jump that begins in the air costs the one from the ground, too.
    if (m_JumpsCountLeft == m_MaxJumpsCount && !grounded) --m_JumpsCountLeft;
    return m_JumpsCountLeft > 0 && m_NextTimeCanJump < Time::now;
}

void CharacterJumpState::OnStateEnter() {
    motor->SetHeight(motor->DefaultHeight());
    --m_JumpsCountLeft;
    // A jump flag left set would let Airborne spend a further jump on the same press.
    input->CrouchInput = input->JumpInput = false;
    hasLeapt = false;
}

Vec3 CharacterJumpState::UpdateVelocity(Vec3 velocity, float) {
    const float height = m_JumpHeight * controller->VelocityMod;
    // From v² = 2gh: at a gravity of 9.81, a height of 1 m takes 4.43 m/s. VelocityMod scales the
    // height, not the speed, and at 0.1 m or less there is no leap.
    if (!hasLeapt && height > 0.1f) velocity.y = std::sqrt(2 * motor->Gravity() * height);
    return velocity;
}

void CharacterJumpState::UpdateLogic() {
    if (controller->TrySetState(Airborne)) return;
    // Still on the ground after the leap: too heavy, or something lies on the head.
    if (std::exchange(hasLeapt, true) && !controller->TrySetState(Walk)) controller->TrySetState(Idle);
}

Vec3 CharacterAirborneState::UpdateVelocity(Vec3 velocity, float delta) {
    velocity += input->MovementInput() * (m_AirborneControl * delta);
    // The comparison is exact, so touching something at the side as well prevents the bounce.
    if (velocity.y > 0.1f && motor->CollisionFlags() == CapsuleMover::Above) velocity.y = -velocity.y;
    if (motor->IsGrounded()) {
        // A flat landing keeps more than a steep one: (3, -4, 0) shrinks to (0.6, -0.8, 0), and
        // its level part of 0.6 times 0.8 leaves 48% of the level speed.
        const float left = std::min(m_LandVelocityMod * glm::length(OnGround(AtMost(velocity, 1))), 1.0f);
        velocity.x *= left;
        velocity.z *= left;
    }
    return velocity;
}

void CharacterAirborneState::UpdateLogic() {
    // Comes before the ground test so that remaining jumps can be used in the air.
    if (input->JumpInput && controller->TrySetState(Jump)) return;
    if (!motor->IsGrounded()) return;
    if (input->RunInput && controller->TrySetState(Run)) return;
    if (input->CrouchInput && (controller->TrySetState(Slide) || controller->TrySetState(Crouch))) return;
    if (!controller->TrySetState(Walk)) controller->TrySetState(Idle);
}

}  // namespace player
