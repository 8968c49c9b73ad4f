#include "engine/graphics/LiveModel.h"

#include "engine/data/describe.h"
#include "engine/graphics/Image.h"

#include <algorithm>

namespace engine {
namespace {

/// White, and as opaque as `opacity` says for a place in -1..1.
std::shared_ptr<Image> MakeSpot(float (*opacity)(Vec2 at)) {
    constexpr int size = 64;
    Picture picture(size, size, Color{1, 1, 1, 0});
    for (int y = 0; y < size; y++)
        for (int x = 0; x < size; x++)
            picture.At(x, y)[3] = ToByte(opacity((Vec2(x, y) + 0.5f) / float(size) * 2.0f - 1.0f));
    return Image::Make(std::move(picture), false);
}

const std::shared_ptr<Image>& SoftSpot() {
    static const std::shared_ptr<Image> spot = MakeSpot([](Vec2 at) {
        const float left = std::max(1 - glm::dot(at, at), 0.0f);
        return left * left;
    });
    return spot;
}

/// Between a disc and a box, dark over most of it.
const std::shared_ptr<Image>& ShadowSpot() {
    static const std::shared_ptr<Image> spot = MakeSpot([](Vec2 at) {
        const Vec2 power = glm::pow(glm::abs(at), Vec2(2.6f));
        return glm::smoothstep(0.0f, 1.0f, (1 - std::pow(power.x + power.y, 1 / 2.6f)) * 1.5f);
    });
    return spot;
}

void Fill(const LiveTriangles::Room& room, const Vec3 (&places)[4], Vec3 normal, Color color, Rect uv) {
    const Vec2 sides[4] = {{0, 0}, {1, 0}, {1, 1}, {0, 1}};
    for (std::size_t i = 0; i < 4; i++) {
        Corner& corner = room.corners[i];
        corner = {};
        corner.position = places[i];
        corner.SetNormal(normal);
        corner.SetColor(color);
        corner.SetLight({Vec3(1), Vec3(1)});
        corner.uv = Vec2(uv.x, uv.y) + sides[i] * Vec2(uv.width, uv.height);
    }
    constexpr std::uint32_t order[6] = {0, 1, 2, 0, 2, 3};
    for (std::size_t i = 0; i < 6; i++) room.indices[i] = room.first + order[i];
}

}  // namespace

void Corner::SetNormal(Vec3 unit) {
    for (int i = 0; i < 3; i++) normal[i] = static_cast<std::int8_t>(std::clamp(unit[i], -1.0f, 1.0f) * 127);
}

void Corner::SetColor(Color paint) {
    color[0] = ToByte(paint.r);
    color[1] = ToByte(paint.g);
    color[2] = ToByte(paint.b);
    color[3] = ToByte(paint.a);
}

void Corner::SetLight(const LightSample& light, float shade) {
    for (int i = 0; i < 3; i++) {
        day[i] = ToByte(std::sqrt(light.day[i] * shade / 4));
        lamps[i] = ToByte(std::sqrt(light.lamps[i] * shade / 4));
    }
}

void Corner::SetFinish(const Finish& value) {
    finish[0] = ToByte(value.coat);
    finish[1] = ToByte(value.metal);
    finish[2] = ToByte(value.sharp);
    finish[3] = ToByte(static_cast<float>(value.effect) / 100);
}

Corner Corner::From(const Vertex& vertex, const LightSample& light) {
    Corner corner;
    corner.position = vertex.position;
    corner.SetNormal(vertex.normal);
    corner.SetColor(vertex.color);
    corner.SetLight(light, vertex.shade);
    corner.SetFinish(vertex.finish);
    corner.uv = vertex.uv;
    return corner;
}

void LiveTriangles::AddCard(Kind kind, const View& view, Vec3 center, Vec2 halfSize, Color color, float turn,
                            const std::shared_ptr<Image>& image, Rect uv) {
    const float angle = glm::radians(turn), c = std::cos(angle), s = std::sin(angle);
    const Vec3 x = view.turn * right, y = view.turn * up;
    const Vec3 across = (x * c - y * s) * halfSize.x, upwards = (x * s + y * c) * halfSize.y;
    Fill(Add(kind, 4, 6, image ? image : SoftSpot()),
         {center - across + upwards, center + across + upwards, center + across - upwards, center - across - upwards},
         view.turn * -forward, color, uv);
}

void LiveTriangles::AddRibbon(Kind kind, const View& view, std::span<const Vec3> points, Vec2 width, Color from,
                              Color to, const std::shared_ptr<Image>& image) {
    if (points.size() < 2) return;
    const Room room = Add(kind, points.size() * 2, (points.size() - 1) * 6, image);
    for (std::size_t i = 0; i < points.size(); i++) {
        const Vec3 along = points[std::min(i + 1, points.size() - 1)] - points[i > 0 ? i - 1 : 0];
        const float share = float(i) / float(points.size() - 1);
        const Vec3 toEye = view.eye - points[i];
        // Wider at a bend, so that the ribbon keeps its breadth on both sides of it.
        const Vec3 before = i > 0 ? Normalized(points[i] - points[i - 1]) : Normalized(along);
        const float bend = std::max(glm::dot(before, Normalized(along)), 0.5f);
        const Vec3 aside = Normalized(glm::cross(along, toEye)) * (Lerp(width.x, width.y, share) / 2 / bend);
        for (std::size_t side = 0; side < 2; side++) {
            Corner& corner = room.corners[i * 2 + side];
            corner = {};
            corner.position = points[i] + (side ? aside : -aside);
            corner.SetNormal(Normalized(toEye));
            corner.SetColor(Lerp(from, to, share));
            corner.SetLight({Vec3(1), Vec3(1)});
            corner.uv = {share, float(side)};
        }
        if (i == 0) continue;
        const auto at = room.first + static_cast<std::uint32_t>(i * 2);
        const std::uint32_t order[6] = {at - 2, at - 1, at, at - 1, at + 1, at};
        std::copy(std::begin(order), std::end(order), room.indices.begin() + static_cast<long>((i - 1) * 6));
    }
}

void LiveTriangles::AddShadow(Vec3 center, Vec2 halfSize, float strength, float turn) {
    const Quat lying = AngleAxis(turn, up);
    const Vec3 x = lying * right * halfSize.x, z = lying * forward * halfSize.y, at = center + up * 0.004f;
    Fill(Add(Blended, 4, 6, ShadowSpot()), {at - x + z, at + x + z, at + x - z, at - x - z}, up,
         Color{0.10f, 0.08f, 0.14f, strength}, {0, 0, 1, 1});
}

}  // namespace engine
