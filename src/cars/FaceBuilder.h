#pragma once

#include "engine/graphics/mesh.h"

#include <optional>
#include <span>
#include <string>
#include <vector>

namespace cars {

using engine::Vec2, engine::Vec3;

/// On the other side of a toy.
inline Vec3 Mirrored(Vec3 v) { return {v.x, v.y, -v.z}; }

struct PaintLayout;

/// A colour with the way it shines.
struct Coat {
    engine::Color color;
    engine::Finish finish;
    bool isPaint = false;  // players can paint over it
    bool operator==(const Coat&) const = default;
};

/// The faces that can be painted, when they take their colours from a picture.
struct PaintedPart {
    const PaintLayout* layout = nullptr;  // where they lie on it; none: they keep their own
    std::string slot;                     // of the part, which is white
    bool keepsColors = false;             // it isn't
};

/// Collects the flat faces of a toy in millimetres, x to its front, y up and z to its right, and makes a mesh of them
/// whose narrow bevels look round while large faces stay flat.
///
/// The corners of a face run so that cross(b - a, c - a) points outwards. What has no area is left out.
class FaceBuilder {
public:
    void Triangle(Vec3 a, Vec3 b, Vec3 c, const Coat& coat);
    void Quad(Vec3 a, Vec3 b, Vec3 c, Vec3 d, const Coat& coat);
    /// A flat outline without dents as seen from its first corner.
    void Fan(std::span<const Vec3> corners, const Coat& coat);

    /// Faces are smoothed only with those of the same part.
    void BeginPart() { part++; }
    std::size_t Size() const { return faces.size(); }
    /// Adds all faces since `first` once more on the other side of z = 0.
    void Mirror(std::size_t first);
    void Remove(std::size_t first) { faces.resize(first); }

    struct Hit {
        float distance;
        Vec3 normal;
    };
    /// The first of the faces before `end` that a ray meets from outside.
    std::optional<Hit> Cast(Vec3 origin, Vec3 direction, std::size_t end) const;

    Vec3 SizeSince(std::size_t first) const;  // of the box round these faces
    float Height() const;                     // of the highest corner
    /// In metres and in the game's directions. What is `height` mm tall is shaded towards its foot; 0: evenly.
    engine::Mesh ToMesh(float height = 0, const PaintedPart& paint = {}) const;

private:
    struct Face {
        Vec3 corners[3];
        Vec3 normal;  // its length is twice the area
        Coat coat;
        int part;
    };
    std::vector<Face> faces;
    int part = 0;
};

}  // namespace cars
