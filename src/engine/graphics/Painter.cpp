#include "engine/graphics/Painter.h"

#include "engine/base/parallel.h"
#include "engine/text/Font.h"

#include <algorithm>
#include <cmath>
#include <mutex>
#include <stdexcept>
#include <utility>

namespace engine {

namespace {

Vec2 Direction(float degrees) { return {std::cos(degrees * pi / 180), std::sin(degrees * pi / 180)}; }

Vec2 CurveAt(Vec2 a, Vec2 b, Vec2 c, Vec2 d, float t) {
    const float s = 1 - t;
    return a * (s * s * s) + b * (3 * s * s * t) + c * (3 * s * t * t) + d * (t * t * t);
}

/// How much of each pixel of a part of the picture is covered, 0..1.
struct Coverage {
    int x = 0, y = 0, width = 0, height = 0;
    std::vector<float> shares;

    /// The pixels between two corners that lie in the picture.
    Coverage(Vec2 min, Vec2 max, const Picture& picture) {
        if (!(min.x <= max.x && min.y <= max.y)) return;  // nothing, or not a number
        const auto hold = [](float v, int limit) { return static_cast<int>(std::clamp(v, 0.0f, float(limit))); };
        x = hold(std::floor(min.x), picture.width);
        y = hold(std::floor(min.y), picture.height);
        width = hold(std::ceil(max.x), picture.width) - x;
        height = hold(std::ceil(max.y), picture.height) - y;
        shares.resize(std::size_t(width) * std::size_t(height));
    }
};

/// Adds up, for each pixel, by how much the covered area changes there from its left neighbour. Summing along the rows
/// gives the exact area, whatever the number of edges.
class AreaSum {
public:
    explicit AreaSum(Coverage& into) : into(into), row(into.width + 2) { changes.resize(row * into.height); }

    void Edge(Vec2 a, Vec2 b) {
        a -= Vec2(into.x, into.y);
        b -= Vec2(into.x, into.y);
        const float right = static_cast<float>(into.width);
        // What lies beyond the left or right border is moved onto it, which leaves the areas inside unchanged.
        float cuts[4] = {0, 1, 1, 1};
        int count = 1;
        for (float border : {0.0f, right}) {
            const float t = (border - a.x) / (b.x - a.x);
            if (t > 0 && t < 1) cuts[count++] = t;
        }
        if (count == 3 && cuts[1] > cuts[2]) std::swap(cuts[1], cuts[2]);
        cuts[count] = 1;
        for (int i = 0; i < count; i++) {
            Vec2 from = a + (b - a) * cuts[i], to = a + (b - a) * cuts[i + 1];
            from.x = std::clamp(from.x, 0.0f, right);
            to.x = std::clamp(to.x, 0.0f, right);
            InsideEdge(from, to);
        }
    }

    void Finish() {
        for (int y = 0; y < into.height; y++) {
            float sum = 0;
            for (int x = 0; x < into.width; x++) {
                sum += changes[y * row + x];
                into.shares[std::size_t(y) * into.width + x] = std::min(std::abs(sum), 1.0f);
            }
        }
    }

private:
    void InsideEdge(Vec2 a, Vec2 b) {
        if (a.y == b.y) return;
        const float way = a.y < b.y ? 1.0f : -1.0f;
        if (way < 0) std::swap(a, b);
        const float slope = (b.x - a.x) / (b.y - a.y);
        const int last = std::min(into.height, static_cast<int>(std::ceil(b.y)));
        for (int y = std::max(0, static_cast<int>(std::floor(a.y))); y < last; y++) {
            const float top = std::max(a.y, float(y)), bottom = std::min(b.y, float(y + 1));
            if (bottom <= top) continue;
            float x0 = a.x + (top - a.y) * slope, x1 = a.x + (bottom - a.y) * slope;
            if (x0 > x1) std::swap(x0, x1);
            const float width = static_cast<float>(into.width);
            x0 = std::clamp(x0, 0.0f, width);
            x1 = std::clamp(x1, 0.0f, width);
            const float height = (bottom - top) * way;
            float* changed = &changes[y * row];
            const int first = static_cast<int>(x0), end = static_cast<int>(std::ceil(x1));
            if (end <= first + 1) {
                const float rightOf = (x0 + x1) / 2 - float(first);
                changed[first] += height * (1 - rightOf);
                changed[first + 1] += height * rightOf;
                continue;
            }
            // The edge crosses several pixels of this row: the area to its right grows by a square, then evenly.
            float before = 0;
            for (int x = first; x < end; x++) {
                const float from = std::max(x0, float(x)), to = std::min(x1, float(x + 1));
                const float passed = (to - x0) / (x1 - x0);
                const float entering = (from - x0) / (x1 - x0);
                const float area = (entering + passed) / 2 * (to - from) + passed * (float(x + 1) - to);
                changed[x] += height * (area - before);
                before = area;
            }
            changed[end] += height * (1 - before);
        }
    }

    Coverage& into;
    std::size_t row;
    std::vector<float> changes;
};

struct Box {
    Vec2 min{1e30f}, max{-1e30f};
    explicit Box(const std::vector<Path::Polyline>& outline) {
        for (const auto& piece : outline)
            for (Vec2 p : piece.points) {
                min = glm::min(min, p);
                max = glm::max(max, p);
            }
    }
};

Coverage FillCoverage(const std::vector<Path::Polyline>& outline, const Picture& picture) {
    const Box box(outline);
    Coverage coverage(box.min, box.max, picture);
    if (coverage.shares.empty()) return coverage;
    AreaSum sum(coverage);
    for (const auto& [points, closed] : outline)
        for (std::size_t i = 0; i < points.size(); i++) sum.Edge(points[i], points[(i + 1) % points.size()]);
    sum.Finish();
    return coverage;
}

/// Calls `work` for all rows from one to another; of something large several bands at once.
template <class Work>
void InBands(const Coverage& area, const Work& work) {
    constexpr int few = 1 << 15;  // pixels
    const int bands = std::clamp(area.width * area.height / few, 1, 8);
    if (bands == 1) return work(0, area.height);
    InParallel(std::size_t(bands),
               [&](std::size_t i) { work(area.height * int(i) / bands, area.height * int(i + 1) / bands); });
}

/// The line is where a pixel is nearer than half its width: joints and ends are round by themselves.
Coverage StrokeCoverage(const std::vector<Path::Polyline>& outline, float width, const Picture& picture) {
    const float half = width / 2;
    const Box box(outline);
    Coverage coverage(box.min - (half + 1), box.max + (half + 1), picture);
    InBands(coverage, [&](int top, int bottom) {
        for (const auto& [points, closed] : outline) {
            const std::size_t count = closed || points.size() == 1 ? points.size() : points.size() - 1;
            for (std::size_t i = 0; i < count; i++) {
                const Vec2 a = points[i] - Vec2(coverage.x, coverage.y);
                const Vec2 way = points[(i + 1) % points.size()] - points[i];
                const float shorten = 1 / std::max(glm::dot(way, way), 1e-12f);
                const Vec2 low = glm::min(a, a + way) - (half + 1), high = glm::max(a, a + way) + (half + 1);
                const int y1 = std::min(bottom, static_cast<int>(std::ceil(high.y)));
                const int x1 = std::min(coverage.width, static_cast<int>(std::ceil(high.x)));
                for (int y = std::max(top, static_cast<int>(low.y)); y < y1; y++)
                    for (int x = std::max(0, static_cast<int>(low.x)); x < x1; x++) {
                        float& share = coverage.shares[std::size_t(y) * coverage.width + x];
                        if (share == 1) continue;  // most of a wide line lies under its other pieces, too
                        const Vec2 p = Vec2(x + 0.5f, y + 0.5f) - a;
                        const float distance = glm::length(p - way * Clamp01(glm::dot(p, way) * shorten));
                        const float covered = std::min(distance + 0.5f, half) - std::max(distance - 0.5f, -half);
                        share = std::max(share, Clamp01(covered));
                    }
            }
        }
    });
    return coverage;
}

void BlendPixel(std::uint8_t* pixel, const Color& color, float covered) {
    const float alpha = std::min(color.a * covered, 1.0f);
    if (alpha <= 0) return;
    if (pixel[3] == 255) {  // the usual ground
        const Vec3 mixed =
            Vec3(color.r, color.g, color.b) * (alpha * 255) + Vec3(pixel[0], pixel[1], pixel[2]) * (1 - alpha) + 0.5f;
        for (int i = 0; i < 3; i++) pixel[i] = static_cast<std::uint8_t>(std::clamp(mixed[i], 0.0f, 255.0f));
        return;
    }
    const float below = pixel[3] / 255.0f * (1 - alpha), all = alpha + below, share = alpha / all;
    pixel[0] = ToByte(color.r * share + pixel[0] / 255.0f * (1 - share));
    pixel[1] = ToByte(color.g * share + pixel[1] / 255.0f * (1 - share));
    pixel[2] = ToByte(color.b * share + pixel[2] / 255.0f * (1 - share));
    pixel[3] = ToByte(all);
}

}  // namespace

Path::Piece& Path::Open() {
    if (pieces.empty() || pieces.back().closed) pieces.push_back({pieces.empty() ? Vec2(0) : pieces.back().start});
    return pieces.back();
}

Path& Path::Move(Vec2 to) {
    pieces.push_back({to});
    return *this;
}

Path& Path::Line(Vec2 to) {
    Piece& piece = Open();
    const Vec2 from = piece.segments.empty() ? piece.start : piece.segments.back().to;
    piece.segments.push_back({from + (to - from) / 3.0f, to + (from - to) / 3.0f, to});
    return *this;
}

Path& Path::Curve(Vec2 control, Vec2 to) {
    Piece& piece = Open();
    const Vec2 from = piece.segments.empty() ? piece.start : piece.segments.back().to;
    return Curve(from + (control - from) * (2.0f / 3), to + (control - to) * (2.0f / 3), to);
}

Path& Path::Curve(Vec2 control1, Vec2 control2, Vec2 to) {
    Open().segments.push_back({control1, control2, to});
    return *this;
}

Path& Path::Close() {
    if (!pieces.empty()) pieces.back().closed = true;
    return *this;
}

Path& Path::Add(Rect r, float radius) {
    return AddPolygon({{r.x, r.y}, {r.x + r.width, r.y}, {r.x + r.width, r.y + r.height}, {r.x, r.y + r.height}},
                      std::min(radius, std::min(r.width, r.height) / 2));
}

Path& Path::AddOval(Vec2 center, Vec2 radii) {
    constexpr float k = 0.5522848f;  // makes a cubic curve a quarter of a circle
    const auto at = [&](float x, float y) { return center + radii * Vec2(x, y); };
    return Move(at(1, 0))
        .Curve(at(1, k), at(k, 1), at(0, 1))
        .Curve(at(-k, 1), at(-1, k), at(-1, 0))
        .Curve(at(-1, -k), at(-k, -1), at(0, -1))
        .Curve(at(k, -1), at(1, -k), at(1, 0))
        .Close();
}

Path& Path::AddArc(Vec2 center, float radius, float from, float to) {
    const int count = std::max(1, static_cast<int>(std::ceil(std::abs(to - from) / 90)));
    const float step = (to - from) / float(count);
    const float reach = 4.0f / 3 * std::tan(step * pi / 720) * radius;
    const auto across = [](Vec2 v) { return Vec2(-v.y, v.x); };
    Move(center + Direction(from) * radius);
    for (int i = 0; i < count; i++) {
        const Vec2 a = Direction(from + step * float(i)), b = Direction(from + step * float(i + 1));
        Curve(center + a * radius + across(a) * reach, center + b * radius - across(b) * reach, center + b * radius);
    }
    return *this;
}

Path& Path::AddPolygon(const std::vector<Vec2>& corners, float rounding) {
    const std::size_t count = corners.size();
    if (count < 2) return *this;
    float area = 0;
    for (std::size_t i = 0; i < count; i++) area += Cross(corners[i], corners[(i + 1) % count]);
    // All shapes run clockwise, so that overlapping ones join instead of cutting each other.
    const auto corner = [&](std::size_t i) { return corners[area >= 0 ? i % count : count - 1 - i % count]; };
    bool begun = false;
    for (std::size_t i = 0; i < count; i++) {
        const Vec2 here = corner(i), before = corner(i + count - 1) - here, after = corner(i + 1) - here;
        const float room = std::min(glm::length(before), glm::length(after)) / 2;
        const float turn = pi - std::atan2(std::abs(Cross(before, after)), glm::dot(before, after));
        const float cut = std::min(rounding * std::tan(turn / 2), room);
        if (cut < 1e-5f || turn < 1e-4f) {
            if (std::exchange(begun, true)) Line(here);
            else Move(here);
            continue;
        }
        const Vec2 a = glm::normalize(before), b = glm::normalize(after);
        const float left = cut - 4.0f / 3 * std::tan(turn / 4) * cut / std::tan(turn / 2);
        if (std::exchange(begun, true)) Line(here + a * cut);
        else Move(here + a * cut);
        Curve(here + a * left, here + b * left, here + b * cut);
    }
    return Close();
}

Path& Path::AddStar(Vec2 center, float radius, int points, float inner, float rounding) {
    std::vector<Vec2> corners;
    for (int i = 0; i < points * 2; i++)
        corners.push_back(center +
                          Direction(-90 + 180.0f * float(i) / float(points)) * (i % 2 ? radius * inner : radius));
    return AddPolygon(corners, rounding);
}

Path& Path::Reverse() {
    for (Piece& piece : pieces) {
        Piece turned{piece.segments.empty() ? piece.start : piece.segments.back().to, {}, piece.closed};
        for (std::size_t i = piece.segments.size(); i-- > 0;)
            turned.segments.push_back(
                {piece.segments[i].control2, piece.segments[i].control1, i ? piece.segments[i - 1].to : piece.start});
        piece = std::move(turned);
    }
    return *this;
}

Ink Ink::Linear(Vec2 from, Vec2 to, std::vector<Stop> stops) {
    Ink ink{Color{}};
    ink.kind = Kind::Linear;
    ink.from = from;
    ink.to = to;
    ink.stops = std::move(stops);
    return ink;
}

Ink Ink::Radial(Vec2 center, float radius, std::vector<Stop> stops) {
    Ink ink{Color{}};
    ink.kind = Kind::Radial;
    ink.from = center;
    ink.radius = radius;
    ink.stops = std::move(stops);
    return ink;
}

Color Ink::At(Vec2 place) const {
    if (stops.empty()) return {0, 0, 0, 0};
    float at = 0;
    if (kind == Kind::Linear) at = glm::dot(place - from, to - from) / std::max(glm::dot(to - from, to - from), 1e-12f);
    if (kind == Kind::Radial) at = glm::length(place - from) / std::max(radius, 1e-6f);
    if (at <= stops.front().at) return stops.front().color;
    for (std::size_t i = 1; i < stops.size(); i++)
        if (at < stops[i].at)
            return Lerp(stops[i - 1].color, stops[i].color, InverseLerp(stops[i - 1].at, stops[i].at, at));
    return stops.back().color;
}

std::vector<Path::Polyline> Path::Flatten(const glm::mat3x2& place) const {
    std::vector<Polyline> outline;
    for (const Piece& piece : pieces) {
        std::vector<Vec2> points{place * Vec3(piece.start, 1)};
        for (const Segment& s : piece.segments) {
            const Vec2 a = points.back();
            const Vec2 b = place * Vec3(s.control1, 1), c = place * Vec3(s.control2, 1), d = place * Vec3(s.to, 1);
            const float bend = std::max(glm::length(a - b * 2.0f + c), glm::length(b - c * 2.0f + d));
            const int steps = std::clamp(static_cast<int>(std::sqrt(bend * 16)) + 1, 1, 200);
            for (int i = 1; i < steps; i++) points.push_back(CurveAt(a, b, c, d, float(i) / float(steps)));
            points.push_back(d);
        }
        outline.push_back({std::move(points), piece.closed});
    }
    return outline;
}

Painter::Painter(Picture& picture) : picture(picture) {}

void Painter::Push() { kept.push_back(state); }

void Painter::Pop() {
    if (kept.empty()) throw std::logic_error("Painter::Pop without Push");
    state = std::move(kept.back());
    kept.pop_back();
}

void Painter::Move(Vec2 by) { state.place[2] = state.place * Vec3(by, 1); }

void Painter::Turn(float degrees) {
    const Vec2 d = Direction(degrees), x = state.place[0], y = state.place[1];
    state.place[0] = x * d.x + y * d.y;
    state.place[1] = y * d.x - x * d.y;
}

void Painter::Scale(Vec2 factors) {
    state.place[0] *= factors.x;
    state.place[1] *= factors.y;
}

void Painter::Clip(const Path& path) {
    const Coverage coverage = FillCoverage(path.Flatten(state.place), picture);
    auto clip = std::make_shared<std::vector<std::uint8_t>>(std::size_t(picture.width) * picture.height);
    for (int y = 0; y < coverage.height; y++)
        for (int x = 0; x < coverage.width; x++) {
            const std::size_t at = std::size_t(coverage.y + y) * picture.width + coverage.x + x;
            const float before = state.clip ? (*state.clip)[at] : 255.0f;
            (*clip)[at] = static_cast<std::uint8_t>(std::lround(before * coverage.shares[y * coverage.width + x]));
        }
    state.clip = std::move(clip);
}

template <class Coverage, class Colors>
void Painter::Blend(const Coverage& coverage, const Colors& color) {
    const glm::mat2 linear(state.place[0], state.place[1]);
    const glm::mat2 back = std::abs(glm::determinant(linear)) > 1e-12f ? glm::inverse(linear) : glm::mat2(0);
    InBands(coverage, [&](int top, int bottom) {
        for (int y = top; y < bottom; y++)
            for (int x = 0; x < coverage.width; x++) {
                float share = coverage.shares[std::size_t(y) * coverage.width + x];
                if (share <= 0) continue;
                const int px = coverage.x + x, py = coverage.y + y;
                if (state.clip) share *= (*state.clip)[std::size_t(py) * picture.width + px] / 255.0f;
                BlendPixel(picture.At(px, py), color(back * (Vec2(px + 0.5f, py + 0.5f) - state.place[2])), share);
            }
    });
}

template <class Coverage>
void Painter::BlendInk(const Coverage& coverage, const Ink& ink) {
    const Color first = ink.At({0, 0});
    if (ink.IsPlain()) Blend(coverage, [&](Vec2) -> const Color& { return first; });
    else Blend(coverage, [&](Vec2 place) { return ink.At(place); });
}

void Painter::FillOutline(const Outline& outline, const Ink& ink) { BlendInk(FillCoverage(outline, picture), ink); }

void Painter::StrokeOutline(const Outline& outline, float width, const Ink& ink) {
    const float scale = std::sqrt(std::abs(glm::determinant(glm::mat2(state.place[0], state.place[1]))));
    BlendInk(StrokeCoverage(outline, width * scale, picture), ink);
}

void Painter::Fill(const Path& path, const Ink& ink) { FillOutline(path.Flatten(state.place), ink); }

void Painter::Stroke(const Path& path, float width, const Ink& ink) {
    StrokeOutline(path.Flatten(state.place), width, ink);
}

namespace {
std::mutex fontsInUse;  // they belong to the main thread, which waits while others paint
}

void Painter::Text(std::string_view text, Vec2 at, const TextStyle& style) {
    std::unique_lock lock(fontsInUse);
    const TextLine line = Fonts::Shape(text, style.size);
    const float spacing = style.spacing * style.size;
    const float width = line.width + spacing * std::max(0.0f, float(line.glyphs.size()) - 1);
    if (style.align == TextAlign::Center) at.x -= width / 2;
    if (style.align == TextAlign::Right) at.x -= width;
    Outline outline;
    float apart = 0;
    for (const PlacedGlyph& glyph : line.glyphs) {
        for (const auto& contour : Fonts::Outline(glyph.font, glyph.glyph)) {
            std::vector<Vec2> points;
            for (Vec2 p : contour) {
                p = p * glyph.size + glyph.position;
                points.push_back(state.place * Vec3(at.x + apart + p.x + p.y * style.slant, at.y - p.y, 1));
            }
            outline.push_back({std::move(points), true});
        }
        apart += spacing;
    }
    lock.unlock();
    if (style.outline > 0) StrokeOutline(outline, style.outline * 2, style.outlineColor);
    FillOutline(outline, style.color);
}

void Painter::TextWithin(std::string_view text, Vec2 at, float width, TextStyle style) {
    const float needed = TextWidth(text, style.size);
    if (needed > width) style.size *= width / needed;
    Text(text, at, style);
}

float Painter::TextWidth(std::string_view text, float size) {
    const std::scoped_lock lock(fontsInUse);
    return Fonts::Width(text, size);
}

void Painter::Draw(const Picture& drawn, Rect into, Color tint) {
    if (drawn.Empty() || into.width <= 0 || into.height <= 0) return;
    // One pixel of the result must see all pixels it stands for, so a much larger picture is made smaller first.
    const int width = std::max(1, static_cast<int>(std::ceil(into.width * glm::length(state.place[0]))));
    const int height = std::max(1, static_cast<int>(std::ceil(into.height * glm::length(state.place[1]))));
    Picture smaller;
    if (width < drawn.width || height < drawn.height)
        smaller = drawn.Resized(std::min(width, drawn.width), std::min(height, drawn.height));
    const Picture& from = smaller.Empty() ? drawn : smaller;

    const auto pixel = [&](int x, int y) {
        const std::uint8_t* p = from.At(std::clamp(x, 0, from.width - 1), std::clamp(y, 0, from.height - 1));
        return Vec4(Vec3(p[0], p[1], p[2]) * float(p[3]) / 255.0f, p[3]) / 255.0f;
    };
    Blend(FillCoverage(Path().Add(into).Flatten(state.place), picture), [&](Vec2 place) {
        const Vec2 at =
            (place - Vec2(into.x, into.y)) / Vec2(into.width, into.height) * Vec2(from.width, from.height) - 0.5f;
        const Vec2 corner = glm::floor(at), share = at - corner;
        const int x = static_cast<int>(corner.x), y = static_cast<int>(corner.y);
        const Vec4 c = glm::mix(glm::mix(pixel(x, y), pixel(x + 1, y), share.x),
                                glm::mix(pixel(x, y + 1), pixel(x + 1, y + 1), share.x), share.y);
        if (c.a <= 0) return Color{0, 0, 0, 0};
        return Color{c.r / c.a * tint.r, c.g / c.a * tint.g, c.b / c.a * tint.b, c.a * tint.a};
    });
}

}  // namespace engine
