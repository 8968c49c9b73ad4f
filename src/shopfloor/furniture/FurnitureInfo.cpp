/*
 * Tells which piece of the catalogue an object is, and resets what makes an object movable. Asset
 * prefers the piece set on the object and otherwise looks for one with the same prefab.
 * ResetMovable is a free function because packages use it too.
 */
#include "shopfloor/furniture/FurnitureInfo.h"

#include "engine/data/describe.h"
#include "shopfloor/carry/Carryable.h"
#include "shopfloor/carry/Openable.h"
#include "shopfloor/placing/Placeable.h"

namespace shopfloor {

REGISTER_COMPONENT(FurnitureInfo)

const core::FurnitureScriptableObject* FurnitureInfo::Asset() const {
    if (furnitureScriptableObject) return furnitureScriptableObject;
    // Nothing is remembered, so this search runs at each call for furniture without a piece of its
    // own.
    for (const auto* piece : engine::Assets::All<core::FurnitureScriptableObject>())
        if (piece->furnitureData.prefab && piece->furnitureData.prefab->Id() == Object().TemplateId()) return piece;
    return nullptr;
}

const core::FurnitureData* FurnitureInfo::Furniture() const {
    const core::FurnitureScriptableObject* piece = Asset();
    return piece ? &piece->furnitureData : nullptr;
}

void FurnitureInfo::ResetWhenSendingPool() { ResetMovable(Object()); }

void ResetMovable(const engine::SceneObject& thing) {
    if (auto* carryable = thing.GetComponent<Carryable>()) carryable->ResetCarry();
    if (auto* placeable = thing.GetComponent<Placeable>()) placeable->ResetPlaceable();
    // Close would not do here: on furniture with PackFurniture it makes a package, while this only
    // clears the flag.
    if (auto* openable = thing.GetComponent<Openable>()) openable->ResetOpenable();
}

}  // namespace shopfloor
