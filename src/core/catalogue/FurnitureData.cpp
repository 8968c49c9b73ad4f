#include "core/catalogue/FurnitureData.h"

#include "engine/data/describe.h"

namespace core {

REGISTER_ASSET(FurnitureScriptableObject)
REGISTER_ASSET(BaseFurnitureScriptableObject)

void FurnitureScriptableObject::WhenLoaded() {
    FurnitureData& furniture = furnitureData;
    if (furniture.name.IsEmpty()) furniture.name = {"Furniture", Name()};
    if (!furniture.prefab) furniture.prefab = engine::Template::Find("furniture/" + Name());
    if (furniture.marketIcon.empty() && furniture.prefab) furniture.marketIcon = furniture.prefab->Picture();
}

FurnitureData* BaseFurnitureScriptableObject::GetFurnitureDataById(int specialId) const {
    FurnitureScriptableObject* found =
        FindOrFirst(allFurnitureDataList, [&](const auto& one) { return one.furnitureData.specialId == specialId; });
    return found ? &found->furnitureData : nullptr;
}

}  // namespace core
