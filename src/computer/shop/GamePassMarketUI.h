#pragma once

#include "computer/shop/goodsShops.h"
#include "player/Interactable.h"
#include "services/pass/passRewards.h"

namespace ui {
class PanelUI;
}

namespace computer {

/// The season's seller at the kiosk.
class ClothingPassSeller : public player::Interactable {
public:
    static inline engine::Event<> OpenClothingpassShopUiEvent, CloseClothingpassShopUiEvent;

    void OnInteract(player::ICharacter& character) override;

private:
    BOOST_DESCRIBE_CLASS(ClothingPassSeller, (player::Interactable), (), (), ())
};

/// Products that only the season's seller has.
class GamePassProductsShopUI : public GoodsShop {
private:
    void CreateContentItems() override;
    void ListShopItems() override {}

    BOOST_DESCRIBE_CLASS(GamePassProductsShopUI, (GoodsShop), (), (), ())
};

/// Furniture that only the season's seller has, other pieces every week.
class GamePassFurnitureShopUI : public GoodsShop {
public:
    void PassMarketNewItemsTimerOnEnd();  // the next week's pieces

private:
    void CreateContentItems() override;
    void ListShopItems() override {}

    BOOST_DESCRIBE_CLASS(GamePassFurnitureShopUI, (GoodsShop), (), (), ())
};

/// Furniture that no money buys. It stands on its own cart, which takes gems.
class GemFurnitureShopUI : public GoodsShop {
private:
    void CreateContentItems() override;
    void ListShopItems() override {}

    std::vector<engine::Ref<core::FurnitureScriptableObject>> furniture;

    BOOST_DESCRIBE_CLASS(GemFurnitureShopUI, (GoodsShop), (), (), (furniture))
};

/// A reward of an earlier season, for sale.
class PassedSeasonsRewardTemplate : public engine::Component {
public:
    engine::Ref<engine::Button> button;

    void Show(const services::ClothingPassSpecialReward& reward);
    void ShowOwned(bool owned);
    void ShowChosen(bool on) { chosen->SetActive(on); }

private:
    engine::Ref<engine::UiImage> rewardIcon;
    engine::Ref<engine::Label> priceText, rewardInfoNameText;
    engine::Ref<engine::SceneObject> tickGameobject, chosen;

    BOOST_DESCRIBE_CLASS(PassedSeasonsRewardTemplate, (engine::Component), (button), (),
                         (rewardIcon, priceText, rewardInfoNameText, tickGameobject, chosen))
};

class PassedSeasonsRewardsShopUI : public ui::Panel {
public:
    void OpenUI() override;
    void CloseUI() override;

private:
    void Selected(int index);  // -1: none
    void SelectedItemAddCart();
    services::ClothingPassSpecialReward& Reward(int index) const;

    engine::Ref<services::PassedRewardsScriptableObject> passedRewardsScriptableObject;
    engine::Ref<engine::Button> addToCartButton;
    engine::Ref<engine::Transform> content;
    engine::Ref<engine::Template> templatePrefab;
    std::vector<engine::Ref<PassedSeasonsRewardTemplate>> templates;
    int selected = -1;

    BOOST_DESCRIBE_CLASS(PassedSeasonsRewardsShopUI, (ui::Panel), (), (),
                         (passedRewardsScriptableObject, addToCartButton, content, templatePrefab))
};

/// What the season's seller has: goods that come by truck, and at once what earlier seasons gave.
class GamePassMarketUI : public engine::Component {
public:
    void OpenUI();
    void CloseUI();

protected:
    void WhenCreated() override;

private:
    void ShowTab(int index);  // -1: none
    void OnNextDayStarted();

    static constexpr int MarketResetDay = 7;  // between two stocks

    engine::Ref<ui::PanelUI> parent;
    engine::Ref<engine::Label> nextItemsTimerText;
    engine::Ref<engine::ToggleGroup> tabs;
    std::vector<engine::Ref<ui::Panel>> panels;  // products, furniture, earlier seasons, for gems
    engine::Ref<GamePassFurnitureShopUI> gamePassFurnitureShopUI;
    engine::Ref<ItemShopCartUI> itemShopCartUi;
    engine::Ref<engine::Button> closeButton;
    engine::Ref<engine::SceneObject> cartButton;
    bool cartIsAway = false;

    BOOST_DESCRIBE_CLASS(GamePassMarketUI, (engine::Component), (OpenUI, CloseUI), (),
                         (parent, nextItemsTimerText, tabs, panels, gamePassFurnitureShopUI, itemShopCartUi,
                          closeButton, cartButton))
};

}  // namespace computer
