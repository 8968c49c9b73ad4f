#pragma once

#include "engine/graphics/Picture.h"
#include "engine/graphics/mesh.h"

#include <memory>

namespace engine {

/// From where a mesh is drawn. There is no perspective.
struct MeshView {
    Vec3 towards{0, 0, 1};  // from the mesh to the eye
    Vec3 middle{0};         // what lies in the middle of the picture
    float width = 1;        // metres from the left to the right edge

    /// The whole mesh with some air round it, in a picture of these proportions.
    static MeshView Of(const Mesh& mesh, Int2 size, Vec3 towards = {0, 0, 1});
};

/// Draws a mesh on the processor, in the light of a photographer's table, on a transparent ground: for prints and
/// icons, which are needed before there is a window, too. "shape:shop/shelf" is such a picture of a shape, for screens.
/// With `paint`, all parts that have a material wear that picture; then any thread may draw.
Picture DrawMesh(const Mesh& mesh, Int2 size, const MeshView& view, std::shared_ptr<const Picture> paint = nullptr);

}  // namespace engine
