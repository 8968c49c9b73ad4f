#include "engine/ui/Icon.h"

#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/base/math.h"
#include "engine/data/describe.h"
#include "engine/data/json.h"

#include <nlohmann/json.hpp>

#include <algorithm>
#include <map>
#include <set>

namespace engine {
namespace {

constexpr float grid = 24, polygonRounding = 0.8f, faint = 0.45f;
enum Tone { CutOut, Full, Faint, Accent };

struct Shape {
    enum Kind { Box, Disc, Line, Polygon, Arc } kind;
    int tone;
    std::vector<float> values;
    std::vector<Vec2> points;  // of a line or polygon
};

struct AllIcons {
    std::map<std::string, std::vector<Shape>, std::less<>> icons;
    std::set<std::string, std::less<>> mirrored;

    AllIcons() {
        try {
            const Json theme = ReadJson(DataFolder() / "theme.json");
            for (const auto& [name, shapes] : theme.at("icons").items())
                for (const Json& shape : shapes) icons[name].push_back(Read(shape));
            for (const Json& name : theme.at("mirrorIcons")) mirrored.insert(name.get<std::string>());
        } catch (const std::exception& e) {
            LogError("The icons of the theme are faulty: ", e.what());
        }
    }

    static Shape Read(const Json& json) {
        static const std::map<std::string, std::pair<Shape::Kind, std::size_t>> kinds{{"rect", {Shape::Box, 5}},
                                                                                      {"disc", {Shape::Disc, 3}},
                                                                                      {"line", {Shape::Line, 5}},
                                                                                      {"shape", {Shape::Polygon, 6}},
                                                                                      {"arc", {Shape::Arc, 6}}};
        const auto& [kind, least] = kinds.at(json.at(0).get<std::string>());
        Shape shape{kind, json.at(1).get<int>(), {}, {}};
        for (std::size_t i = 2; i < json.size(); ++i) shape.values.push_back(json[i].get<float>());
        if (shape.values.size() < least) throw std::invalid_argument("a shape has too few numbers: " + json.dump());
        const std::size_t first = kind == Shape::Line ? 1 : 0;
        if (kind == Shape::Line || kind == Shape::Polygon)
            for (std::size_t i = first; i + 1 < shape.values.size(); i += 2)
                shape.points.emplace_back(shape.values[i], shape.values[i + 1]);
        if (kind == Shape::Polygon && shape.tone != Faint) shape.points = Shrunk(shape.points, polygonRounding);
        return shape;
    }

    /// The outline moved inwards, so that rounding its corners brings the sides back to where they were.
    static std::vector<Vec2> Shrunk(const std::vector<Vec2>& points, float by) {
        float area = 0;
        const std::size_t count = points.size();
        for (std::size_t i = 0; i < count; ++i) {
            const Vec2 a = points[i], b = points[(i + 1) % count];
            area += a.x * b.y - b.x * a.y;
        }
        std::vector<Vec2> shrunk;
        for (std::size_t i = 0; i < count; ++i) {
            const Vec2 before = glm::normalize(points[i] - points[(i + count - 1) % count]);
            const Vec2 after = glm::normalize(points[(i + 1) % count] - points[i]);
            const auto inward = [&](Vec2 way) { return Vec2(-way.y, way.x) * (area > 0 ? 1.0f : -1.0f); };
            const Vec2 middle = inward(before) + inward(after);
            shrunk.push_back(points[i] + middle * (2 * by / std::max(glm::dot(middle, middle), 0.2f)));
        }
        return shrunk;
    }
};

const AllIcons& GetIcons() {
    static const AllIcons all;
    return all;
}

float ToSegment(Vec2 p, Vec2 a, Vec2 b) {
    const Vec2 way = b - a;
    const float share = Clamp01(glm::dot(p - a, way) / std::max(glm::dot(way, way), 1e-9f));
    return glm::length(p - a - way * share);
}

/// How far a point of the grid lies outside a shape; negative inside.
float Distance(const Shape& shape, Vec2 p) {
    const std::vector<float>& v = shape.values;
    switch (shape.kind) {
        case Shape::Box: {
            const Vec2 half(v[2] / 2, v[3] / 2);
            const float radius = std::min({v[4], half.x, half.y});
            const Vec2 q = glm::abs(p - Vec2(v[0], v[1]) - half) - half + radius;
            return glm::length(glm::max(q, Vec2(0))) + std::min(std::max(q.x, q.y), 0.0f) - radius;
        }
        case Shape::Disc:
            return glm::length(p - Vec2(v[0], v[1])) - v[2];
        case Shape::Line: {
            float nearest = 1e9f;
            for (std::size_t i = 0; i + 1 < shape.points.size(); ++i)
                nearest = std::min(nearest, ToSegment(p, shape.points[i], shape.points[i + 1]));
            return nearest - v[0] / 2;
        }
        case Shape::Polygon: {
            float nearest = 1e9f;
            bool inside = false;
            const std::size_t count = shape.points.size();
            for (std::size_t i = 0; i < count; ++i) {
                const Vec2 a = shape.points[i], b = shape.points[(i + 1) % count];
                nearest = std::min(nearest, ToSegment(p, a, b));
                if ((a.y > p.y) != (b.y > p.y) && p.x < (b.x - a.x) * (p.y - a.y) / (b.y - a.y) + a.x) inside = !inside;
            }
            return (inside ? -nearest : nearest) - (shape.tone == Faint ? 0 : polygonRounding);
        }
        case Shape::Arc: {
            const Vec2 middle(v[0], v[1]), way = p - middle;
            const float angle = glm::degrees(std::atan2(way.y, way.x));
            const float span = v[5] - v[4];
            if (span >= 360 || Repeat(angle - v[4], 360) <= span) return std::abs(glm::length(way) - v[2]) - v[3] / 2;
            const auto end = [&](float degrees) {
                const float a = glm::radians(degrees);
                return glm::length(p - middle - Vec2(std::cos(a), std::sin(a)) * v[2]);
            };
            return std::min(end(v[4]), end(v[5])) - v[3] / 2;
        }
    }
    return 1;
}

}  // namespace

bool Icons::Has(std::string_view name) { return GetIcons().icons.contains(name); }
bool Icons::IsMirrored(std::string_view name) { return GetIcons().mirrored.contains(name); }

std::vector<std::uint8_t> Icons::Draw(std::string_view name, int pixels, bool accent) {
    const auto found = GetIcons().icons.find(name);
    if (found == GetIcons().icons.end() || pixels <= 0) return {};
    const auto isAccent = [](const Shape& shape) { return shape.tone == Accent; };
    if (accent && std::none_of(found->second.begin(), found->second.end(), isAccent)) return {};
    std::vector<std::uint8_t> coverage;
    const float unit = static_cast<float>(pixels) / grid;
    for (int row = 0; row < pixels; ++row)
        for (int column = 0; column < pixels; ++column) {
            const Vec2 p = (Vec2(column, row) + 0.5f) / unit;
            float filled = 0;
            for (const Shape& shape : found->second) {
                const float covers = Clamp01(0.5f - Distance(shape, p) * unit);
                if (shape.tone == CutOut) filled *= 1 - covers;
                else if (isAccent(shape) == accent) filled += covers * (shape.tone == Faint ? faint : 1) * (1 - filled);
            }
            coverage.push_back(static_cast<std::uint8_t>(std::lround(filled * 255)));
        }
    return coverage;
}

}  // namespace engine
