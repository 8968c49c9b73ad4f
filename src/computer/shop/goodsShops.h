#pragma once

#include "computer/shop/GoodsCard.h"
#include "computer/shop/ItemShopCartUI.h"

namespace computer {

/// A page of the shop program that lists things one by one.
class GoodsShop : public ui::Panel {
public:
    void OpenUI() override;
    void CloseUI() override { Object().SetActive(false); }

protected:
    void WhenCreated() override;
    /// Gives each thing a card, once.
    virtual void CreateContentItems() = 0;
    virtual void ListShopItems() = 0;
    GoodsCard& NewCard();
    /// Shows from which level on it is sold. The first one that is at most two levels away can be opened by a video.
    void ShowLocked(GoodsCard& card, int level, bool& offered) const;
    void OpenByVideo(int specialId, const char* event);

    engine::Ref<ItemShopCartUI> itemShopCartUi;
    std::vector<engine::Ref<GoodsCard>> templates;

private:
    engine::Ref<engine::Template> templatePrefab;
    engine::Ref<engine::Transform> content;

    BOOST_DESCRIBE_CLASS(GoodsShop, (ui::Panel), (), (), (templatePrefab, content))
};

/// Products of some types, by the level that they need.
class ProductsShopFurnitureBased : public GoodsShop {
private:
    void CreateContentItems() override;
    void ListShopItems() override;

    std::vector<core::ProductType> listProductsTypesList;
    std::vector<core::ProductData*> items;  // one for each card

    BOOST_DESCRIBE_CLASS(ProductsShopFurnitureBased, (GoodsShop), (), (), (listProductsTypesList))
};

class FurnituresShopUI : public GoodsShop {
private:
    void CreateContentItems() override;
    void ListShopItems() override;

    bool isDiscordSpecialMarket = false;  // sells what is kept for the special market, and nothing else
    std::vector<core::FurnitureData*> items;

    BOOST_DESCRIBE_CLASS(FurnituresShopUI, (GoodsShop), (), (), (isDiscordSpecialMarket))
};

}  // namespace computer
