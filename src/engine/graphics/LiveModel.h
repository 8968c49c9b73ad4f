#pragma once

#include "engine/graphics/Bake.h"
#include "engine/graphics/Camera.h"

#include <cstdint>
#include <memory>
#include <span>

namespace engine {

class Image;

/// A corner as the card reads it, in the world. Make it with Corner::From, or fill it in where speed counts.
struct Corner {
    Vec3 position{0};
    std::int8_t normal[4] = {0, 127, 0, 0};
    std::uint8_t color[4] = {255, 255, 255, 255};  // paint and opacity
    std::uint8_t day[4] = {};                      // daylight as sqrt(light / 4); the fourth: how much it glows
    std::uint8_t lamps[4] = {};                    // lamplight likewise; the fourth: how much it glows in the evening
    std::uint8_t finish[4] = {};                   // as in Finish
    Vec2 uv{0};

    void SetNormal(Vec3 unit);
    void SetColor(Color paint);
    void SetLight(const LightSample& light, float shade = 1);
    void SetFinish(const Finish& value);
    static Corner From(const Vertex& vertex, const LightSample& light);
};

/// Triangles that are new in every frame, collected from everybody who has some. All of one kind and image are drawn in
/// one call, so sixty people cost as little as one.
class LiveTriangles {
public:
    /// Room for corners and triangles; fill all of both. Corner numbers count from `first`. Valid until the next Add.
    struct Room {
        std::span<Corner> corners;
        std::span<std::uint32_t> indices;
        std::uint32_t first;
    };
    enum Kind {
        Solid,    // lit like everything else, and hides what is behind it
        Blended,  // lit by nothing; its opacity counts; drawn after all solid things, from far to near
        Glowing   // the same, but added to what is behind it: light, sparks
    };
    virtual Room Add(Kind kind, std::size_t corners, std::size_t indices, const std::shared_ptr<Image>& image = {}) = 0;

    /// A square that faces the eye; `turn` in degrees.
    void AddCard(Kind kind, const View& view, Vec3 center, Vec2 halfSize, Color color, float turn = 0,
                 const std::shared_ptr<Image>& image = {}, Rect uv = {0, 0, 1, 1});
    /// A ribbon through `points` that faces the eye. Width and colour run from the first point to the last.
    void AddRibbon(Kind kind, const View& view, std::span<const Vec3> points, Vec2 width, Color from, Color to,
                   const std::shared_ptr<Image>& image = {});
    /// The soft dark spot under something that moves, lying on the ground at `center`.
    void AddShadow(Vec3 center, Vec2 halfSize, float strength = 0.45f, float turn = 0);

protected:
    ~LiveTriangles() = default;
};

/// A component that draws new triangles each frame: posed people, particles, trails, lines, sprites, texts in the
/// world.
class LiveModel : public Component {
protected:
    /// What it fills in the world; it isn't asked to draw while no camera sees that. Empty: it is always asked.
    virtual Bounds DrawnBounds() const = 0;
    /// Called once for each camera that sees it, after LateFrame.
    virtual void Draw(const View& view, LiveTriangles& out) = 0;

    void WhenEnabled() override;  // call these from an override
    void WhenDisabled() override;

private:
    friend class Renderer;
    BOOST_DESCRIBE_CLASS(LiveModel, (Component), (), (), ())
};

}  // namespace engine
