#include "computer/shop/goodsShops.h"

#include "core/GAFerrow.h"
#include "core/catalogue/ContainerManager.h"
#include "core/record/PlayerDatabase.h"
#include "engine/data/describe.h"
#include "engine/text/Format.h"
#include "services/ads/AdsInitializer.h"
#include "services/ads/MarketAdUnlockSave.h"
#include "shopfloor/delivery/TruckManager.h"

namespace computer {

using namespace engine;
using services::AdsInitializer;
using services::MarketAdUnlockSave;

REGISTER_COMPONENT(ProductsShopFurnitureBased)
REGISTER_COMPONENT(FurnituresShopUI)

void GoodsShop::WhenCreated() {
    shopfloor::TruckManager::OnCargoItemsSpawned.AddWhileEnabled(this, &GoodsShop::ListShopItems);
    core::PlayerDatabase::OnLevelUp.AddWhileEnabled(this, &GoodsShop::ListShopItems);
}

void GoodsShop::OpenUI() {
    if (templates.empty()) {
        itemShopCartUi = GetComponentInParent<ItemShopCartUI>(true);
        CreateContentItems();
    }
    ListShopItems();
    Object().SetActive(true);
}

GoodsCard& GoodsShop::NewCard() {
    auto& card = Instantiate(*templatePrefab, &*content).Need<GoodsCard>();
    templates.emplace_back(&card);
    return card;
}

void GoodsShop::ShowLocked(GoodsCard& card, int level, bool& offered) const {
    const bool offers =
        !offered && AdsInitializer::IsRewardedReady() && level - core::PlayerDatabase::Instance()->level <= 2;
    offered |= offers;
    card.ShowLocked(level, offers);
}

void GoodsShop::OpenByVideo(int specialId, const char* event) {
    AdsInitializer::TryShowRewarded([shop = Ref<GoodsShop>(this), specialId, event](bool watched) {
        if (!watched) return;
        MarketAdUnlockSave::Instance()->UnlockNewItem(specialId);
        if (shop) shop->ListShopItems();
        core::GAFerrow::SendEvent(event);
    });
}

void ProductsShopFurnitureBased::CreateContentItems() {
    for (const auto& asset : core::ContainerManager::Instance()->baseProductsScriptableObjects->allProductsDataList)
        if (const auto& types = listProductsTypesList;
            std::find(types.begin(), types.end(), asset->productData.productType) != types.end())
            items.push_back(&asset->productData);
    std::stable_sort(items.begin(), items.end(),
                     [](const auto* a, const auto* b) { return a->unlockLevel < b->unlockLevel; });
    for (core::ProductData* product : items) {
        GoodsCard& card = NewCard();
        card.SetPicture(product->isBigBox ? product->bigBoxMarketIcon : product->marketIcon, product->name);
        card.SetPackCount(product->GetPackCount(product->isBigBox));
        card.ShowFurniture(*product);
        card.OfferChart(*product, product->isBigBox);
        card.addCartButton->onClick.Add(this,
                                        [this, product] { itemShopCartUi->AddCart(*product, product->isBigBox); });
        card.adButton->onClick.Add(
            this, [this, product] { OpenByVideo(product->specialId, "Rewarded_UnlockNow_RaceTrackProductShop"); });
    }
}

void ProductsShopFurnitureBased::ListShopItems() {
    bool offered = false;
    for (std::size_t i = 0; i < items.size(); ++i) {
        if (const auto* saved = items[i]->productSaveData(); saved && !saved->isUnlocked) {
            templates[i]->ShowPassOnly();
            continue;
        }
        if (!MarketAdUnlockSave::IsUnlocked(items[i]->specialId, items[i]->unlockLevel)) {
            ShowLocked(*templates[i], items[i]->unlockLevel, offered);
            continue;
        }
        templates[i]->ShowOpen(FormatMoney(items[i]->GetPackPrice(items[i]->isBigBox)));
        templates[i]->ShowStock(*items[i]);
    }
}

void FurnituresShopUI::CreateContentItems() {
    for (const auto& asset :
         core::ContainerManager::Instance()->baseFurnituresScriptableObjects->allFurnitureDataList) {
        core::FurnitureData& furniture = asset->furnitureData;
        if (furniture.furnitureType == core::FurnitureTypes::None ||
            furniture.isDiscordSpecialMarket != isDiscordSpecialMarket || !furniture.showInMarket)
            continue;
        items.push_back(&furniture);
        GoodsCard& card = NewCard();
        card.SetPicture(furniture.marketIcon, furniture.name);
        card.SetPackCount(1);
        card.addCartButton->onClick.Add(this, [this, &furniture] { itemShopCartUi->AddCart(furniture); });
        card.adButton->onClick.Add(
            this, [this, &furniture] { OpenByVideo(furniture.specialId, "Rewarded_UnlockNow_Furniture"); });
    }
}

void FurnituresShopUI::ListShopItems() {
    bool offered = false;
    for (std::size_t i = 0; i < items.size(); ++i)
        if (!MarketAdUnlockSave::IsUnlocked(items[i]->specialId, items[i]->unlockLevel))
            ShowLocked(*templates[i], items[i]->unlockLevel, offered);
        else templates[i]->ShowOpen(FormatDollars(items[i]->unitPrice));
}

}  // namespace computer
