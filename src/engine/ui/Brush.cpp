#include "engine/ui/Brush.h"

#include "engine/graphics/Image.h"
#include "engine/ui/Atlas.h"
#include "engine/ui/DrawList.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Interface.h"

#include <algorithm>
#include <cmath>

namespace engine {
namespace {

constexpr float softness = 0.95f;  // how far a shadow reaches, in shares of its blur

std::array<std::uint8_t, 4> Bytes(Color c) {
    const auto byte = [](float v) { return static_cast<std::uint8_t>(std::lround(Clamp01(v) * 255)); };
    return {byte(c.r), byte(c.g), byte(c.b), byte(c.a)};
}

}  // namespace

Brush::Brush(DrawList& list, const Mat4& toPixels, float alpha, bool mirrored, bool straight, const Outline* clip)
    : list(list),
      toPixels(toPixels),
      unit(glm::length(Vec3(toPixels[0]))),
      straight(straight),
      alpha(alpha),
      mirrored(mirrored),
      clip(clip) {}

Brush Brush::Within(Rect rect) const {
    Outline outline;
    for (const Vec2 p : {Vec2(0, 0), Vec2(1, 0), Vec2(1, 1), Vec2(0, 1)})
        outline.emplace_back(TransformPoint(toPixels, {rect.x + rect.width * p.x, rect.y + rect.height * p.y, 0}));
    if (clip) CutOutline(outline, *clip);
    Brush inside = *this;
    inside.ownClip = std::make_shared<const Outline>(std::move(outline));
    inside.clip = inside.ownClip.get();
    return inside;
}

Brush Brush::AsRead() const {
    Brush turned = *this;
    turned.mirrored = Interface::RightToLeft();
    return turned;
}

Brush::Frame Brush::Pixels(Rect rect) const {
    Frame frame;
    const float wide = unit, high = glm::length(Vec3(toPixels[1]));
    frame.center = TransformPoint(toPixels, {rect.x + rect.width / 2, rect.y + rect.height / 2, 0});
    frame.half = Vec2(rect.width * wide, rect.height * high) * 0.5f;
    if (!straight) {
        frame.right = Vec3(toPixels[0]) / std::max(wide, 1e-6f);
        frame.up = Vec3(toPixels[1]) / std::max(high, 1e-6f);
        return frame;
    }
    const Vec2 low = glm::round(Vec2(frame.center) - frame.half), high2 = glm::round(Vec2(frame.center) + frame.half);
    frame.center = Vec3((low + high2) * 0.5f, frame.center.z);
    frame.half = (high2 - low) * 0.5f;
    return frame;
}

void Brush::Put(ShapeKind kind, const Frame& frame, float pad, Vec4 shape, Color fill, Color border, Rect part,
                const std::shared_ptr<Image>& image) {
    if (frame.half.x <= 0 || frame.half.y <= 0) return;
    const Vec2 share = Vec2(pad) / frame.half * 0.5f;  // the picture goes on beyond the edge
    const Vec2 low(part.x - part.width * share.x, part.y - part.height * share.y);
    const Vec2 high(part.x + part.width * (1 + share.x), part.y + part.height * (1 + share.y));
    PutPiece(kind, frame, {-frame.half - pad, frame.half + pad}, {{low.x, high.y}, {high.x, low.y}}, shape, fill,
             border, image);
}

void Brush::PutPiece(ShapeKind kind, const Frame& frame, Span local, Span uv, Vec4 shape, Color fill, Color border,
                     const std::shared_ptr<Image>& image) {
    fill.a *= alpha;
    border.a *= alpha;
    if (fill.a <= 0.001f && border.a <= 0.001f) return;
    DrawList::Corner corners[4];
    constexpr Vec2 sides[4] = {{0, 0}, {1, 0}, {1, 1}, {0, 1}};
    for (int i = 0; i < 4; ++i) {
        DrawList::Corner& c = corners[i];
        c.local = glm::mix(local.low, local.high, sides[i]);
        c.uv = glm::mix(uv.low, uv.high, sides[i]);
        c.place = frame.center + frame.right * c.local.x + frame.up * c.local.y;
        c.shape = shape;
        c.fill = Bytes(fill);
        c.border = Bytes(border);
    }
    list.Add(kind, image, corners, clip);
}

void Brush::Box(Rect rect, float radius, Color fill, float border, Color borderColor) {
    const Frame frame = Pixels(rect);
    const float round = std::min({radius * unit, frame.half.x, frame.half.y});
    if (straight && round <= 0 && border <= 0) return Put(ShapeKind::Flat, frame, 0, Vec4(0), fill);
    Put(ShapeKind::Box, frame, straight ? 0 : 1, {frame.half, round, border * unit}, fill,
        border > 0 ? borderColor : fill);
}

void Brush::Shadow(Rect rect, float radius, const Theme::Shadow& shadow) {
    Frame frame = Pixels(rect);
    if (shadow.color.a <= 0 || frame.half.x <= 0 || frame.half.y <= 0) return;
    const float blur = std::max(shadow.blur * unit, 0.5f), down = shadow.y * unit;
    const float round = std::min({radius * unit, frame.half.x, frame.half.y});
    frame.center -= frame.up * down;
    // Nothing under the shape itself, which may let light through: four strips round its inside.
    const Vec2 reach = frame.half + blur * softness, inside = glm::max(frame.half - round * 0.3f - 1.0f, Vec2(0));
    const float top = std::min(inside.y + down, reach.y), bottom = std::max(down - inside.y, -reach.y);
    for (const Span piece : {Span{{-reach.x, top}, reach}, Span{-reach, {reach.x, bottom}},
                             Span{{-reach.x, bottom}, {-inside.x, top}}, Span{{inside.x, bottom}, {reach.x, top}}}) {
        if (piece.high.x <= piece.low.x || piece.high.y <= piece.low.y) continue;
        const Vec2 toShape(0, -down);
        PutPiece(ShapeKind::Shadow, frame, piece, {piece.low + toShape, piece.high + toShape},
                 {frame.half, round, blur}, shadow.color);
    }
}

void Brush::Ring(Vec2 center, float radius, float width, Color color, float from, float to) {
    if (to <= from) return;
    const Rect rect{center.x - radius, center.y - radius, radius * 2, radius * 2};
    Put(ShapeKind::Ring, Pixels(rect), 1,
        {(radius - width / 2) * unit, width / 2 * unit, glm::radians(from), glm::radians(std::min(to, from + 360))},
        color);
}

void Brush::Line(Vec2 from, Vec2 to, float width, Color color) {
    const Vec3 a = TransformPoint(toPixels, Vec3(from, 0)), b = TransformPoint(toPixels, Vec3(to, 0));
    const Vec3 way = b - a, front = glm::cross(Vec3(toPixels[0]), Vec3(toPixels[1]));
    const float length = glm::length(way), half = width / 2 * unit;
    Frame frame{(a + b) * 0.5f, length > 1e-4f ? way / length : Vec3(1, 0, 0), {}, {length / 2 + half, half}};
    frame.up = Normalized(glm::cross(front, frame.right));
    Put(ShapeKind::Box, frame, 1, {frame.half, half, 0}, color, color);
}

void Brush::Blend(Rect rect, const Color (&colors)[4]) {
    const Frame frame = Pixels(rect);
    DrawList::Corner corners[4];
    constexpr Vec2 sides[4] = {{-1, -1}, {1, -1}, {1, 1}, {-1, 1}};
    for (int i = 0; i < 4; ++i) {
        corners[i].place =
            frame.center + frame.right * frame.half.x * sides[i].x + frame.up * frame.half.y * sides[i].y;
        corners[i].fill = Bytes(colors[i].WithAlpha(colors[i].a * alpha));
    }
    list.Add(ShapeKind::Flat, nullptr, corners, clip);
}

void Brush::Picture(Rect rect, const std::shared_ptr<Image>& image, Color tint, Rect part, float radius) {
    if (!image) return;
    const Frame frame = Pixels(rect);
    const float round = std::min({radius * unit, frame.half.x, frame.half.y});
    Put(round > 0 ? ShapeKind::RoundPicture : ShapeKind::Picture, frame, 0, {frame.half, round, 0}, tint, {}, part,
        image);
}

void Brush::Slice(Rect rect, const std::shared_ptr<Image>& image, Color tint, float share) {
    const Vec2 middle(rect.x + rect.width / 2, rect.y + rect.height / 2);
    const float reach = rect.width + rect.height;
    for (int quarter = 0; quarter < 4 && share * 4 > static_cast<float>(quarter); ++quarter) {
        const float from = glm::radians(90.0f * static_cast<float>(quarter));
        const float to = std::min(from + pi / 2, share * 2 * pi);
        const auto hand = [&](float angle) {
            return Vec2(TransformPoint(toPixels, Vec3(middle + Vec2(std::sin(angle), std::cos(angle)) * reach, 0)));
        };
        Outline wedge{Vec2(TransformPoint(toPixels, Vec3(middle, 0))), hand(to), hand(from)};
        if (clip) CutOutline(wedge, *clip);
        Brush part(list, toPixels, alpha, mirrored, straight, &wedge);
        if (!wedge.empty()) part.Picture(rect, image, tint);
    }
}

void Brush::Icon(std::string_view name, Rect rect, Color color, bool upsideDown) {
    if (name.empty()) return;
    const float side = std::min(rect.width, rect.height);
    if (!Icons::Has(name)) {
        const auto image = Image::Get(name);
        const Vec2 size = Vec2(image->Width(), image->Height());
        const Vec2 shown = size * (side / std::max({size.x, size.y, 1.0f}));
        return Picture({rect.x + (rect.width - shown.x) / 2, rect.y + (rect.height - shown.y) / 2, shown.x, shown.y},
                       image, Color{1, 1, 1, color.a});
    }
    const Frame frame = Pixels({rect.x + (rect.width - side) / 2, rect.y + (rect.height - side) / 2, side, side});
    const int pixels = static_cast<int>(std::lround(frame.half.y * 2));
    for (const bool accent : {false, true})
        if (const Atlas::Entry* entry = Atlas::Get().Icon(name, pixels, accent)) {
            Rect part = entry->place;
            if (mirrored && Icons::IsMirrored(name)) part = {part.x + part.width, part.y, -part.width, part.height};
            if (upsideDown) part = {part.x, part.y + part.height, part.width, -part.height};
            const Color ink = accent ? Theme::GetColor("tomato").WithAlpha(color.a) : color;
            Put(ShapeKind::Letter, frame, 0, Vec4(0), ink, {}, part);
        }
}

void Brush::Letters(const TextLine& line, Vec2 at, Color color) {
    for (const PlacedGlyph& glyph : line.glyphs)
        if (glyph.font >= 0) Letter(glyph, at, color);
}

void Brush::Letter(const PlacedGlyph& glyph, Vec2 lineStart, Color color) {
    const Vec3 origin = TransformPoint(toPixels, Vec3(lineStart + glyph.position, 0));
    const float pixels = glyph.size * unit;
    if (pixels < 1) return;
    Frame frame;
    if (straight) {
        const int quarters = static_cast<int>(std::lround(origin.x * 4));
        const int shift = ((quarters % 4) + 4) % 4;
        const Atlas::Entry& entry = Atlas::Get().Letter(glyph.font, glyph.glyph, pixels, shift);
        frame.half = Vec2(entry.place.width, entry.place.height) * 0.5f;
        const Vec2 corner(static_cast<float>((quarters - shift) / 4) + entry.left,
                          std::ceil(origin.y - 0.05f) + entry.top);
        frame.center = Vec3(corner.x + frame.half.x, corner.y - frame.half.y, origin.z);
        return Put(ShapeKind::Letter, frame, 0, Vec4(0), color, {}, entry.place);
    }
    // In motion, or seen from the side: the nearest of a few sizes, stretched.
    const float drawn = std::min(std::exp2(std::ceil(std::log2(pixels) * 3) / 3), 400.0f), stretch = pixels / drawn;
    const Atlas::Entry& entry = Atlas::Get().Letter(glyph.font, glyph.glyph, drawn, 0);
    frame = Pixels({0, 0, 1, 1});
    frame.half = Vec2(entry.place.width, entry.place.height) * 0.5f * stretch;
    frame.center =
        origin + frame.right * (entry.left * stretch + frame.half.x) + frame.up * (entry.top * stretch - frame.half.y);
    Put(ShapeKind::Letter, frame, 0, Vec4(0), color, {}, entry.place);
}

}  // namespace engine
