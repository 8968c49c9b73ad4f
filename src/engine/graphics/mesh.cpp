/*
 * Turns four numbers from data into a finish, measures a mesh, and adds placed copies of other
 * meshes to it while normals, winding and material stretches stay right.
 */
#include "engine/graphics/mesh.h"

#include <cmath>

namespace engine {

std::optional<Finish> Finish::From(std::span<const float, 4> numbers) {
    // The fourth number is rounded to whole hundredths before it is compared, as 0.2 isn't exact
    // in a float: it still gives 20, which is Flakes. 0.3 gives 30, which matches nothing, so
    // there is no finish.
    for (const Effect effect : {Effect::None, Effect::Flakes, Effect::Pearl, Effect::Glass, Effect::Lit})
        if (std::lround(numbers[3] * 100) == static_cast<long>(effect))
            return Finish{numbers[0], numbers[1], numbers[2], effect};
    return {};
}

Bounds Mesh::GetBounds() const {
    Bounds bounds;
    for (const Vertex& v : vertices) bounds.Include(v.position);
    return bounds;
}

void Mesh::Append(const Mesh& other, const Mat4& placed) {
    const auto base = static_cast<std::uint32_t>(vertices.size());
    // Normals need the inverse transpose to stay upright on their surfaces under uneven scale, so
    // `placed` must be invertible.
    const glm::mat3 turned = glm::transpose(glm::inverse(glm::mat3(placed)));
    // A mirroring turns the winding round. Swapping the last two corners, 0 1 2 into 0 2 1, keeps
    // the front outside.
    const bool mirrored = glm::determinant(glm::mat3(placed)) < 0;
    vertices.reserve(vertices.size() + other.vertices.size());
    for (Vertex v : other.vertices) {
        v.position = TransformPoint(placed, v.position);
        v.normal = Normalized(turned * v.normal);
        vertices.push_back(v);
    }
    for (const MeshPart& part : other.parts) {
        const auto first = static_cast<std::uint32_t>(indices.size());
        for (std::uint32_t i = 0; i + 2 < part.count; i += 3) {
            const std::uint32_t* t = &other.indices[part.first + i];
            indices.insert(indices.end(), {base + t[0], base + t[mirrored ? 2 : 1], base + t[mirrored ? 1 : 2]});
        }
        const auto added = static_cast<std::uint32_t>(indices.size()) - first;
        // The new indices lie directly behind the last part's, so raising its count is enough to
        // take them in.
        if (!parts.empty() && parts.back().material == part.material) parts.back().count += added;
        else parts.push_back({part.material, first, added});
    }
}

}  // namespace engine
