#pragma once

#include "computer/shop/GoodsCard.h"
#include "computer/shop/ItemShopCartUI.h"
#include "core/catalogue/BrandsData.h"
#include "engine/ui/Surface.h"

namespace computer {

/// A brand with all that it makes, each product as a pack and as a large pack.
class BrandsShopContentTemplate : public engine::Component {
public:
    engine::Ref<engine::UiImage> brandIcon;
    engine::Ref<engine::Label> nameText, priceText, levelText;
    engine::Ref<engine::Button> lockedButton;                // buys the brand
    engine::Ref<engine::SceneObject> offer, unlockedParent;  // with that button; the cover over what can't be ordered
    engine::Ref<engine::Surface> brandBg;
    engine::Ref<engine::Transform> productsParent;
    engine::Ref<engine::Template> productsShopContentTemplate;

    std::vector<engine::Ref<GoodsCard>> products;  // pack, large pack, pack, large pack
    core::BrandsData* Brand = nullptr;

private:
    BOOST_DESCRIBE_CLASS(BrandsShopContentTemplate, (engine::Component),
                         (brandIcon, nameText, priceText, levelText, lockedButton, offer, unlockedParent, brandBg,
                          productsParent, productsShopContentTemplate),
                         (), ())
};

/// The brands of a catalogue: makers of cars, or of skill cards. The player buys the right to order from one after the
/// other, and its packs come with the player's level.
class BrandsShopUI : public ui::Panel {
public:
    void OpenUI() override;
    void CloseUI() override { Object().SetActive(false); }

protected:
    void WhenCreated() override;

private:
    void CreateContentItems();
    void ListBrands();
    void UpdateTemplateUI(std::size_t index);
    void PurchaseBrandButtonClick(std::size_t index);

    engine::Ref<engine::Transform> content;
    engine::Ref<engine::Template> prefab;
    engine::Ref<core::BaseBrandsScriptableObjects> brandsSO;
    engine::Ref<ItemShopCartUI> itemShopCartUi;
    std::vector<std::string> brandColors;  // grounds, one brand after the other
    bool showsCents = false;
    std::vector<engine::Ref<BrandsShopContentTemplate>> templates;

    BOOST_DESCRIBE_CLASS(BrandsShopUI, (ui::Panel), (), (), (content, prefab, brandsSO, brandColors, showsCents))
};

}  // namespace computer
