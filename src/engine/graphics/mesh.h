#pragma once
// A shape as the processor knows it. Shape files, cars, people and packs are all built into this, and the renderer,
// the physics and the baker read it.

#include "engine/base/math.h"

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <vector>

namespace engine {

/// What a surface does besides: flakes of metal, another colour at the edges, more bulging reflections, light of its
/// own. Data and shaders know them as hundredths of 1: 0.2 is flakes.
enum class Effect : std::uint8_t { None = 0, Flakes = 20, Pearl = 40, Glass = 70, Lit = 100 };

/// How a surface answers light, in shares of 0..1: how strong its clear coat is, how much of it is metal, how sharp its
/// reflections are; and an effect.
struct Finish {
    float coat = 0, metal = 0, sharp = 0;
    Effect effect = Effect::None;
    bool operator==(const Finish&) const = default;

    /// Out of a data file; none when there is no such effect.
    static std::optional<Finish> From(std::span<const float, 4> numbers);
};

struct Vertex {
    Vec3 position{0};
    Vec3 normal{0, 1, 0};
    Vec2 uv{0};
    Color color;      // paint; alpha is opacity
    float shade = 1;  // how open the corner is: dark creases are below 1
    Finish finish;
    std::uint8_t joint = 0;  // of a figure: the joint that carries this corner
};

/// A stretch of triangles that share a material slot.
struct MeshPart {
    std::string material;                // the slot's name; empty: everything comes from the corners
    std::uint32_t first = 0, count = 0;  // in indices
};

/// Triangles are wound clockwise when seen from their front: cross(b - a, c - a) points outwards.
struct Mesh {
    std::vector<Vertex> vertices;
    std::vector<std::uint32_t> indices;
    std::vector<MeshPart> parts;  // together they cover all indices

    Bounds GetBounds() const;
    std::size_t TriangleCount() const { return indices.size() / 3; }
    /// Adds another mesh, moved by `placed`; parts of the same material at the seam become one.
    void Append(const Mesh& other, const Mat4& placed = Mat4(1));
};

}  // namespace engine
