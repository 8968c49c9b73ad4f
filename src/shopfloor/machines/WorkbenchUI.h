#pragma once

#include "core/catalogue/productEnums.h"
#include "engine/data/Template.h"
#include "engine/ui/ui.h"
#include "ui/PanelUI.h"

namespace shopfloor {

/// Something that turns spare cards into something else. It opens the screen below and hears from it.
class ICardMachine {
public:
    virtual ~ICardMachine() = default;
    /// The player has chosen: so many, of cars of which `keep` stay.
    virtual void PackButtonClick(core::RarityValue rarity, int packCount, int keep) = 0;
    virtual void Exit() = 0;
};

/// One rarity in the list, with the number of spare cards.
class RarityTemplate : public engine::Component {
public:
    core::RarityValue RarityValue = core::RarityValue::COMMON;
    engine::Ref<engine::Button> button;

    void UpdateTemplate(int spareCards, bool isSelected);

private:
    engine::Ref<engine::RarityTag> buttonText;
    engine::Ref<engine::Label> countText;
    engine::Ref<engine::SceneObject> selected;

    BOOST_DESCRIBE_CLASS(RarityTemplate, (engine::Component), (button), (), (buttonText, countText, selected))
};

/// Asks how rare the cards are that go into a machine, how many of each car stay, and how many things come of it.
class WorkbenchUI : public engine::Component {
public:
    /// What a machine makes.
    struct Offer {
        int cardsEach;             // that one of them takes
        int most;                  // at once
        std::string words;         // its texts in the table Machines begin with this
        std::string picture = "";  // of what comes of it; none: a ribbon box
    };
    static constexpr int leastCards = 10;  // with fewer spare ones there is nothing to do

    int MinSelectableValue = 0;  // how many of each car stay

    void OpenUI(ICardMachine& machine, const Offer& offered);
    void CloseUI();
    void PackButtonClick();
    void ExitButtonClicked();
    void MinSelectableValueOnChanged(float value);

protected:
    void WhenCreated() override;

private:
    void CreateTemplates();
    void SelectRarityButton(core::RarityValue rarity);
    void UpdateUI();
    void SelectPackCountSlider();
    void SetCurrentCountText();

    ICardMachine* machine = nullptr;  // it closes the screen before it goes
    Offer offer{};
    core::RarityValue rarityValue = core::RarityValue::COMMON;
    std::vector<engine::Ref<RarityTemplate>> rarityTemplates;

    engine::Ref<ui::PanelUI> panel;
    engine::Ref<engine::Template> rarityTemplatePrefab;
    engine::Ref<engine::Transform> rarityTemplateContent;
    engine::Ref<engine::Slider> minSelectableValueSlider, packCountSlider;
    engine::Ref<engine::Label> titleText, minSelectableValueText, packNameText, currentCountText, minCountText,
        maxCountText, ruleText;
    engine::Ref<engine::UiImage> carsPicture, boxPicture;
    engine::Ref<engine::Button> buttonAction;

    BOOST_DESCRIBE_CLASS(WorkbenchUI, (engine::Component),
                         (PackButtonClick, ExitButtonClicked, MinSelectableValueOnChanged), (),
                         (panel, rarityTemplatePrefab, rarityTemplateContent, minSelectableValueSlider, packCountSlider,
                          titleText, minSelectableValueText, packNameText, currentCountText, minCountText, maxCountText,
                          carsPicture, boxPicture, buttonAction, ruleText))
};

}  // namespace shopfloor
