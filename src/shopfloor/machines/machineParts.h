#pragma once
// What the machines that take or give cards have in common.

#include "collection/BrandRarityProfileSO.h"
#include "engine/graphics/Model.h"

namespace shopfloor {
class ProductBoxController;
}

namespace shopfloor {

/// Cars that the player can do without, each as often as there are spare ones, in the catalogue's order. `keep` of each
/// car stay in the collection, and so do all souvenirs.
collection::Cars SpareCards(core::RarityValue rarity, int keep);
/// Takes the first of them out of the collection. None when there are fewer.
collection::Cars TakeSpareCards(core::RarityValue rarity, int keep, int count);

/// The car on its card, at `place`.
engine::SceneObject& ShowPack(core::ProductScriptableObjects& car, engine::Transform& place);

/// What the car on this pack can do, on a strip below it.
void ShowFigures(engine::SceneObject& pack, const core::ProductScriptableObjects& car);

/// Switches on one of the three lamps on an automat: "ready", "running" or "empty".
void LightLamp(engine::Model& lamps, std::string_view name);

/// What ten cars of this rarity become.
core::ProductScriptableObjects& RibbonBox(core::RarityValue rarity);
/// A carton at `place` with so many of them. Nobody of the staff carries it off before the player has it.
shopfloor::ProductBoxController& MakeCarton(const engine::Transform& place, core::RarityValue rarity, int boxes);
void GiveToPlayer(shopfloor::ProductBoxController& carton);

}  // namespace shopfloor
