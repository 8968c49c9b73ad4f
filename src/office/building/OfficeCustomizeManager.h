#pragma once

#include "engine/data/Template.h"
#include "engine/ui/ui.h"
#include "office/building/OfficeController.h"
#include "ui/PanelUI.h"

#include <optional>

namespace office {

/// A design on its card.
class OfficeSignModelContentTemplate : public engine::Component {
public:
    void Setup(const OfficeDesignItem& design);
    void Selected() { Mark(true); }
    void UnSelect() { Mark(false); }

    engine::Ref<engine::Button> button;

private:
    void Mark(bool chosen);

    engine::Ref<engine::UiImage> image;
    engine::Ref<engine::SceneObject> outline;

    BOOST_DESCRIBE_CLASS(OfficeSignModelContentTemplate, (engine::Component), (button), (), (image, outline))
};

/// The designs of one part of the office, as cards, and the button that buys the one that is looked at. What the player
/// has already is worn at once.
class OfficeSignModelUI : public engine::Component {
public:
    void Open(OfficeDesignPart part);
    void Select(int index);

protected:
    void WhenCreated() override;

private:
    engine::Money Price() const;  // of the one that is looked at
    void BuyButtonClicked();
    void UpdateBuyButtonStatus();

    OfficeDesignPart part = OfficeDesignPart::SignModel;
    int chosen = 0;
    std::vector<engine::Ref<OfficeSignModelContentTemplate>> templates;

    engine::Ref<OfficeController> officeController;
    engine::Ref<engine::Transform> content;
    engine::Ref<engine::Template> templatePrefab;
    engine::Ref<engine::SceneObject> payRow;
    engine::Ref<engine::Button> buyButton;
    engine::Ref<engine::Label> buyButtonPriceText;

    BOOST_DESCRIBE_CLASS(OfficeSignModelUI, (engine::Component), (), (),
                         (officeController, content, templatePrefab, payRow, buyButton, buyButtonPriceText))
};

/// One side of the office on the design screen: its parts, each with a view of it.
class OfficeDesignTab : public engine::Component {
public:
    void OpenUI();
    void CloseUI() { Object().SetActive(false); }

protected:
    void WhenCreated() override;
    virtual void OpenPart(int index);

    struct Part {
        std::optional<OfficeDesignPart> designs;  // none: it isn't chosen from cards
        engine::Ref<engine::SceneObject> view;    // with a VirtualCamera, switched off
        BOOST_DESCRIBE_CLASS(Part, (), (designs, view), (), ())
    };
    std::vector<Part> parts;
    engine::Ref<engine::ToggleGroup> tapButtons;  // one for each part
    engine::Ref<OfficeSignModelUI> signModelUI;

    BOOST_DESCRIBE_CLASS(OfficeDesignTab, (engine::Component), (), (parts, tapButtons, signModelUI), ())
};

class OfficeInsideDesign : public OfficeDesignTab {
    BOOST_DESCRIBE_CLASS(OfficeInsideDesign, (OfficeDesignTab), (), (), ())
};

/// Here the words of the sign are written, too. The sign over the door follows each change.
class OfficeOutsideDesign : public OfficeDesignTab {
protected:
    void WhenCreated() override;
    void OpenPart(int index) override;

private:
    template <class T>
    void Preview(T OfficeController::Words::*value, engine::Event<T>& update, T now);
    void ClickedTableBuyButton();

    OfficeController::Words edited;

    engine::Ref<OfficeController> officeController;
    engine::Ref<engine::SceneObject> tableUiParent;
    engine::Ref<engine::TextField> inputField;
    engine::Ref<engine::Transform> colors;  // its buttons are named after their lacquers
    engine::Ref<engine::Slider> textSpaceSlider, textSizeSlider;
    engine::Ref<engine::Button> tableBuyButton;
    engine::Ref<engine::Label> tablePriceText;

    BOOST_DESCRIBE_CLASS(OfficeOutsideDesign, (OfficeDesignTab), (), (),
                         (officeController, tableUiParent, inputField, colors, textSpaceSlider, textSizeSlider,
                          tableBuyButton, tablePriceText))
};

/// The screen on which the player designs the old office. What isn't paid when it closes is as it was.
class OfficeCustomizeManager : public engine::Component {
public:
    void OpenUI();
    void CloseUI();
    /// Looks at what is being designed.
    void LookFrom(engine::SceneObject* view);

protected:
    void WhenCreated() override;

private:
    void OpenTab(int index);
    void PlaceViews();

    bool isMirrored = false;
    engine::Ref<engine::Transform> views;  // those of all parts are below it
    engine::Ref<OfficeController> officeController;
    engine::Ref<ui::PanelUI> customizeCanvas;
    engine::Ref<engine::ToggleGroup> places;
    engine::Ref<engine::Button> closeButton;
    engine::Ref<OfficeInsideDesign> officeInsideDesign;
    engine::Ref<OfficeOutsideDesign> officeOutsiceDesign;

    BOOST_DESCRIBE_CLASS(OfficeCustomizeManager, (engine::Component), (OpenUI, CloseUI), (),
                         (views, officeController, customizeCanvas, places, closeButton, officeInsideDesign,
                          officeOutsiceDesign))
};

}  // namespace office
