#pragma once

#include "core/saves/ISaveableComponent.h"
#include "engine/physics/physics.h"
#include "player/Character.h"

#include <functional>

namespace player {

/// Moves the player's body. Each frame it asks the active movement state for a velocity, adds gravity, the ground and
/// steep slopes, and sends the capsule on its way. Whoever wants to hear steps, jumps and landings listens to its
/// events and to those of PlayerMotionController.
class CharacterControllerMotor : public CharacterBehaviour, public core::ISaveableComponent {
public:
    /// May rewrite the velocity, whether gravity acts, and whether the feet are held on the ground.
    using MotionInputCallback = std::function<void(engine::Vec3& velocity, bool& applyGravity, bool& snapToGround)>;

    bool StopMovement = false;

    /// With the Euler angles that the view shall take, or zero for those of the body; false: it stays as it is.
    engine::Event<engine::Vec3, bool> onTeleport;
    engine::Event<bool> onGroundedStateChanged;
    engine::Event<float> onFallImpact;  // metres a second
    engine::Event<float> onHeightChanged;

    void SetMotionInput(MotionInputCallback callback) { motionInput = std::move(callback); }

    bool IsGrounded() const { return mover->IsGrounded(); }
    double LastGroundedChangeTime() const { return m_LastGroundedChangeTime; }
    float Gravity() const { return m_Gravity; }
    engine::Vec3 Velocity() const { return mover->Velocity(); }  // real, of the last move
    engine::Vec3 SimulatedVelocity() const { return m_SimulatedVelocity; }
    engine::Vec3 GroundNormal() const { return m_GroundNormal; }
    float GroundSurfaceAngle() const { return engine::AngleBetween(engine::up, m_GroundNormal); }
    int CollisionFlags() const { return mover->LastTouched(); }  // CapsuleMover::Touched
    float SlopeLimit() const { return mover->slopeLimit; }
    float DefaultHeight() const { return m_DefaultMotorHeight; }
    float Height() const { return mover->Height(); }
    float Radius() const { return mover->Radius(); }

    bool CanSetHeight(float height) const;
    void SetHeight(float height);

    /// Feet first. The body turns as far as it can while it stands upright, and looks as far up or down as before.
    void Teleport(engine::Vec3 position, engine::Quat rotation);
    /// With `setRotation` the view takes exactly these angles.
    void TeleportNew(engine::Vec3 worldPosition, engine::Vec3 worldEuler, bool setRotation);

    SaveList SaveMembers() override { return {m_SimulatedVelocity, Height()}; }
    void LoadMembers(const SaveList& members) override;

protected:
    void OnInitialized() override;
    void WhenCreated() override;
    void EachFrame() override;

private:
    bool IsHeld() const;
    engine::Vec3 SlideDownSlope();
    float DistanceToGround();
    void TakeContacts();
    void Push(engine::Vec3& way);
    void PlaceAt(engine::Vec3 position);
    void FeelForGround();

    float m_Gravity = 20;         // metres a second squared
    float m_SlideThreshold = 32;  // degrees; steeper ground carries the player down
    float m_SlideSpeed = 0.1f;
    float m_PushForce = 300;  // newtons that the player can push with
    engine::LayerMask m_CollisionMask;

    engine::Ref<engine::CapsuleMover> mover;
    MotionInputCallback motionInput;
    engine::Vec3 m_SimulatedVelocity{0}, m_SlideVelocity{0}, m_GroundNormal = engine::up;
    float m_DefaultMotorHeight = 1.8f;
    double m_LastGroundedChangeTime = -10;
    bool m_ApplyGravity = false, m_SnapToGround = false;
    struct Pushed {
        engine::Ref<engine::Rigidbody> body;
        engine::Vec3 direction{0}, place{0}, point{0};  // where it was touched: as the body sees it, and in the world
    } pushed;

    BOOST_DESCRIBE_CLASS(CharacterControllerMotor, (CharacterBehaviour), (), (),
                         (m_Gravity, m_SlideThreshold, m_SlideSpeed, m_PushForce, m_CollisionMask))
};

}  // namespace player
