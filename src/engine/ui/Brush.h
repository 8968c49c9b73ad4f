#pragma once

#include "engine/text/Font.h"
#include "engine/ui/Outline.h"
#include "engine/ui/Theme.h"

#include <cstdint>
#include <memory>
#include <string_view>

namespace engine {

class Image;
class DrawList;
enum class ShapeKind : std::uint8_t;

/// What a Graphic paints itself with. Places are canvas units within its element, from the lower left corner, y up;
/// what comes later covers what came before.
class Brush {
public:
    /// A rounded rectangle, with a border on its inside.
    void Box(Rect rect, float radius, Color fill, float border = 0, Color borderColor = {});
    /// What a shape of this size throws on what lies behind it.
    void Shadow(Rect rect, float radius, const Theme::Shadow& shadow);
    /// A part of a ring with round ends; degrees clockwise from the top. `radius` is that of its outer edge.
    void Ring(Vec2 center, float radius, float width, Color color, float from = 0, float to = 360);
    void Line(Vec2 from, Vec2 to, float width, Color color);  // with round ends
    /// From one colour at each corner to the others: lower left, lower right, upper right, upper left.
    void Blend(Rect rect, const Color (&colors)[4]);
    /// `part` is the piece of the picture that is shown, in shares of it, from its top left.
    void Picture(Rect rect, const std::shared_ptr<Image>& image, Color tint = {}, Rect part = {0, 0, 1, 1},
                 float radius = 0);
    /// As much of a picture as a hand that turns clockwise from the top has passed; `share` is 0..1.
    void Slice(Rect rect, const std::shared_ptr<Image>& image, Color tint, float share);
    /// An icon of the theme in the middle of the rectangle, as large as its shorter side; other names are pictures.
    /// Turned round in right-to-left languages where its meaning asks for it.
    void Icon(std::string_view name, Rect rect, Color color, bool upsideDown = false);
    /// A line of text from the left end of its base line.
    void Letters(const TextLine& line, Vec2 at, Color color);
    void Letter(const PlacedGlyph& glyph, Vec2 lineStart, Color color);

    /// Paints only inside of a rectangle.
    Brush Within(Rect rect) const;
    /// For a sign beside its words: the language turns them round also where the screen stays as it was written.
    Brush AsRead() const;

    /// Whether this part of the screen is read from the right. Places in it count from the left all the same.
    bool IsMirrored() const { return mirrored; }

private:
    friend class Stage;
    /// `toPixels` brings places of an element to pixels. `straight`: it is neither turned nor just being scaled, so
    /// that edges belong on whole pixels. `clip` is an outline in pixels, or null.
    Brush(DrawList& list, const Mat4& toPixels, float alpha, bool mirrored, bool straight, const Outline* clip);

    struct Frame {  // a rectangle in pixels: its middle, the directions of its sides, and half of its size
        Vec3 center{0}, right{1, 0, 0}, up{0, 1, 0};
        Vec2 half{0};
    };
    Frame Pixels(Rect rect) const;
    struct Span {
        Vec2 low, high;
    };
    /// A whole frame and `pad` pixels round it, with `part` of a picture.
    void Put(ShapeKind kind, const Frame& frame, float pad, Vec4 shape, Color fill, Color border = {},
             Rect part = {0, 0, 1, 1}, const std::shared_ptr<Image>& image = nullptr);

    /// A rectangle of a frame, in pixels from its middle.
    void PutPiece(ShapeKind kind, const Frame& frame, Span local, Span uv, Vec4 shape, Color fill, Color border = {},
                  const std::shared_ptr<Image>& image = nullptr);

    DrawList& list;
    Mat4 toPixels;
    float unit;  // pixels of a canvas unit within this element
    bool straight;
    float alpha;
    bool mirrored;
    const Outline* clip;
    std::shared_ptr<const Outline> ownClip;  // of Within
};

}  // namespace engine
