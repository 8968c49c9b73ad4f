#pragma once

#include "core/catalogue/BasePaintSlotScriptableObject.h"
#include "core/catalogue/ProductData.h"
#include "engine/data/Template.h"
#include "engine/ui/ui.h"
#include "ui/ComputerWindowTab.h"

namespace computer {

class ComputerUI;
class ItemShopCartUI;

/// One design: whose car it is, what a pack of it costs and what is left of it; or what it takes to open it.
class ProductDesignSlotTemplate : public engine::Component {
public:
    engine::Ref<engine::Button> button;
    engine::Ref<core::PaintSlotScriptableObject> slot;

    void UpdateUI(bool isChosen);
    core::ProductData& Product() const;
    bool IsUnlocked() const;

private:
    engine::Ref<engine::Label> specialDesignHeaderName, dressGenderAndTypeText, productBuyPriceText, packText,
        unlockPriceText, levelText, storeStockTextValue, storageStockTextValue;
    engine::Ref<engine::UiImage> dressIcon, brandIcon;
    engine::Ref<engine::SceneObject> chosen, levelInfo, lockedParent, unlockedParent;

    BOOST_DESCRIBE_CLASS(ProductDesignSlotTemplate, (engine::Component), (button), (),
                         (specialDesignHeaderName, dressGenderAndTypeText, productBuyPriceText, packText,
                          unlockPriceText, levelText, storeStockTextValue, storageStockTextValue, dressIcon, brandIcon,
                          chosen, levelInfo, lockedParent, unlockedParent))
};

/// The program for designs of one's own: the player opens a car, paints it and its card, and orders packs of it.
class ProductDesignUI : public ui::ComputerWindowTab {
public:
    void OpenUI() override;

    // Its buttons, for the chosen design.
    void UnlockButtonClick();
    void CustomizeButtonClick() { LeaveForPainting(false); }
    void CustomizeCardButtonClick() { LeaveForPainting(true); }
    void SelectedItemAddToCart();
    void OpenCart();

protected:
    void WhenCreated() override;

private:
    void CreateSlots();
    void UpdateUI();
    void Selected(ProductDesignSlotTemplate& design);
    void LeaveForPainting(bool itsCard);
    void ComeFromPaintScene();

    engine::Ref<core::BasePaintSlotScriptableObject> slots;
    engine::Ref<engine::Template> slotTemplatePrefab;
    engine::Ref<engine::Transform> content;
    engine::Ref<engine::Button> unlockButton, customizeButton, customizeCardButton, addToCartButton, cartButton;
    std::vector<engine::Ref<ProductDesignSlotTemplate>> templates;
    engine::Ref<ProductDesignSlotTemplate> lastSelectedContenItem;
    engine::Ref<ComputerUI> computerUI;
    engine::Ref<ItemShopCartUI> itemShopCartUi;

    BOOST_DESCRIBE_CLASS(ProductDesignUI, (ui::ComputerWindowTab),
                         (UnlockButtonClick, CustomizeButtonClick, CustomizeCardButtonClick, SelectedItemAddToCart,
                          OpenCart),
                         (),
                         (slots, slotTemplatePrefab, content, unlockButton, customizeButton, customizeCardButton,
                          addToCartButton, cartButton))
};

}  // namespace computer
