#include "shopfloor/areas/SignControllerShelf.h"

#include "core/record/ProductSaveData.h"
#include "engine/data/describe.h"
#include "engine/text/Format.h"
#include "shopfloor/areas/PlaceableInteractInfoBase.h"

namespace shopfloor {

REGISTER_COMPONENT(SignControllerShelf)

void SignControllerShelf::WhenCreated() {
    OnModelPriceChangedAction.AddWhileEnabled(this, [this](core::ProductData* product) {
        if (product->specialId == productSpecialId) UpdatePrice();
    });
}

void SignControllerShelf::WhenEnabled() {
    UpdatePrice();  // it may have changed while nobody saw the tag
}

void SignControllerShelf::SetSign(int count, int specialId, PlaceableInteractInfoBase& area) {
    SignControllerBase::SetSign(count, specialId, area);
    if (!area.isShelfDisabledForSale) ActiveDisable();
    UpdatePrice();
}

void SignControllerShelf::ActiveDisable() {
    const bool remembers = !closeSignIfProductCountZero && productSpecialId > 0;
    Object().SetActive(placedProductCount > 0 || remembers);
}

void SignControllerShelf::UpdatePrice() {
    const core::ProductSaveData* prices =
        productScriptableObject ? productScriptableObject->productData.productSaveData() : nullptr;
    if (!prices) return;
    const std::string price = engine::FormatMoney(prices->currentPlayerSellPrice);
    const bool isLong = price.size() > std::string_view("$9,999.99").size();
    priceText->SetFontSize(isLong ? 20 : 34);
    priceText->SetText(price);
}

}  // namespace shopfloor
