#include "player/CharacterControllerMotor.h"

#include "core/EventManager.h"
#include "engine/data/describe.h"
#include "engine/time/Time.h"
#include "player/PlayerPauseHandler.h"

namespace player {

using namespace engine;

REGISTER_COMPONENT(CharacterControllerMotor)

void CharacterControllerMotor::OnInitialized() {
    mover = GetComponent<CapsuleMover>();
    if (!mover) throw std::logic_error("the player's object needs a CapsuleMover");
    m_DefaultMotorHeight = mover->Height();
}

void CharacterControllerMotor::EachFrame() {
    if (!IsInitialized() || !mover || !mover->IsActiveAndEnabled() || StopMovement || Time::delta <= 0) return;
    if (const auto* pause = GetModule<PlayerPauseHandler>(); pause && pause->StopPauseHandler) return;

    const bool wasGrounded = IsGrounded();
    Vec3 way{0};
    if (motionInput) motionInput(m_SimulatedVelocity, m_ApplyGravity, m_SnapToGround);
    if (wasGrounded && m_SnapToGround) {
        m_SimulatedVelocity += SlideDownSlope();
        way.y -= DistanceToGround();
    }
    if (m_ApplyGravity) m_SimulatedVelocity.y -= m_Gravity * Time::delta;
    way += m_SimulatedVelocity * Time::delta;
    mover->Move(way);
    TakeContacts(way);

    if (IsGrounded() == wasGrounded) return;
    m_LastGroundedChangeTime = Time::now;
    onGroundedStateChanged.Raise(IsGrounded());
    if (IsGrounded()) onFallImpact.Raise(std::abs(m_SimulatedVelocity.y));
}

Vec3 CharacterControllerMotor::SlideDownSlope() {
    if (GroundSurfaceAngle() > m_SlideThreshold)
        m_SlideVelocity += (m_GroundNormal - up) * (m_SlideSpeed * Time::delta);
    else m_SlideVelocity *= 1 - Clamp01(10 * Time::delta);
    return m_SlideVelocity;
}

float CharacterControllerMotor::DistanceToGround() {
    const Ray ray{GetTransform().Position(), -up};
    if (const auto hit = Physics::Raycast(ray, mover->stepHeight, m_CollisionMask, Triggers::Without))
        return hit->distance;
    m_ApplyGravity = true;
    return 0.001f;
}

void CharacterControllerMotor::TakeContacts(Vec3 way) {
    for (const CapsuleMover::Contact& contact : mover->Contacts()) {
        m_GroundNormal = contact.normal;
        Rigidbody* body = contact.collider ? contact.collider->Body() : nullptr;
        if (!body || std::abs(contact.normal.y) > 0.7f) continue;  // what one stands on isn't pushed
        // Up to the player's own speed, with no more than their strength.
        const Vec3 direction = Normalized(Vec3(way.x, 0, way.z));
        const float slower = glm::dot(m_SimulatedVelocity - body->Velocity(), direction);
        const float newtons = std::clamp(slower * body->Mass() * 20, 0.0f, m_PushForce);
        body->AddForce(direction * (newtons * Time::delta), ForceMode::Impulse);
    }
}

// Height

bool CharacterControllerMotor::IsRoomAbove(float distance) const {
    const Ray ray{GetTransform().Position() + up * (Height() / 2), up};
    return !Physics::SphereCast(ray, Radius(), distance, m_CollisionMask, Triggers::Without);
}

bool CharacterControllerMotor::CanSetHeight(float height) const {
    const float more = height - Height();
    return more < 0.01f || IsRoomAbove(more + 0.1f);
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
}

}  // namespace player
