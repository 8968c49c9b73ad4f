#include "engine/graphics/BoxSides.h"

#include <algorithm>
#include <cmath>
#include <unordered_map>

namespace engine {
namespace {

constexpr float leastFilled = 0.8f;  // of a side's area; rounded edges and cut corners leave some free
/// How close a corner is to a side that it belongs to, in metres, and in shares of the box.
constexpr float inSide = 0.002f, inSideShare = 0.02f;
constexpr float sunken = 0.004f;  // metres that boxes may stand within each other

bool IsIn(int side, Vec3 point, const Bounds& bounds) {
    const int axis = side / 2;
    const float end = side % 2 ? bounds.min[axis] : bounds.max[axis];
    return std::abs(point[axis] - end) <= std::max(inSide, bounds.Size()[axis] * inSideShare);
}

}  // namespace

const BoxForm& BoxForm::Of(const std::shared_ptr<const Mesh>& mesh) {
    struct Known {
        std::shared_ptr<const Mesh> mesh;  // so that its place in memory stays its own
        BoxForm form;
    };
    static auto& known = *new std::unordered_map<const Mesh*, Known>;
    const auto [found, isNew] = known.try_emplace(mesh.get());
    BoxForm& form = found->second.form;
    if (!isNew) return form;
    found->second.mesh = mesh;
    form.bounds = mesh->GetBounds();
    form.sideOf.resize(mesh->TriangleCount());
    const Vec3 size = form.bounds.Size();
    float filled[6] = {};
    for (std::size_t i = 0; i < form.sideOf.size(); i++) {
        const Vertex* corners[3];
        for (std::size_t k = 0; k < 3; k++) corners[k] = &mesh->vertices[mesh->indices[i * 3 + k]];
        const Vec3 across =
            glm::cross(corners[1]->position - corners[0]->position, corners[2]->position - corners[0]->position);
        for (int side = 0; side < 6; side++) {
            const int axis = side / 2;
            const float end = side % 2 ? form.bounds.min[axis] : form.bounds.max[axis];
            const float near = std::max(0.002f, size[axis] * 0.02f),
                        area = (side % 2 ? -1.0f : 1.0f) * across[axis] / 2;
            if (area <= 0 || std::any_of(std::begin(corners), std::end(corners),
                                         [&](const Vertex* v) { return std::abs(v->position[axis] - end) > near; }))
                continue;
            form.sideOf[i] = static_cast<std::uint8_t>(1 << side);
            if (corners[0]->color.a > 0.99f) filled[side] += area;
        }
    }
    form.isFull = true;
    for (int side = 0; side < 6; side++) {
        const int axis = side / 2;
        const float whole = size[(axis + 1) % 3] * size[(axis + 2) % 3];
        if (side != 3 && filled[side] < leastFilled * whole) form.isFull = false;
    }
    return form;
}

Vec3 BoxForm::CloseJoints(Vec3 corner, const StandingBox& box, const HiddenSides& hidden) const {
    Vec3 way(0);
    for (int side = 0; side < 6; side++)
        if (hidden.joints[side] > 0 && IsIn(side, corner, bounds))
            way += Normalized(side % 2 ? -box.half[side / 2] : box.half[side / 2]) * hidden.joints[side];
    return way * 0.55f;  // the neighbour comes as well
}

StandingBox::StandingBox(const Bounds& local, const Mat4& placed)
    : bounds(local.Transformed(placed)), center(TransformPoint(placed, local.Center())) {
    for (int axis = 0; axis < 3; axis++) half[axis] = Vec3(placed[axis]) * (local.Size()[axis] / 2);
}

float StandingBox::Before(Vec3 from, Vec3 to) const {
    float first = 0, last = 1;
    for (const Vec3 side : half) {
        const float square = std::max(glm::dot(side, side), 1e-12f);
        const float start = glm::dot(from - center, side) / square, way = glm::dot(to - from, side) / square;
        if (std::abs(way) < 1e-6f) {
            if (std::abs(start) > 1) return 2;
            continue;
        }
        const float one = (-1 - start) / way, other = (1 - start) / way;
        first = std::max(first, std::min(one, other));
        last = std::min(last, std::max(one, other));
    }
    return first <= last ? first : 2;
}

HiddenSides::HiddenSides(const StandingBox& box, const std::vector<const StandingBox*>& others, float widest) {
    for (int side = 0; side < 6; side++) {
        const int axis = side / 2;
        const Vec3 out = side % 2 ? -box.half[axis] : box.half[axis], way = Normalized(out);
        const Vec3 u = box.half[(axis + 1) % 3] * 0.85f, v = box.half[(axis + 2) % 3] * 0.85f;
        float nearest = 1;
        bool isHidden = true;
        for (const Vec3 point : {Vec3(0), u + v, u - v, v - u, -u - v}) {
            const Vec3 from = box.center + out + point - way * sunken, to = from + way * (sunken + widest);
            float least = 2;
            for (const StandingBox* other : others) least = std::min(least, other->Before(from, to));
            isHidden = isHidden && least <= 1;
            nearest = std::min(nearest, least);
        }
        if (!isHidden) continue;
        sides |= static_cast<std::uint8_t>(1 << side);
        joints[side] = std::max(nearest * (sunken + widest) - sunken, 0.0f);
    }
}

}  // namespace engine
