#include "shopfloor/areas/ProductPriceChangeUI.h"

#include "core/input/OpenScreens.h"
#include "core/record/ProductSaveData.h"
#include "engine/data/describe.h"
#include "engine/sound/Sound.h"
#include "engine/text/Format.h"
#include "engine/ui/Interface.h"
#include "player/KeyboardUI.h"
#include "ui/TutorialGuide.h"

#include <boost/algorithm/string.hpp>

#include <cctype>
#include <cmath>

namespace shopfloor {

using namespace engine;
using core::ProductSaveData;

REGISTER_COMPONENT(ProductPriceChangeUI)

namespace {
/// As the theme calls it.
std::string RarityName(core::RarityValue rarity) {
    std::string name = boost::describe::enum_to_string(rarity, "COMMON");
    for (char& letter : name) letter = static_cast<char>(std::tolower(letter));
    return name;
}
bool IsCar(const core::ProductData& product) { return product.productType == core::ProductType::Car; }
}  // namespace

std::optional<float> ReadTypedPrice(std::string_view text) {
    if (text.starts_with('$')) text.remove_prefix(1);
    if (text.find_first_not_of("0123456789.,") != std::string::npos || text.find_first_of("0123456789") == text.npos)
        return {};
    std::vector<std::string> groups;
    boost::split(groups, text, boost::is_any_of(".,"));
    std::string cents;  // up to two digits; three are thousands
    if (groups.size() > 1 && groups.back().size() < 3) {
        cents = groups.back();
        groups.pop_back();
    }
    // Behind cents with a mark of their own the others only group: "$1,20.00" is a "$1,200.00" that lost a digit.
    const std::size_t point = text.find_last_of(".,");
    const bool isClear = !cents.empty() && text.find(text[point]) == point;
    const bool isGrouped = groups.size() > 1 && !isClear;
    if (isGrouped && (groups.front().empty() || groups.front().size() > 3)) return {};
    if (isGrouped &&
        std::any_of(groups.begin() + 1, groups.end(), [](const std::string& group) { return group.size() != 3; }))
        return {};
    double price = 0;
    ParseNumber('0' + boost::join(groups, "") + '.' + cents + '0', price);
    return static_cast<float>(price);
}

void ProductPriceChangeUI::WhenCreated() {
    inputField->onChange.Add(this, [this](const std::string&) { ShowProfit(TypedPrice()); });
}

float ProductPriceChangeUI::TypedPrice() const {
    return ReadTypedPrice(inputField->GetText()).value_or(productData->productSaveData()->currentPlayerSellPrice);
}

void ProductPriceChangeUI::OpenUI(core::ProductData& product, SignControllerShelf* tag) {
    const ProductSaveData* prices = product.productSaveData();
    if (!prices) return;
    productData = &product;
    signControllerShelf = tag;
    const bool isCar = IsCar(product);
    iconImage->SetPicture(product.marketIcon);
    rarityTag->Object().SetActive(isCar);
    rarityTag->SetRarity(RarityName(product.rarityValue));
    productNameText->SetText(product.Name());
    productSeriesText->Object().SetActive(isCar);
    productSeriesText->SetText(product.LocalizedProductSeriesName());
    avarageCostTextValue->SetText(isCar ? "--" : FormatMoney(prices->marketPriceStart));
    suggestedMarketPriceText->SetText(FormatMoney(prices->currentMarketPrice));
    priceUpdatedText->SetActive(false);
    ShowPrices();

    panel->Open();
    Transform& profit = profitValueText->GetTransform();
    Tweens::Stop(profit);
    Tween::Scale(profit, 1.1f, 1).SetFrom(1).SetLoops(-1, TweenLoop::BackAndForth).InRealTime();
    inputField->Focus();
    inputField->SelectAll();
    // After the field has the focus, so that the first Escape closes the dialog.
    core::OpenScreens::Open(this, {.back = [this] { CloseUI(); }});
    player::KeyboardUI::ShowAll(false);
}

void ProductPriceChangeUI::CloseUI() {
    if (!panel->IsVisible()) return;
    Interface::SetFocus(nullptr);
    panel->Close();
    core::OpenScreens::Close(this);
    if (signControllerShelf) signControllerShelf->UpdatePrice();
    player::KeyboardUI::ShowAll(true);
}

// Changing the price

void ProductPriceChangeUI::EnterAndClose() {
    const std::optional<float> price = ReadTypedPrice(inputField->GetText());
    if (!price) return ShowPrices();
    Enter(*price);
    CloseUI();
}

void ProductPriceChangeUI::PozitivePercentButtonClick() { Step(1.1f); }
void ProductPriceChangeUI::NegativePercentButtonClick() { Step(0.9f); }

void ProductPriceChangeUI::Step(float factor) {
    const ProductSaveData& prices = *productData->productSaveData();
    const float price = TypedPrice() * factor;
    Enter(price > 0 ? price : prices.currentMarketPrice * factor);
}

void ProductPriceChangeUI::SetMarketPrice() { Enter(productData->productSaveData()->currentMarketPrice); }

void ProductPriceChangeUI::Enter(float price) {
    ChangePrice(*productData, price, *priceUpdatedText);
    ShowPrices();
}

// Showing it

float ProductPriceChangeUI::GetProfitValue(const ProductSaveData& prices, float price) {
    const double profit = double(price) - double(prices.marketPriceStart);
    return static_cast<float>(std::nearbyint(profit * 10) / 10);
}

void ProductPriceChangeUI::ShowPrices() {
    const float price = productData->productSaveData()->currentPlayerSellPrice;
    inputField->SetQuietly(FormatMoney(price));
    ShowProfit(price);
}

void ProductPriceChangeUI::ShowProfit(float price) {
    const bool isCar = IsCar(*productData);  // they came out of boxes: nobody knows what one has cost
    const float profit = isCar ? price : GetProfitValue(*productData->productSaveData(), price);
    const bool isGain = isCar || profit > 0;
    profitValueText->SetText((profit > 0 ? "+" : "") + FormatMoney(profit));
    profitValueText->SetColor(Theme::GetColor(isGain ? "meaning.paper.gain" : "meaning.paper.loss"));
}

void ChangePrice(core::ProductData& product, float price, SceneObject& mark) {
    product.productSaveData()->SetCurrentPlayerSellPrice(std::round(price * 100) / 100);
    Sound::Play("goods/price_tag");
    Transform& place = mark.GetTransform();
    Tweens::Stop(place);
    mark.SetActive(true);
    Sequence()
        .Append(Tween::Scale(place, 1.1f, 0.2f).SetFrom(0))
        .Append(Tween::Scale(place, 1, 0.2f))
        .Wait(1)
        .Append(Tween::Scale(place, 0, 0.2f))
        .InRealTime();
    SignControllerShelf::OnModelPriceChangedAction.Raise(&product);
    ui::TutorialGuide::QuestTriggerEvent.Raise(ui::PlayerTutorialActionType::ProductPriceHasChanged);
}

}  // namespace shopfloor
