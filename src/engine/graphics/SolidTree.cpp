#include "engine/graphics/SolidTree.h"

#include <algorithm>
#include <cmath>

namespace engine {
namespace {

constexpr float missed = 1e30f;
constexpr std::size_t leafSize = 2;
constexpr int deepestTree = 64;  // enough for any number of bodies, as no cut leaves less than a quarter on one side

}  // namespace

inline SolidTree::Line::Line(Vec3 from, Vec3 direction) : origin(ToFour(from)) {
    const auto divide = [](float v) { return std::abs(v) < 1e-9f ? 1e9f : 1 / v; };
    inverse = Four{divide(direction.x), divide(direction.y), divide(direction.z), 0};
}

inline float SolidTree::Enter(const Box& box, const Line& line, float farthest) {
    const Four a = (box.min - line.origin) * line.inverse, b = (box.max - line.origin) * line.inverse;
    const Four low = a < b ? a : b, high = a < b ? b : a;
    const float in = std::max(std::max(low[0], low[1]), std::max(low[2], 0.0f));
    const float out = std::min(std::min(high[0], high[1]), std::min(high[2], farthest));
    return in <= out ? in : missed;
}

float SolidTree::Enter(const Placed& body, Vec3 origin, Vec3 direction, const Line& line, float farthest) {
    if (body.upright) return Enter(body.box, line, farthest);
    const Vec3 o = body.toUnit * (origin - body.center), d = body.toUnit * direction;
    if (body.solid.kind == Solid::Kind::Box) return Enter({ToFour(Vec3(-1)), ToFour(Vec3(1))}, Line(o, d), farthest);
    const bool ball = body.solid.kind == Solid::Kind::Ball;
    const float a = d.x * d.x + d.z * d.z + (ball ? d.y * d.y : 0), b = o.x * d.x + o.z * d.z + (ball ? o.y * d.y : 0),
                c = o.x * o.x + o.z * o.z + (ball ? o.y * o.y : 0) - 1;
    float in = 0, out = farthest;
    if (a > 1e-12f) {
        const float root = b * b - a * c;
        if (root < 0) return missed;
        in = std::max(in, (-b - std::sqrt(root)) / a);
        out = std::min(out, (-b + std::sqrt(root)) / a);
    } else if (c > 0) return missed;
    if (!ball) {  // between foot and top
        if (std::abs(d.y) > 1e-9f) {
            const float low = (-1 - o.y) / d.y, high = (1 - o.y) / d.y;
            in = std::max(in, std::min(low, high));
            out = std::min(out, std::max(low, high));
        } else if (std::abs(o.y) > 1) return missed;
    }
    return in <= out ? in : missed;
}

void SolidTree::Add(const Solid& solid, const Mat4& placed) {
    const glm::mat3 all = glm::mat3(placed) * glm::mat3_cast(solid.turn);
    const glm::mat3 half(all[0] * (solid.size.x / 2), all[1] * (solid.size.y / 2), all[2] * (solid.size.z / 2));
    if (std::abs(glm::determinant(half)) < 1e-12f) return;
    Placed body;
    body.solid = solid;
    body.toUnit = glm::inverse(half);
    body.center = TransformPoint(placed, solid.center);
    const Vec3 reach = glm::abs(half[0]) + glm::abs(half[1]) + glm::abs(half[2]);
    body.bounds = {body.center - reach, body.center + reach};
    body.box = {ToFour(body.bounds.min), ToFour(body.bounds.max)};
    int straight = 0;
    for (int i = 0; i < 3; ++i)
        straight +=
            std::max({std::abs(half[i].x), std::abs(half[i].y), std::abs(half[i].z)}) > 0.9999f * glm::length(half[i]);
    body.upright = solid.kind == Solid::Kind::Box && straight == 3;
    bodies.push_back(body);
}

void SolidTree::Sort() {
    nodes.assign(1, Node{});
    nodes.reserve(bodies.size() * 2);
    Split(0, 0, bodies.size());
}

void SolidTree::Split(std::size_t node, std::size_t from, std::size_t to) {
    Bounds bounds, centers;
    for (std::size_t i = from; i < to; ++i) bounds.Include(bodies[i].bounds), centers.Include(bodies[i].center);
    nodes[node] = {{ToFour(bounds.min), ToFour(bounds.max)},
                   static_cast<std::uint32_t>(from),
                   static_cast<std::uint32_t>(to - from)};
    if (to - from <= leafSize) return;

    // The cut that makes both halves cheapest to ask: few bodies in little surface.
    const auto surface = [](const Bounds& b) {
        const Vec3 s = b.Size();
        return s.x * s.y + s.y * s.z + s.z * s.x;
    };
    float best = missed;
    int axis = 0;
    std::size_t cut = (from + to) / 2;
    std::vector<float> right(to - from);
    const std::size_t quarter = std::max<std::size_t>(1, (to - from) / 4);
    const auto sortAlong = [&](int a) {
        std::sort(bodies.begin() + static_cast<std::ptrdiff_t>(from), bodies.begin() + static_cast<std::ptrdiff_t>(to),
                  [a](const Placed& l, const Placed& r) { return l.center[a] < r.center[a]; });
    };
    for (int a = 0; a < 3; ++a) {
        sortAlong(a);
        Bounds sum;
        for (std::size_t i = to; i-- > from + 1;) {
            sum.Include(bodies[i].bounds);
            right[i - from] = surface(sum) * static_cast<float>(to - i);
        }
        sum = {};
        for (std::size_t i = from; i + 1 < to; ++i) {
            sum.Include(bodies[i].bounds);
            const float cost = surface(sum) * static_cast<float>(i + 1 - from) + right[i + 1 - from];
            if (cost < best && i + 1 - from >= quarter && to - i - 1 >= quarter) best = cost, axis = a, cut = i + 1;
        }
    }
    if (axis != 2) sortAlong(axis);
    const std::size_t children = nodes.size();
    nodes[node].first = static_cast<std::uint32_t>(children);
    nodes[node].count = 0;
    nodes.resize(children + 2);
    Split(children, from, cut);
    Split(children + 1, cut, to);
}

SolidTree::Hit SolidTree::Nearest(Vec3 origin, Vec3 direction, float farthest) const {
    const Line ray(origin, direction);
    Hit hit{farthest, -1};
    struct Later {
        std::uint32_t node;
        float distance;
    };
    Later stack[deepestTree];
    int waiting = 0;
    if (!bodies.empty() && Enter(nodes[0].box, ray, farthest) < missed) stack[waiting++] = {0, 0};
    while (waiting > 0) {
        const Later next = stack[--waiting];
        if (next.distance > hit.distance) continue;
        const Node& node = nodes[next.node];
        if (node.count > 0) {
            for (std::uint32_t i = node.first; i < node.first + node.count; ++i) {
                const float distance = Enter(bodies[i], origin, direction, ray, hit.distance);
                if (distance < hit.distance || (distance == 0 && hit.body < 0)) hit = {distance, static_cast<int>(i)};
            }
            continue;
        }
        const float a = Enter(nodes[node.first].box, ray, hit.distance);
        const float b = Enter(nodes[node.first + 1].box, ray, hit.distance);
        const bool aFirst = a <= b;
        const Later near{node.first + !aFirst, std::min(a, b)}, far{node.first + aFirst, std::max(a, b)};
        if (far.distance < missed) stack[waiting++] = far;
        if (near.distance < missed) stack[waiting++] = near;
    }
    return hit;
}

bool SolidTree::Blocked(Vec3 origin, Vec3 direction, float farthest) const {
    const Line ray(origin, direction);
    std::uint32_t stack[deepestTree];
    int waiting = 0;
    if (!bodies.empty()) stack[waiting++] = 0;
    while (waiting > 0) {
        const Node& node = nodes[stack[--waiting]];
        if (Enter(node.box, ray, farthest) == missed) continue;
        if (node.count == 0) {
            stack[waiting++] = node.first;
            stack[waiting++] = node.first + 1;
            continue;
        }
        for (std::uint32_t i = node.first; i < node.first + node.count; ++i)
            if (Enter(bodies[i], origin, direction, ray, farthest) < missed) return true;
    }
    return false;
}

Vec3 SolidTree::Normal(int index, Vec3 point) const {
    const Placed& body = bodies[static_cast<std::size_t>(index)];
    const Vec3 p = body.toUnit * (point - body.center), size = glm::abs(p);
    Vec3 local = p;  // of a ball
    if (body.solid.kind == Solid::Kind::Cylinder) local = size.y > 0.999f ? Vec3(0, p.y, 0) : Vec3(p.x, 0, p.z);
    if (body.solid.kind == Solid::Kind::Box) {
        const int axis = size.x >= size.y && size.x >= size.z ? 0 : size.y >= size.z ? 1 : 2;
        local = Vec3(0);
        local[axis] = p[axis];
    }
    return Normalized(glm::transpose(body.toUnit) * local);
}

}  // namespace engine
