/*
 * Draws the flat pictures and the numbers that stick to a car. The shapes are outlines around a
 * middle at zero, made once and kept in one shared list; DecalReach measures them and AddDecal
 * puts them on a surface. AddDigits composes numbers from bars in the same units. Both hand their
 * outlines to AddOutline, which scales them to millimetres and turns them into faces by the
 * directions of the place.
 */
#include "cars/decalShapes.h"

#include <cmath>
#include <string_view>

namespace cars {

using namespace engine;

namespace {

/// Flat outlines in shares of the decal's size, counter-clockwise; each is seen whole from its first corner. The nose
/// of the car is to the right.
struct DecalShape {
    std::string_view kind;
    // Several where a shape has no single corner from which all of it can be seen, such as the
    // halves of an arrow.
    std::vector<std::vector<Vec2>> outlines;
};

std::vector<Vec2> Box(float x, float y, float width, float height) {
    return {{x, y}, {x + width, y}, {x + width, y + height}, {x, y + height}};
}

/// Round a middle that comes first.
std::vector<Vec2> Around(std::vector<Vec2> points) {
    // Closes the fan by repeating the first point of the rim, without which the last slice would
    // be missing. The list needs the middle and at least one more point.
    points.push_back(points[1]);
    return points;
}

const std::vector<DecalShape>& DecalShapes() {
    static const std::vector<DecalShape> shapes = [] {
        std::vector<Vec2> star{{0, 0}}, heart{{0, -0.05f}}, disc{{0, 0}};
        for (int i = 0; i < 10; i++) {
            // Ten points, 36 degrees apart and starting straight up, lie in turn on the outer and
            // the inner radius, which makes five tips.
            const float angle = pi * (0.5f + float(i) / 5), radius = i % 2 ? 0.24f : 0.55f;
            star.push_back({radius * std::cos(angle), radius * std::sin(angle)});
        }
        for (int i = 0; i < 14; i++) {
            // The half step keeps left and right alike. The lower tip is then an edge between 167
            // and 193 degrees, only about 0.01 wide. The minus before x makes the points run
            // counter-clockwise.
            const float t = 2 * pi * (float(i) + 0.5f) / 14, s = std::sin(t);
            heart.push_back({-0.5f * s * s * s, 0.406f * std::cos(t) - 0.156f * std::cos(2 * t) -
                                                    0.0625f * std::cos(3 * t) - 0.031f * std::cos(4 * t)});
        }
        for (int i = 0; i < 14; i++)
            disc.push_back({0.5f * std::cos(2 * pi * float(i) / 14), 0.5f * std::sin(2 * pi * float(i) / 14)});

        DecalShape arrows{"arrow", {}}, check{"check", {}}, flame{"flame", {}};
        for (float x : {-0.6f, -0.2f, 0.2f}) {
            arrows.outlines.push_back({{x, -0.5f}, {x + 0.16f, -0.5f}, {x + 0.4f, 0}, {x + 0.24f, 0}});
            arrows.outlines.push_back({{x + 0.24f, 0}, {x + 0.4f, 0}, {x + 0.16f, 0.5f}, {x, 0.5f}});
        }
        for (int i = 0; i < 7; i++)
            check.outlines.push_back(Box(-0.8f + 0.23f * float(i), i % 2 ? -0.23f : 0, 0.23f, 0.23f));
        flame.outlines.push_back(Box(0.2f, -0.45f, 0.45f, 0.9f));
        for (int i = 0; i < 4; i++) {
            const float low = -0.45f + 0.225f * float(i);
            // The tongues point to the rear and are 0.7 and 1.05 long in turn. Four of 0.225 fill
            // the height of the box, 0.9.
            flame.outlines.push_back({{0.2f, low}, {0.2f, low + 0.225f}, {i % 2 ? -0.85f : -0.5f, low + 0.17f}});
        }
        return std::vector<DecalShape>{
            {"star", {Around(star)}},
            {"heart", {Around(heart)}},
            {"num", {Around(disc)}},
            {"bolt",
             {{{-0.26f, 0.45f}, {0.05f, -0.08f}, {1.1f, 0.1f}}, {{-1.1f, -0.1f}, {0.24f, -0.47f}, {0.05f, 0.06f}}}},
            {"bar", {{{-0.62f, -0.12f}, {0.5f, -0.12f}, {0.62f, 0.02f}, {-0.3f, 0.04f}, {-0.62f, 0.14f}}}},
            arrows,
            check,
            flame};
    }();
    return shapes;
}

// Keeps the outline's direction, and so the side it is seen from, only if right, up and out follow
// each other like x, y, z.
void AddOutline(FaceBuilder& faces, const std::vector<Vec2>& outline, float size, float height, const Coat& coat,
                const DecalPlace& place) {
    std::vector<Vec3> corners;
    for (Vec2 p : outline)
        corners.push_back(place.middle + (place.right * p.x + place.up * p.y) * size + place.out * height);
    faces.Fan(corners, coat);
}

}  // namespace

// The bolt gives 1.1 and 0.47, for instance. Digits aren't counted.
Vec2 DecalReach(std::string_view kind) {
    Vec2 reach{0};
    for (const DecalShape& shape : DecalShapes())
        if (shape.kind == kind)
            for (const auto& outline : shape.outlines)
                for (Vec2 p : outline) reach = glm::max(reach, glm::abs(p));
    return reach;
}

void AddDecal(FaceBuilder& faces, const CarDecal& decal, const DecalPlace& place) {
    faces.BeginPart();
    for (const DecalShape& shape : DecalShapes())
        if (shape.kind == decal.kind)
            for (const auto& outline : shape.outlines) AddOutline(faces, outline, decal.size, 0, decal.coat, place);
}

void AddDigits(FaceBuilder& faces, const CarDecal& decal, const DecalPlace& place) {
    // Which of seven bars a digit shows: top, middle, bottom, upper left, upper right, lower left, lower right.
    static constexpr std::uint8_t bars[] = {0b1011111, 0b0000101, 0b1110110, 0b1110101, 0b0101101,
                                            0b1111001, 0b1111011, 0b1000101, 0b1111111, 0b1111101};
    constexpr float width = 0.34f, height = 0.62f, thick = 0.11f, gap = 0.07f;
    faces.BeginPart();
    // One digit is 0.34 wide and keeps its size; two are 0.75 wide and shrink by 0.74 / 0.75. At
    // that limit a corner lies 0.48 from the middle, still on the disc of "num" with its radius of
    // 0.5.
    const float total = float(decal.digits.size()) * (width + gap) - gap, shrink = std::min(1.0f, 0.74f / total);
    float x = -total / 2;
    for (char digit : decal.digits) {
        if (digit < '0' || digit > '9') continue;
        const std::uint8_t shown = bars[digit - '0'];
        // Upright bars are half the height plus half a bar, so that the upper and the lower one
        // overlap in the middle and a 1 shows no gap.
        const float left = x, right = x + width - thick, low = -height / 2, tall = height / 2 + thick / 2;
        const std::vector<Vec2> boxes[] = {Box(left, height / 2 - thick, width, thick),
                                           Box(left, -thick / 2, width, thick),
                                           Box(left, low, width, thick),
                                           Box(left, -thick / 2, thick, tall),
                                           Box(right, -thick / 2, thick, tall),
                                           Box(left, low, thick, tall),
                                           Box(right, low, thick, tall)};
        // The highest of the seven bits is the first box: 7 is 0b1000101, so top, upper right and
        // lower right. The digits stand 0.15 mm off the surface, as in one plane with the decal
        // the two would flicker.
        for (int i = 0; i < 7; i++)
            if (shown & (0b1000000 >> i))
                AddOutline(faces, boxes[i], decal.size * shrink, 0.15f, decal.digitCoat, place);
        x += width + gap;
    }
}

}  // namespace cars
