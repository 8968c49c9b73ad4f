/*
 * Carries a component's settings over to Bullet and passes pushes on to its body. Being switched
 * on or off adds it to or removes it from PhysicsWorld. Mass, gravity, freezing and kinematic are
 * kept in fields here, and a change asks the world for a rebuild, while velocities and forces go
 * straight to the body. Without a body the pushes do nothing and the velocities read as zero.
 */
#include "engine/physics/Rigidbody.h"

#include "engine/data/describe.h"
#include "engine/physics/PhysicsWorld.h"

namespace engine {

REGISTER_COMPONENT(Rigidbody)

Rigidbody::Rigidbody() = default;
// Defined here because the unique_ptr must see the whole of Simulated to delete it, and the header
// only declares it.
Rigidbody::~Rigidbody() = default;

void Rigidbody::WhenEnabled() { PhysicsWorld::Get().Add(*this); }
void Rigidbody::WhenDisabled() { PhysicsWorld::Get().Remove(*this); }

void Rigidbody::SetKinematic(bool on) {
    // exchange gives back the old value, so setting the same state again neither stops the body
    // nor rebuilds it.
    if (std::exchange(kinematic, on) == on) return;
    if (btRigidBody* body = PhysicsWorld::BodyOf(*this)) {
        // Speed and gathered forces are dropped before the rebuild, so none of the old motion is
        // there to be carried into the new state.
        body->setLinearVelocity({0, 0, 0});
        body->setAngularVelocity({0, 0, 0});
        body->clearForces();
    }
    PhysicsWorld::Get().Rebuild(*this);
}
void Rigidbody::SetGravity(bool on) {
    if (std::exchange(gravity, on) != on) PhysicsWorld::Get().Rebuild(*this);
}
void Rigidbody::SetMass(float kilograms) {
    // Not compared with the old value: each call costs a rebuild, even with the same mass.
    mass = kilograms;
    PhysicsWorld::Get().Rebuild(*this);
}
void Rigidbody::Freeze(int axes) {
    // Flags added together, replacing the earlier set: PositionY | RotationX is 2 + 8 = 10 and
    // lets go of whatever else was frozen.
    frozen = static_cast<Frozen>(axes);
    PhysicsWorld::Get().Rebuild(*this);
}

Vec3 Rigidbody::Velocity() const {
    return simulated && simulated->body ? FromBullet(simulated->body->getLinearVelocity()) : Vec3(0);
}
Vec3 Rigidbody::AngularVelocity() const {
    return simulated && simulated->body ? FromBullet(simulated->body->getAngularVelocity()) : Vec3(0);
}
bool Rigidbody::IsAsleep() const { return !simulated || !simulated->body || !simulated->body->isActive(); }

void Rigidbody::SetVelocity(Vec3 velocity) {
    btRigidBody* body = kinematic ? nullptr : PhysicsWorld::BodyOf(*this);
    if (!body) return;
    body->setLinearVelocity(ToBullet(velocity));
    // Bullet doesn't wake a sleeping body when its velocity is set. A zero velocity leaves it
    // asleep.
    if (velocity != Vec3(0)) body->activate();
}
void Rigidbody::SetAngularVelocity(Vec3 velocity) {
    btRigidBody* body = kinematic ? nullptr : PhysicsWorld::BodyOf(*this);
    if (!body) return;
    const float speed = glm::length(velocity);
    // Scaled as a whole, so the axis of turning stays: at a limit of 7, a speed of 14 is
    // multiplied by 0.5. A speed of zero never reaches the division.
    body->setAngularVelocity(ToBullet(speed > maxAngularSpeed ? velocity * (maxAngularSpeed / speed) : velocity));
    if (speed > 0) body->activate();
}

void Rigidbody::AddForce(Vec3 force, ForceMode mode) {
    // A zero force stops here, before activate, or a call with nothing to push would keep the body
    // awake.
    btRigidBody* body = kinematic || force == Vec3(0) ? nullptr : PhysicsWorld::BodyOf(*this);
    if (!body) return;
    body->activate();
    // Bullet gathers forces until the step, but an impulse changes the velocity at once: 10 newton
    // seconds on 2 kg add 5 metres a second.
    if (mode == ForceMode::Force) body->applyCentralForce(ToBullet(force));
    else body->applyCentralImpulse(ToBullet(force));
}
void Rigidbody::AddForceAt(Vec3 force, Vec3 point, ForceMode mode) {
    btRigidBody* body = kinematic || force == Vec3(0) ? nullptr : PhysicsWorld::BodyOf(*this);
    if (!body) return;
    body->activate();
    // Bullet wants the point relative to the centre of mass, along the world's axes. The longer
    // this arm across the force, the more the body turns.
    const btVector3 arm = ToBullet(point) - body->getCenterOfMassPosition();
    if (mode == ForceMode::Force) body->applyForce(ToBullet(force), arm);
    else body->applyImpulse(ToBullet(force), arm);
}
void Rigidbody::AddTorque(Vec3 torque, ForceMode mode) {
    btRigidBody* body = kinematic || torque == Vec3(0) ? nullptr : PhysicsWorld::BodyOf(*this);
    if (!body) return;
    body->activate();
    if (mode == ForceMode::Force) body->applyTorque(ToBullet(torque));
    else body->applyTorqueImpulse(ToBullet(torque));
}

}  // namespace engine
