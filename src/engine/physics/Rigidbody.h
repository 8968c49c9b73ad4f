#pragma once

#include "engine/object/Component.h"

#include <memory>

namespace engine {

/// How AddForce and AddTorque are meant. A Force (newtons) acts during the next fixed step: for pushing in every
/// EachStep. An Impulse (newton seconds) is the whole blow at once; to push in every EachFrame, give the force times
/// Time::delta.
enum class ForceMode { Force, Impulse };
BOOST_DESCRIBE_ENUM(ForceMode, Force, Impulse)

/// Makes the colliders of its object, and of those below, one thing that falls, is pushed and comes to rest. While it
/// is kinematic only code moves it, and it pushes others out of its way.
class Rigidbody final : public Component {
public:
    Rigidbody();
    ~Rigidbody() override;

    bool IsKinematic() const { return kinematic; }
    void SetKinematic(bool on);
    void SetGravity(bool on);
    float Mass() const { return mass; }
    void SetMass(float kilograms);

    /// Axes of the world along which it can't move or about which it can't turn.
    enum Frozen { PositionX = 1, PositionY = 2, PositionZ = 4, RotationX = 8, RotationY = 16, RotationZ = 32 };
    static constexpr int nothing = 0, allRotation = 56, everything = 63;
    void Freeze(int axes);

    /// Metres a second, of the centre of mass. Exactly zero when it is at rest.
    Vec3 Velocity() const;
    void SetVelocity(Vec3 velocity);
    /// Radians a second about the axes of the world.
    Vec3 AngularVelocity() const;
    void SetAngularVelocity(Vec3 velocity);
    bool IsAsleep() const;

    void AddForce(Vec3 force, ForceMode mode = ForceMode::Force);
    void AddForceAt(Vec3 force, Vec3 point, ForceMode mode = ForceMode::Force);  // a point in the world
    void AddTorque(Vec3 torque, ForceMode mode = ForceMode::Force);

    struct Simulated;  // what the physics keeps of it

    float drag = 0;             // share of its speed that it loses in a second, about
    float angularDrag = 0.05f;  // the same for turning
    float maxAngularSpeed = 7;  // radians a second

private:
    friend class PhysicsWorld;
    void WhenEnabled() override;
    void WhenDisabled() override;

    std::unique_ptr<Simulated> simulated;  // while it is switched on

    float mass = 1;  // kilograms
    bool gravity = true, kinematic = false;
    Frozen frozen{};

    BOOST_DESCRIBE_CLASS(Rigidbody, (Component), (SetKinematic, SetGravity, drag, angularDrag, maxAngularSpeed), (),
                         (mass, gravity, kinematic, frozen))
    BOOST_DESCRIBE_NESTED_ENUM(Frozen, PositionX, PositionY, PositionZ, RotationX, RotationY, RotationZ)
};

}  // namespace engine
