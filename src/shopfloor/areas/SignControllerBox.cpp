#include "shopfloor/areas/SignControllerBox.h"

#include "engine/base/log.h"
#include "engine/data/describe.h"
#include "engine/ui/Theme.h"
#include "shopfloor/areas/PlaceableInteractInfoBase.h"

namespace shopfloor {

REGISTER_COMPONENT(SignControllerBox)

void SignControllerBox::SetSign(int count, int specialId, PlaceableInteractInfoBase& area) {
    const int before = productSpecialId;
    SignControllerBase::SetSign(count, specialId, area);
    if (!productScriptableObject) return;
    const core::ProductData& product = productScriptableObject->productData;
    const bool isEmpty = count <= 0;
    countText->SetText(engine::Text(count, "/", area.PlaceableAreaCapacity(product.placePointType)));
    countText->SetColor(engine::Theme::GetColor(isEmpty ? "meaning.night.loss" : "white"));
    productPicture->Object().SetActive(!isEmpty);
    if (specialId != before) productPicture->SetPicture(product.marketIcon);
}

}  // namespace shopfloor
