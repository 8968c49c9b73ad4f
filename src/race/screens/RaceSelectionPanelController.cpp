#include "race/screens/RaceSelectionPanelController.h"

#include "collection/CarLook.h"
#include "collection/PlayerCollectionsManager.h"
#include "collection/lists/CollectionTemplateUI.h"
#include "core/catalogue/CarDataSO.h"
#include "core/input/OpenScreens.h"
#include "engine/data/describe.h"
#include "engine/graphics/Image.h"
#include "race/RaceManager.h"
#include "race/screens/CarSelectionPanel.h"
#include "race/screens/SkillSelectionPanel.h"
#include "race/table/RaceCameraController.h"
#include "race/table/RaceController.h"
#include "race/table/RaceTableInteract.h"
#include "race/table/SkillUIController.h"
#include "shopfloor/areas/ToyCarsCardProduct.h"
#include "shopfloor/registry/LinnetController.h"
#include "ui/MessageDisplayerUI.h"
#include "world/day/WorldManager.h"
#include "world/people/Person.h"

#include <array>

namespace race {

using namespace engine;

REGISTER_COMPONENT(RaceSelectionPanelController)

namespace {

RaceController& Race() { return *RaceManager::Instance()->raceController; }
RaceTableController& Table() { return *Race().raceTableController; }

}  // namespace

void RaceSelectionPanelController::OpenWaitingPlayerScreen() {
    const bool isOpen = shopfloor::LinnetController::Instance()->marketOpenStatus == shopfloor::MarketOpenStatus::Open;
    waitingText->SetEntry(isOpen && !world::WorldManager::IsDayOver() ? "RaceTable/waiting" : "RaceTable/closed");
    waitingPlayerScreen->Open();
}
void RaceSelectionPanelController::CloseWaitingPlayerScreen() { waitingPlayerScreen->Close(); }

void RaceSelectionPanelController::OpenOppenentCarInfoUI() {
    CloseSelection();
    CloseWaitingPlayerScreen();
    oppenentCar->Setup(*Race().OpponentProductCarSO, true);
    const SceneObject& rival = *Table().GamersHolder.gamers.back().gamerGameobject;
    if (const auto* person = rival.GetComponentInChildren<world::Person>(true))
        oppenentPortrait->SetPicture(person->Portrait());
    constexpr int few = 10;
    const int cards = collection::PlayerCollectionsManager::Instance()->GetSkillCardCount();
    skillCardsHint->SetText(Phrase::Entry("RaceTable/cardsDecide", {{"count", std::to_string(cards)}}));
    skillCardsHint->Object().Parent()->SetActive(cards < few);
    oppenentCarInfoUI->Open();
}

void RaceSelectionPanelController::CloseOppenentCarInfoUI() { oppenentCarInfoUI->Close(); }

void RaceSelectionPanelController::CloseSelection() {
    carSelectionPanel->CloseUI();
    skillSelectionPanel->CloseUI();
    if (shownPodiums) Destroy(shownPodiums);
    shownPodiums = nullptr;
    core::OpenScreens::Close(this);
}

void RaceSelectionPanelController::AcceptRace() {
    Race().RacePrepared = true;
    CloseOppenentCarInfoUI();
    Table().SetRivalsCardSeen(false);
    ShowPodiums();
    OpenCarSelectionPanel();
}

void RaceSelectionPanelController::BackToOpponent() {
    Table().SetRivalsCardSeen(true);
    OpenOppenentCarInfoUI();
    Table().raceTableInteract->SetCanExit(true);
}

void RaceSelectionPanelController::OpenCarSelectionPanel() {
    Table().raceTableInteract->SetCanExit(false);
    skillSelectionPanel->CloseUI();
    carSelectionPanel->OpenUI();
    core::OpenScreens::Open(this, {.back = [this] { BackToOpponent(); }});
}

void RaceSelectionPanelController::PickCar(core::CarDataSO* car) {
    playerCarDataSO = car;
    if (shownPodiums) shownPodiums->GetComponentInChildren<CarPodium>(true)->Show(car);
}

void RaceSelectionPanelController::OpenSkillSelectionPanel() {
    if (!playerCarDataSO)
        return ui::MessageDisplayerUI::ShowMessage_Left(Texts::Get("General6/You must select a car to continue!"));
    skillSlotManager->SetSlot(playerCarDataSO->skillCapacity);
    carSelectionPanel->CloseUI();
    skillSelectionPanel->OpenUI();
    core::OpenScreens::Open(this, {.back = [this] { OpenCarSelectionPanel(); }});
    StartRoutine(DrawRacers());
}

/// For the panel of the race: both at its start would take longer than a frame should.
Routine RaceSelectionPanelController::DrawRacers() {
    const std::array cars{playerCarDataSO->specialId, Race().OpponentProductCarSO->productData.carDataSO->specialId};
    for (const int car : cars) {
        co_await NextFrame();
        Image::Get(collection::CarLook::FromTheSide(car));
    }
}

void RaceSelectionPanelController::RaceReady() {
    RaceManager::Instance()->PlayerRaceInitAction.Raise();
    CloseSelection();
    const auto& gamers = Table().GamersHolder.gamers;
    Race().CreateCar(*playerCarDataSO, gamers.at(0));
    Race().CreateCar(*Race().OpponentProductCarSO->productData.carDataSO, gamers.at(1));
    Race().StartCountdown();
}

void RaceSelectionPanelController::ExitRaceButtonClicked() {
    if (RaceTableInteract::PlayerRaceTableInteract) RaceTableInteract::PlayerRaceTableInteract->Close();
}

void RaceSelectionPanelController::ShowPodiums() {
    const Transform& eye = *Race().raceCameraController->playerCamRace;
    shownPodiums = &Instantiate(*podiums, eye.Position(), FromEuler({0, eye.EulerAngles().y, 0}));
    const auto both = shownPodiums->GetComponentsInChildren<CarPodium>(true);
    both.at(0)->Show(nullptr);
    both.at(1)->Show(Race().OpponentProductCarSO->productData.carDataSO);
}

}  // namespace race
