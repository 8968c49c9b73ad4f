#include "computer/shop/ItemShopCartUI.h"

#include "business/LinnetReports.h"
#include "core/GAFerrow.h"
#include "core/record/PlayerDatabase.h"
#include "core/utility.h"
#include "engine/data/describe.h"
#include "engine/sound/Sound.h"
#include "engine/text/Format.h"
#include "engine/time/Tween.h"
#include "services/ads/AdsButton.h"
#include "services/ads/AdsInitializer.h"
#include "shopfloor/delivery/TruckItemSpawner.h"
#include "shopfloor/delivery/TruckManager.h"
#include "ui/MessageDisplayerUI.h"
#include "ui/TutorialGuide.h"

#include <algorithm>
#include <cmath>

namespace computer {

using namespace engine;
using core::PlayerDatabase;
using ui::HightLighterType;

REGISTER_COMPONENT(ItemShopCartContentItem)
REGISTER_COMPONENT(ItemShopCartUI)

namespace {

constexpr float withVideo = 0.75f;

void Guide(HightLighterType control) { ui::TutorialGuide::TutorialGuideButtonOnClicked.Raise(control); }
void Refuse(const char* entry) { ui::MessageDisplayerUI::Refuse(entry); }

}  // namespace

bool CartItem::IsSame(const CartItem& other) const {
    return productData == other.productData && furnitureData == other.furnitureData && isBigBox == other.isBigBox;
}

float CartItem::GetItemUnitPrice() const {
    if (productData) return productData->GetPackPrice(isBigBox);
    return furnitureData ? static_cast<float>(furnitureData->unitPrice) : 0;
}

void ItemShopCartContentItem::UpdateValues(const CartItem& item, const ItemShopCartUI& cart) {
    if (item.productData) {
        icon->SetPicture(item.isBigBox ? item.productData->bigBoxMarketIcon : item.productData->marketIcon);
        const int inPack = item.productData->GetPackCount(item.isBigBox);
        productNameText->SetText((inPack > 1 ? std::to_string(inPack) + "x " : "") + item.productData->Name());
    } else {
        icon->SetPicture(item.furnitureData->marketIcon);
        productNameText->SetText(item.furnitureData->name);
    }
    unitPriceText->SetText(cart.PriceText(item.GetItemUnitPrice()));
    unitCountText->SetText(std::to_string(item.count));
    totalPriceText->SetText(cart.PriceText(item.GetItemTotalPrice()));
}

void ItemShopCartUI::WhenCreated() {
    buyButton->onClick.Add(this, &ItemShopCartUI::BuyButtonClicked);
    buyAdsButton->onClick.Add(this, &ItemShopCartUI::BuyButtonClicked_Ads);
    closeButton->onClick.Add(this, &ItemShopCartUI::CloseUI);
    cartButton->onClick.Add(this, &ItemShopCartUI::OpenUI);
    destination->onChange.Add(this, [](int chosen) {
        if (auto* player = PlayerDatabase::Instance()) player->cargoBoxArrivesAtStorage = chosen == 1;
    });
    Refresh();
}

void ItemShopCartUI::OpenUI() {
    parent->SetActive(true);
    cartButton->Object().SetActive(false);
    buyAdsButton->Object().SetActive(services::AdsInitializer::IsRewardedReady());
    if (const auto* player = PlayerDatabase::Instance()) destination->ChooseQuietly(player->cargoBoxArrivesAtStorage);
    Refresh();
    Guide(HightLighterType::TabletOpenCartUI);
}

void ItemShopCartUI::CloseUI() {
    parent->SetActive(false);
    cartButton->Object().SetActive(true);
}

// What is in it

bool ItemShopCartUI::CartIsMax() const {
    if (GetTotalItemCountInCart() < MAXIMUM_ORDER_QUANTITY) return false;
    Refuse("LinnetGeneralTable/YouCantOrderMoreMessage");
    return true;
}

void ItemShopCartUI::Add(CartItem item) {
    if (CartIsMax()) return;
    const auto known =
        std::find_if(cartItems.begin(), cartItems.end(), [&](const CartItem& line) { return line.IsSame(item); });
    if (known != cartItems.end()) ++known->count;
    else cartItems.push_back(item);
    Refresh();
    Sound::Play("goods/box_drop", 0.4f);
    Transform& swelling = cartButton->Object().IsActiveInTree() ? cartButton->GetTransform() : parent->GetTransform();
    Tweens::Stop(swelling);
    swelling.SetLocalScale(Vec3(1));
    const float much = cartButton->Object().IsActiveInTree() ? 1.1f : 1.01f;
    Tween::Scale(swelling, {much, much, 1}, 0.1f)
        .SetEase(Ease::OutSine)
        .SetLoops(2, TweenLoop::BackAndForth)
        .InRealTime();
    if (item.productData) Guide(HightLighterType::AddProductToCart);
}

void ItemShopCartUI::Change(const ItemShopCartContentItem& row, int by) {
    if (by > 0 && CartIsMax()) return;
    const auto shown = std::ranges::find(templates, &row, &Ref<ItemShopCartContentItem>::Get);
    const auto line = cartItems.begin() + (shown - templates.begin());
    line->count += by;
    if (line->count <= 0) {
        Destroy(&(*shown)->Object());
        templates.erase(shown);
        cartItems.erase(line);
    }
    Refresh();
}

float ItemShopCartUI::GetSubTotalPrice() const {
    float sum = 0;
    for (const CartItem& item : cartItems) sum += item.GetItemTotalPrice();
    return sum;
}
float ItemShopCartUI::GetCargoPrice() const {
    return ferrowMoney ? 0 : CARGO_FEE * static_cast<float>(GetTotalItemCountInCart());
}

std::string ItemShopCartUI::PriceText(float price) const {
    if (!ferrowMoney) return FormatMoney(price);
    return core::GemsText(Money(price)) + " " + Texts::Get("General2", "FERROW MONEY");
}

int ItemShopCartUI::GetTotalItemCountInCart() const {
    int sum = 0;
    for (const CartItem& item : cartItems) sum += item.count;
    return sum;
}

void ItemShopCartUI::Refresh() {
    while (templates.size() < cartItems.size()) {
        auto& row = Instantiate(*contenItemPrefab, &*content).Need<ItemShopCartContentItem>();
        row.addUnitButton->onClick.Add(this, [this, &row] { Change(row, 1); });
        row.removeUnitButton->onClick.Add(this, [this, &row] { Change(row, -1); });
        row.removeFromCartButton->onClick.Add(this, [this, &row] { Change(row, -MAXIMUM_ORDER_QUANTITY); });
        templates.emplace_back(&row);
    }
    for (std::size_t i = 0; i < cartItems.size(); ++i) templates[i]->UpdateValues(cartItems[i], *this);
    const int units = GetTotalItemCountInCart();
    nothing->SetActive(units == 0);
    unitsText->SetText(units > 0 ? std::to_string(units) : "");
    cartButtonUnits->SetActive(units > 0);
    cartButtonUnits->GetComponentInChildren<Label>(true)->SetText(std::to_string(units));
    subtotalPriceValueText->SetText(PriceText(GetSubTotalPrice()));
    totalCargoPriceText->SetText(PriceText(GetCargoPrice()));
    totalPriceValueText->SetText(PriceText(GetSubTotalPrice() + GetCargoPrice()));
    buyButton->SetInteractable(units > 0);
    buyAdsButton->SetInteractable(units > 0);
}

// Paying

bool ItemShopCartUI::CanPay(float part) const {
    const PlayerDatabase& player = *PlayerDatabase::Instance();
    return (ferrowMoney ? player.ferrowMoney : player.money) >= Money((GetSubTotalPrice() + GetCargoPrice()) * part);
}

bool ItemShopCartUI::CanBuy() const {
    if (cartItems.empty()) return false;
    shopfloor::TruckManager::UpdateCargoBoxSpawnPoints();
    const auto* bay = shopfloor::TruckItemSpawner::Instance();
    if (!bay || bay->GetStoreBoxCountInCargoArea() < shopfloor::TruckItemSpawner::MAXIMUM_CARGOAREA_QUANTITY)
        return true;
    Refuse("General5/Cargo area full!");
    return false;
}

void ItemShopCartUI::BuyButtonClicked() {
    Guide(HightLighterType::OrderProducts);
    if (CanBuy()) BuyOperation(1);
}

void ItemShopCartUI::BuyButtonClicked_Ads() {
    Guide(HightLighterType::OrderProducts);
    if (!CanBuy()) return;
    // Nobody watches a video for what they can't pay afterwards.
    if (!CanPay(withVideo)) return TellThatMoneyIsShort();
    services::AdsInitializer::TryShowRewarded([this](bool getReward) {
        if (!getReward) return;
        BuyOperation(withVideo);
        core::GAFerrow::SendEvent("Rewarded_%25_Itemcart_Discount");
    });
}

void ItemShopCartUI::TellThatMoneyIsShort() const {
    if (ferrowMoney) return Refuse("Computer/notEnoughGems");
    Refuse("Computer/notEnoughMoney");
    services::AdsPopupManager::Open_ads_1000_Dollar_Popup();
}

void ItemShopCartUI::BuyOperation(float discount) {
    const float sum = (GetSubTotalPrice() + GetCargoPrice()) * discount;
    const double price = std::round(static_cast<double>(sum) * 100) / 100;  // whole cents, as the cart shows it
    PlayerDatabase& player = *PlayerDatabase::Instance();
    if (!(ferrowMoney ? player.TryBuyWithFerrowMoney(Money(price), true) : player.TryBuy(Money(price), true)))
        return TellThatMoneyIsShort();
    if (!ferrowMoney) business::LinnetReports::AddSupplyExpensesCount(-Money(price));
    for (const CartItem& item : cartItems)
        for (int i = 0; i < item.count; ++i)
            shopfloor::TruckManager::AddNewOrder(
                {.specialId = item.productData ? item.productData->specialId : item.furnitureData->specialId,
                 .isFurniture = !item.productData,
                 .isProduct = item.productData != nullptr,
                 .isBigBox = item.isBigBox});
    shopfloor::TruckManager::CallTruck();
    if (std::any_of(cartItems.begin(), cartItems.end(), [](const CartItem& item) { return item.productData; }))
        ui::TutorialGuide::QuestTriggerEvent.Raise(ui::PlayerTutorialActionType::ProductOrdered);
    for (const auto& row : templates) Destroy(&row->Object());
    templates.clear();
    cartItems.clear();
    Refresh();
}

}  // namespace computer
