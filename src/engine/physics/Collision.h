#pragma once

#include "engine/object/Component.h"

#include <vector>

namespace engine {

class Collider;

/// Two solid things that met, as one of them sees it: what Component::WhenHit is told.
struct Collision {
    struct Point {
        Vec3 point;
        Vec3 normal;  // away from the other one
    };

    Ref<Collider> own, other;
    Vec3 relativeVelocity{0};   // of the other one towards this, just before they met; metres a second
    std::vector<Point> points;  // none in WhenContactEnded

    float Speed() const { return glm::length(relativeVelocity); }
};

}  // namespace engine
