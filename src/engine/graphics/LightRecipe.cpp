#include "engine/graphics/LightRecipe.h"

#include <array>
#include <cmath>
#include <span>

namespace engine {
namespace {

constexpr int rays = 96, raysFromAfar = 32;  // for each corner
constexpr int raysInTheAir = 48;
constexpr float lift = 0.015f;  // metres above the surface where rays begin
constexpr float close = 0.07f;  // a ray that doesn't get this far is stuck
constexpr float farthest = 200;
/// What stands close to a wall throws back this light, and its own colour only from so many metres on: corners lie far
/// apart, and one behind a red box would stain the whole wall.
constexpr Vec3 touched{0.6f, 0.57f, 0.52f};
constexpr float colorReach = 0.6f;
constexpr Vec3 sunLight{2.10f, 1.89f, 1.55f};
constexpr float dimmest = 0.012f;  // lamps that add less aren't followed up
constexpr float brightest = 2;     // what a lamp gives at most, or it would bleach the wall that it stands by

/// Spread over a half sphere round +z, more of them near it: each stands for the same share of the light.
template <int count>
std::array<Vec3, count> MakeSurfaceRays() {
    std::array<Vec3, count> all;
    for (int i = 0; i < count; ++i) {
        const float out = std::sqrt((static_cast<float>(i) + 0.5f) / count), angle = 2.39996f * static_cast<float>(i);
        all[static_cast<std::size_t>(i)] = {out * std::cos(angle), out * std::sin(angle), std::sqrt(1 - out * out)};
    }
    return all;
}
std::array<Vec3, raysInTheAir> MakeAirRays() {
    std::array<Vec3, raysInTheAir> all;
    for (int i = 0; i < raysInTheAir; ++i) {
        const float y = 1 - 2 * (static_cast<float>(i) + 0.5f) / raysInTheAir, out = std::sqrt(1 - y * y);
        const float angle = 2.39996f * static_cast<float>(i);
        all[static_cast<std::size_t>(i)] = {out * std::cos(angle), y, out * std::sin(angle)};
    }
    return all;
}
const std::array<Vec3, rays> surfaceRays = MakeSurfaceRays<rays>();
const std::array<Vec3, raysFromAfar> roughRays = MakeSurfaceRays<raysFromAfar>();
const std::array<Vec3, raysInTheAir> airRays = MakeAirRays();

/// Turns +z to the normal.
glm::mat3 Frame(Vec3 n) {
    const Vec3 side = glm::normalize(std::abs(n.y) > 0.99f ? Vec3(1, 0, 0) - n * n.x : glm::cross(up, n));
    return {side, glm::cross(n, side), n};
}

Vec3 Sky(Vec3 way) {
    if (way.y < 0) return {0.42f, 0.42f, 0.38f};
    return glm::mix(Vec3(0.86f, 0.95f, 1.02f), Vec3(0.42f, 0.68f, 1.06f), std::sqrt(way.y));
}

Vec3 ThrownBack(Color color) {
    const Vec3 paint{color.r, color.g, color.b};
    return glm::min(paint * paint, Vec3(0.85f));
}

}  // namespace

bool LightRecipe::InRoom(Vec3 point) const {
    for (const Bounds& room : rooms)
        if (room.Contains(point)) return true;
    return false;
}

Vec3 LightRecipe::FromLamps(Vec3 point, Vec3 normal, bool onlyStrongest) const {
    Vec3 sum{0};
    const BakeLamp* strongest = nullptr;
    float most = dimmest;
    for (const BakeLamp& lamp : lamps) {
        const Vec3 way = lamp.position - point;
        const float squared = std::max(glm::dot(way, way), 1e-6f), facing = glm::dot(normal, way);
        const float peak = std::max({lamp.color.x, lamp.color.y, lamp.color.z});
        // Most lamps are too far away for whatever they face, which takes no roots to find out.
        if (facing <= 0 || peak < most * (squared + 0.15f)) continue;
        const float light = facing / std::sqrt(squared) / (squared + 0.15f) * peak;
        const float strength = light / std::sqrt(1 + light * light / (brightest * brightest));
        if (strength < most) continue;
        if (onlyStrongest) {
            strongest = &lamp;
            most = strength;
            continue;
        }
        // Soft shadows: the lamp is as large as a ring round its middle.
        const glm::mat3 ring = Frame(way / std::sqrt(squared));
        int seen = 0;
        constexpr int points = 8;
        for (int i = 0; i < points; ++i) {
            const float angle = 2 * pi * (static_cast<float>(i) + 0.5f) / points;
            const Vec3 to = way + (ring[0] * std::cos(angle) + ring[1] * std::sin(angle)) * 0.2f;
            const float distance = glm::length(to);
            if (distance < 0.31f || !solids.Blocked(point, to / distance, distance - 0.3f)) ++seen;
        }
        sum += lamp.color * (strength / peak * static_cast<float>(seen) / points);
    }
    if (strongest) {
        const Vec3 way = strongest->position - point;
        const float distance = glm::length(way);
        if (distance < 0.31f || !solids.Blocked(point, way / distance, distance - 0.3f))
            sum = strongest->color * (most / std::max({strongest->color.x, strongest->color.y, strongest->color.z}));
    }
    return sum;
}

void LightRecipe::Follow(Vec3 from, Vec3 way, Gathered& sum) const {
    const SolidTree::Hit hit = solids.Nearest(from, way, farthest);
    if (hit.distance >= close) ++sum.free;
    if (hit.body < 0) {
        sum.day += Sky(way);
        return;
    }
    if (hit.distance <= 0) return;
    const Vec3 point = from + way * hit.distance;
    Vec3 normal = solids.Normal(hit.body, point);
    if (glm::dot(normal, way) > 0) normal = -normal;
    const Vec3 above = point + normal * lift;
    const Solid& body = solids.At(hit.body);
    const Vec3 color = glm::mix(touched, ThrownBack(body.color), std::min(hit.distance / colorReach, 1.0f));
    const bool inside = InRoom(above);
    Vec3 day = inside ? Vec3(0.64f, 0.62f, 0.58f) : Vec3(0.34f, 0.38f, 0.44f) * (0.7f + 0.5f * normal.y);
    const float facing = glm::dot(normal, Bake::SunDirection());
    if (facing > 0 && !solids.Blocked(above, Bake::SunDirection(), farthest)) day += sunLight * facing;
    sum.day += color * day;
    const Vec3 lit = FromLamps(above, normal, true) + (inside ? Vec3(0.17f, 0.15f, 0.115f) : Vec3(0));
    sum.lamps += color * lit + Vec3(1, 0.66f, 0.31f) * (1.36f * body.glow);
}

LightRecipe::Gathered LightRecipe::AtSurface(Vec3 point, Vec3 normal, bool fromAfar) const {
    const glm::mat3 frame = Frame(normal);
    const Vec3 from = point + normal * lift;
    const std::span<const Vec3> all = fromAfar ? std::span<const Vec3>(roughRays) : surfaceRays;
    Gathered sum;
    for (const Vec3 ray : all) Follow(from, frame * ray, sum);
    sum.day /= all.size();
    sum.lamps /= all.size();
    if (sum.free >= fewestFree) sum.lamps += FromLamps(from, normal, false);
    return sum;
}

LightRecipe::Gathered LightRecipe::InTheAir(Vec3 point) const {
    Gathered sum;
    for (const Vec3 ray : airRays) Follow(point, ray, sum);
    sum.day /= raysInTheAir;
    sum.lamps /= raysInTheAir;
    // As much as surfaces that look six ways get on average.
    for (const Vec3 side : {right, -right, up, -up, forward, -forward})
        sum.lamps += FromLamps(point, side, true) / 3.0f;
    return sum;
}

bool LightRecipe::IsSunny(Vec3 point, Vec3 normal) const {
    return glm::dot(normal, Bake::SunDirection()) > 0 &&
           !solids.Blocked(point + normal * lift, Bake::SunDirection(), farthest);
}

int LightRecipe::Free(Vec3 point, Vec3 normal) const {
    const glm::mat3 frame = Frame(normal);
    const Vec3 from = point + normal * lift;
    int free = 0;
    for (const Vec3 ray : surfaceRays)
        if (!solids.Blocked(from, frame * ray, close) && ++free == fewestFree) break;
    return free;
}

}  // namespace engine
