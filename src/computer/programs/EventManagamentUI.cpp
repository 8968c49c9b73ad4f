#include "computer/programs/EventManagamentUI.h"

#include "business/ShopUtility.h"
#include "computer/ComputerUI.h"
#include "core/input/OpenScreens.h"
#include "engine/data/describe.h"
#include "engine/text/Format.h"

namespace computer {

using namespace engine;

REGISTER_COMPONENT(SetFormatUI)
REGISTER_COMPONENT(EventManagamentUI)

namespace {
/// `entry`: "/hr" or "/day".
Phrase Per(const std::string& entry, float dollars) {
    return {FormatMoney(dollars) + "{per}", {{"per", Phrase::Entry("General3/" + entry)}}};
}
}  // namespace

// Choosing a format

void SetFormatUI::WhenCreated() {
    leftButton->onClick.Add(this, [this] { Leaf(-1); });
    rightButton->onClick.Add(this, [this] { Leaf(1); });
    approveButton->onClick.Add(this, &SetFormatUI::SelectFormat);
    cancelButton->onClick.Add(this, &SetFormatUI::CloseUI);
}

void SetFormatUI::OpenUI() {
    const race::RaceEventsManager& manager = *race::RaceEventsManager::Instance();
    currentFormatIndex = static_cast<int>(&manager.SelectedFormatData() - manager.formatDataList.data());
    Object().SetActive(true);
    core::OpenScreens::Open(this, {.back = [this] { CloseUI(); }});
    UpdateFormatUI();
}

void SetFormatUI::CloseUI() {
    Object().SetActive(false);
    core::OpenScreens::Close(this);
}

const race::EventFormatData& SetFormatUI::Shown() const {
    return race::RaceEventsManager::Instance()->formatDataList.at(std::size_t(currentFormatIndex));
}

void SetFormatUI::Leaf(int step) {
    currentFormatIndex += step;
    UpdateFormatUI();
}

void SetFormatUI::UpdateFormatUI() {
    const race::EventFormatData& format = Shown();
    formatName->SetText(format.Name());
    pozitiveEffectText->SetText(format.GetPozitiveInfoText());
    negativeEffectText->SetText(format.GetNegaiveInfoText());
    costText->SetText(Per("/day", format.cost));
    marketFeeText->SetText(Per("/hr", format.avaragePlayPrice));
    const bool unlocked = format.IsUnlocked();
    lockedTransform->SetActive(!unlocked);
    remainingText->SetText(std::to_string(race::EventFormatData::CurrentUnlockCount()) + "/" +
                           std::to_string(format.requiredUnlockCount));
    approveButton->SetInteractable(unlocked);
    leftButton->SetInteractable(currentFormatIndex > 0);
    rightButton->SetInteractable(currentFormatIndex + 1 <
                                 static_cast<int>(race::RaceEventsManager::Instance()->formatDataList.size()));
}

void SetFormatUI::SelectFormat() {
    race::RaceEventsManager::Instance()->SelectNewFormat(Shown());
    CloseUI();
    GetComponentInParent<EventManagamentUI>(true)->UpdateUI();
}

// The program

void EventManagamentUI::WhenCreated() {
    chooseFormat->onClick.Add(this, [this] { setFormatUI->OpenUI(); });
    confirmEvent->onClick.Add(this, [this] { GetComponentInParent<computer::ComputerUI>(true)->OpenMainScreen(); });
    resetEvent->onClick.Add(this, [this] {
        race::RaceEventsManager& manager = *race::RaceEventsManager::Instance();
        manager.SelectNewFormat(manager.formatDataList.at(0));
        UpdateUI();
    });
}

void EventManagamentUI::OpenUI() {
    ui::ComputerWindowTab::OpenUI();
    UpdateUI();
}

void EventManagamentUI::CloseUI() {
    setFormatUI->CloseUI();
    ui::ComputerWindowTab::CloseUI();
}

void EventManagamentUI::UpdateUI() {
    const race::RaceEventsManager& manager = *race::RaceEventsManager::Instance();
    const race::EventFormatData& format = manager.SelectedFormatData();
    dayText->SetText(business::ShopUtility::GetDaysName());
    shopNameText->SetText(business::ShopUtility::GetTabelaName());
    formatNameValueText->SetText(format.Name());
    feeValueText->SetText(Per("/hr", manager.playPrice_PlayerEntered));
    pozitiveEffectText->SetText(format.GetPozitiveInfoText());
    negativeEffectText->SetText(format.GetNegaiveInfoText());
    costText->SetText(Phrase::Entry("Computer/formatCost", {{"cost", Per("/day", format.cost)}}));
}

}  // namespace computer
