#pragma once

#include "engine/time/Tween.h"
#include "engine/ui/ui.h"
#include "shopfloor/areas/SignControllerShelf.h"
#include "ui/PanelUI.h"

#include <optional>

namespace shopfloor {

/// Where the player says what a product costs in the shop. Each change counts at once.
class ProductPriceChangeUI : public engine::Component {
public:
    /// `tag`: the one that was clicked; none when it is opened from elsewhere.
    void OpenUI(core::ProductData& product, SignControllerShelf* tag);
    void CloseUI();

    /// As it was typed. What can't be read changes nothing, and the panel stays.
    void EnterAndClose();
    void PozitivePercentButtonClick();
    void NegativePercentButtonClick();
    void SetMarketPrice();

    /// What the shop earns on each one, to ten cents.
    static float GetProfitValue(const core::ProductSaveData& prices, float price);

protected:
    void WhenCreated() override;

private:
    float TypedPrice() const;  // the price that counts while nothing can be read
    void Step(float factor);
    void Enter(float price);
    void ShowPrices();
    void ShowProfit(float price);

    engine::Ref<ui::PanelUI> panel;
    engine::Ref<engine::UiImage> iconImage;
    engine::Ref<engine::RarityTag> rarityTag;
    engine::Ref<engine::TextField> inputField;
    engine::Ref<engine::SceneObject> priceUpdatedText;
    engine::Ref<engine::Label> avarageCostTextValue, suggestedMarketPriceText, productNameText, productSeriesText,
        profitValueText;

    engine::Ref<SignControllerShelf> signControllerShelf;
    core::ProductData* productData = nullptr;  // of an asset, which stays

    BOOST_DESCRIBE_CLASS(ProductPriceChangeUI, (engine::Component),
                         (CloseUI, EnterAndClose, PozitivePercentButtonClick, NegativePercentButtonClick,
                          SetMarketPrice),
                         (),
                         (panel, iconImage, rarityTag, inputField, priceUpdatedText, avarageCostTextValue,
                          suggestedMarketPriceText, productNameText, productSeriesText, profitValueText))
};

/// Reads dollars as players type them and as the game writes them: "$7", "12.5", "12,50", "4,300" or "4,300.00". None
/// for anything else.
std::optional<float> ReadTypedPrice(std::string_view text);

/// The player's new price, to cents, with its sound. Everybody hears of it, and `mark` pops up for a moment.
void ChangePrice(core::ProductData& product, float price, engine::SceneObject& mark);

}  // namespace shopfloor
