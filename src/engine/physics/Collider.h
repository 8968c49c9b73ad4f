#pragma once

#include "engine/graphics/Shapes.h"
#include "engine/object/Component.h"

#include <memory>

namespace engine {

class Rigidbody;

/// The solid form of an object, or a part of it: several colliders on one object and on those below make one thing.
/// Without a Rigidbody on it or above it the thing stands still, and whoever moves its object moves it at once. Sizes
/// grow with the object's scale.
///
/// As a trigger it blocks nothing, but tells its object and the other's who enters, stays and leaves. One of the two
/// must have a Rigidbody, which may be kinematic, or be a CapsuleMover: a trigger doesn't hear of walls.
class Collider : public Component {
public:
    ~Collider() override;

    bool IsTrigger() const { return trigger; }
    void SetTrigger(bool on);
    /// The body that carries it: on the same object or the nearest parent. Null when it stands still.
    Rigidbody* Body() const;
    Bounds GetBounds() const;  // in the world; empty while switched off

    struct Placed;  // what the physics keeps of it

    float friction = 0.6f;  // 0: ice, 1: rubber; two surfaces that meet take the mean
    float bounce = 0;       // 0: falls dead, 1: comes back as fast as it fell; the greater of two counts

protected:
    Collider();
    void WhenEnabled() override;
    void WhenDisabled() override;
    virtual void Describe(Placed& form) const = 0;
    /// After a change of form.
    void Reshape();

private:
    friend class PhysicsWorld;
    std::unique_ptr<Placed> placed;  // while it is switched on

    bool trigger = false;

    BOOST_DESCRIBE_CLASS(Collider, (Component), (SetTrigger, friction, bounce), (), (trigger))
};

class BoxCollider final : public Collider {
public:
    Vec3 Center() const { return center; }
    Vec3 Size() const { return size; }
    void SetCenter(Vec3 newCenter);
    void SetSize(Vec3 newSize);

private:
    void Describe(Placed& form) const override;

    Vec3 center{0}, size{1};  // metres, in the object's own space

    BOOST_DESCRIBE_CLASS(BoxCollider, (Collider), (), (), (center, size))
};

class SphereCollider final : public Collider {
public:
    Vec3 Center() const { return center; }
    float Radius() const { return radius; }
    void SetCenter(Vec3 newCenter);
    void SetRadius(float newRadius);

private:
    void Describe(Placed& form) const override;

    Vec3 center{0};
    float radius = 0.5f;

    BOOST_DESCRIBE_CLASS(SphereCollider, (Collider), (SetRadius), (), (center, radius))
};

/// Stands upright in its object.
class CapsuleCollider final : public Collider {
public:
    Vec3 Center() const { return center; }
    float Radius() const { return radius; }
    float Height() const { return height; }
    void SetCenter(Vec3 newCenter);
    void SetRadius(float newRadius);
    void SetHeight(float newHeight);

private:
    void Describe(Placed& form) const override;

    Vec3 center{0};
    float radius = 0.5f, height = 2;  // with both round ends

    BOOST_DESCRIBE_CLASS(CapsuleCollider, (Collider), (), (), (center, radius, height))
};

/// As exact as the mesh it is made from, and the only one whose hits name a triangle and texture coordinates. For
/// floors, tracks and what is painted on; for furniture a ShapeCollider is cheaper. It has no inside, so things can
/// stand in it, unless it is convex. Under a Rigidbody that isn't kinematic it always pushes as its convex hull.
class MeshCollider final : public Collider {
public:
    std::shared_ptr<const Mesh> GetMesh() const { return mesh; }
    void SetMesh(std::shared_ptr<const Mesh> newMesh);
    bool IsConvex() const { return convex; }

private:
    void WhenEnabled() override;
    void Describe(Placed& form) const override;

    ShapeName shape;      // empty: what its object's Model shows, unless code sets the mesh
    bool convex = false;  // wrapped as if in foil, and solid
    std::shared_ptr<const Mesh> mesh;

    BOOST_DESCRIBE_CLASS(MeshCollider, (Collider), (), (), (shape, convex))
};

/// The plain bodies that a shape file is made of: the usual collider for furniture. Without a shape of its own it takes
/// that of the Model beside it.
class ShapeCollider final : public Collider {
public:
    void SetShape(std::string name);

private:
    void Describe(Placed& form) const override;

    ShapeName shape;  // empty: that of its object's Model

    BOOST_DESCRIBE_CLASS(ShapeCollider, (Collider), (SetShape), (), (shape))
};

}  // namespace engine
