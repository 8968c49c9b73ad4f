#include "engine/graphics/Partitions.h"

#include <algorithm>
#include <cmath>

namespace engine {
namespace {

constexpr float leastHeight = 1, leastArea = 1.5f;  // metres; smaller panels hide too little
constexpr float leastShare = 0.05f;                 // of the view: the area by the square of its distance
constexpr float touching = 0.002f;                  // metres between bodies that count as none
constexpr float slit = 0.0005f;                     // between panels in a row; through a wider one something shows
constexpr float rounding = 0.015f;                  // of the edges of furniture; one sees past them
constexpr float aligned = 0.9999f;                  // cosine between edges that run the same way

bool RunsAlong(Vec3 edge, Vec3 way) { return std::abs(glm::dot(edge, way)) > aligned * glm::length(edge); }

bool HasEdgeAlong(const StandingBox& box, Vec3 way) {
    return std::any_of(std::begin(box.half), std::end(box.half), [&](Vec3 edge) { return RunsAlong(edge, way); });
}

/// How far a box reaches from its middle.
float Reach(const StandingBox& box, Vec3 way) {
    float reach = 0;
    for (const Vec3 half : box.half) reach += std::abs(glm::dot(half, way));
    return reach;
}

}  // namespace

bool IsWithin(std::span<const Vec4> planes, const Bounds& box) {
    const Vec3 center = box.Center(), half = box.Size() * 0.5f;
    return std::all_of(planes.begin(), planes.end(), [&](const Vec4& plane) {
        return glm::dot(Vec3(plane), center) + plane.w >= glm::dot(glm::abs(Vec3(plane)), half);
    });
}

bool Shade::Touches(const Bounds& box) const {
    const Vec3 center = box.Center(), half = box.Size() * 0.5f;
    return std::all_of(std::begin(planes), std::end(planes), [&](const Vec4& plane) {
        return glm::dot(Vec3(plane), center) + plane.w > -glm::dot(glm::abs(Vec3(plane)), half);
    });
}

void Partitions::Add(const std::vector<Solid>& solids, const Mat4& placed, int layer) {
    std::vector<StandingBox> bodies;
    for (const Solid& solid : solids) {
        if (!solid.hides) continue;
        const StandingBox box({solid.size * -0.5f, solid.size * 0.5f},
                              placed * Compose(solid.center, solid.turn, Vec3(1)));
        if (box.bounds.Size().y >= leastHeight && HasEdgeAlong(box, up)) bodies.push_back(box);
    }
    const std::size_t known = panels.size();
    for (const StandingBox& body : bodies) {
        Vec3 edges[3] = {body.half[0], body.half[1], body.half[2]};
        std::swap(edges[0], *std::find_if(edges, edges + 3, [](Vec3 edge) { return RunsAlong(edge, up); }));
        if (glm::length(edges[1]) < glm::length(edges[2])) std::swap(edges[1], edges[2]);
        Panel panel{body.center, edges[1], edges[0], Normalized(edges[2]), layer};
        while (std::any_of(bodies.begin(), bodies.end(), [&](const StandingBox& other) { return panel.Widen(other); }))
            ;
        const bool isNew =
            std::none_of(panels.begin() + static_cast<std::ptrdiff_t>(known), panels.end(),
                         [&](const Panel& other) { return glm::distance(other.center, panel.center) < touching; });
        if (isNew && panel.Area() >= leastArea) panels.push_back(panel);
    }
}

Bounds Partitions::Panel::GetBounds() const {
    const Vec3 half = glm::abs(across) + glm::abs(upwards);
    return {center - half, center + half};
}

/// By a body that stands in its plane, beside it and as high, like the sides of a shelf.
bool Partitions::Panel::Widen(const StandingBox& body) {
    const float width = glm::length(across);
    const Vec3 along = across / width, away = body.center - center;
    const float ahead = glm::dot(away, normal), depth = Reach(body, normal);
    if (!HasEdgeAlong(body, along) || std::abs(ahead) > depth - touching ||
        std::abs(away.y) > Reach(body, up) - glm::length(upwards) + touching)
        return false;
    const float middle = glm::dot(away, along), reach = Reach(body, along);
    const float from = std::min(-width, middle - reach), to = std::max(width, middle + reach);
    if (std::abs(middle) > width + reach + touching || to - from < 2 * width + touching) return false;
    center += along * ((from + to) / 2);
    across = along * ((to - from) / 2);
    return true;
}

/// With that of the next piece of furniture in a row, unless one sees through between them.
bool Partitions::Panel::Join(const Panel& next) {
    const float width = glm::length(across), nextWidth = glm::length(next.across);
    const Vec3 along = across / width, away = next.center - center;
    const float middle = glm::dot(away, along), side = middle < 0 ? -1.0f : 1.0f;
    if (layer != next.layer || !RunsAlong(next.normal, normal) || std::abs(glm::dot(away, normal)) > touching ||
        std::abs(away.y) > touching || glm::distance(upwards, next.upwards) > touching ||
        std::abs(std::abs(middle) - width - nextWidth) > slit)
        return false;
    center += along * (side * nextWidth);
    across = along * (width + nextWidth);
    return true;
}

Shade Partitions::Panel::SeenFrom(Vec3 eye) const {
    const Vec3 u = across * (1 - rounding / glm::length(across)), v = upwards * (1 - rounding / glm::length(upwards));
    const Vec3 corners[] = {center - u - v, center + u - v, center + u + v, center - u + v};
    const auto inwards = [&](Vec3 plane, Vec3 on, Vec3 inside) {
        if (glm::dot(plane, inside - on) < 0) plane = -plane;
        return Vec4(plane, -glm::dot(plane, on));
    };
    Shade shade{{inwards(normal, center, center * 2.0f - eye)}};
    for (int i = 0; i < 4; i++)
        shade.planes[i + 1] =
            inwards(Normalized(glm::cross(corners[i] - eye, corners[(i + 1) % 4] - eye)), eye, center);
    return shade;
}

std::vector<Shade> Partitions::Shades(const View& view) const {
    constexpr float nearest = 0.05f;  // metres before the eye
    std::vector<Panel> seen;
    for (const Panel& panel : panels) {
        const Vec3 away = panel.center - view.eye;
        if (view.layers.Has(panel.layer) && panel.Area() > leastShare * glm::dot(away, away) &&
            std::abs(glm::dot(away, panel.normal)) > nearest && view.Sees(panel.GetBounds()))
            seen.push_back(panel);
    }
    for (std::size_t i = 0; i < seen.size(); i++) {
        const auto joins = [&](const Panel& next) { return seen[i].Join(next); };
        const auto others = [&] { return seen.begin() + static_cast<std::ptrdiff_t>(i) + 1; };
        for (auto next = others(); (next = std::find_if(others(), seen.end(), joins)) != seen.end();) seen.erase(next);
    }
    std::vector<Shade> shades;
    for (const Panel& panel : seen) shades.push_back(panel.SeenFrom(view.eye));
    return shades;
}

}  // namespace engine
