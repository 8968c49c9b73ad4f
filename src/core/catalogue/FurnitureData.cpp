#include "core/catalogue/FurnitureData.h"

#include "engine/data/describe.h"

namespace core {

REGISTER_ASSET(FurnitureScriptableObject)
REGISTER_ASSET(BaseFurnitureScriptableObject)

FurnitureData* BaseFurnitureScriptableObject::GetFurnitureDataById(int specialId) const {
    FurnitureScriptableObject* found =
        FindOrFirst(allFurnitureDataList, [&](const auto& one) { return one.furnitureData.specialId == specialId; });
    return found ? &found->furnitureData : nullptr;
}

}  // namespace core
