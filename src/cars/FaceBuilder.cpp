#include "cars/FaceBuilder.h"

#include "cars/carPaint.h"

#include <algorithm>

#include <cmath>
#include <unordered_map>
#include <utility>

namespace cars {

using namespace engine;

namespace {

constexpr float millimetre = 0.001f;
constexpr float smoothTurn = 0.64279f;  // cos 50 degrees: sharper edges stay edges

struct CornerKey {
    int x, y, z, part;
    bool operator==(const CornerKey&) const = default;
};
struct CornerHash {
    std::size_t operator()(const CornerKey& k) const {
        std::size_t hash = 0;
        for (int v : {k.x, k.y, k.z, k.part}) hash = (hash ^ std::size_t(unsigned(v))) * 0x9E3779B97F4A7C15ull;
        return hash ^ (hash >> 32);
    }
};

}  // namespace

void FaceBuilder::Triangle(Vec3 a, Vec3 b, Vec3 c, const Coat& coat) {
    const Vec3 normal = glm::cross(b - a, c - a);
    if (glm::length(normal) > 1e-3f) faces.push_back({{a, b, c}, normal, coat, part});
}

void FaceBuilder::Quad(Vec3 a, Vec3 b, Vec3 c, Vec3 d, const Coat& coat) {
    // A twisted one folds along the diagonal that bends it less.
    const auto bend = [](Vec3 one, Vec3 other) {
        const float sizes = glm::length(one) * glm::length(other);
        return sizes > 1e-6f ? glm::dot(one, other) / sizes : 1.0f;
    };
    const float alongAc = bend(glm::cross(b - a, c - a), glm::cross(c - a, d - a));
    const float alongBd = bend(glm::cross(b - a, d - a), glm::cross(c - b, d - b));
    const bool isFlat = std::abs(alongAc - alongBd) < 1e-3f;
    if (isFlat ? glm::distance(a, c) <= glm::distance(b, d) + 1e-3f : alongAc > alongBd) {
        Triangle(a, b, c, coat);
        Triangle(a, c, d, coat);
    } else {
        Triangle(a, b, d, coat);
        Triangle(b, c, d, coat);
    }
}

void FaceBuilder::Fan(std::span<const Vec3> corners, const Coat& coat) {
    for (std::size_t i = 2; i < corners.size(); i++) Triangle(corners[0], corners[i - 1], corners[i], coat);
}

void FaceBuilder::Mirror(std::size_t first) {
    for (std::size_t i = first, end = faces.size(); i < end; i++) {
        Face face = faces[i];
        for (Vec3& corner : face.corners) corner = Mirrored(corner);
        std::swap(face.corners[1], face.corners[2]);
        face.normal = Mirrored(face.normal);
        faces.push_back(face);
    }
}

std::optional<FaceBuilder::Hit> FaceBuilder::Cast(Vec3 origin, Vec3 direction, std::size_t end) const {
    std::optional<Hit> nearest;
    for (std::size_t i = 0; i < std::min(end, faces.size()); i++) {
        const Face& face = faces[i];
        const float facing = glm::dot(face.normal, direction);
        if (facing >= 0) continue;
        const float distance = glm::dot(face.corners[0] - origin, face.normal) / facing;
        if (distance < 0 || (nearest && distance >= nearest->distance)) continue;
        const Vec3 place = origin + direction * distance;
        bool inside = true;
        for (int k = 0; k < 3 && inside; k++) {
            const Vec3 edge = face.corners[(k + 1) % 3] - face.corners[k];
            inside = glm::dot(glm::cross(edge, place - face.corners[k]), face.normal) >= -1e-3f;
        }
        if (inside) nearest = Hit{distance, glm::normalize(face.normal)};
    }
    return nearest;
}

Vec3 FaceBuilder::SizeSince(std::size_t first) const {
    Bounds bounds;
    for (std::size_t i = first; i < faces.size(); i++)
        for (Vec3 corner : faces[i].corners) bounds.Include(corner);
    return bounds.Size();
}

float FaceBuilder::Height() const {
    float height = 0;
    for (const Face& face : faces)
        for (Vec3 corner : face.corners) height = std::max(height, corner.y);
    return height;
}

Mesh FaceBuilder::ToMesh(float height, const PaintedPart& paint) const {
    const auto key = [](const Face& face, int k) {
        const auto fixed = [](float v) { return static_cast<int>(std::lround(v * 100)); };
        const Vec3 p = face.corners[k];
        return CornerKey{fixed(p.x), fixed(p.y), fixed(p.z), face.part};
    };
    // All faces round a corner, as a chain from the last one backwards.
    std::unordered_map<CornerKey, int, CornerHash> lastFace;
    std::vector<int> previous(faces.size() * 3, -1);
    lastFace.reserve(faces.size());
    for (std::size_t i = 0; i < previous.size(); i++) {
        const auto [at, isNew] = lastFace.try_emplace(key(faces[i / 3], int(i % 3)), int(i));
        if (!isNew) previous[i] = std::exchange(at->second, int(i));
    }

    Mesh mesh;
    std::vector<int> vertexOf(previous.size(), -1);
    for (std::size_t i = 0; i < previous.size(); i++) {
        const Face& face = faces[i / 3];
        const Vec3 own = glm::normalize(face.normal);
        const int chain = lastFace.at(key(face, int(i % 3)));
        Vec3 sum{0};
        for (int at = chain; at >= 0; at = previous[at]) {
            const Vec3 other = faces[at / 3].normal;
            if (glm::dot(other, own) >= smoothTurn * glm::length(other)) sum += other;
        }
        Vertex vertex;
        const Vec3 place = face.corners[i % 3], normal = glm::normalize(sum);
        // The game's z points the other way: seen from above, its x and z are turned over.
        vertex.position = Mirrored(place) * millimetre;
        vertex.normal = Mirrored(normal);
        const bool isPainted = paint.layout && face.coat.isPaint;
        if (isPainted) vertex.uv = paint.layout->OnPicture(place, own);
        if (!isPainted || paint.keepsColors) vertex.color = face.coat.color;
        vertex.finish = face.coat.finish;
        if (height > 0) vertex.shade = 0.5f + 0.5f * glm::smoothstep(0.0f, height / 2, place.y + 9 * normal.y + 3);

        for (int at = previous[i]; at >= 0 && vertexOf[i] < 0; at = previous[at]) {
            const Vertex& known = mesh.vertices[std::size_t(vertexOf[at])];
            if (known.color == vertex.color && known.finish == vertex.finish && known.uv == vertex.uv &&
                glm::dot(known.normal, vertex.normal) > 0.9999f)
                vertexOf[i] = vertexOf[at];
        }
        if (vertexOf[i] < 0) {
            vertexOf[i] = int(mesh.vertices.size());
            mesh.vertices.push_back(vertex);
        }
    }
    for (const bool painted : {false, true}) {
        const auto first = std::uint32_t(mesh.indices.size());
        for (std::size_t i = 0; i < vertexOf.size(); i += 3)
            if ((paint.layout && faces[i / 3].coat.isPaint) == painted)
                for (int k : {0, 2, 1}) mesh.indices.push_back(std::uint32_t(vertexOf[i + k]));
        if (const auto count = std::uint32_t(mesh.indices.size()) - first)
            mesh.parts.push_back({painted ? paint.slot : "", first, count});
    }
    return mesh;
}

}  // namespace cars
