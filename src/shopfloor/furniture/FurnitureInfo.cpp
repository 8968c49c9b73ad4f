#include "shopfloor/furniture/FurnitureInfo.h"

#include "core/catalogue/ContainerManager.h"
#include "engine/data/describe.h"
#include "shopfloor/build/Placeable.h"
#include "shopfloor/carry/Carryable.h"
#include "shopfloor/carry/Openable.h"

namespace shopfloor {

REGISTER_COMPONENT(FurnitureInfo)

void FurnitureInfo::WhenCreated() {
    const core::ContainerManager* catalogue = core::ContainerManager::Instance();
    if (furnitureScriptableObject || !catalogue) return;
    for (const auto& piece : catalogue->baseFurnituresScriptableObjects->allFurnitureDataList)
        if (piece->furnitureData.prefab && piece->furnitureData.prefab->Id() == Object().TemplateId())
            furnitureScriptableObject = piece;
}

void FurnitureInfo::ResetWhenSendingPool() { ResetMovable(Object()); }

void ResetMovable(const engine::SceneObject& thing) {
    if (auto* carryable = thing.GetComponent<Carryable>()) carryable->ResetCarry();
    if (auto* placeable = thing.GetComponent<Placeable>()) placeable->ResetPlaceable();
    if (auto* openable = thing.GetComponent<Openable>()) openable->ResetOpenable();
}

}  // namespace shopfloor
