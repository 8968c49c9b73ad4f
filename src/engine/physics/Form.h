#pragma once
// The plain convex bodies that every question of physics.h and every step of the CapsuleMover is answered with, exactly
// and without the rounded corners and tolerances of a simulation.

#include "engine/base/math.h"

#include <cstdint>
#include <optional>

namespace engine {

/// A convex body, usually in the world.
struct Form {
    enum class Kind : std::uint8_t { Ball, Capsule, Cylinder, Box, Triangle };

    Kind kind = Kind::Box;
    Vec3 center{0};
    glm::mat3 axes{1};  // its own x, y and z; of a triangle the three corners, seen from the centre
    Vec3 half{0};       // Box: half its sizes. Others: x is the radius, y half the height of the straight part

    static Form Ball(Vec3 center, float radius) { return {Kind::Ball, center, glm::mat3(1), {radius, 0, 0}}; }
    static Form Box(Vec3 center, Vec3 half, Quat rotation = noTurn) {
        return {Kind::Box, center, glm::mat3_cast(rotation), half};
    }
    /// Wound like those of a Mesh: cross(b - a, c - a) points outwards.
    static Form Triangle(Vec3 a, Vec3 b, Vec3 c);

    Vec3 Corner(int i) const { return center + axes[i]; }  // of a triangle
    Vec3 Face() const {
        return glm::cross(axes[1] - axes[0], axes[2] - axes[0]);
    }  // its outward normal, not of length 1
    Bounds GetBounds() const;
};

/// How a body lies to a point or a line.
struct Nearness {
    float distance;  // below 0: how far it would have to move to get out
    Vec3 normal;     // from the body towards the asker
    Vec3 point;      // on the surface
};
/// To the straight line from `a` to `b`, which may be the same point.
Nearness Nearest(const Form& form, Vec3 a, Vec3 b);

/// Where something that moves meets a body.
struct Meeting {
    float distance;  // that it has moved by then
    Vec3 point, normal;
};
/// The front of the body only; nothing when the ray begins inside.
std::optional<Meeting> CastRay(const Form& form, const Ray& ray, float distance);
/// A line from `a` to `b`, thickened to `radius`, that moves along `direction` (of length 1). What it touches at the
/// start and moves into is met at 0.
std::optional<Meeting> Sweep(const Form& form, Vec3 a, Vec3 b, float radius, Vec3 direction, float distance);

/// Whether two bodies share space; touching is not enough.
bool Overlap(const Form& a, const Form& b);

}  // namespace engine
