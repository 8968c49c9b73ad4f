#pragma once

#include "core/catalogue/FurnitureData.h"
#include "core/catalogue/ProductData.h"
#include "engine/data/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/UiImage.h"
#include "ui/Panel.h"

namespace computer {

/// One kind of thing in the cart: packs of a product, or furniture.
struct CartItem {
    core::ProductData* productData = nullptr;
    core::FurnitureData* furnitureData = nullptr;
    bool isBigBox = false;
    int count = 1;

    bool IsSame(const CartItem& other) const;
    float GetItemUnitPrice() const;  // dollars, or gems where the cart takes those
    float GetItemTotalPrice() const { return GetItemUnitPrice() * static_cast<float>(count); }
};

class ItemShopCartUI;

/// A line of the cart.
class ItemShopCartContentItem : public engine::Component {
public:
    engine::Ref<engine::UiImage> icon;
    engine::Ref<engine::Label> productNameText, unitPriceText, unitCountText, totalPriceText;
    engine::Ref<engine::Button> addUnitButton, removeUnitButton, removeFromCartButton;

    void UpdateValues(const CartItem& item, const ItemShopCartUI& cart);

private:
    BOOST_DESCRIBE_CLASS(ItemShopCartContentItem, (engine::Component),
                         (icon, productNameText, unitPriceText, unitCountText, totalPriceText, addUnitButton,
                          removeUnitButton, removeFromCartButton),
                         (), ())
};

/// The cart that all shops of a screen share. What is paid comes by truck.
class ItemShopCartUI : public ui::Panel {
public:
    static constexpr int MAXIMUM_ORDER_QUANTITY = 50;
    static constexpr float CARGO_FEE = 2;  // dollars for each unit

    void AddCart(core::ProductData& product, bool isBigStorageBox) { Add({&product, nullptr, isBigStorageBox}); }
    void AddCart(core::FurnitureData& furniture) { Add({nullptr, &furniture}); }

    float GetSubTotalPrice() const;
    float GetCargoPrice() const;  // gems pay for the way, too
    std::string PriceText(float price) const;
    int GetTotalItemCountInCart() const;
    /// Whether the player has the money, or that `part` of it.
    bool CanPay(float part = 1) const;

    void OpenUI() override;
    void CloseUI() override;
    void BuyButtonClicked();
    void BuyButtonClicked_Ads();

protected:
    void WhenCreated() override;

private:
    void Add(CartItem item);
    void Change(const ItemShopCartContentItem& row, int by);  // by so many units; a line without any goes
    bool CartIsMax() const;
    bool CanBuy() const;
    void TellThatMoneyIsShort() const;
    void BuyOperation(float discount);
    void Refresh();

    std::vector<CartItem> cartItems;  // in the order in which they came
    // Each line has a row of its own until it goes: a second quick click there isn't meant for the next one.
    std::vector<engine::Ref<ItemShopCartContentItem>> templates;
    bool ferrowMoney = false;  // charges gems
    engine::Ref<engine::Template> contenItemPrefab;
    engine::Ref<engine::Transform> content;
    engine::Ref<engine::SceneObject> parent, nothing;
    engine::Ref<engine::Label> totalPriceValueText, subtotalPriceValueText, totalCargoPriceText, unitsText;
    engine::Ref<engine::Button> buyButton, buyAdsButton, closeButton, cartButton;
    engine::Ref<engine::SceneObject> cartButtonUnits;  // on the button that opens it
    engine::Ref<engine::ToggleGroup> destination;      // shop, warehouse

    BOOST_DESCRIBE_CLASS(ItemShopCartUI, (ui::Panel), (), (),
                         (ferrowMoney, contenItemPrefab, content, parent, nothing, totalPriceValueText,
                          subtotalPriceValueText, totalCargoPriceText, unitsText, buyButton, buyAdsButton, closeButton,
                          cartButton, cartButtonUnits, destination))
};

}  // namespace computer
