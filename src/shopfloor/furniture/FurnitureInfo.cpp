#include "shopfloor/furniture/FurnitureInfo.h"

#include "engine/data/describe.h"
#include "shopfloor/build/Placeable.h"
#include "shopfloor/carry/Carryable.h"
#include "shopfloor/carry/Openable.h"

namespace shopfloor {

REGISTER_COMPONENT(FurnitureInfo)

const core::FurnitureData* FurnitureInfo::Furniture() const {
    if (furnitureScriptableObject) return &furnitureScriptableObject->furnitureData;
    for (const auto* piece : engine::Assets::All<core::FurnitureScriptableObject>())
        if (piece->furnitureData.prefab && piece->furnitureData.prefab->Id() == Object().TemplateId())
            return &piece->furnitureData;
    return nullptr;
}

void FurnitureInfo::ResetWhenSendingPool() { ResetMovable(Object()); }

void ResetMovable(const engine::SceneObject& thing) {
    if (auto* carryable = thing.GetComponent<Carryable>()) carryable->ResetCarry();
    if (auto* placeable = thing.GetComponent<Placeable>()) placeable->ResetPlaceable();
    if (auto* openable = thing.GetComponent<Openable>()) openable->ResetOpenable();
}

}  // namespace shopfloor
