/*
 * Holds the triangles of a mesh or of its convex hull in a Bullet tree and gives them out as Forms
 * or as collision shapes. MeshTree::Of shares one tree for each mesh and kind. The constructor
 * fills points and indices first and then lets the tree refer to their memory, so neither may
 * change afterwards. The walks need that tree, which is made only if there are triangles.
 */
#include "engine/physics/MeshTree.h"

#include "engine/physics/bullet.h"

#include <LinearMath/btConvexHullComputer.h>

#include <map>

namespace engine {
namespace {

struct Visiting : btTriangleCallback {
    explicit Visiting(const MeshTree::Visitor& visit) : visit(visit) {}
    // The ignored number is the part of the mesh, and the tree is built with just one.
    void processTriangle(btVector3* corners, int, int index) override {
        visit(Form::Triangle(FromBullet(corners[0]), FromBullet(corners[1]), FromBullet(corners[2])), index);
    }
    const MeshTree::Visitor& visit;
};

}  // namespace

std::shared_ptr<const MeshTree> MeshTree::Of(const std::shared_ptr<const Mesh>& mesh, bool hull) {
    if (!mesh || mesh->indices.size() < 3) return nullptr;
    // Weak, so that this list keeps no tree alive.
    static std::map<std::pair<const Mesh*, bool>, std::weak_ptr<const MeshTree>> known;
    std::weak_ptr<const MeshTree>& slot = known[{mesh.get(), hull}];
    if (const auto existing = slot.lock()) return existing;
    const std::shared_ptr<const MeshTree> made(new MeshTree(mesh, hull));
    slot = made;
    // Comes after the new tree is entered, or its own empty slot would be swept out too.
    std::erase_if(known, [](const auto& entry) { return entry.second.expired(); });
    // Without triangles `made` is dropped here, and its expired entry goes in a later sweep.
    return made->indices.empty() ? nullptr : made;
}

MeshTree::MeshTree(std::shared_ptr<const Mesh> source, bool hull) : mesh(std::move(source)), hull(hull) {
    for (const Vertex& vertex : mesh->vertices) points.push_back(vertex.position);
    if (hull) {
        btConvexHullComputer computer;
        computer.compute(&points[0].x, sizeof(Vec3), static_cast<int>(points.size()), 0, 0);
        points.clear();
        for (int i = 0; i < computer.vertices.size(); ++i) points.push_back(FromBullet(computer.vertices[i]));
        Vec3 middle{0};
        for (const Vec3& point : points) middle += point / static_cast<float>(points.size());
        for (int i = 0; i < computer.faces.size(); ++i) {
            const btConvexHullComputer::Edge* first = &computer.edges[computer.faces[i]];
            const int a = first->getSourceVertex();
            // Cuts a face into a fan round its first corner: corners 0, 1, 2, 3 give the triangles
            // 0 1 2 and 0 2 3.
            for (auto* edge = first->getNextEdgeOfFace(); edge->getTargetVertex() != a;
                 edge = edge->getNextEdgeOfFace()) {
                int b = edge->getSourceVertex(), c = edge->getTargetVertex();
                const Form triangle =
                    Form::Triangle(points[static_cast<std::size_t>(a)], points[static_cast<std::size_t>(b)],
                                   points[static_cast<std::size_t>(c)]);
                // The mean of the corners lies inside a convex hull, so a normal that points
                // towards it is turned round. Contains relies on this.
                if (glm::dot(triangle.Face(), triangle.center - middle) < 0) std::swap(b, c);
                indices.insert(indices.end(), {a, b, c});
            }
        }
    } else {
        indices.assign(mesh->indices.begin(), mesh->indices.end());
    }
    for (const Vec3& point : points) bounds.Include(point);
    if (indices.empty()) return;
    btIndexedMesh part;
    part.m_numTriangles = static_cast<int>(indices.size() / 3);
    part.m_triangleIndexBase = reinterpret_cast<const unsigned char*>(indices.data());
    part.m_triangleIndexStride = 3 * sizeof(int);
    part.m_numVertices = static_cast<int>(points.size());
    part.m_vertexBase = reinterpret_cast<const unsigned char*>(points.data());
    part.m_vertexStride = sizeof(Vec3);
    part.m_vertexType = PHY_FLOAT;
    view.addIndexedMesh(part);
    tree = std::make_unique<btBvhTriangleMeshShape>(&view, true);
    tree->setMargin(0.002f);  // by which things seem to float above it
}

void MeshTree::ForEachIn(const Bounds& area, const Visitor& visit) const {
    Visiting visiting(visit);
    tree->processAllTriangles(&visiting, ToBullet(area.min), ToBullet(area.max));
}

void MeshTree::ForEachAlong(Vec3 from, Vec3 to, const Visitor& visit) const {
    Visiting visiting(visit);
    tree->performRaycast(&visiting, ToBullet(from), ToBullet(to));
}

bool MeshTree::Contains(Vec3 point) const {
    if (!hull || !bounds.Contains(point)) return false;
    for (std::size_t i = 0; i < indices.size(); i += 3) {
        const Vec3 a = points[static_cast<std::size_t>(indices[i])];
        const Vec3 b = points[static_cast<std::size_t>(indices[i + 1])];
        const Vec3 c = points[static_cast<std::size_t>(indices[i + 2])];
        // Being in front of one face is enough to be outside. A point exactly on a face counts as
        // inside.
        if (glm::dot(glm::cross(b - a, c - a), point - a) > 0) return false;
    }
    return true;
}

std::unique_ptr<btCollisionShape> MeshTree::MakeShape(Vec3 scale) const {
    if (hull) return MakeHull(scale);
    // The scaled shape refers to this tree without owning it, so the MeshTree must outlive the
    // shape.
    return std::make_unique<btScaledBvhTriangleMeshShape>(tree.get(), ToBullet(scale));
}

std::unique_ptr<btCollisionShape> MeshTree::MakeHull(Vec3 scale) const {
    auto shape = std::make_unique<btConvexHullShape>();
    // The scale goes into the points themselves. `false` puts off the bounds, which are then
    // worked out once after the last point.
    for (const Vec3& point : points) shape->addPoint(ToBullet(point * scale), false);
    shape->recalcLocalAabb();
    if (points.size() > 64) shape->optimizeConvexHull();
    shape->setMargin(0.002f);
    return shape;
}

}  // namespace engine
