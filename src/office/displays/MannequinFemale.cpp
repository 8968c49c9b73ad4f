/*
 * Chooses the shapes of a dummy and its top and bottom by number, once, when it is created. A
 * negative garment type hides that mesh.
 */
#include "office/displays/MannequinFemale.h"

#include "engine/data/describe.h"

#include <algorithm>

namespace office {
namespace {

/// The entry of that number, or the nearest there is.
template <class T>
const T& Nearest(const std::vector<T>& list, int index) {
    // In a list of three, 7 gives entry 2 and -1 gives entry 0. An empty list makes at(0) throw.
    return list.at(static_cast<std::size_t>(std::clamp(index, 0, std::max(static_cast<int>(list.size()) - 1, 0))));
}

void Wear(engine::Model* mesh, const std::vector<std::string>& meshes, const std::vector<ClothingSkins>& skins,
          int type, int skin) {
    if (!mesh || meshes.empty()) return;
    mesh->Object().SetActive(type >= 0);
    // Type 1 with skin 2 joins meshes[1], a space and skins[1].Skins[2].
    if (type >= 0) mesh->SetShape(Nearest(meshes, type) + " " + Nearest(Nearest(skins, type).Skins, skin));
}

}  // namespace

REGISTER_COMPONENT(MannequinFemale)

void MannequinFemale::WhenCreated() {
    mannequinMesh->SetShape(Nearest(mannequinMeshes, sMannequinType));
    Wear(topMesh, topMeshes, topSkins, sTopType, sTopSkin);
    Wear(bottomMesh, bottomMeshes, bottomSkins, sBottomType, sBottomSkin);
}

}  // namespace office
