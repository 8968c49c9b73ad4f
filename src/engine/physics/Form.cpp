/*
 * Answers geometric questions about convex bodies: how near a line lies, where a ray enters, where
 * a moving thick line first touches, and whether two bodies overlap. Boxes and cylinders are
 * handled in their own frame, upright round the origin, and the answer is turned back into the
 * world. Sweep moves forward by the distances that Nearest reports. Overlap also asks Nearest when
 * a ball or capsule takes part, and looks for a separating plane otherwise. Nothing is remembered
 * between calls.
 */
#include "engine/physics/Form.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace engine {
namespace {

constexpr float touching = 1e-4f;  // metres; less than this counts as no overlap

/// The part of a line, 0 to 1, on which it is nearest to a convex body, and its middle. `slope` is the change of the
/// squared distance along the line; it only ever rises.
template <class Slope>
float MiddleOfNearest(Slope slope, float flat) {
    // Halves the line until it has the place where the slope reaches `level`, which works because
    // the slope never falls. If it is reached before the line begins or not at all, the answer is
    // that end. 18 halvings leave 1/262144 of the line.
    const auto crossing = [&](float level) {
        float low = 0, high = 1;
        if (slope(low) >= level) return low;
        if (slope(high) < level) return high;
        for (int i = 0; i < 18; ++i) {
            const float middle = (low + high) / 2;
            (slope(middle) < level ? low : high) = middle;
        }
        return (low + high) / 2;
    };
    // Where a line runs along a flat side, a whole stretch of it is equally near. The two
    // crossings are the ends of that stretch: 0.2 and 0.6 give 0.4. With a single nearest point
    // both crossings fall almost together.
    return (crossing(-flat) + crossing(flat)) / 2;
}

Vec3 ClosestOnLine(Vec3 point, Vec3 a, Vec3 b) {
    const Vec3 way = b - a;
    const float square = glm::dot(way, way);
    // The projection is clamped to the two ends. A line without length gives `a`, or this would
    // divide by 0.
    return square > 0 ? a + way * Clamp01(glm::dot(point - a, way) / square) : a;
}

/// The nearest points of two lines.
std::pair<Vec3, Vec3> ClosestOfLines(Vec3 a, Vec3 b, Vec3 c, Vec3 d) {
    const Vec3 u = b - a, v = d - c, w = a - c;
    const float uu = glm::dot(u, u), vv = glm::dot(v, v), uv = glm::dot(u, v);
    // The limit is a squared length, so a line shorter than a millionth counts as a point. This
    // keeps the divisions by uu and vv below away from zero.
    if (uu < 1e-12f) return {a, ClosestOnLine(a, c, d)};
    if (vv < 1e-12f) return {ClosestOnLine(c, a, b), c};
    const float uw = glm::dot(u, w), vw = glm::dot(v, w), area = uu * vv - uv * uv;
    float s = 0.5f;
    // `area` is uu * vv times the squared sine of the angle between the lines. Below a sine of
    // about 0.0003 they count as parallel, since the quotient would then be mostly rounding.
    if (area > 1e-7f * uu * vv) {
        s = Clamp01((uv * vw - vv * uw) / area);
    } else {  // side by side: the middle of where they pass each other
        // Where c and d fall on the first line, as shares of it. If a to b runs from 0 to 10 and c
        // to d from 6 to 14, these are 0.6 and 1.4; clamped, they average to 0.8, the middle of
        // the shared stretch from 6 to 10.
        const float first = glm::dot(c - a, u) / uu, second = glm::dot(d - a, u) / uu;
        s = (Clamp01(first) + Clamp01(second)) / 2;
    }
    // The place on the second line that is nearest to a + u * s. When it lies past an end, that
    // end is taken and the first line is searched again, because the old `s` no longer belongs to
    // it.
    const float t = (uv * s + vw) / vv;
    if (t >= 0 && t <= 1) return {a + u * s, c + v * t};
    const Vec3 end = t < 0 ? c : d;
    return {ClosestOnLine(end, a, b), end};
}

// Sorts the point by region: beyond a corner, beyond an edge, or over the inside. va, vb and vc
// are in proportion to the weights of a, b and c; a weight of 0 or less means that the point is
// not on the inner side of the edge opposite that corner. The order matters, as each edge test
// relies on the corners tested before it.
Vec3 ClosestOnTriangle(Vec3 p, Vec3 a, Vec3 b, Vec3 c) {
    const Vec3 ab = b - a, ac = c - a, ap = p - a;
    const float d1 = glm::dot(ab, ap), d2 = glm::dot(ac, ap);
    if (d1 <= 0 && d2 <= 0) return a;
    const Vec3 bp = p - b;
    const float d3 = glm::dot(ab, bp), d4 = glm::dot(ac, bp);
    if (d3 >= 0 && d4 <= d3) return b;
    const float vc = d1 * d4 - d3 * d2;
    // d1 - d3 is the squared length of ab, so it is 0 only when the two corners coincide. With d1
    // = 3 and d3 = -1 the answer lies 3/4 of the way from a to b.
    if (vc <= 0 && d1 >= 0 && d3 <= 0) return d1 - d3 > 0 ? a + ab * (d1 / (d1 - d3)) : a;
    const Vec3 cp = p - c;
    const float d5 = glm::dot(ab, cp), d6 = glm::dot(ac, cp);
    if (d6 >= 0 && d5 <= d6) return c;
    const float vb = d5 * d2 - d1 * d6;
    if (vb <= 0 && d2 >= 0 && d6 <= 0) return d2 - d6 > 0 ? a + ac * (d2 / (d2 - d6)) : a;
    const float va = d3 * d6 - d5 * d4;
    if (va <= 0 && d4 - d3 >= 0 && d5 - d6 >= 0)
        return d4 - d3 + d5 - d6 > 0 ? b + (c - b) * ((d4 - d3) / (d4 - d3 + d5 - d6)) : b;
    const float sum = va + vb + vc;
    return a + ab * (vb / sum) + ac * (vc / sum);
}

// Treats the body as a ball round `core`, the nearest point of its middle. An asker 0.3 from the
// core of a body with radius 0.5 gets -0.2. On the core itself there is no direction to speak of,
// so `up` stands in.
Nearness FromRound(Vec3 asker, Vec3 core, float radius) {
    const Vec3 way = asker - core;
    const float distance = glm::length(way);
    const Vec3 normal = distance > 1e-6f ? way / distance : up;
    return {distance - radius, normal, core + normal * radius};
}

/// How a line that goes through a box, or the box round a cylinder, gets out the shortest way.
Nearness OutOfBox(Vec3 half, Vec3 a, Vec3 b, Vec3 inside) {
    Nearness best{-1e30f, up, inside};
    const Vec3 low = glm::min(a, b), high = glm::max(a, b);
    for (int i = 0; i < 3; ++i)
        for (const float side : {1.0f, -1.0f}) {
            // How far the line must move towards this side until its last point is out. With half
            // 1 and a line from x = -0.5 to 0.8, leaving at +x takes 1 + 0.5 = 1.5 and at -x 1 +
            // 0.8 = 1.8.
            const float depth = half[i] - (side > 0 ? low[i] : -high[i]);
            // Distances inside are negative, so the greatest one is the shortest way out. On a tie
            // the side tried first stays.
            if (-depth <= best.distance) continue;
            best.distance = -depth;
            best.normal = Vec3(0);
            best.normal[i] = side;
            best.point = inside;
            best.point[i] = side * half[i];
        }
    return best;
}

Nearness NearestOfBox(Vec3 half, Vec3 a, Vec3 b) {
    const Vec3 way = b - a;
    // Half the true derivative, which crosses zero at the same place.
    const auto slope = [&](float t) {
        const Vec3 p = a + way * t;
        return glm::dot(way, p - glm::clamp(p, -half, half));
    };
    const float square = glm::dot(way, way);
    // The tolerance grows with the squared length of the line, as the slope does, so long and
    // short lines are treated alike.
    const Vec3 p = square > 0 ? a + way * MiddleOfNearest(slope, square * 1e-6f) : a;
    const Vec3 surface = glm::clamp(p, -half, half);
    const float distance = glm::distance(p, surface);
    // The line touches or enters the box here, and the difference between the two points is too
    // small to give a normal.
    if (distance < 1e-6f) return OutOfBox(half, a, b, surface);
    return {distance, (p - surface) / distance, surface};
}

Nearness NearestOfCylinder(float radius, float half, Vec3 a, Vec3 b) {
    const auto closest = [&](Vec3 p) {
        // Pulls a point outside the round side back to it: with radius 1 and a point 2 from the
        // axis, x and z are halved. Points within the radius keep theirs.
        const float out = std::hypot(p.x, p.z), share = out > radius ? radius / out : 1;
        return Vec3(p.x * share, std::clamp(p.y, -half, half), p.z * share);
    };
    const Vec3 way = b - a;
    const auto slope = [&](float t) {
        const Vec3 p = a + way * t;
        return glm::dot(way, p - closest(p));
    };
    const float square = glm::dot(way, way);
    const Vec3 p = square > 0 ? a + way * MiddleOfNearest(slope, square * 1e-6f) : a;
    const Vec3 surface = closest(p);
    const float distance = glm::distance(p, surface);
    if (distance >= 1e-6f) return {distance, (p - surface) / distance, surface};
    // The line enters the cylinder, so the shortest way out is sought. Sideways it is measured at
    // p alone. Through an end the whole line has to leave, which is why `above` starts from its
    // lower end and `below` from its higher one.
    const float out = std::hypot(p.x, p.z), aside = radius - out;
    const float above = half - std::min(a.y, b.y), below = half + std::max(a.y, b.y);
    if (aside <= std::min(above, below)) {
        // On the axis every sideways direction is equally good, and `right` avoids dividing by 0.
        const Vec3 normal = out > 1e-6f ? Vec3(p.x / out, 0, p.z / out) : right;
        return {-aside, normal, Vec3(normal.x * radius, p.y, normal.z * radius)};
    }
    return above <= below ? Nearness{-above, up, {p.x, half, p.z}} : Nearness{-below, -up, {p.x, -half, p.z}};
}

Nearness NearestOfTriangle(const Form& form, Vec3 from, Vec3 to) {
    const Vec3 a = form.Corner(0), b = form.Corner(1), c = form.Corner(2);
    const Vec3 face = Normalized(form.Face());
    const float start = glm::dot(from - a, face), end = glm::dot(to - a, face);
    // A line is nearest to a triangle at one of its own ends, where it pierces it, or at an edge.
    // Those candidates are tried in turn, and `consider` keeps the closest pair.
    Vec3 asker = from, surface = ClosestOnTriangle(from, a, b, c);
    float best = glm::dot(asker - surface, asker - surface);
    const auto consider = [&](Vec3 onLine, Vec3 onTriangle) {
        const Vec3 way = onLine - onTriangle;
        const float square = glm::dot(way, way);
        if (square >= best) return;
        best = square;
        asker = onLine;
        surface = onTriangle;
    };
    if (from != to) {
        if ((start > 0) != (end > 0)) {
            // The ends lie on different sides of the plane, so the divisor is not 0. Heights of 3
            // and -1 put the crossing 3/4 of the way along.
            const Vec3 through = from + (to - from) * (start / (start - end));
            consider(through, ClosestOnTriangle(through, a, b, c));
        }
        consider(to, ClosestOnTriangle(to, a, b, c));
        for (const auto& [one, other] : {std::pair(a, b), std::pair(b, c), std::pair(c, a)}) {
            const auto [onLine, onEdge] = ClosestOfLines(from, to, one, other);
            consider(onLine, onEdge);
        }
    }
    const float distance = std::sqrt(best);
    if (distance >= 1e-6f) return {distance, (asker - surface) / distance, surface};
    // The line touches or pierces the triangle, so it is moved along the normal until both ends
    // are on one side. Heights of 0.4 and -0.1 need 0.1 outwards or 0.4 inwards; the answer is
    // -0.1 with the outward normal.
    const float outwards = -std::min(start, end), inwards = std::max(start, end);
    return outwards <= inwards ? Nearness{-outwards, face, surface} : Nearness{-inwards, -face, surface};
}

/// The way into an upright box round the origin: where the ray enters, and through which side.
std::optional<std::pair<float, Vec3>> EnterBox(Vec3 half, Vec3 origin, Vec3 direction) {
    float enter = -1e30f, leave = 1e30f;
    Vec3 normal{0};
    for (int i = 0; i < 3; ++i) {
        // A ray along this pair of sides never crosses them: it misses if it starts outside them,
        // and otherwise they set no limit.
        if (std::abs(direction[i]) < 1e-9f) {
            if (std::abs(origin[i]) > half[i]) return {};
            continue;
        }
        // The side that faces the ray is the one it can enter through.
        const float side = direction[i] > 0 ? -1.0f : 1.0f;
        const float near = (side * half[i] - origin[i]) / direction[i];
        leave = std::min(leave, (-side * half[i] - origin[i]) / direction[i]);
        if (near > enter) {
            enter = near;
            normal = Vec3(0);
            normal[i] = side;
        }
    }
    // The ray is in the box between its last entry and its first exit. A last entry below 0 means
    // that it starts inside or that the box lies behind it.
    if (enter > leave || enter < 0) return {};
    return std::pair(enter, normal);
}

std::optional<std::pair<float, Vec3>> EnterBall(float radius, Vec3 origin, Vec3 direction) {
    // Half the linear and the whole constant term of the quadratic for the distance. There is no
    // leading factor, so `direction` must have length 1.
    const float b = glm::dot(origin, direction), c = glm::dot(origin, origin) - radius * radius;
    const float root = b * b - c;
    // In turn: the ray misses, starts inside, or moves away from the centre.
    if (root < 0 || c < 0 || b > 0) return {};
    const float distance = -b - std::sqrt(root);
    return std::pair(distance, (origin + direction * distance) / radius);
}

/// The round side of a cylinder or capsule, up to `half` above and below the middle.
std::optional<std::pair<float, Vec3>> EnterSide(float radius, float half, Vec3 origin, Vec3 direction) {
    const float a = direction.x * direction.x + direction.z * direction.z;
    const float b = origin.x * direction.x + origin.z * direction.z;
    const float c = origin.x * origin.x + origin.z * origin.z - radius * radius;
    const float root = b * b - a * c;
    // As for the ball, but seen from above, where the direction is usually shorter than 1; hence
    // the factor `a`. It is nearly 0 for a ray along the axis, which can't meet the round side.
    if (a < 1e-12f || root < 0 || c < 0 || b > 0) return {};
    const float distance = (-b - std::sqrt(root)) / a;
    const Vec3 point = origin + direction * distance;
    // Beyond the straight part the ends are responsible, which Enter tests by themselves.
    if (std::abs(point.y) > half) return {};
    return std::pair(distance, Vec3(point.x, 0, point.z) / radius);
}

std::optional<std::pair<float, Vec3>> Nearer(std::optional<std::pair<float, Vec3>> a,
                                             std::optional<std::pair<float, Vec3>> b) {
    return a && (!b || a->first <= b->first) ? a : b;
}

std::optional<std::pair<float, Vec3>> Enter(const Form& form, Vec3 origin, Vec3 direction) {
    const float radius = form.half.x, half = form.half.y;
    const auto cap = [&](float side) { return EnterBall(radius, origin - Vec3(0, side * half, 0), direction); };
    switch (form.kind) {
        case Form::Kind::Box:
            return EnterBox(form.half, origin, direction);
        case Form::Kind::Ball:
            return EnterBall(radius, origin, direction);
        case Form::Kind::Capsule: {
            // A ray that starts in the straight part may still be outside the ball of a cap.
            // Without this it would hit the part of that ball that is hidden within the capsule.
            if (glm::distance(origin, Vec3(0, std::clamp(origin.y, -half, half), 0)) < radius) return {};
            return Nearer(EnterSide(radius, half, origin, direction), Nearer(cap(1), cap(-1)));
        }
        case Form::Kind::Cylinder: {
            const auto side = EnterSide(radius, half, origin, direction);
            // A hit on the side settles it. Without one, an end can be met only by a ray that
            // rises or falls and starts above or below the cylinder.
            if (side || std::abs(direction.y) < 1e-9f || std::abs(origin.y) < half) return side;
            // A rising ray meets the lower end. With half 1, origin.y -3 and direction.y 0.5 the
            // distance is (-1 + 3) / 0.5 = 4.
            const float end = direction.y > 0 ? -1.0f : 1.0f, distance = (end * half - origin.y) / direction.y;
            const Vec3 point = origin + direction * distance;
            if (distance < 0 || std::hypot(point.x, point.z) > radius) return {};
            return std::pair(distance, up * end);
        }
        case Form::Kind::Triangle:
            break;  // has no space of its own
    }
    return {};
}

std::optional<Meeting> CastAtTriangle(const Form& form, const Ray& ray, float distance) {
    const Vec3 face = form.Face(), a = form.Corner(0);
    const float towards = -glm::dot(face, ray.direction);
    // The ray runs along the triangle or comes from behind.
    if (towards <= 0) return {};
    // The length of `face` is in both parts of the fraction and cancels, so it needs no
    // normalizing.
    const float gone = glm::dot(ray.origin - a, face) / towards;
    // Written as a negation so that a distance that is not a number is refused as well.
    if (!(gone >= 0) || gone > distance) return {};
    // The corners as the ray sees them: the point lies within when it is to the same side of all edges.
    const Vec3 seen[3] = {a - ray.origin, form.Corner(1) - ray.origin, form.Corner(2) - ray.origin};
    for (int i = 0; i < 3; ++i)
        if (glm::dot(glm::cross(seen[i], seen[(i + 1) % 3]), ray.direction) > 0) return {};
    return Meeting{gone, ray.At(gone), Normalized(face)};
}

/// Corners, face normals and edge directions: all that the test for a separating plane needs.
struct Solidity {
    // The sizes fit the largest case, the cylinder: 12 corners at each of two ends, and its axis
    // plus 6 side directions. Opposite sides share a direction, so half of the 12 will do.
    std::array<Vec3, 24> corners;
    std::array<Vec3, 7> faces, edges;
    std::size_t cornerCount = 0, faceCount = 0, edgeCount = 0;

    explicit Solidity(const Form& form) {
        if (form.kind == Form::Kind::Triangle) {
            for (int i = 0; i < 3; ++i) {
                corners[cornerCount++] = form.Corner(i);
                edges[edgeCount++] = Normalized(form.axes[(i + 1) % 3] - form.axes[i]);
            }
            faces[faceCount++] = Normalized(form.Face());
        } else if (form.kind == Form::Kind::Box) {
            for (int i = 0; i < 8; ++i)
                corners[cornerCount++] =
                    form.center + form.axes * (form.half * Vec3(i & 1 ? 1 : -1, i & 2 ? 1 : -1, i & 4 ? 1 : -1));
            for (int i = 0; i < 3; ++i) faces[faceCount++] = edges[edgeCount++] = form.axes[i];
        } else {  // a cylinder, taken as a prism of twelve sides
            // The corners are moved out until the flat sides touch the circle, so the prism
            // encloses the cylinder. For radius 1 they lie at 1 / cos(15°), about 1.035.
            const float reach = form.half.x / std::cos(pi / 12);
            faces[faceCount++] = edges[edgeCount++] = form.axes[1];
            for (int i = 0; i < 12; ++i) {
                const float turn = pi * static_cast<float>(i) / 6;
                const Vec3 out = form.axes[0] * std::cos(turn) + form.axes[2] * std::sin(turn);
                // Corners lie 15° past the middles of the sides, whose normals are in `out`.
                const float between = turn + pi / 12;
                const Vec3 corner = form.axes[0] * std::cos(between) + form.axes[2] * std::sin(between);
                for (const float end : {form.half.y, -form.half.y})
                    corners[cornerCount++] = form.center + corner * reach + form.axes[1] * end;
                if (i < 6) faces[faceCount++] = out;
                if (i < 6) edges[edgeCount++] = glm::cross(out, form.axes[1]);
            }
        }
    }

    std::pair<float, float> Along(Vec3 axis) const {
        float low = 1e30f, high = -1e30f;
        for (std::size_t i = 0; i < cornerCount; ++i) {
            const float at = glm::dot(corners[i], axis);
            low = std::min(low, at);
            high = std::max(high, at);
        }
        return {low, high};
    }
};

bool OverlapSolids(const Solidity& a, const Solidity& b) {
    // True when the shadows of both on this axis share less than `touching`. Shadows from 0 to 1
    // and from 0.99995 to 2 share 0.00005 and count as apart. The axis must have length 1 for this
    // to be in metres.
    const auto apart = [&](Vec3 axis) {
        const auto [lowA, highA] = a.Along(axis);
        const auto [lowB, highB] = b.Along(axis);
        return highA - lowB < touching || highB - lowA < touching;
    };
    for (std::size_t i = 0; i < a.faceCount; ++i)
        if (apart(a.faces[i])) return false;
    for (std::size_t i = 0; i < b.faceCount; ++i)
        if (apart(b.faces[i])) return false;
    // Two bodies can miss each other edge to edge without a face between them, so directions
    // across one edge of each are tried too.
    for (std::size_t i = 0; i < a.edgeCount; ++i)
        for (std::size_t j = 0; j < b.edgeCount; ++j) {
            const Vec3 axis = glm::cross(a.edges[i], b.edges[j]);
            const float length = glm::length(axis);
            // Edges that are nearly parallel give no usable direction across both.
            if (length > 1e-3f && apart(axis / length)) return false;
        }
    return true;
}

}  // namespace

Form Form::Triangle(Vec3 a, Vec3 b, Vec3 c) {
    const Vec3 center = (a + b + c) / 3.0f;
    return {Kind::Triangle, center, glm::mat3(a - center, b - center, c - center), Vec3(0)};
}

Bounds Form::GetBounds() const {
    if (kind == Kind::Triangle) {
        Bounds bounds;
        for (int i = 0; i < 3; ++i) bounds.Include(Corner(i));
        return bounds;
    }
    Vec3 reach{half.x};
    // Each axis adds its own share in every world direction. A cylinder's round end reaches radius
    // * sqrt(1 - n²) in a direction where its axis has component n: upright, that is the radius
    // for x and z and nothing for y. The max catches a root of slightly less than 0.
    if (kind == Kind::Box) reach = glm::abs(axes[0]) * half.x + glm::abs(axes[1]) * half.y + glm::abs(axes[2]) * half.z;
    else if (kind == Kind::Capsule) reach += glm::abs(axes[1]) * half.y;
    else if (kind == Kind::Cylinder)
        reach = glm::sqrt(glm::max(1.0f - axes[1] * axes[1], 0.0f)) * half.x + glm::abs(axes[1]) * half.y;
    return {center - reach, center + reach};
}

Nearness Nearest(const Form& form, Vec3 a, Vec3 b) {
    switch (form.kind) {
        case Form::Kind::Ball:
            return FromRound(ClosestOnLine(form.center, a, b), form.center, form.half.x);
        case Form::Kind::Capsule: {
            const Vec3 reach = form.axes[1] * form.half.y;
            const auto [asker, core] = ClosestOfLines(a, b, form.center - reach, form.center + reach);
            return FromRound(asker, core, form.half.x);
        }
        case Form::Kind::Triangle:
            return NearestOfTriangle(form, a, b);
        case Form::Kind::Box:
        case Form::Kind::Cylinder:
            break;
    }
    // This undoes the turn only because the axes are at right angles and of length 1. A triangle
    // keeps its corners there and has returned by now.
    const Vec3 from = (a - form.center) * form.axes, to = (b - form.center) * form.axes;  // a row times turns back
    Nearness found = form.kind == Form::Kind::Box ? NearestOfBox(form.half, from, to)
                                                  : NearestOfCylinder(form.half.x, form.half.y, from, to);
    found.normal = form.axes * found.normal;
    found.point = form.center + form.axes * found.point;
    return found;
}

std::optional<Meeting> CastRay(const Form& form, const Ray& ray, float distance) {
    if (form.kind == Form::Kind::Triangle) return CastAtTriangle(form, ray, distance);
    // Turning changes no lengths, so a distance found in the body's own frame holds in the world
    // too.
    const auto entered = Enter(form, (ray.origin - form.center) * form.axes, ray.direction * form.axes);
    if (!entered || entered->first > distance) return {};
    return Meeting{entered->first, ray.At(entered->first), form.axes * entered->second};
}

std::optional<Meeting> Sweep(const Form& form, Vec3 a, Vec3 b, float radius, Vec3 direction, float distance) {
    // The plane through the nearest point keeps the two apart, so it is safe to go on until that is reached. Between
    // convex bodies this never goes too far and is there within a few rounds.
    float gone = 0;
    for (int round = 0; round < 40; ++round) {
        const Nearness near = Nearest(form, a + direction * gone, b + direction * gone);
        const float gap = near.distance - radius, approach = -glm::dot(near.normal, direction);
        // Moving away or alongside: the body lies behind the plane through its nearest point, so
        // it can't be met later. This also lets something that is already inside move out.
        if (approach <= 1e-6f) return {};
        if (gap < 1e-5f) return Meeting{gone, near.point, near.normal};
        // Only the part of the motion towards the plane closes the gap: 0.3 at an approach of 0.6
        // allows 0.5.
        gone += gap / approach;
        if (gone > distance) return {};
    }
    return {};  // passes by within a hair
}

bool Overlap(const Form& a, const Form& b) {
    const auto isRound = [](const Form& f) { return f.kind == Form::Kind::Ball || f.kind == Form::Kind::Capsule; };
    // Puts the round one first, as the last lines take `a` for a ball or capsule.
    if (isRound(b) && !isRound(a)) return Overlap(b, a);
    if (!isRound(a)) return OverlapSolids(Solidity(a), Solidity(b));
    // A ball made by Form::Ball has half.y 0, so its line shrinks to the centre.
    const Vec3 reach = a.axes[1] * a.half.y;
    return Nearest(b, a.center - reach, a.center + reach).distance < a.half.x - touching;
}

}  // namespace engine
