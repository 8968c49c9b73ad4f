/*
 * Draws new paint spreading over a flat surface from the point nearest the roller. Spread picks
 * the plane, flattens its triangles into 2D coordinates around that point and keeps them with
 * their light. EachFrame moves progress from 0 to 1, and Draw cuts the stored triangles into lanes
 * whose ends move outwards. The component is enabled just for the spreading; at the end it
 * switches itself off and calls the caller's function, which can then put the lasting paint in
 * place.
 */
#include "shopfloor/painting/FreshPaint.h"

#include "engine/data/describe.h"
#include "engine/graphics/Scenery.h"
#include "engine/object/Transform.h"
#include "engine/time/Time.h"

#include <cmath>
#include <limits>

namespace shopfloor {

using namespace engine;

REGISTER_COMPONENT(FreshPaint)

namespace {

// For the whole surface, whatever its size: a large wall is covered faster, not longer.
constexpr float seconds = 0.45f;
constexpr float laneWidth = 0.25f;              // metres
constexpr float thickness = 0.004f;             // so that it lies before the old paint
constexpr float slowest = 0.5f, spread = 0.8f;  // of the ends of lanes: no two are equally long

// A number from 0 up to 1 that depends on the lane alone. So a lane keeps its ragged end from
// frame to frame, and neighbouring triangles agree on where it lies.
float Noise(int lane) {
    const float wave = std::sin(static_cast<float>(lane) * 12.9898f) * 43758.5453f;
    return wave - std::floor(wave);
}

}  // namespace

void FreshPaint::Spread(const Mesh& shape, const std::string& slot, Material& newPaint, Vec3 from,
                        std::function<void()> whenDone) {
    // Before anything is overwritten, so that the earlier paint's function is called and not lost.
    Finish();
    const Mat4& placed = GetTransform().ToWorld();
    const auto eachTriangle = [&](auto take) {
        for (const MeshPart& part : shape.parts)
            if (part.material == slot)
                for (std::uint32_t i = part.first; i + 2 < part.first + part.count; i += 3) take(&shape.indices[i]);
    };
    const auto place = [&](std::uint32_t corner) { return TransformPoint(placed, shape.vertices[corner].position); };

    // The side on which the roller is.
    float nearest = std::numeric_limits<float>::max();
    eachTriangle([&](const std::uint32_t* corners) {
        const Vec3 middle = (place(corners[0]) + place(corners[1]) + place(corners[2])) / 3.0f;
        if (const float distance = glm::distance(middle, from); distance < nearest) {
            nearest = distance;
            normal = Normalized(TransformDirection(placed, shape.vertices[corners[0]].normal));
            // Drops `from` straight onto the plane of the nearest triangle. On a wall at x = 2
            // that faces along x, a roller at (5, 1, 3) starts the paint at (2, 1, 3).
            start = from - normal * glm::dot(from - middle, normal);
        }
    });
    const bool isFloor = std::abs(normal.y) > 0.7f;
    // On a floor the cross product of up and the normal would shrink to nothing and give no
    // direction, so fixed world axes are used there.
    across = isFloor ? right : Normalized(glm::cross(up, normal));
    upwards = isFloor ? forward : up;

    triangles.clear();
    bounds = {};
    widest = 0;
    eachTriangle([&](const std::uint32_t* corners) {
        Polygon triangle;
        for (int i = 0; i < 3; ++i) {
            const Vec3 corner = place(corners[i]), way = corner - start;
            // Leaves out triangles with a corner more than a centimetre off the plane, such as the
            // other walls of the same part.
            if (std::abs(glm::dot(way, normal)) > 0.01f) return;
            const Vec2 at{glm::dot(way, across), glm::dot(way, upwards)};
            // Light is read 20 cm in front of the surface, and once per corner, not in every
            // frame.
            triangle.push_back({at, shape.vertices[corners[i]].uv, Scenery::Get().LightAt(corner + normal * 0.2f)});
            // The height is divided by the smallest lane factor, so that even the slowest lane
            // gets about as far as this corner. At 2 m across and 1.5 m up that is 2 + 1.5 / 0.5 =
            // 5.
            widest = std::max(widest, std::abs(at.x) + std::abs(at.y) / slowest);
            bounds.Include(corner);
        }
        triangles.push_back(std::move(triangle));
    });
    paint = &newPaint;
    progress = 0;
    done = std::move(whenDone);
    SetEnabled(true);
}

void FreshPaint::EachFrame() {
    progress += Time::delta / seconds;
    if (progress < 1) return;
    // Switched off before the function is called: if that starts another Spread, the component
    // must stay enabled.
    SetEnabled(false);
    Finish();
}

void FreshPaint::Finish() {
    // Emptied before the call, so it runs once, even if it leads back here through Spread.
    if (const auto finished = std::exchange(done, {})) finished();
}

/// The part of it beyond an edge across one of the two axes.
FreshPaint::Polygon FreshPaint::Cut(const Polygon& whole, int axis, float edge, float keptSide) {
    Polygon kept;
    for (std::size_t i = 0; i < whole.size(); ++i) {
        const Point &a = whole[i], &b = whole[(i + 1) % whole.size()];
        // Positive on the side that stays: keptSide 1 keeps what lies above the edge, -1 what lies
        // below.
        const float inA = (a.at[axis] - edge) * keptSide, inB = (b.at[axis] - edge) * keptSide;
        if (inA >= 0) kept.push_back(a);
        if ((inA >= 0) == (inB >= 0)) continue;
        // From 0 to 1 with the edge at 0.25 and the lower side kept, inA is 0.25 and inB is -0.75,
        // so the new corner lies at share 0.25. The signs differ here, so the divisor is not zero.
        const float share = inA / (inA - inB);
        kept.push_back({glm::mix(a.at, b.at, share),
                        glm::mix(a.uv, b.uv, share),
                        {glm::mix(a.light.day, b.light.day, share), glm::mix(a.light.lamps, b.light.lamps, share)}});
    }
    return kept;
}

void FreshPaint::Draw(const View&, LiveTriangles& out) {
    std::vector<Polygon> wet;
    std::size_t corners = 0, indices = 0;
    for (const Polygon& triangle : triangles) {
        const auto [least, most] = std::minmax({triangle[0].at.x, triangle[1].at.x, triangle[2].at.x});
        // Rounded down, not towards zero, for lanes left of the start. A triangle from -0.3 to 0.4
        // touches lanes -2 to 1.
        for (int lane = static_cast<int>(std::floor(least / laneWidth)); float(lane) * laneWidth < most; ++lane) {
            const float left = float(lane) * laneWidth;
            // Squared progress starts slowly and speeds up, and lanes further out start later.
            // Halfway with a widest of 5, lane 0 has 1.25 - 0.125 = 1.125, and its ends lie
            // between 0.56 and 1.46 from the start.
            const float length = progress * progress * widest - std::abs(left + laneWidth / 2);
            if (length <= 0) continue;
            Polygon piece = Cut(Cut(triangle, 0, left, 1), 0, left + laneWidth, -1);
            piece = Cut(piece, 1, length * (slowest + spread * Noise(lane)), -1);
            // The shifted lane number gives the lower end a length of its own, so that a lane is
            // not the same above and below.
            piece = Cut(piece, 1, -length * (slowest + spread * Noise(lane + 1000)), 1);
            if (piece.size() < 3) continue;
            corners += piece.size();
            indices += (piece.size() - 2) * 3;
            wet.push_back(std::move(piece));
        }
    }
    if (wet.empty()) return;
    // Room is asked for once with the final totals, which is why the pieces are collected first.
    const LiveTriangles::Room room = out.Add(LiveTriangles::Solid, corners, indices, paint->GetImage());
    std::uint32_t corner = 0, index = 0;
    for (const Polygon& piece : wet) {
        const std::uint32_t first = corner;
        for (const Point& point : piece) {
            const Vertex vertex{.position = start + across * point.at.x + upwards * point.at.y + normal * thickness,
                                .normal = normal,
                                .uv = point.uv + paint->TextureOffset(),
                                .color = paint->GetColor(),
                                .finish = paint->GetFinish().value_or(engine::Finish())};
            room.corners[corner++] = Corner::From(vertex, point.light);
        }
        // A triangle cut by straight edges stays convex, so a fan from its first corner fills it:
        // five corners give three triangles.
        for (std::uint32_t i = 2; i < piece.size(); ++i)
            for (const std::uint32_t n : {0u, i - 1, i}) room.indices[index++] = room.first + first + n;
    }
}

}  // namespace shopfloor
