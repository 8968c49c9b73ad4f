#include "computer/shop/BrandsShopUI.h"

#include "core/record/BrandSaveData.h"
#include "core/record/PlayerDatabase.h"
#include "engine/data/describe.h"
#include "engine/text/Format.h"
#include "shopfloor/delivery/TruckManager.h"
#include "ui/TutorialGuide.h"

namespace computer {

using namespace engine;

REGISTER_COMPONENT(BrandsShopContentTemplate)
REGISTER_COMPONENT(BrandsShopUI)

void BrandsShopUI::WhenCreated() {
    shopfloor::TruckManager::OnCargoItemsSpawned.AddWhileEnabled(this, &BrandsShopUI::ListBrands);
    core::PlayerDatabase::OnLevelUp.AddWhileEnabled(this, &BrandsShopUI::ListBrands);
}

void BrandsShopUI::OpenUI() {
    if (templates.empty()) {
        itemShopCartUi = GetComponentInParent<ItemShopCartUI>(true);
        CreateContentItems();
    }
    ListBrands();
    Object().SetActive(true);
}

void BrandsShopUI::CreateContentItems() {
    for (const auto& asset : brandsSO->allBrandsDataList) {
        const std::size_t index = templates.size();
        auto& shown = Instantiate(*prefab, &*content).Need<BrandsShopContentTemplate>();
        templates.emplace_back(&shown);
        core::BrandsData& brand = asset->brandsData;
        shown.Brand = &brand;
        shown.brandIcon->SetPicture(brand.brandIcon);
        shown.nameText->SetText(brand.name);
        shown.priceText->SetText(showsCents ? FormatMoney(brand.unlockPrice) : FormatDollars(brand.unlockPrice));
        if (!brandColors.empty()) shown.brandBg->SetColor(Theme::GetColor(brandColors[index % brandColors.size()]));
        shown.lockedButton->onClick.Add(this, [this, index] { PurchaseBrandButtonClick(index); });
        for (const auto& product : brand.productsOwnedBrand->productsOwnedBrandList)
            for (const bool isBigBox : {false, true}) {
                core::ProductData& data = product->productData;
                auto& card = Instantiate(*shown.productsShopContentTemplate, &*shown.productsParent).Need<GoodsCard>();
                card.SetPicture(isBigBox ? data.bigBoxMarketIcon : data.marketIcon, data.name);
                card.SetPackCount(data.GetPackCount(isBigBox));
                card.ShowFurniture(data);
                card.OfferChart(data, isBigBox);
                card.addCartButton->onClick.Add(this,
                                                [this, &data, isBigBox] { itemShopCartUi->AddCart(data, isBigBox); });
                shown.products.emplace_back(&card);
            }
    }
}

void BrandsShopUI::ListBrands() {
    for (std::size_t i = 0; i < templates.size(); ++i) UpdateTemplateUI(i);
}

void BrandsShopUI::UpdateTemplateUI(std::size_t index) {
    BrandsShopContentTemplate& shown = *templates[index];
    const core::BrandsData& brand = *shown.Brand;
    const int level = core::PlayerDatabase::Instance()->level;
    const bool owned = brand.brandSaveData()->isUnlocked;
    const bool formerOwned = index == 0 || templates[index - 1]->Brand->brandSaveData()->isUnlocked;
    shown.offer->SetActive(!owned);
    shown.unlockedParent->SetActive(!owned);
    shown.lockedButton->SetInteractable(formerOwned && level >= brand.unlockLevel);
    // What is still missing; with nothing missing there is no lock.
    shown.levelText->Object().Parent()->SetActive(!formerOwned || level < brand.unlockLevel);
    if (level < brand.unlockLevel)
        shown.levelText->SetText(
            {"{level} " + std::to_string(brand.unlockLevel), {{"level", Phrase::Entry("LinnetGeneralTable/Level")}}});
    else if (!formerOwned)
        shown.levelText->SetText(Phrase::Entry("Computer/after", {{"brand", templates[index - 1]->Brand->name}}));
    for (std::size_t i = 0; i < shown.products.size(); ++i) {
        const core::ProductData& product = brand.productsOwnedBrand->productsOwnedBrandList[i / 2]->productData;
        GoodsCard& card = *shown.products[i];
        if (i > 0 && level < brand.childProductsUnlockLevels[i]) {
            card.ShowLocked(brand.childProductsUnlockLevels[i]);
            continue;
        }
        card.ShowOpen(FormatMoney(product.GetPackPrice(i % 2 == 1)));
        card.ShowStock(product);
    }
}

void BrandsShopUI::PurchaseBrandButtonClick(std::size_t index) {
    const core::BrandsData& brand = *templates[index]->Brand;
    if (!core::PlayerDatabase::Instance()->TryBuy(Money(brand.unlockPrice), true)) return;
    brand.brandSaveData()->isUnlocked = true;
    ListBrands();
    ui::TutorialGuide::QuestTriggerEvent.Raise(ui::PlayerTutorialActionType::MakerBought);
}

}  // namespace computer
