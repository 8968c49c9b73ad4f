#include "engine/graphics/Line.h"

#include "engine/data/describe.h"
#include "engine/object/Transform.h"
#include "engine/time/Time.h"

#include <algorithm>

namespace engine {

REGISTER_COMPONENT(Line)
REGISTER_COMPONENT(Trail)

namespace {

constexpr float stepLength = 0.02f;  // metres between two points of a trail

Bounds Around(const std::vector<Vec3>& points, float width) {
    Bounds bounds;
    for (const Vec3 p : points) {
        bounds.Include(p - Vec3(width));
        bounds.Include(p + Vec3(width));
    }
    return bounds;
}

}  // namespace

std::vector<Vec3> Line::Placed() const {
    std::vector<Vec3> placed = points;
    if (!inWorld)
        for (Vec3& p : placed) p = GetTransform().PointToWorld(p);
    return placed;
}

Bounds Line::DrawnBounds() const {
    const Bounds bounds = Around(Placed(), std::max(width.x, width.y));
    return bounds.Empty() ? Bounds{GetTransform().Position(), GetTransform().Position()} : bounds;
}

void Line::Draw(const View& view, LiveTriangles& out) {
    out.AddRibbon(glowing ? LiveTriangles::Glowing : LiveTriangles::Blended, view, Placed(), width, color, endColor);
}

void Trail::LateFrame() {
    const Vec3 here = GetTransform().Position();
    if (drawing && (way.empty() || glm::distance(way.front().place, here) >= stepLength))
        way.push_front({here, Time::now});
    while (!way.empty() && Time::now - way.back().at > seconds) way.pop_back();
}

Bounds Trail::DrawnBounds() const {
    std::vector<Vec3> points{GetTransform().Position()};
    for (const Step& step : way) points.push_back(step.place);
    return Around(points, std::max(width.x, width.y));
}

void Trail::Draw(const View& view, LiveTriangles& out) {
    std::vector<Vec3> points;
    if (drawing) points.push_back(GetTransform().Position());
    for (const Step& step : way) points.push_back(step.place);
    out.AddRibbon(glowing ? LiveTriangles::Glowing : LiveTriangles::Blended, view, points, width, color, endColor);
}

}  // namespace engine
