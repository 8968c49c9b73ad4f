#include "engine/painting/Unwrap.h"

#include "engine/painting/texels.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <map>
#include <numeric>
#include <vector>

namespace engine {
namespace {

/// Triangles that hang together and look the same way, laid flat.
struct Patch {
    int side;  // 0..5: looking along +x, -x, +y, ...
    std::vector<std::size_t> triangles;
    Vec2 low{1e30f}, high{-1e30f};  // metres
    Vec2 place{0};                  // of `low` in the picture, pixels
    Vec2 Size() const { return high - low; }
};

int SideOf(Vec3 normal) {
    int side = 0;
    for (int i = 1; i < 6; ++i)
        if (normal[i / 2] * (i % 2 ? -1.0f : 1.0f) > normal[side / 2] * (side % 2 ? -1.0f : 1.0f)) side = i;
    return side;
}

Vec2 Flatten(Vec3 point, int side) {
    const int axis = side / 2;
    return {point[(axis + 1) % 3], point[(axis + 2) % 3]};
}

/// Puts the patches in rows, the highest first. False when they don't fit.
bool Arrange(std::vector<Patch*>& patches, float scale, float width, float height) {
    constexpr float gap = 2 * texelMargin + 1;
    Vec2 at(gap);
    float row = 0;
    for (Patch* patch : patches) {
        const Vec2 size = glm::ceil(patch->Size() * scale) + gap;
        if (at.x + size.x > width) {
            at = {gap, at.y + row};
            row = 0;
        }
        if (at.x + size.x > width || at.y + size.y > height) return false;
        patch->place = at;
        at.x += size.x;
        row = std::max(row, size.y);
    }
    return true;
}

}  // namespace

Unwrapped Unwrap(const Mesh& mesh, std::string_view material, int width, int height) {
    Unwrapped result{mesh, Picture(width, height, Color())};
    // The triangles, each by the number of its first index, and which of them share an edge.
    std::vector<std::uint32_t> firsts;
    for (const MeshPart& part : mesh.parts)
        if (material.empty() || part.material == material)
            for (std::uint32_t i = part.first; i + 2 < part.first + part.count; i += 3) firsts.push_back(i);
    const auto corner = [&](std::size_t triangle, std::uint32_t c) -> const Vertex& {
        return mesh.vertices[mesh.indices[firsts[triangle] + c % 3]];
    };
    using Place = std::array<long, 3>;  // corners at the same place count as one
    const auto placeOf = [](Vec3 p) {
        return Place{std::lround(p.x * 1e5f), std::lround(p.y * 1e5f), std::lround(p.z * 1e5f)};
    };
    std::map<std::pair<Place, Place>, std::vector<std::size_t>> edges;
    std::vector<int> sides;
    for (std::size_t t = 0; t < firsts.size(); ++t) {
        const Vec3 a = corner(t, 0).position;
        sides.push_back(SideOf(glm::cross(corner(t, 1).position - a, corner(t, 2).position - a)));
        for (std::uint32_t c = 0; c < 3; ++c)
            edges[std::minmax(placeOf(corner(t, c).position), placeOf(corner(t, c + 1).position))].push_back(t);
    }

    std::vector<Patch> patches;
    std::vector<bool> taken(firsts.size());
    for (std::size_t start = 0; start < firsts.size(); ++start) {
        if (taken[start]) continue;
        Patch patch{sides[start], {start}};
        taken[start] = true;
        for (std::size_t i = 0; i < patch.triangles.size(); ++i) {
            const std::size_t t = patch.triangles[i];
            for (std::uint32_t c = 0; c < 3; ++c) {
                const Vec2 flat = Flatten(corner(t, c).position, patch.side);
                patch.low = glm::min(patch.low, flat);
                patch.high = glm::max(patch.high, flat);
                for (const std::size_t next :
                     edges[std::minmax(placeOf(corner(t, c).position), placeOf(corner(t, c + 1).position))])
                    if (!taken[next] && sides[next] == patch.side) {
                        taken[next] = true;
                        patch.triangles.push_back(next);
                    }
            }
        }
        patches.push_back(std::move(patch));
    }

    // As large as they fit, all in the same scale.
    std::vector<Patch*> order;
    for (Patch& patch : patches) order.push_back(&patch);
    std::stable_sort(order.begin(), order.end(),
                     [](const Patch* a, const Patch* b) { return a->Size().y > b->Size().y; });
    float area = 0;
    for (const Patch& patch : patches) area += patch.Size().x * patch.Size().y;
    float scale = std::sqrt(static_cast<float>(width) * static_cast<float>(height) / std::max(area, 1e-9f));
    while (!Arrange(order, scale, static_cast<float>(width), static_cast<float>(height)) && scale > 1e-3f)
        scale *= 0.97f;

    // Corners that several patches use need one for each.
    for (const Patch& patch : patches) {
        std::map<std::uint32_t, std::uint32_t> moved;
        for (const std::size_t t : patch.triangles) {
            for (std::uint32_t c = 0; c < 3; ++c) {
                const Vertex& old = corner(t, c);
                const Vec2 texel = patch.place + (Flatten(old.position, patch.side) - patch.low) * scale;
                const std::uint32_t index = mesh.indices[firsts[t] + c];
                const auto [known, isNew] =
                    moved.try_emplace(index, static_cast<std::uint32_t>(result.mesh.vertices.size()));
                if (isNew) {
                    Vertex vertex = old;
                    vertex.uv = texel / Vec2(width, height);
                    vertex.color = Color().WithAlpha(old.color.a);
                    result.mesh.vertices.push_back(vertex);
                }
                result.mesh.indices[firsts[t] + c] = known->second;
            }
        }
    }

    // Their paint, first in the margins, so that it never lies over a neighbour.
    for (const bool wanted : {false, true})
        for (std::size_t t = 0; t < firsts.size(); ++t) {
            Vec2 texels[3];
            for (std::uint32_t c = 0; c < 3; ++c)
                texels[c] = result.mesh.vertices[result.mesh.indices[firsts[t] + c]].uv * Vec2(width, height);
            ForEachTexel(texels, {0, 0, width, height}, [&](int x, int y, Vec3 shares, bool inside) {
                if (inside != wanted) return;
                shares = glm::max(shares, Vec3(0));
                shares /= shares.x + shares.y + shares.z;
                Vec3 color(0);
                for (std::uint32_t c = 0; c < 3; ++c) {
                    const Color& paint = corner(t, c).color;
                    color += Vec3(paint.r, paint.g, paint.b) * shares[static_cast<int>(c)];
                }
                std::uint8_t* pixel = result.picture.At(x, y);
                for (int i = 0; i < 3; ++i) pixel[i] = static_cast<std::uint8_t>(std::lround(Clamp01(color[i]) * 255));
            });
        }
    return result;
}

}  // namespace engine
