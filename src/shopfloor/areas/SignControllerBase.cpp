#include "shopfloor/areas/SignControllerBase.h"

#include "core/catalogue/ContainerManager.h"
#include "engine/data/describe.h"
#include "shopfloor/areas/PlaceableInteractInfoBase.h"

namespace shopfloor {

REGISTER_COMPONENT(SignControllerBase)

void SignControllerBase::SetSign(int count, int specialId, PlaceableInteractInfoBase& area) {
    placeableInteractInfoBase = &area;
    placedProductCount = count;
    if (specialId == productSpecialId && productScriptableObject) return;
    productSpecialId = specialId;
    if (const auto* catalogue = core::ContainerManager::Instance())
        productScriptableObject =
            catalogue->baseProductsScriptableObjects->GetProductScriptableObjectBySpecialId(specialId);
}

}  // namespace shopfloor
