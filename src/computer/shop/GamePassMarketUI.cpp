#include "computer/shop/GamePassMarketUI.h"

#include "core/catalogue/ContainerManager.h"
#include "core/input/OpenScreens.h"
#include "core/record/PlayerDatabase.h"
#include "engine/data/describe.h"
#include "engine/text/Format.h"
#include "engine/time/Tween.h"
#include "services/pass/ClothingPassManager.h"
#include "ui/MessageDisplayerUI.h"
#include "ui/PanelUI.h"
#include "world/day/WorldManager.h"

namespace computer {

using namespace engine;

REGISTER_COMPONENT(ClothingPassSeller)
REGISTER_COMPONENT(GamePassProductsShopUI)
REGISTER_COMPONENT(GamePassFurnitureShopUI)
REGISTER_COMPONENT(GemFurnitureShopUI)
REGISTER_COMPONENT(PassedSeasonsRewardTemplate)
REGISTER_COMPONENT(PassedSeasonsRewardsShopUI)
REGISTER_COMPONENT(GamePassMarketUI)

void ClothingPassSeller::OnInteract(player::ICharacter& character) {
    Interactable::OnInteract(character);
    OpenClothingpassShopUiEvent.Raise();
}

// Goods

void GamePassProductsShopUI::CreateContentItems() {
    const auto& products = core::ContainerManager::Instance()->baseGamePassProductsScriptableObjects;
    for (const auto& asset : products->allProductsDataList) {
        core::ProductData& product = asset->productData;
        GoodsCard& card = NewCard();
        card.SetPicture(product.isBigBox ? product.bigBoxMarketIcon : product.marketIcon, product.Name());
        card.SetPackCount(product.GetPackCount(product.isBigBox));
        card.ShowOpen(FormatMoney(product.GetPackPrice(product.isBigBox)));
        card.addCartButton->onClick.Add(this, [this, &product] { itemShopCartUi->AddCart(product, product.isBigBox); });
    }
}

void GamePassFurnitureShopUI::CreateContentItems() {
    const auto* pass = services::ClothingPassManager::Instance();
    if (!pass || pass->clothingPassBaseScriptableObject->furnitureScriptableObjectListHolder.empty()) return;
    const auto& weeks = pass->clothingPassBaseScriptableObject->furnitureScriptableObjectListHolder;
    const std::size_t week = static_cast<std::size_t>(world::WorldManager::Today() / 7) % weeks.size();
    for (const auto& asset : weeks[week].furnitureScriptableObjectList) {
        core::FurnitureData& furniture = asset->furnitureData;
        GoodsCard& card = NewCard();
        card.SetPicture(furniture.marketIcon, furniture.name);
        card.SetPackCount(1);
        card.ShowOpen(FormatDollars(furniture.unitPrice));
        card.addCartButton->onClick.Add(this, [this, &furniture] { itemShopCartUi->AddCart(furniture); });
    }
}

void GamePassFurnitureShopUI::PassMarketNewItemsTimerOnEnd() {
    for (const auto& card : templates)
        if (card) Destroy(&card->Object());
    templates.clear();
}

void GemFurnitureShopUI::CreateContentItems() {
    for (const auto& asset : furniture) {
        core::FurnitureData& piece = asset->furnitureData;
        GoodsCard& card = NewCard();
        card.SetPicture(piece.marketIcon, piece.name);
        card.SetPackCount(1);
        card.ShowOpen(itemShopCartUi->PriceText(static_cast<float>(piece.unitPrice)));
        card.addCartButton->onClick.Add(this, [this, &piece] { itemShopCartUi->AddCart(piece); });
    }
}

// What earlier seasons gave

void PassedSeasonsRewardTemplate::Show(const services::ClothingPassSpecialReward& reward) {
    const std::string icon = reward.RewardIcon();
    rewardIcon->SetPicture(icon);
    rewardIcon->covers = icon.starts_with("prints:paints/");
    priceText->SetText(FormatDollars(reward.passedSeasonMarketPrice));
    const std::string name = reward.Name();
    rewardInfoNameText->SetText((name.empty() ? "" : name + "\n") + reward.GetRewardValueInfoText());
}

void PassedSeasonsRewardTemplate::ShowOwned(bool owned) {
    tickGameobject->SetActive(owned);
    button->SetInteractable(!owned);
}

services::ClothingPassSpecialReward& PassedSeasonsRewardsShopUI::Reward(int index) const {
    return *passedRewardsScriptableObject->allOldRewards[static_cast<std::size_t>(index)];
}

void PassedSeasonsRewardsShopUI::OpenUI() {
    if (templates.empty()) {
        addToCartButton->onClick.Add(this, &PassedSeasonsRewardsShopUI::SelectedItemAddCart);
        for (std::size_t i = 0; i < passedRewardsScriptableObject->allOldRewards.size(); ++i) {
            auto& card = Instantiate(*templatePrefab, &*content).Need<PassedSeasonsRewardTemplate>();
            card.Show(Reward(static_cast<int>(i)));
            card.button->onClick.Add(this, [this, i] { Selected(static_cast<int>(i)); });
            templates.emplace_back(&card);
        }
    }
    const auto* pass = services::ClothingPassManager::Instance();
    for (std::size_t i = 0; i < templates.size(); ++i) {
        const auto& reward = Reward(static_cast<int>(i));
        templates[i]->Object().SetActive(!pass || !pass->IsGiving(reward));  // the running season isn't over yet
        templates[i]->ShowOwned(reward.IsClaimed());
    }
    Selected(-1);
    Object().SetActive(true);
}

void PassedSeasonsRewardsShopUI::CloseUI() {
    addToCartButton->Object().SetActive(false);
    Object().SetActive(false);
}

void PassedSeasonsRewardsShopUI::Selected(int index) {
    selected = index;
    for (int i = 0; i < static_cast<int>(templates.size()); ++i)
        templates[static_cast<std::size_t>(i)]->ShowChosen(i == index);
    addToCartButton->Object().SetActive(index >= 0);
}

void PassedSeasonsRewardsShopUI::SelectedItemAddCart() {
    if (selected < 0 || Reward(selected).IsClaimed()) return;
    if (!core::PlayerDatabase::Instance()->TryBuy(Money(Reward(selected).passedSeasonMarketPrice), true))
        return ui::MessageDisplayerUI::Refuse("Computer/notEnoughMoney");
    Reward(selected).ClaimReward();
    PassedSeasonsRewardTemplate& card = *templates[static_cast<std::size_t>(selected)];
    card.ShowOwned(true);
    card.GetTransform().SetLocalScale(Vec3(1.1f));
    Tween::Scale(card.GetTransform(), 1, 1).SetEase(Ease::OutElastic).InRealTime();
    Selected(-1);
}

// The window

void GamePassMarketUI::WhenCreated() {
    ClothingPassSeller::OpenClothingpassShopUiEvent.AddWhileEnabled(this, &GamePassMarketUI::OpenUI);
    world::WorldManager::OnNextDayStarted.AddWhileEnabled(this, &GamePassMarketUI::OnNextDayStarted);
    tabs->onChange.Add(this, &GamePassMarketUI::ShowTab);
    closeButton->onClick.Add(this, &GamePassMarketUI::CloseUI);
}

void GamePassMarketUI::OpenUI() {
    if (core::OpenScreens::IsOpen(this)) return;
    core::OpenScreens::Open(this, {.freeze = true, .hud = core::Hud::TopBar, .back = [this] { CloseUI(); }});
    parent->Open();
    constexpr int furniture = 1;
    tabs->ChooseQuietly(furniture);
    ShowTab(furniture);
    nextItemsTimerText->SetText(
        Phrase::Counted("Counts/newGoods", MarketResetDay - world::WorldManager::Today() % MarketResetDay));
}

void GamePassMarketUI::CloseUI() {
    core::OpenScreens::Close(this);
    itemShopCartUi->CloseUI();
    parent->Close();
    ClothingPassSeller::CloseClothingpassShopUiEvent.Raise();
}

void GamePassMarketUI::ShowTab(int index) {
    for (int i = 0; i < static_cast<int>(panels.size()); ++i)
        if (i != index) panels[static_cast<std::size_t>(i)]->CloseUI();
    if (index < 0) return;
    panels[static_cast<std::size_t>(index)]->OpenUI();
    // What is sold for gems stands beside its own cart.
    const bool hasCart = panels[static_cast<std::size_t>(index)]->GetComponent<ItemShopCartUI>();
    if (std::exchange(cartIsAway, hasCart) == hasCart) return;
    itemShopCartUi->CloseUI();
    cartButton->SetActive(!hasCart);
}

void GamePassMarketUI::OnNextDayStarted() {
    if (world::WorldManager::Today() % MarketResetDay == 0) gamePassFurnitureShopUI->PassMarketNewItemsTimerOnEnd();
}

}  // namespace computer
