#pragma once

#include "engine/graphics/mesh.h"
#include "engine/physics/Form.h"

#include <btBulletCollisionCommon.h>

#include <functional>
#include <memory>

namespace engine {

/// The triangles of a mesh, or of the hull around it, sorted so that those near a place are found at once.
class MeshTree {
public:
    /// Shared by all who ask for the same mesh. Null when it has no triangles.
    static std::shared_ptr<const MeshTree> Of(const std::shared_ptr<const Mesh>& mesh, bool hull);

    using Visitor = std::function<void(const Form& triangle, int index)>;
    /// Everything in the mesh's own space.
    void ForEachIn(const Bounds& bounds, const Visitor& visit) const;
    void ForEachAlong(Vec3 from, Vec3 to, const Visitor& visit) const;
    const Bounds& GetBounds() const { return bounds; }
    /// Whether a point lies inside; of a mesh that is no hull none does.
    bool Contains(Vec3 point) const;

    std::unique_ptr<btCollisionShape> MakeShape(Vec3 scale) const;  // for things that stand still or are kinematic
    std::unique_ptr<btCollisionShape> MakeHull(Vec3 scale) const;   // for things that are pushed

    MeshTree(const MeshTree&) = delete;

private:
    MeshTree(std::shared_ptr<const Mesh> mesh, bool hull);

    std::shared_ptr<const Mesh> mesh;  // keeps its address from being used again
    std::vector<Vec3> points;
    std::vector<int> indices;
    bool hull;
    Bounds bounds;
    btTriangleIndexVertexArray view;
    std::unique_ptr<btBvhTriangleMeshShape> tree;
};

}  // namespace engine
