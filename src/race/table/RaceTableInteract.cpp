#include "race/table/RaceTableInteract.h"

#include "core/EventManager.h"
#include "core/catalogue/ContainerManager.h"
#include "core/utility.h"
#include "engine/data/describe.h"
#include "player/OutlinableFerrow.h"
#include "player/Player.h"
#include "race/screens/BetTableUImanager.h"
#include "race/screens/SetFeeUI.h"
#include "race/table/CarController.h"
#include "race/table/RaceCameraController.h"
#include "race/table/RaceController.h"
#include "race/table/RaceTableController.h"
#include "shopfloor/areas/ToyCarsCardProduct.h"
#include "shopfloor/furniture/FurnitureInfo.h"
#include "ui/TutorialGuide.h"

namespace race {

using namespace engine;

REGISTER_COMPONENT(RaceTableInteract)

void RaceTableInteract::ReadKeys() {
    FurnitureInteract::ReadKeys();
    if (const auto* input = core::InputManager::Instance())
        buttons[third].key = input->GetInputKeycodeByType(core::InputKeyType::FurnitureSellButton);
}

void RaceTableInteract::WhenStarted() {
    FurnitureInteract::WhenStarted();
    raceTableController = &Need<RaceTableController>();
    SetInteractionText(Phrase::Entry(betTable ? "RaceTable/bet" : "General4/Sit"), first);
    SetInteractionText(Phrase::Entry("General5/Enter Price"), third);
    SetHasButton(true, third);
    UpdateTableInteractable(raceTableController->IsTableFull());
}

void RaceTableInteract::UpdateTableInteractable(bool isTableFull) {
    SetHasButton(betTable ? raceTableController->IsWaitingForBet() : !isTableFull, first);
    SetDescriptionText(isTableFull && !betTable ? Phrase::Entry("RaceTable/taken") : Phrase());
    if (HoverActive()) DisableActiveInteractable();
}

void RaceTableInteract::OnInteract(player::ICharacter& character) {
    if (!betTable) return SeatAt::OnInteract(character);
    FurnitureInteract::OnInteract(character);
    OpenBets();
}

/// Two cars of one series, any of the better ones.
void RaceTableInteract::OpenBets() {
    using enum core::QualityType;
    auto* bets = World::Get().FindFirst<BetTableUImanager>(true);
    if (!bets || !raceTableController->IsWaitingForBet()) return;
    constexpr std::array series{Pro, Elite, Champion, Extra, Faster};
    const auto& cars =
        core::ContainerManager::Instance()->baseProductsScriptableObjects->GetCarList(Random::Pick(series));
    const auto [one, other] = core::GetTwoDifferentElements(cars);
    bets->Open(*raceTableController, *one->productData.carDataSO, *other->productData.carDataSO);
}

bool RaceTableInteract::CanSit() { return raceTableController->chairsHolder.GetEmptyChair(false); }

void RaceTableInteract::OnSeated() {
    RaceTableController& table = *raceTableController;
    RaceTableChair* chair = table.chairsHolder.GetEmptyChair(false);
    PlayerRaceTableInteract = this;
    canExit = true;
    OnPlayerSits.Raise(true);
    ui::TutorialGuide::QuestTriggerEvent.Raise(ui::PlayerTutorialActionType::SatAtRaceTable);
    table.hasPlayerGamer = true;
    table.GamerEntered(player::Player::LocalPlayer()->Object(), true, *chair);
    table.raceController->raceCameraController->SetChairCamera(chair->chairIndex);
}

/// Escape. A race can't be left, but it can wait.
void RaceTableInteract::Back() {
    if (canExit) Close();
    else core::EventManager::PauseMenuWanted.Raise();
}

void RaceTableInteract::OnLeft() {
    PlayerRaceTableInteract = nullptr;
    RaceTableController& table = *raceTableController;
    table.hasPlayerGamer = false;
    table.raceController->raceCameraController->PlayerExitFromTable();
    const bool wasRacing = table.raceController->RaceStarted;
    if (auto* player = player::Player::LocalPlayer()) table.GamerGoExit(player->Object(), true);
    if (wasRacing) table.raceController->StopRace();
    table.raceController->RacePrepared = false;
    table.SetRivalsCardSeen(false);
    if (!table.GamersHolder.HasPlayer()) table.StartRaceIfReady();  // whoever is left waits for somebody else
    OnPlayerSits.Raise(false);
}

void RaceTableInteract::OnInteractSecondButton(player::ICharacter& character) {
    FurnitureInteract::OnInteractSecondButton(character);
    RaceController& race = *raceTableController->raceController;
    // A bet isn't saved by taking the table away: who is ahead wins.
    if (const auto& cars = race.carControllerList; race.IsRunning())
        raceTableController->SettleBet(cars.at(0)->trackDistance > cars.at(1)->trackDistance);
    race.StopRace();
}

void RaceTableInteract::OnInteractThirdButton(player::ICharacter& character) {
    FurnitureInteract::OnInteractThirdButton(character);
    const core::FurnitureScriptableObject* furniture = Need<shopfloor::FurnitureInfo>().Asset();
    auto* dialog = World::Get().FindFirst<SetFeeUI>(true);
    if (furniture && dialog) dialog->OpenUI(*furniture);
}

}  // namespace race
