#include "computer/programs/StoreManagerUI.h"

#include "computer/ComputerUI.h"
#include "core/record/PlayerDatabase.h"
#include "decor/sign/OfficeSignCustomizeController.h"
#include "engine/data/describe.h"
#include "engine/text/Format.h"
#include "shopfloor/registry/LinnetController.h"
#include "ui/MessageDisplayerUI.h"
#include "ui/TutorialGuide.h"

namespace computer {

using namespace engine;

REGISTER_COMPONENT(OfficeUpgradeContentItem)
REGISTER_COMPONENT(StoreManagerUI)

void OfficeUpgradeContentItem::UpdateUI(const business::Areas& area, int index) {
    const int number = index + 1;
    numberText->SetText(std::to_string(number));
    numberBg->SetColor(Theme::GetColor(index == 0 ? "leaf" : index == 1 ? "rose" : "ink"));
    numberBg->Need<Element>().SetWidth(number < 10 ? 35 : number < 100 ? 45 : 75);
    nameText->SetText({"{area} " + std::to_string(number), {{"area", Phrase::Entry("Computer/AREA")}}});
    areaSizeText->SetText(
        Phrase::Entry("Computer/areaSize", {{"x", std::to_string(area.xSize)}, {"z", std::to_string(area.zSize)}}));
    levelText->SetText(
        {"{level} " + std::to_string(area.unlockLevel), {{"level", Phrase::Entry("LinnetGeneralTable/Level")}}});
    priceText->SetText(FormatDollars(area.unlockPrice));

    const bool forSale = !IsUnlocked && PreviousUnlocked && LevelReady;
    levelInfo->SetActive(!LevelReady && !IsUnlocked);
    owned->SetActive(IsUnlocked);
    priceArea->SetActive(!IsUnlocked);
    payButton->SetInteractable(forSale);
    templateBG->SetPicture(IsUnlocked ? "prints:computer/area_open"
                           : forSale  ? "prints:computer/area_next"
                                      : "prints:computer/area_closed");
}

void StoreManagerUI::WhenCreated() {
    PanelSelection::WhenCreated();
    core::PlayerDatabase::OnLevelUp.AddWhileEnabled(this, &StoreManagerUI::ShowAreas);
    signButton->onClick.Add(this, &StoreManagerUI::ClickedTabelaButton);
}

/// The computer makes room for the view of the sign, and is back afterwards.
void StoreManagerUI::ClickedTabelaButton() {
    SceneObject& screen = GetComponentInParent<ComputerUI>()->Object();
    screen.SetActive(false);
    World::Get().FindFirst<decor::OfficeSignCustomizeUI>()->ActiveCustomize([&screen] { screen.SetActive(true); });
}

business::OfficeUpgrade& StoreManagerUI::Building() const { return *business::OfficeUpgrade::Instance(); }

const std::vector<business::Areas>& StoreManagerUI::Shown() const {
    return isWarehouseArea ? Building().warehouseAreas : Building().shopAreas;
}

void StoreManagerUI::SelectedButton(int index) {
    if (index < 0) return;
    isWarehouseArea = index == 1;
    for (const bool shown : {false, true}) content->Object().SetActive(shown);  // the cards come in anew
    ShowAreas();
}

void StoreManagerUI::ShowAreas() {
    const std::vector<business::Areas>& areas = Shown();
    while (templates.size() < areas.size()) {
        auto& card = Instantiate(*marketAreaContentItemPrefab, &*content).Need<OfficeUpgradeContentItem>();
        card.payButton->onClick.Add(this, [this, i = templates.size()] { BuyButtonClick(Shown()[i]); });
        templates.emplace_back(&card);
    }
    const int bought = isWarehouseArea ? Building().warehouseAreaLevel : Building().shopAreaLevel;
    const int level = core::PlayerDatabase::Instance()->level;
    for (int i = 0; i < static_cast<int>(templates.size()); ++i) {
        OfficeUpgradeContentItem& card = *templates[static_cast<std::size_t>(i)];
        card.Object().SetActive(i < static_cast<int>(areas.size()));
        if (!card.Object().IsActive()) continue;
        const business::Areas& area = areas[static_cast<std::size_t>(i)];
        card.IsUnlocked = i < bought;
        card.PreviousUnlocked = i <= bought;
        card.LevelReady = level >= area.unlockLevel;
        card.UpdateUI(area, i);
    }
}

void StoreManagerUI::BuyButtonClick(const business::Areas& area) {
    if (!core::PlayerDatabase::Instance()->TryBuy(Money(area.unlockPrice), true))
        return ui::MessageDisplayerUI::ShowNotEnoughMoney();
    if (isWarehouseArea) {
        Building().WarehouseAreaLevelUpgraded();
    } else {
        Building().ShopAreaLevelUpgraded();
        ui::TutorialGuide::QuestTriggerEvent.Raise(ui::PlayerTutorialActionType::FloorBought);
    }
    ShowAreas();
}

}  // namespace computer
