#pragma once

#include "engine/physics/physics.h"
#include "support/TestWorld.h"

#include <gmock/gmock.h>

namespace glm {
inline void PrintTo(const vec3& v, std::ostream* out) { *out << v.x << ", " << v.y << ", " << v.z; }
}  // namespace glm

/// A test that builds its own little rooms.
class PhysicsTest : public TestWorld {
protected:
    using Vec3 = engine::Vec3;

    /// An object with a collider that has all its data when it wakes.
    template <class T, class Fill>
    static T& Thing(std::string name, Vec3 place, Fill fill) {
        engine::SceneObject& object = engine::World::Get().CreateInactive(std::move(name));
        object.GetTransform().SetPosition(place);
        T& component = object.AddComponent<T>();
        fill(component);
        object.SetActive(true);
        return component;
    }
    static engine::BoxCollider& Block(Vec3 center, Vec3 size, Vec3 turn = Vec3(0)) {
        return Thing<engine::BoxCollider>("Block", center, [&](engine::BoxCollider& box) {
            box.GetTransform().SetEulerAngles(turn);
            box.SetSize(size);
        });
    }
    static engine::Rigidbody& Crate(Vec3 center, float size = 1) {
        return Thing<engine::Rigidbody>("Crate", center, [&](engine::Rigidbody& body) {
            body.Object().AddComponent<engine::BoxCollider>().SetSize(Vec3(size));
        });
    }
};

/// Compares vectors to within a millimetre, or what is given.
MATCHER_P2(NearTo, expected, tolerance, "") { return glm::distance(arg, expected) <= tolerance; }
MATCHER_P(NearTo, expected, "") { return glm::distance(arg, expected) <= 1e-3f; }
