#pragma once
// Inside the renderer: the sides of boxes that nobody sees because something stands right before them. A full shelf
// shows a tenth of what its goods consist of.

#include "engine/graphics/mesh.h"

#include <cstdint>
#include <memory>
#include <vector>

namespace engine {

struct StandingBox;
struct HiddenSides;

/// A mesh taken for a box.
struct BoxForm {
    Bounds bounds;
    bool isFull = false;               // it fills its bounds on all sides but the lower one
    std::vector<std::uint8_t> sideOf;  // of each triangle: a bit for the side that it lies in, or 0

    /// Kept for as long as the game runs.
    static const BoxForm& Of(const std::shared_ptr<const Mesh>& mesh);
    /// How far a corner of the mesh goes towards the neighbours in the world, so that nobody looks into the box through
    /// the joints.
    Vec3 CloseJoints(Vec3 corner, const StandingBox& box, const HiddenSides& hidden) const;
};

/// A box as it stands in the world, turned in any way.
struct StandingBox {
    Bounds bounds;
    Vec3 center{0}, half[3]{};  // half of each edge

    StandingBox() = default;
    StandingBox(const Bounds& local, const Mat4& placed);
    /// Which share of the way between two points lies before the box; above 1: they miss it.
    float Before(Vec3 from, Vec3 to) const;
};

/// The sides of a box before which others stand.
struct HiddenSides {
    std::uint8_t sides = 0;  // bits as in BoxForm::sideOf
    float joints[6] = {};    // how far away the others are, in metres

    HiddenSides() = default;
    /// Only what is no farther away than `widest` counts.
    HiddenSides(const StandingBox& box, const std::vector<const StandingBox*>& others, float widest);
    /// Nothing can be seen but the lid.
    bool IsEnclosed() const { return (sides & 0b110011) == 0b110011; }
};

}  // namespace engine
