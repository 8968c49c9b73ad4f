#include "cars/CarOutline.h"

#include <algorithm>
#include <cmath>

namespace cars {

namespace {

float Square(float v) { return v * v; }

/// 1 at the axle, 0 from `reach` on.
float Bump(float distance, float reach) { return std::max(0.0f, 1 - Square(distance / reach)); }

/// A smooth curve through points that never swings beyond them: the slope at a point is the harmonic mean of the
/// slopes beside it.
float CurveAt(const std::vector<Vec2>& points, float x) {
    if (x <= points.front().x) return points.front().y;
    if (x >= points.back().x) return points.back().y;
    std::size_t i = 1;
    while (points[i].x < x) i++;
    const auto steep = [&](std::size_t n) { return (points[n].y - points[n - 1].y) / (points[n].x - points[n - 1].x); };
    const auto slopeAt = [&](std::size_t n) {
        if (n == 0) return steep(1);
        if (n == points.size() - 1) return steep(n);
        const float before = steep(n), after = steep(n + 1);
        return before * after <= 0 ? 0 : 2 * before * after / (before + after);
    };
    const Vec2 a = points[i - 1], b = points[i];
    const float length = b.x - a.x, t = (x - a.x) / length, s = 1 - t;
    return s * s * (1 + 2 * t) * a.y + t * t * (1 + 2 * s) * b.y +
           s * t * length * (s * slopeAt(i - 1) - t * slopeAt(i));
}

}  // namespace

CarOutline::CarOutline(const CarPlan& plan, bool hasArches) : hasArches(hasArches), plan(plan) {
    if (plan.cabin.empty()) return;
    cabin = plan.cabin.front();
    if (cabin->width == 0)
        for (float x = cabin->footRear; x <= cabin->footFront; x += 1)
            cabin->width = std::max(cabin->width, DeckEdge(x));
    if (cabin->top == 0) cabin->top = 0.8f * cabin->width;
}

float CarOutline::Line(float x) const { return CurveAt(plan.line, x); }

float CarOutline::HalfWidth(float x) const {
    const float half = plan.length / 2;
    if (plan.round) return plan.width / 2 * std::sqrt(std::max(0.0196f, 1 - Square(x / half)));
    const float toNose = std::clamp((x - half) / plan.nose.x + 1, 0.0f, 1.0f);
    const float toTail = std::clamp((-x - half) / plan.tail.x + 1, 0.0f, 1.0f);
    return plan.width / 2 * (1 - plan.nose.y * Square(toNose)) * (1 - plan.tail.y * Square(toTail));
}

float CarOutline::Sill(float x) const {
    constexpr float reach = 12;
    const float half = plan.length / 2;
    return plan.sill + plan.noseUp * Square(std::clamp((x - half) / reach + 1, 0.0f, 1.0f)) +
           plan.tailUp * Square(std::clamp((-x - half) / reach + 1, 0.0f, 1.0f));
}

float CarOutline::Flare(float x) const {
    float most = 0;
    if (!plan.wheels.open)
        for (std::size_t i = 0; i < plan.wheels.x.size(); i++)
            most = std::max(most, Bump(x - plan.wheels.x[i], 1.5f * plan.wheels.radius[i]));
    return plan.flare * most;
}

float CarOutline::Shoulder(float x) const {
    float rise = 0;
    if (!plan.wheels.open)
        for (std::size_t i = 0; i < plan.wheels.x.size(); i++) {
            const float axle = plan.wheels.x[i], radius = plan.wheels.radius[i];
            const float missing = 2 * radius + plan.wheels.gap + 2.6f + plan.bevel - Line(axle);
            rise = std::max(rise, missing * Bump(x - axle, 1.7f * radius));
        }
    return Line(x) + rise;
}

float CarOutline::DeckEdge(float x) const {
    return std::max(0.1f, HalfWidth(x) - plan.lean - plan.bevel + 0.3f * Flare(x));
}

bool CarOutline::IsInArch(float x) const {
    for (std::size_t i = 0; i < plan.wheels.x.size(); i++)
        if (hasArches && std::abs(x - plan.wheels.x[i]) < ArchRadius(i)) return true;
    return false;
}

float CarOutline::ArchTop(float x) const {
    float top = 0;
    if (hasArches)
        for (std::size_t i = 0; i < plan.wheels.x.size(); i++) {
            const float rest = Square(ArchRadius(i)) - Square(x - plan.wheels.x[i]);
            if (rest > -1e-3f) top = std::max(top, plan.wheels.radius[i] + std::sqrt(std::max(0.0f, rest)));
        }
    return top;
}

/// How far to the middle an arch reaches: the same for all of it, so that its inner wall is flat.
float CarOutline::WellDepth(float x) const {
    constexpr float depth = 7;
    float inner = HalfWidth(x);
    for (std::size_t i = 0; i < plan.wheels.x.size(); i++)
        if (std::abs(x - plan.wheels.x[i]) < ArchRadius(i) + 1e-3f)
            for (float side : {-1.0f, 0.0f, 1.0f})
                inner = std::min(inner, HalfWidth(plan.wheels.x[i] + side * ArchRadius(i)));
    inner -= depth;
    for (const CarPlan::Pit& pit : plan.pit)
        if (x > pit.from - 12 && x < pit.to + 12) inner = std::max(inner, pit.width + 0.1f);
    return inner;
}

bool CarOutline::IsUnderCabin(Vec3 p) const {
    if (!cabin || p.z > cabin->width + 0.05f) return false;
    const float bend = cabin->bow * Square(p.z / cabin->width);
    const float corner = std::max(0.0f, p.z - (cabin->width - cabin->round));
    return p.x < cabin->footFront - bend - corner && p.x > cabin->footRear + bend + corner;
}

}  // namespace cars
