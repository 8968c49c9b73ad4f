/*
 * Builds the simple bodies that a car is put together from: boxes, cylinders, balls, lamps, fins,
 * guards and wheels. Each function appends its faces to the FaceBuilder it is given and keeps
 * nothing itself. Round parts go through AddTurned, which joins rings about an axis, and AddDisc,
 * which shuts an end; the two meet without gaps only with the same sides and turn. The order of a
 * face's corners decides which way it looks, so it has to be kept in every change. Fineness sets
 * how many sides there are and whether hidden ends are shut.
 */
#include "cars/partShapes.h"

#include <algorithm>
#include <cmath>

namespace cars {

using namespace engine;

namespace {

Vec2 OnCircle(float turns) { return {std::cos(turns * 2 * pi), std::sin(turns * 2 * pi)}; }

/// The other two axes, so that the three follow each other like x, y, z.
Vec3 Along(int axis, float along, Vec2 across) {
    // For axis 1, across.x goes to z and across.y to x. Keeping this cycle lets one order of
    // corners look outward for all three axes.
    Vec3 v;
    v[axis] = along;
    v[(axis + 1) % 3] = across.x;
    v[(axis + 2) % 3] = across.y;
    return v;
}

struct Ring {
    float along, radius;
    // Not read for the first ring, as no strip leads to it. The coat has to outlive the call that
    // uses the ring.
    const Coat* coat;  // of the strip that leads here from the ring before
};

/// A flat end that looks along the axis, or against it.
void AddDisc(FaceBuilder& faces, Vec3 middle, int axis, float along, float radius, int sides, float turn,
             const Coat& coat) {
    std::vector<Vec3> rim;
    for (int i = 0; i < sides; i++)
        rim.push_back(middle + Along(axis, along, OnCircle((float(i) + turn) / float(sides)) * radius));
    // The sign of along chooses the direction, so this suits ends on either side of the middle; at
    // 0 the disc looks along the axis.
    if (along < 0) std::reverse(rim.begin(), rim.end());
    faces.Fan(rim, coat);
}

/// A body turned about an axis, from its near end to its far one.
void AddTurned(FaceBuilder& faces, Vec3 middle, int axis, std::initializer_list<Ring> rings, int sides,
               float turn = 0) {
    const Ring* before = nullptr;
    for (const Ring& ring : rings) {
        if (before)
            for (int i = 0; i < sides; i++) {
                const Vec2 a = OnCircle((float(i) + turn) / float(sides)),
                           b = OnCircle((float(i + 1) + turn) / float(sides));
                // Looks outward where along grows, and along the axis where the radius shrinks,
                // even if along falls a little, as inside a wheel's rim. With a radius of 0 the
                // strip narrows to triangles.
                faces.Quad(middle + Along(axis, before->along, a * before->radius),
                           middle + Along(axis, before->along, b * before->radius),
                           middle + Along(axis, ring.along, b * ring.radius),
                           middle + Along(axis, ring.along, a * ring.radius), *ring.coat);
            }
        before = &ring;
    }
}

}  // namespace

void AddBox(FaceBuilder& faces, Vec3 middle, Vec3 size, float bevel, float lean, const Coat& coat, Fineness fineness) {
    faces.BeginPart();
    const Vec3 half = size / 2.0f;
    // Keeps the shoulder above the foot and the lid from vanishing. A box of 10 by 2 by 10 with a
    // bevel of 3 gets 1.8: its shoulder lies at -0.8, its foot at -1.
    bevel = std::min({bevel, size.y * 0.9f, half.x * 0.9f, half.z * 0.9f});
    const float corner = bevel >= 1.9f ? bevel : 0;
    // An outline from above, clockwise seen from there, drawn in by `in`.
    const auto outline = [&](float y, float in) {
        // Cut corners shrink with the lid: a corner of 2 drawn in by 2 leaves 0.8. On a narrow box
        // they take at most 0.8 of each half side, so two of them never meet.
        const float x = half.x - in, z = half.z - in,
                    c = std::min({std::max(0.0f, corner - in * 0.6f), 0.8f * x, 0.8f * z});
        std::vector<Vec3> points;
        for (const Vec2 s : {Vec2(1, 1), Vec2(-1, 1), Vec2(-1, -1), Vec2(1, -1)}) {
            const Vec2 alongX(s.x * (x - c), s.y * z), alongZ(s.x * x, s.y * (z - c));
            // Which of a corner's two points comes first changes from corner to corner, or the
            // outline would cross itself.
            const bool zFirst = s.x * s.y > 0;
            points.push_back(middle + Vec3((zFirst ? alongZ : alongX).x + lean * y, y, (zFirst ? alongZ : alongX).y));
            // Asks for corner, not for c, so that foot, shoulder and lid have equally many points,
            // which join relies on.
            if (corner > 0)
                points.push_back(middle +
                                 Vec3((zFirst ? alongX : alongZ).x + lean * y, y, (zFirst ? alongX : alongZ).y));
        }
        return points;
    };
    const auto join = [&](const std::vector<Vec3>& low, const std::vector<Vec3>& high) {
        for (std::size_t i = 0; i < low.size(); i++) {
            const std::size_t next = (i + 1) % low.size();
            faces.Quad(low[i], high[i], high[next], low[next], coat);
        }
    };
    const auto foot = outline(-half.y, 0), shoulder = outline(half.y - bevel, 0), lid = outline(half.y, bevel);
    join(foot, shoulder);
    if (bevel > 0) join(shoulder, lid);
    // The outline runs clockwise from above, which suits the foot that looks down; the lid needs
    // it reversed.
    faces.Fan(std::vector<Vec3>(lid.rbegin(), lid.rend()), coat);
    if (fineness.closed) faces.Fan(foot, coat);
}

void AddCylinder(FaceBuilder& faces, Vec3 middle, int axis, float length, float radius, float farRadius,
                 const Coat& coat, Fineness fineness) {
    faces.BeginPart();
    const float half = length / 2;
    // Thin cylinders do with fewer sides, 12 instead of 16. The half turn puts the middle of a
    // flat side, not an edge, at the start of the circle.
    const int sides = std::max(radius, farRadius) < 3 ? fineness.sides * 3 / 4 : fineness.sides;
    AddTurned(faces, middle, axis, {{-half, radius, &coat}, {half, farRadius, &coat}}, sides, 0.5f);
    AddDisc(faces, middle, axis, -half, radius, sides, 0.5f, coat);
    AddDisc(faces, middle, axis, half, farRadius, sides, 0.5f, coat);
}

void AddBall(FaceBuilder& faces, Vec3 middle, Vec3 radii, const Coat& coat, Fineness fineness) {
    faces.BeginPart();
    const int sides = radii.x < 3.5f ? fineness.sides * 3 / 4 : fineness.sides, bands = std::max(3, sides / 2);
    const auto at = [&](int band, int side) {
        const float high = -std::cos(pi * float(band) / float(bands)),
                    wide = std::sqrt(std::max(0.0f, 1 - high * high));
        const Vec2 c = OnCircle(float(side) / float(sides)) * wide;
        // Sine goes to x and cosine to z, the same cycle as in Along for axis 1, so that the faces
        // look outward.
        return middle + radii * Vec3(c.y, high, c.x);
    };
    for (int band = 0; band < bands; band++)
        for (int side = 0; side < sides; side++)
            faces.Quad(at(band, side), at(band, side + 1), at(band + 1, side + 1), at(band + 1, side), coat);
}

void AddLamp(FaceBuilder& faces, Vec3 front, int axis, float radius, float length, const Coat& lens, const Coat& ring,
             Fineness fineness) {
    constexpr float rim = 0.65f, back = 5;
    faces.BeginPart();
    const float outer = radius + rim;
    // The housing begins 5 mm behind front, so that it sits in the body, and its last 0.6 mm slope
    // in to the lens.
    AddTurned(faces, front, axis, {{-back, outer, &ring}, {length - 0.6f, outer, &ring}, {length, radius, &ring}},
              fineness.sides, 0.5f);
    if (fineness.closed) AddDisc(faces, front, axis, -back, outer, fineness.sides, 0.5f, ring);
    faces.BeginPart();
    const float dome = radius * 0.35f;
    if (fineness.sides > 8)
        AddTurned(faces, front, axis,
                  {{length, radius, &lens}, {length + dome * 0.7f, radius * 0.6f, &lens}, {length + dome, 0, &lens}},
                  fineness.sides, 0.5f);
    else AddTurned(faces, front, axis, {{length, radius, &lens}, {length + dome, 0, &lens}}, fineness.sides, 0.5f);
}

void AddFin(FaceBuilder& faces, Vec3 foot, float length, float height, float thickness, float tip, float sweep,
            const Coat& coat, Fineness fineness) {
    faces.BeginPart();
    const auto at = [&](float x, float y, float z) { return foot + Vec3(x, y, z); };
    const float low = thickness / 2, high = thickness / 4;
    const Vec3 rear = at(-length / 2, 0, low), front = at(length / 2, 0, low);
    // Sweep moves the tip to the rear: with a tip of 6 and a sweep of 5 it runs from x -8 to -2.
    // It is half as thick as the foot.
    const Vec3 tipFront = at(-sweep + tip / 2, height, high), tipRear = at(-sweep - tip / 2, height, high);
    const auto other = [&](Vec3 p) { return Vec3(p.x, p.y, 2 * foot.z - p.z); };
    faces.Quad(rear, front, tipFront, tipRear, coat);
    // Mirrored points turn a face round, so here they are taken in the opposite order.
    faces.Quad(other(front), other(rear), other(tipRear), other(tipFront), coat);
    faces.Quad(front, other(front), other(tipFront), tipFront, coat);
    faces.Quad(tipFront, other(tipFront), other(tipRear), tipRear, coat);
    faces.Quad(tipRear, other(tipRear), other(rear), rear, coat);
    if (fineness.closed) faces.Quad(rear, other(rear), other(front), front, coat);
}

void AddGuard(FaceBuilder& faces, Vec3 axle, float radius, float width, float from, float to, const Coat& coat,
              Fineness fineness) {
    constexpr float thickness = 1.6f;
    faces.BeginPart();
    const int pieces = std::max(4, fineness.sides * 3 / 4);
    const auto at = [&](int i, float r, float z) {
        // The angles are in degrees, 0 towards the nose and 90 straight up. to has to be greater
        // than from, or all faces look inward. From 20 to 160 in 12 pieces, each spans about 11.7
        // degrees.
        return axle + Vec3(OnCircle((from + (to - from) * float(i) / float(pieces)) / 360) * r, z);
    };
    const float half = width / 2, inner = radius - thickness;
    for (int i = 0; i < pieces; i++) {
        faces.Quad(at(i, radius, half), at(i, radius, -half), at(i + 1, radius, -half), at(i + 1, radius, half), coat);
        faces.Quad(at(i, inner, half), at(i, radius, half), at(i + 1, radius, half), at(i + 1, inner, half), coat);
        faces.Quad(at(i, radius, -half), at(i, inner, -half), at(i + 1, inner, -half), at(i + 1, radius, -half), coat);
        faces.Quad(at(i, inner, -half), at(i, inner, half), at(i + 1, inner, half), at(i + 1, inner, -half), coat);
    }
    faces.Quad(at(0, inner, half), at(0, inner, -half), at(0, radius, -half), at(0, radius, half), coat);
    faces.Quad(at(pieces, radius, half), at(pieces, radius, -half), at(pieces, inner, -half), at(pieces, inner, half),
               coat);
}

void AddWheel(FaceBuilder& faces, Vec3 middle, float radius, float width, const CarPlan& plan, Fineness fineness) {
    faces.BeginPart();
    const float half = width / 2;
    // The lowest point is at three quarters of a turn. Ten sides give 7.5, so a turn of 0.5 brings
    // corner 7 there; twelve give 9 and need none. Without this, a wheel of radius 10 with ten
    // sides would hover by 0.5 mm.
    const float turn = std::fmod(float(fineness.sides) * 0.75f, 1.0f);  // a corner touches the ground
    const auto style = plan.wheels.style;
    const float rim = radius * (style == CarPlan::Wheels::Fat ? 0.54f : style == CarPlan::Wheels::Wall ? 0.8f : 0.68f);
    AddTurned(faces, middle, 2,
              {{-half, 0.97f * radius, &plan.tyre}, {0.72f * half, radius, &plan.tyre}, {half, rim, &plan.tyre}},
              fineness.sides, turn);
    if (fineness.closed) AddDisc(faces, middle, 2, -half, 0.97f * radius, fineness.sides, turn, plan.tyre);

    faces.BeginPart();
    const bool isFine = fineness.sides > 10;  // as fine as for the hand
    const bool hasSpokes = style == CarPlan::Wheels::Spokes || style == CarPlan::Wheels::Fat;
    float spokes = rim, from = half;
    if (style == CarPlan::Wheels::Wall || (hasSpokes && isFine)) {
        // With radius 10, a Wall has its rim at 8 and a band of 3 mm down to 5. For spokes the
        // strip is a narrow lip instead, from the rim to 0.87 of it. Coarse spoked wheels go
        // without and start the cone at the tyre.
        spokes = hasSpokes ? 0.87f * rim : 0.5f * radius;
        from = 0.92f * half;
        AddTurned(faces, middle, 2, {{half, rim, &plan.tyre}, {from, spokes, hasSpokes ? &plan.rim : &plan.wall}},
                  fineness.sides, turn);
    }
    // The gaps between the five spokes are dark slices of the same flat cone.
    const int slices = std::max(1, fineness.sides / 10);
    for (int i = 0; i < fineness.sides; i++) {
        const Vec2 a = OnCircle((float(i) + turn) / float(fineness.sides));
        const Vec2 b = OnCircle((float(i + 1) + turn) / float(fineness.sides));
        faces.Triangle(middle + Vec3(a * spokes, from), middle + Vec3(b * spokes, from),
                       middle + Vec3(0, 0, 0.68f * half), hasSpokes && i / slices % 2 == 0 ? plan.dark : plan.rim);
    }
    // The tip of the cone lies at 0.68 of half, so this flat ball, 1 mm deep to each side, covers
    // the point where the slices meet.
    if (hasSpokes && isFine)
        AddBall(faces, middle + Vec3(0, 0, 0.7f * half), Vec3(0.2f * radius, 0.2f * radius, 1), plan.hub, {8});
}

}  // namespace cars
