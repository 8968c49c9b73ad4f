#include "player/motion/CharacterControllerMotor.h"

#include "core/EventManager.h"
#include "engine/data/describe.h"
#include "engine/navigation/NavAgent.h"
#include "engine/time/Smooth.h"
#include "player/PlayerPauseHandler.h"

namespace player {

using namespace engine;

REGISTER_COMPONENT(CharacterControllerMotor)

void CharacterControllerMotor::OnInitialized() {
    mover = GetComponent<CapsuleMover>();
    if (!mover) throw std::logic_error("the player's object needs a CapsuleMover");
    m_DefaultMotorHeight = mover->Height();
    NavAgent::player = &GetTransform();
}

void CharacterControllerMotor::WhenCreated() {
    core::EventManager::OnMountDismount.AddWhileEnabled(this, [this](Transform* place) {
        if (place) Teleport(place->Position(), place->Rotation());
    });
}

bool CharacterControllerMotor::IsHeld() const {
    const auto* pause = GetModule<PlayerPauseHandler>();
    return StopMovement || (pause && pause->StopPauseHandler);
}

void CharacterControllerMotor::EachFrame() {
    if (!IsInitialized() || !mover->IsActiveAndEnabled() || Time::delta <= 0) return;
    if (IsHeld()) {
        m_SimulatedVelocity *= up;  // whoever was walking stands afterwards
        return;
    }
    const bool wasGrounded = IsGrounded();
    Vec3 way{0};
    if (motionInput) motionInput(m_SimulatedVelocity, m_ApplyGravity, m_SnapToGround);
    if (wasGrounded && m_SnapToGround) {
        m_SimulatedVelocity += SlideDownSlope() * (60 * Time::delta);
        way.y -= DistanceToGround();
    }
    const float speedBefore = m_SimulatedVelocity.y;
    if (m_ApplyGravity) {
        m_SimulatedVelocity.y -= m_Gravity * Time::delta;
        way.y += m_Gravity * Time::delta * Time::delta / 2;  // so that jumps are equally high at any frame rate
    }
    way += m_SimulatedVelocity * Time::delta;
    Push(way);
    mover->Move(way);
    TakeContacts();

    if (IsGrounded() == wasGrounded) return;
    m_LastGroundedChangeTime = Time::now;
    onGroundedStateChanged.Raise(IsGrounded());
    // As fast as after the way that was really left to the ground, not after the whole frame.
    const float fallen = -Velocity().y * Time::delta;
    if (IsGrounded()) onFallImpact.Raise(std::sqrt(std::max(speedBefore * speedBefore + 2 * m_Gravity * fallen, 0.0f)));
}

Vec3 CharacterControllerMotor::SlideDownSlope() {
    if (GroundSurfaceAngle() > m_SlideThreshold)
        m_SlideVelocity += (m_GroundNormal - up) * (m_SlideSpeed * Time::delta);
    else m_SlideVelocity *= 1 - Share(10);
    return m_SlideVelocity;
}

float CharacterControllerMotor::DistanceToGround() {
    const Ray ray{GetTransform().Position(), -up};
    if (const auto hit = Physics::Raycast(ray, mover->stepHeight, m_CollisionMask, Triggers::Without))
        return hit->distance;
    m_ApplyGravity = true;
    return 0.001f;
}

void CharacterControllerMotor::TakeContacts() {
    for (const CapsuleMover::Contact& contact : mover->Contacts()) {
        m_GroundNormal = contact.normal;  // what is below comes last
        Rigidbody* body = contact.collider ? contact.collider->Body() : nullptr;
        if (!body || body->IsKinematic() || std::abs(contact.direction.y) > 0.7f)
            continue;  // one doesn't push the floor
        // At half its height, so that it slides and doesn't tip over.
        const Vec3 point{contact.point.x, contact.collider->GetBounds().Center().y, contact.point.z};
        pushed = {body, Normalized(contact.direction * Vec3(1, 0, 1)), body->GetTransform().PointToLocal(point), point};
    }
}

/// Brings what was touched up to one's own speed, and goes along with it in place of bumping into it again and again.
void CharacterControllerMotor::Push(Vec3& way) {
    if (!pushed.body) return;
    const Vec3 point = pushed.body->GetTransform().PointToWorld(pushed.place);
    const float gap = glm::length((point - GetTransform().Position()) * Vec3(1, 0, 1)) - Radius();
    // As it is seen to move: what leans on a wall has a speed, too, until the next step finds the wall.
    const float speed = glm::dot(point - std::exchange(pushed.point, point), pushed.direction) / Time::delta;
    const float slower = glm::dot(m_SimulatedVelocity, pushed.direction) - speed;
    if (gap > 0.1f || slower <= 0) {
        pushed.body = nullptr;
        return;
    }
    const float missing = glm::dot(m_SimulatedVelocity - pushed.body->Velocity(), pushed.direction);
    const float newtons = std::clamp(missing * pushed.body->Mass() * 20, 0.0f, m_PushForce);
    pushed.body->AddForceAt(pushed.direction * (newtons * Time::delta), point, ForceMode::Impulse);
    way -= pushed.direction * ((slower + (0.035f - gap) * 5) * Time::delta);  // that close, without touching
}

// Height

bool CharacterControllerMotor::CanSetHeight(float height) const {
    const float more = height - Height();
    if (more < 0.01f) return true;
    const Ray head{GetTransform().Position() + up * (Height() - Radius()), up};
    return !Physics::SphereCast(head, Radius(), more, m_CollisionMask, Triggers::Without);
}

void CharacterControllerMotor::SetHeight(float height) {
    if (std::abs(Height() - height) <= 0.001f) return;
    mover->SetHeight(height);
    onHeightChanged.Raise(height);
}

// Teleports

void CharacterControllerMotor::PlaceAt(Vec3 position) {
    GetTransform().SetPosition(position);
    m_SlideVelocity = m_SimulatedVelocity = Vec3(0);
    FeelForGround();
}

/// Whoever appears on the ground, or a little above, hasn't landed there.
void CharacterControllerMotor::FeelForGround() {
    const Vec3 place = GetTransform().Position();
    mover->Move(-up * 0.1f);
    if (!IsGrounded()) GetTransform().SetPosition(place);
}

void CharacterControllerMotor::Teleport(Vec3 position, Quat rotation) {
    PlaceAt(position);
    GetTransform().SetEulerAngles({0, ToEuler(rotation).y, 0});
    onTeleport.Raise(Vec3(0), true);
}

void CharacterControllerMotor::TeleportNew(Vec3 worldPosition, Vec3 worldEuler, bool setRotation) {
    PlaceAt(worldPosition);
    if (setRotation) GetTransform().SetEulerAngles({0, worldEuler.y, 0});
    onTeleport.Raise(worldEuler, setRotation);
}

void CharacterControllerMotor::LoadMembers(const SaveList& members) {
    float height = Height();
    members.Read(m_SimulatedVelocity, height);
    SetHeight(height);
    FeelForGround();
}

}  // namespace player
