#pragma once

#include "business/OfficeUpgrade.h"
#include "engine/data/Template.h"
#include "engine/ui/ui.h"
#include "ui/PanelSelection.h"

namespace computer {

/// A part of the shop or the warehouse as a numbered card: bought, for sale, or still closed.
class OfficeUpgradeContentItem : public engine::Component {
public:
    engine::Ref<engine::Button> payButton;
    bool PreviousUnlocked = false;  // it is its turn, or past it
    bool IsUnlocked = false;
    bool LevelReady = false;  // the player's level is high enough

    void UpdateUI(const business::Areas& area, int index);

private:
    engine::Ref<engine::SceneObject> priceArea, levelInfo, owned;
    engine::Ref<engine::Label> numberText, nameText, areaSizeText, priceText, levelText;
    engine::Ref<engine::Surface> numberBg;
    engine::Ref<engine::UiImage> templateBG;

    BOOST_DESCRIBE_CLASS(OfficeUpgradeContentItem, (engine::Component), (payButton), (),
                         (priceArea, levelInfo, owned, numberText, nameText, areaSizeText, priceText, levelText,
                          numberBg, templateBG))
};

/// The program that sells more room, and leads to the shop's sign. Shop and warehouse share its cards.
class StoreManagerUI : public ui::PanelSelection {
protected:
    void WhenCreated() override;
    void SelectedButton(int index) override;

private:
    business::OfficeUpgrade& Building() const;
    const std::vector<business::Areas>& Shown() const;
    void ShowAreas();
    void BuyButtonClick(const business::Areas& area);
    void ClickedTabelaButton();

    bool isWarehouseArea = false;
    engine::Ref<engine::Template> marketAreaContentItemPrefab;
    engine::Ref<engine::Transform> content;
    engine::Ref<engine::Button> signButton;
    std::vector<engine::Ref<OfficeUpgradeContentItem>> templates;

    BOOST_DESCRIBE_CLASS(StoreManagerUI, (ui::PanelSelection), (), (),
                         (marketAreaContentItemPrefab, content, signButton))
};

}  // namespace computer
