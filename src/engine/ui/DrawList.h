#pragma once

#include "engine/ui/Outline.h"

#include <array>
#include <cstdint>
#include <memory>
#include <vector>

namespace engine {

class Image;

/// The kinds of shapes that an interface is made of; each has a small shader of its own.
enum class ShapeKind : std::uint8_t { Flat, Box, Shadow, Ring, Letter, Picture, RoundPicture };
constexpr int shapeKinds = 7;

/// What a canvas shows, as triangles in long runs of one kind. A shape joins an earlier run when nothing that came
/// between lies under it.
class DrawList {
public:
    struct Corner {
        Vec3 place{0};  // pixels, y up; or metres in the world
        Vec2 local{0};  // pixels from the shape's middle
        Vec2 uv{0};
        Vec4 shape{0};  // half width, half height, radius, border; a ring's and a shadow's values
        std::array<std::uint8_t, 4> fill{}, border{};
    };
    struct Run {
        ShapeKind kind;
        std::shared_ptr<Image> image;
        std::vector<std::uint32_t> indices;
        std::vector<Rect> areas;
        Rect area;  // round all of them
    };

    void Clear();
    /// What is added from now on stands in the world: `toWorld` brings its pixels there, `toCard` the world onto the
    /// picture.
    void StandAt(const Mat4& toWorld, const Mat4& toCard);
    /// `clip`: in the same pixels, or null.
    void Add(ShapeKind kind, const std::shared_ptr<Image>& image, const Corner (&quad)[4], const Outline* clip);

    const std::vector<Corner>& Corners() const { return corners; }
    const std::vector<Run>& Runs() const { return runs; }
    std::size_t Shapes() const { return shapes; }

private:
    Rect AreaOf(const Corner (&quad)[4]) const;
    Run& RunFor(ShapeKind kind, const std::shared_ptr<Image>& image, const Rect& area);

    std::vector<Corner> corners;
    std::vector<Run> runs;
    std::size_t shapes = 0;
    bool inWorld = false;
    Mat4 toWorld{1}, toCard{1};
};

}  // namespace engine
