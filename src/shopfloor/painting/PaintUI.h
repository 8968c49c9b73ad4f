#pragma once

#include "core/catalogue/PaintData.h"
#include "engine/data/Template.h"
#include "engine/ui/ui.h"
#include "ui/PanelUI.h"

namespace shopfloor {

/// A paint on its sample card.
class PaintUI_Template : public engine::Component {
public:
    engine::Ref<core::PaintScriptableObject> paint;
    engine::Ref<engine::Button> button, designPanelOpenButon;  // chooses it; mixes its colour
    engine::Ref<engine::UiImage> paintIconImage;
    engine::Ref<engine::Label> paintNameText, paintPriceText;
    engine::Ref<engine::SceneObject> clothingPassImage, chosen;

private:
    BOOST_DESCRIBE_CLASS(PaintUI_Template, (engine::Component), (), (),
                         (button, designPanelOpenButon, paintIconImage, paintNameText, paintPriceText,
                          clothingPassImage, chosen))
};

/// Shows one of the two paints that are on the roller.
class ChosenPaintUI : public engine::Component {
public:
    core::PaintAreaType paintAreaType = core::PaintAreaType::Wall;
    void Show(const core::PaintScriptableObject* paint);  // null: none yet

private:
    engine::Ref<engine::UiImage> icon;
    engine::Ref<engine::Label> nameText, priceText;  // may be missing

    BOOST_DESCRIBE_CLASS(ChosenPaintUI, (engine::Component), (paintAreaType), (), (icon, nameText, priceText))
};

/// Mixes the colour of a paint, over the paint shop.
class SpecialPaintUI_Controller : public engine::Component {
public:
    engine::Event<core::PaintScriptableObject*> onMixed;

    void OpenUI(core::PaintScriptableObject& paint);
    void CloseUI();
    bool IsOpen() const;

protected:
    void WhenCreated() override;

private:
    void ApproveButtonClicked();

    engine::Ref<core::PaintScriptableObject> paint;
    engine::Ref<engine::ColorPicker> colorPicker;
    engine::Ref<engine::UiImage> colorPreviewImage;
    engine::Ref<engine::Button> approveButton, closeButton;
    engine::Ref<engine::Transform> approvedText;

    BOOST_DESCRIBE_CLASS(SpecialPaintUI_Controller, (engine::Component), (), (),
                         (colorPicker, colorPreviewImage, approveButton, closeButton, approvedText))
};

/// The paint shop: which wall paint and which floor paint are on the roller. Choosing is free, each wall costs.
class PaintUI : public engine::Component {
public:
    static inline engine::Event<> OpenPaintStoreEvent;
    static inline engine::Event<core::PaintScriptableObject*, core::PaintScriptableObject*> OnClosePaintStore;

    void OpenUI();
    void CloseUI();  // the mixer first, if that is open

protected:
    void WhenCreated() override;

private:
    void ListPaints(core::PaintAreaType type);
    void AddCard(core::PaintScriptableObject& paint, bool isMixable);
    void Choose(core::PaintScriptableObject* paint);
    void ShowChoice();

    engine::Ref<core::PaintScriptableObject> SelectedWallPaintData, SelectedGroundPaintData;
    std::vector<engine::Ref<PaintUI_Template>> templates;
    std::size_t cardCount = 0;  // that are in use

    engine::Ref<ui::PanelUI> paintStore;
    engine::Ref<engine::ToggleGroup> tabs;
    engine::Ref<engine::Transform> content;
    engine::Ref<engine::Template> templatePrefab;
    engine::Ref<engine::Button> exitButton;
    engine::Ref<engine::UiImage> room;  // a corner of one in the two paints
    engine::Ref<SpecialPaintUI_Controller> specialPaintUI_Controller;
    std::vector<engine::Ref<ChosenPaintUI>> chosenPaints;
    engine::Ref<engine::Group> selectedDesignsUI;  // what is on the roller, while somebody carries it

    BOOST_DESCRIBE_CLASS(PaintUI, (engine::Component), (OpenUI, CloseUI), (),
                         (paintStore, tabs, content, templatePrefab, exitButton, room, specialPaintUI_Controller,
                          chosenPaints, selectedDesignsUI))
};

}  // namespace shopfloor
