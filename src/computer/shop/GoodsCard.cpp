#include "computer/shop/GoodsCard.h"

#include "computer/ComputerUI.h"
#include "core/catalogue/ProductData.h"
#include "engine/data/describe.h"
#include "shopfloor/furniture/furnitureFor.h"

namespace computer {

using namespace engine;

REGISTER_COMPONENT(GoodsCard)

void GoodsCard::SetPicture(const std::string& picture, const Phrase& name) {
    icon->SetPicture(picture);
    nameText->SetText(name);
}

void GoodsCard::SetPackCount(int count) {
    pack->SetActive(count > 1);
    quantityText->SetText(std::to_string(count) + "x");
}

void GoodsCard::ShowFurniture(const core::ProductData& product) {
    const bool isPicky = product.placePointType != core::ProductPlacePointType::Normal;
    furniture->SetActive(isPicky);
    if (isPicky) furnitureText->SetText(shopfloor::FurnitureFor(product.placePointType));
}

void GoodsCard::OfferChart(const core::ProductData& product, bool isBigBox) {
    chartButton->Object().SetActive(product.useChart);
    chartButton->onClick.Add(
        this, [this, &product, isBigBox] { GetComponentInParent<ComputerUI>(true)->ShowChart(product, isBigBox); });
}

void GoodsCard::ShowLocked(int level, bool videoOpensIt) {
    constexpr float faded = 0.24f;
    icon->SetColor(Color{1, 1, 1, faded});
    levelInfo->SetActive(true);
    levelText->SetText({"{level} " + std::to_string(level), {{"level", Phrase::Entry("LinnetGeneralTable/Level")}}});
    stock->SetActive(false);
    priceText->SetText("$-");
    addCartButton->SetInteractable(false);
    buy->SetActive(!videoOpensIt);
    unlockAdsButtonParent->SetActive(videoOpensIt);
}

void GoodsCard::ShowPassOnly() {
    ShowLocked(0);
    levelText->SetText(Phrase::Entry("Decor/passOnly"));
}

void GoodsCard::ShowOpen(const std::string& price) {
    icon->SetColor(Color{1, 1, 1, 1});
    levelInfo->SetActive(false);
    priceText->SetText(price);
    addCartButton->SetInteractable(true);
    buy->SetActive(true);
    unlockAdsButtonParent->SetActive(false);
}

void GoodsCard::ShowStock(const core::ProductData& product) {
    stock->SetActive(true);
    ShowCount(*shelfStockText, product.ShelfStock);
    ShowCount(*storageStockText, product.StorageStock);
}

void GoodsCard::ShowCount(Label& text, int count) {
    text.SetText(std::to_string(count));
    text.SetColor(Theme::GetColor(count > 0 ? "inkSoft" : "meaning.paper.loss"));
}

}  // namespace computer
