#pragma once

#include "engine/physics/Collider.h"

#include <vector>

namespace engine {

/// Walks a person through the scene: an upright capsule that slides along what it meets, climbs steps and gentle
/// slopes, and stands still where it is left. Its feet are the object's position. It knows no gravity and no speed:
/// each frame its owner says how far to go, and reads back what was touched. It also is a collider, for rays, triggers
/// and things thrown at it. It pushes nothing by itself.
///
///     velocity.y -= gravity * Time::delta;
///     mover.Move(velocity * Time::delta);
///     for (const CapsuleMover::Contact& contact : mover.Contacts())
///         if (Rigidbody* crate = contact.collider->Body()) {  // to one's own speed, with 300 newtons at most
///             const float slower = glm::dot(velocity - crate->Velocity(), contact.direction);
///             const float newtons = std::clamp(slower * crate->Mass() * 20, 0.0f, 300.0f);
///             crate->AddForce(contact.direction * (newtons * Time::delta), ForceMode::Impulse);
///         }
class CapsuleMover final : public Collider {
public:
    /// What a move touched: any of these, added up.
    enum Touched { Side = 1, Above = 2, Below = 4 };

    struct Contact {
        Ref<Collider> collider;
        Vec3 point, normal;  // the normal of the surface, towards the capsule
        Vec3 direction;      // in which the capsule was going
    };

    /// Goes as far along `way` as it can. Down by a hair is enough to learn of the ground below. Says what was touched.
    /// Does nothing while switched off. An object that was put elsewhere since the last move goes on from there.
    int Move(Vec3 way);

    int LastTouched() const { return touched; }
    bool IsGrounded() const { return touched & Below; }
    /// Of the last move: first what was above, then at the side, then below.
    const std::vector<Contact>& Contacts() const { return contacts; }
    /// The way that the last move really went, by its time.
    Vec3 Velocity() const { return velocity; }

    float Height() const { return height; }
    float Radius() const { return radius; }
    /// The feet stay where they are. Look for room above first; see Physics::SphereCast.
    void SetHeight(float metres);

    float stepHeight = 0.3f;  // what it walks up without jumping; metres. As high as a box: people walk onto boxes
    float slopeLimit = 45;    // degrees; on anything steeper it slides down. Near 90 it climbs walls that lean a little

private:
    void Describe(Placed& form) const override;

    float radius = 0.3f, height = 1.8f;  // with both round ends
    float skin = 0.02f;                  // distance that it keeps from everything
    int touched = 0;
    std::vector<Contact> contacts;
    Vec3 velocity{0};

    BOOST_DESCRIBE_CLASS(CapsuleMover, (Collider), (SetHeight, stepHeight, slopeLimit), (), (radius, height, skin))
};

}  // namespace engine
