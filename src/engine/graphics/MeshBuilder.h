#pragma once

#include "engine/graphics/Shapes.h"
#include "engine/graphics/mesh.h"

#include <array>
#include <functional>
#include <map>
#include <string>
#include <vector>

namespace engine {

/// How the body that is being built looks.
struct BuiltSurface {
    Color color;
    Finish finish;
    std::string slot;        // of the mesh part; empty: no texture
    Rect print{0, 0, 1, 1};  // the part of the texture that lies on a face
    Vec2 every{0};           // above 0: the texture repeats after so many metres instead
    Vec2 start{0};           // and begins so many metres before the middle of the face
};

/// Builds meshes out of plain bodies: boxes, walls, turned and extruded outlines, balls and cables. Each stands with
/// the middle of its foot at the origin; Add moves what another builder made. Far versions have no rounded edges and
/// fewer sides.
///
///     MeshBuilder builder(Detail::Near);
///     builder.surface.color = Color::Hex(0x2C8C8A);
///     builder.Box({2.2f, 1.0f, 0.8f}, {.round = 0.03f});
///     std::shared_ptr<const Mesh> counter = std::make_shared<Mesh>(builder.Take());
class MeshBuilder {
public:
    explicit MeshBuilder(Detail detail) : detail(detail) {}

    BuiltSurface surface;  // of what is built next

    /// +x, -x, +y, -y, +z, -z. The front is +z.
    enum Face { Right, Left, Top, Bottom, Front, Back };
    struct BoxOptions {
        float round = 0;             // radius of the edges
        float grid = 0;              // corners at least this often, to hold the light; 0: only at the ends
        std::array<bool, 6> open{};  // faces that are left out
        std::array<const BuiltSurface*, 6> surfaces{};  // of single faces, where they differ
        Vec2 top{-1, -1};       // width and depth of the upper end, where it differs: roofs, wedges
        bool onGround = false;  // no rounding below, where it would show as a dark slit
    };
    void Box(Vec3 size, const BoxOptions& options);

    /// A wall along x with openings, each given by its middle, sill, width and height.
    struct Opening {
        float x, y, width, height;
    };
    void Wall(Vec3 size, const std::vector<Opening>& openings, float grid, const BuiltSurface* back,
              const BuiltSurface* reveal);
    /// The solid boxes of such a wall.
    static std::vector<Bounds> WallPieces(Vec3 size, const std::vector<Opening>& openings);

    /// An outline of (radius, height) points, from the foot upwards, turned round the upright axis.
    void Turned(const std::vector<Vec2>& outline, int sides, float round);
    /// An outline in x and y, seen from the front, `depth` thick. Without depth: a sheet with two sides.
    void Extruded(std::vector<Vec2> outline, float depth, float round, float grid = 0);
    /// The outline with arcs of this radius in place of its corners.
    static std::vector<Vec2> Rounded(const std::vector<Vec2>& outline, float radius, Detail detail);
    /// `rough` pushes the surface in and out by that share: crowns of trees.
    void Ball(Vec3 size, int sides, float rough);
    void Cable(const std::vector<Vec3>& points, float thickness, int sides);

    /// Open ground over a rectangle of x and z, in squares. Where `height` is 0 at all four corners there is none.
    void Ground(Rect area, float square, const std::function<float(Vec2)>& height);

    void Add(const Mesh& mesh, const Mat4& placed);

    /// What was built, with one part for each slot.
    Mesh Take();

private:
    std::uint32_t Corner(Vec3 position, Vec3 normal, Vec2 uv, const BuiltSurface& look);
    /// Turns the triangle's front to where its corners' normals point; one without area is left out.
    void Triangle(std::uint32_t a, std::uint32_t b, std::uint32_t c);
    void Quad(std::uint32_t a, std::uint32_t b, std::uint32_t c, std::uint32_t d);
    /// The texture's place for a point of a flat face, `share` being 0..1 across it from the upper left.
    static Vec2 Uv(const BuiltSurface& look, Vec2 metres, Vec2 share);
    int Sides(int wanted, float radius) const;
    /// Halves edges of the slot's triangles from `first` on, until none is much longer than `grid`.
    void Refine(std::size_t first, float grid);

    Detail detail;
    Mesh mesh;
    std::vector<std::vector<std::uint32_t>> indices;  // by slot
    std::vector<std::string> slots;
    std::size_t slot = 0;
    void UseSlot(const std::string& name);
};

}  // namespace engine
