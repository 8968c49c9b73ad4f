#pragma once
// Inside the renderer: what nobody sees because the back of a shelf or a wall stands before it.

#include "engine/graphics/BoxSides.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Shapes.h"

#include <span>
#include <vector>

namespace engine {

/// Whether all of a box lies within planes that are turned inwards.
bool IsWithin(std::span<const Vec4> planes, const Bounds& box);

/// The space behind a panel, as seen from one place.
struct Shade {
    Vec4 planes[5];

    bool Holds(const Bounds& box) const { return IsWithin(planes, box); }
    bool Touches(const Bounds& box) const;
    bool HoldsBall(const Vec4& ball) const {  // middle and radius
        for (const Vec4& plane : planes)
            if (glm::dot(Vec3(plane), Vec3(ball)) + plane.w < ball.w) return false;
        return true;
    }
};

/// Upright panels that rest and hide what is behind them.
class Partitions {
public:
    void Clear() { panels.clear(); }
    /// Finds those among the bodies of a thing.
    void Add(const std::vector<Solid>& solids, const Mat4& placed, int layer);
    /// What they hide from a view.
    std::vector<Shade> Shades(const View& view) const;

private:
    struct Panel {
        Vec3 center, across, upwards, normal;  // half of its width and height
        int layer;

        Bounds GetBounds() const;
        float Area() const { return 4 * glm::length(across) * glm::length(upwards); }
        bool Widen(const StandingBox& body);
        bool Join(const Panel& next);
        Shade SeenFrom(Vec3 eye) const;
    };
    std::vector<Panel> panels;
};

}  // namespace engine
