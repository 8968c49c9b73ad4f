#include "shopfloor/areas/SignControllerBox.h"

#include "engine/base/log.h"
#include "engine/data/describe.h"
#include "shopfloor/areas/PlaceableInteractInfoBase.h"

namespace shopfloor {

REGISTER_COMPONENT(SignControllerBox)

void SignControllerBox::SetSign(int count, int specialId, PlaceableInteractInfoBase& area) {
    const int before = productSpecialId;
    SignControllerBase::SetSign(count, specialId, area);
    Object().SetActive(count > 0);
    if (!productScriptableObject) return;
    const core::ProductData& product = productScriptableObject->productData;
    countText->SetText(engine::Text(count, "/", area.PlaceableAreaCapacity(product.placePointType)));
    if (specialId != before) productPicture->SetPicture(product.marketIcon);
}

}  // namespace shopfloor
