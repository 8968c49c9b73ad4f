#include "shopfloor/furniture/furnitureFor.h"

#include "core/catalogue/ContainerManager.h"
#include "engine/data/Template.h"
#include "shopfloor/areas/PlaceableInteractInfoBase.h"

namespace shopfloor {

engine::Phrase FurnitureFor(core::ProductPlacePointType size) {
    engine::Phrase names;
    const auto* catalogue = core::ContainerManager::Instance();
    if (!catalogue || !catalogue->baseFurnituresScriptableObjects) return names;
    for (const auto& asset : catalogue->baseFurnituresScriptableObjects->allFurnitureDataList) {
        const core::FurnitureData& piece = asset->furnitureData;
        if (!piece.showInMarket || piece.isDiscordSpecialMarket || !piece.prefab) continue;
        const auto places = piece.prefab->Original().GetComponentsInChildren<PlaceableInteractInfoBase>(true);
        if (std::ranges::none_of(places, [&](const auto* place) { return place->placePointData.CanPlace(size); }))
            continue;
        const std::string name = "piece" + std::to_string(names.values.size());
        names.text += (names.values.empty() ? "{" : "{comma}{") + name + "}";
        names.values.emplace_back(name, piece.name);
    }
    names.values.emplace_back("comma", engine::Phrase::Entry("General/comma"));
    return names;
}

}  // namespace shopfloor
