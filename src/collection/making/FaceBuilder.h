#pragma once

#include "engine/graphics/mesh.h"

#include <optional>
#include <span>
#include <vector>

namespace collection {

using engine::Vec2, engine::Vec3;

/// A colour with the way it shines.
struct Coat {
    engine::Color color;
    engine::Finish finish;
    bool operator==(const Coat&) const = default;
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
    struct Options {
        float height = 0;       // what is so many mm tall is shaded towards its foot; 0: evenly
        bool paintable = true;  // with texture coordinates, at the price of some more corners
    };
    /// In metres and in the game's directions.
    ///
    /// Its texture coordinates are those of a square picture 260 mm wide that can be painted on, the same for all cars
    /// and all their versions: on top the right side, below it the left one, each 90 mm high, and then the car from
    /// above. The front is to the right.
    engine::Mesh ToMesh(const Options& options) const;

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

}  // namespace collection
