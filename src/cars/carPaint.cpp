/*
 * Lays out a car's surface on one square picture and paints that picture in the colours the car
 * has from its plan. PaintLayout::Of measures the built car, OnPicture chooses a view by the main
 * direction of a normal and gives the place in shares of Side, and OriginalPaint builds the car
 * with this layout and fills in its triangles texel by texel. Size, layout and mesh have to come
 * from the same plan and the same detail, or the views no longer meet the car.
 */
#include "cars/carPaint.h"

#include "cars/CarBuilder.h"
#include "engine/painting/texels.h"

#include <algorithm>
#include <cmath>

namespace cars {

using namespace engine;

namespace {

int Axis(Vec3 normal) {
    // Only the proportions count, so the normal may have any length. On a tie the later axis wins:
    // (1, 1, 0) gives y, and (0, 1, 1) gives z.
    const Vec3 size = glm::abs(normal);
    return size.x > size.y && size.x > size.z ? 0 : size.y > size.z ? 1 : 2;
}

}  // namespace

PaintLayout PaintLayout::Of(const CarPlan& plan) {
    const Bounds car = BuildCar(plan, Detail::Hand).GetBounds();
    constexpr float margin = 2, step = 10;
    // The mesh is in metres, the layout in millimetres. Lengths of 69 to 77 mm all become 80, but
    // one of 79 becomes 90 and moves the views beside it.
    const auto whole = [&](float metres) { return std::ceil((metres * 1000 + margin) / step) * step; };
    const Vec3 reach = glm::max(glm::abs(car.min), glm::abs(car.max));
    return {{whole(2 * reach.x), whole(car.max.y), whole(2 * reach.z)}};
}

// The left column is two heights and a width tall, and both columns together are a length and a
// width wide. Room for 80, 30 and 40 gives 120.
float PaintLayout::Side() const { return std::max(2 * room.y + room.z, room.x + room.z); }

Vec2 PaintLayout::OnPicture(Vec3 place, Vec3 normal) const {
    const Vec2 right(room.x / 2 + place.x, room.y - place.y);
    Vec2 at;
    switch (Axis(normal)) {
        case 0:
            // The tail runs against z, so it appears as seen from behind. The left side further
            // down keeps x as it is, so the nose points to the picture's right in both side views.
            at = normal.x > 0 ? Vec2(room.x + room.z / 2 + place.z, right.y)
                              : Vec2(room.x + room.z / 2 - place.z, room.y + right.y);
            break;
        case 1:
            at = {right.x, 2 * room.y + room.z / 2 + place.z};
            break;
        default:
            at = normal.z > 0 ? right : right + Vec2(0, room.y);
    }
    return at / Side();
}

Picture OriginalPaint(const CarPlan& plan, int size) {
    const PaintLayout layout = PaintLayout::Of(plan);
    const Mesh mesh = BuildCar(plan, Detail::Hand, {&layout, "Paint", true});
    Picture picture(size, size, plan.upper.color);
    // What lies further out hides the rest, and nothing lies in the margin of something else.
    std::vector<float> depths(std::size_t(size) * size, -1e30f);
    // The first pass colours the texels just outside each triangle, the second those inside. The
    // other way round, the margin of one triangle would paint over the inside of its neighbour.
    for (const bool wanted : {false, true})
        for (const MeshPart& part : mesh.parts) {
            if (part.material != "Paint") continue;
            for (std::uint32_t i = part.first; i < part.first + part.count; i += 3) {
                const Vertex* corners[3];
                Vec2 texels[3];
                for (std::uint32_t c = 0; c < 3; c++) {
                    corners[c] = &mesh.vertices[mesh.indices[i + c]];
                    texels[c] = corners[c]->uv * float(size);
                }
                const Vec3 normal = glm::cross(corners[1]->position - corners[0]->position,
                                               corners[2]->position - corners[0]->position);
                const int axis = Axis(normal);
                const float way = normal[axis] > 0 ? 1.0f : -1.0f;
                if (axis == 1 && way < 0) continue;  // undersides take what is above them
                ForEachTexel(texels, {0, 0, size, size}, [&](int x, int y, Vec3 shares, bool inside) {
                    if (inside != wanted) return;
                    float depth = 0;
                    // Multiplying by way makes further out mean greater on both sides: a left side
                    // at z -0.015 counts as 0.015. At equal depth the triangle drawn first stays.
                    for (int c = 0; c < 3; c++) depth += way * corners[c]->position[axis] * shares[c];
                    float& known = depths[std::size_t(y) * size + x];
                    if (inside && depth <= known) return;
                    if (inside) known = depth;
                    const Color& color = corners[0]->color;
                    const float channels[]{color.r, color.g, color.b};
                    for (int c = 0; c < 3; c++) picture.At(x, y)[c] = std::uint8_t(std::lround(channels[c] * 255));
                });
            }
        }
    return picture;
}

}  // namespace cars
