#pragma once
// Painting with smooth edges, on the processor: icons, card prints, shop signs, posters, price tags, floors.

#include "engine/graphics/Picture.h"

#include <memory>
#include <string_view>
#include <vector>

namespace engine {

/// The outline of what is painted: straight lines and curves, closed or open. Every method adds to it; what overlaps is
/// painted once, and a loop that runs the other way round cuts a hole.
class Path {
public:
    Path& Move(Vec2 to);  // begins a new piece
    Path& Line(Vec2 to);
    Path& Curve(Vec2 control, Vec2 to);
    Path& Curve(Vec2 control1, Vec2 control2, Vec2 to);
    Path& Close();

    /// `radius` is held to half the shorter side.
    Path& Add(Rect rect, float radius = 0);
    Path& AddDisc(Vec2 center, float radius) { return AddOval(center, {radius, radius}); }
    Path& AddOval(Vec2 center, Vec2 radii);
    /// Degrees run clockwise from "to the right". An open piece; Line to the centre and Close for a slice of cake.
    Path& AddArc(Vec2 center, float radius, float from, float to);
    /// A closed outline; `rounding` is the radius at its corners.
    Path& AddPolygon(const std::vector<Vec2>& corners, float rounding = 0);
    /// `points` tips at `radius`, the first one upwards, and dents at `inner` times the radius.
    Path& AddStar(Vec2 center, float radius, int points = 5, float inner = 0.5f, float rounding = 0);
    /// All pieces so far run the other way round: the next ones cut holes into them, or they into those.
    Path& Reverse();

    struct Polyline {
        std::vector<Vec2> points;
        bool closed = false;
    };
    /// The pieces after `place`, with curves as short straight lines that look round where one unit is a pixel.
    std::vector<Polyline> Flatten(const glm::mat3x2& place) const;

private:
    struct Segment {  // a cubic curve
        Vec2 control1, control2, to;
    };
    struct Piece {
        Vec2 start{0};
        std::vector<Segment> segments;
        bool closed = false;
    };
    Piece& Open();  // the piece that is being drawn
    std::vector<Piece> pieces;
};

/// What a shape is filled with: one colour (a Color will do wherever an Ink is asked for) or a blend between several.
class Ink {
public:
    struct Stop {
        float at;  // 0..1
        Color color;
    };

    Ink(Color color) : stops{{0, color}} {}
    static Ink Linear(Vec2 from, Vec2 to, std::vector<Stop> stops);
    static Ink Linear(Vec2 from, Vec2 to, Color first, Color last) { return Linear(from, to, {{0, first}, {1, last}}); }
    static Ink Radial(Vec2 center, float radius, std::vector<Stop> stops);
    static Ink Radial(Vec2 center, float radius, Color middle, Color rim) {
        return Radial(center, radius, {{0, middle}, {1, rim}});
    }
    Color At(Vec2 place) const;
    bool IsPlain() const { return kind == Kind::Plain; }

private:
    enum class Kind { Plain, Linear, Radial } kind = Kind::Plain;
    Vec2 from{0}, to{0};
    float radius = 0;
    std::vector<Stop> stops;
};

enum class TextAlign { Left, Center, Right };

struct TextStyle {
    float size = 24;  // of the em square; capitals are 0.7 of it high
    Ink color = Color{};
    TextAlign align = TextAlign::Left;
    float outline = 0;  // width of the edge round the letters, painted beneath them
    Color outlineColor{0, 0, 0, 1};
    float slant = 0;    // how far a letter leans to the right, as a share of its height
    float spacing = 0;  // added between letters, in shares of the size; not for joined scripts
};

/// Paints shapes into a picture. Places and sizes are in pixels from the top left, y downwards, unless the transform
/// says otherwise; angles are degrees, clockwise.
///
///     Painter p(picture);
///     p.Scale(picture.width / 160.0f);  // from here on in millimetres of a card
///     p.RoundedRect({4, 4, 152, 202}, 6, Ink::Linear({0, 4}, {0, 206}, Color::Hex(0x3F9BD6), Color::Hex(0x6FB5E3)));
///     p.Text("Basic", {80, 64}, {.size = 37, .color = Color::Hex(0xFFF6E4), .align = TextAlign::Center});
///
/// Several threads may paint at once, each into its own picture.
class Painter {
public:
    /// The picture must outlive the painter.
    explicit Painter(Picture& picture);

    // Transforms apply to what is painted afterwards, the latest first. Push keeps transform and clip, Pop restores
    // them.
    void Push();
    void Pop();
    void Move(Vec2 by);
    void Turn(float degrees);
    void Scale(float factor) { Scale(Vec2(factor, factor)); }
    void Scale(Vec2 factors);
    /// Paints only inside `path` until the matching Pop; several clips leave what they share.
    void Clip(const Path& path);

    void Fill(const Path& path, const Ink& ink);
    /// A line along the path, with round joints and ends.
    void Stroke(const Path& path, float width, const Ink& ink);

    void RoundedRect(Rect rect, float radius, const Ink& ink) { Fill(Path().Add(rect, radius), ink); }
    void Disc(Vec2 center, float radius, const Ink& ink) { Fill(Path().AddDisc(center, radius), ink); }
    void Line(Vec2 from, Vec2 to, float width, const Ink& ink) { Stroke(Path().Move(from).Line(to), width, ink); }
    void Arc(Vec2 center, float radius, float from, float to, float width, const Ink& ink) {
        Stroke(Path().AddArc(center, radius, from, to), width, ink);
    }
    void Polygon(const std::vector<Vec2>& corners, const Ink& ink, float rounding = 0) {
        Fill(Path().AddPolygon(corners, rounding), ink);
    }

    /// One line of text on the base line at `at`, which is its left end, middle or right end as `align` says.
    void Text(std::string_view text, Vec2 at, const TextStyle& style);
    /// The same, made smaller where it would be wider than `width`.
    void TextWithin(std::string_view text, Vec2 at, float width, TextStyle style);
    static float TextWidth(std::string_view text, float size);

    /// Another picture, stretched into `into`; its colours are multiplied by `tint`.
    void Draw(const Picture& picture, Rect into, Color tint = {});

private:
    struct State {
        glm::mat3x2 place{1, 0, 0, 1, 0, 0};                    // from painted units to pixels
        std::shared_ptr<const std::vector<std::uint8_t>> clip;  // share of each pixel; none: everything
    };
    using Outline = std::vector<Path::Polyline>;
    void FillOutline(const Outline& outline, const Ink& ink);
    void StrokeOutline(const Outline& outline, float width, const Ink& ink);
    /// Blends `color(place)` into every covered pixel; `place` is in painted units.
    template <class Coverage, class Colors>
    void Blend(const Coverage& coverage, const Colors& color);
    template <class Coverage>
    void BlendInk(const Coverage& coverage, const Ink& ink);

    Picture& picture;
    State state;
    std::vector<State> kept;
};

}  // namespace engine
