#pragma once

#include "engine/text/Font.h"
#include "engine/ui/Theme.h"

#include <memory>
#include <string_view>

namespace engine {

class Image;
class DrawList;

/// What a Graphic paints itself with. Places are canvas units within its element, from the lower left corner, y up.
class Brush {
public:
    /// A rounded rectangle, with a border on its inside.
    void Box(Rect rect, float radius, Color fill, float border = 0, Color borderColor = {});
    /// What a shape of this size throws on what lies behind it.
    void Shadow(Rect rect, float radius, const Theme::Shadow& shadow);
    /// A part of a ring; degrees clockwise from the top.
    void Ring(Vec2 center, float radius, float width, Color color, float from = 0, float to = 360);
    /// `part` is the piece of the picture that is shown, in shares of it, from the top left.
    void Picture(Rect rect, const std::shared_ptr<Image>& image, Color tint = {}, Rect part = {0, 0, 1, 1},
                 float radius = 0);
    /// An icon of the theme, as large as the rectangle's shorter side. Mirrored where the language asks for it.
    void Icon(std::string_view name, Rect rect, Color color);
    /// A line of letters from its base line's left end.
    void Letters(const TextLine& line, Vec2 at, Color color);
    void Line(Vec2 from, Vec2 to, float width, Color color);
    /// Four corners, each with a colour: lower left, lower right, upper right, upper left.
    void Blend(Rect rect, const Color (&colors)[4]);

private:
    friend class Interface;
    explicit Brush(DrawList& list) : list(list) {}
    DrawList& list;
};

}  // namespace engine
