#include "race/table/RaceTableController.h"

#include "collection/PlayerCollectionsManager.h"
#include "core/catalogue/CarDataSO.h"
#include "core/saves/LevelManager.h"
#include "engine/data/describe.h"
#include "engine/sound/Sound.h"
#include "engine/text/Format.h"
#include "engine/time/Random.h"
#include "engine/time/Time.h"
#include "engine/time/Tween.h"
#include "race/RaceEventsManager.h"
#include "race/RaceManager.h"
#include "race/screens/RaceInfoPanel.h"
#include "race/screens/RaceSelectionPanelController.h"
#include "race/table/CarController.h"
#include "race/table/RaceCameraController.h"
#include "race/table/RaceController.h"
#include "race/table/RaceScoreboard.h"
#include "race/table/RaceTableInteract.h"
#include "shopfloor/areas/ToyCarsCardProduct.h"
#include "shopfloor/furniture/FurnitureInfo.h"
#include "shopfloor/placing/Placeable.h"
#include "shopfloor/registry/LinnetController.h"
#include "ui/MessageDisplayerUI.h"
#include "world/day/WorldManager.h"
#include "world/people/Person.h"

#include <algorithm>

namespace race {

using namespace engine;
using world::WorldManager;

REGISTER_COMPONENT(RaceTableChair)
REGISTER_COMPONENT(RaceTableController)

// Chairs and who sits on them

void RaceTableChair::WhenCreated() {
    WorldManager::OnDayEnd.AddWhileEnabled(this, [this] { Sitting = false; });
}

RaceTableChair* ChairHolder::GetEmptyChair(bool isCustomer) const {
    const auto isFree = [&](const Ref<RaceTableChair>& chair) {
        return !chair->Sitting && !(isCustomer && chair->TargetCustomer);
    };
    const auto found = std::ranges::find_if(chairs, isFree);
    return found == chairs.end() ? nullptr : found->Get();
}

bool GamerHolder::HasPlayer() const { return std::ranges::any_of(gamers, &Gamer::isPlayer); }

Gamer GamerHolder::AddGamer(SceneObject& gamer, bool isPlayer, RaceTableChair& chair) {
    const Gamer added{&gamer, isPlayer, !isPlayer, &chair};
    return *gamers.insert(isPlayer ? gamers.begin() : gamers.end(), added);
}

std::optional<Gamer> GamerHolder::RemoveGamer(const SceneObject& gamer) {
    const auto found = std::ranges::find_if(gamers, [&](const Gamer& g) { return g.gamerGameobject.Get() == &gamer; });
    if (found == gamers.end()) return {};
    const Gamer removed = *found;
    gamers.erase(found);
    return removed;
}

// The table in the shop

void RaceTableController::WhenCreated() {
    core::LevelManager::onGameLoaded.AddWhileEnabled(this, [this] {
        SettleBet(std::nullopt);
        if (lateFee > 0) raceController->TakeFee(std::exchange(lateFee, 0.0f));
        for (const int card : std::exchange(lostCards, {}))
            if (auto* record =
                    collection::PlayerCollectionsManager::Instance()->skillsCollectionsSaveData.GetCollectionSaveData(
                        card))
                record->AddCount(1);
    });
    placeable = GetComponent<shopfloor::Placeable>();
    raceTableInteract = GetComponent<RaceTableInteract>();
    raceController->raceTableController = this;
    WorldManager::OnDayEnd.AddWhileEnabled(this, &RaceTableController::OnDayEnd);
    if (!placeable) return;
    tableWalkPoints.Init(*this, *placeable);
    placeable->OnPlaced.AddWhileEnabled(this, &RaceTableController::EnterRegistry);
    placeable->OnPlaceMoveStart.AddWhileEnabled(this, &RaceTableController::LeaveRegistry);
}

void RaceTableController::WhenStarted() {
    if (!placeable || !placeable->buildingMoveActive) EnterRegistry();
}

void RaceTableController::WhenDisabled() { LeaveRegistry(); }

void RaceTableController::EnterRegistry() {
    if (auto* shop = shopfloor::LinnetController::Instance()) shop->Enter(shop->raceTablesList, *this);
}

void RaceTableController::LeaveRegistry() {
    if (auto* shop = shopfloor::LinnetController::Instance()) shop->Leave(shop->raceTablesList, *this);
}

race::TableSaveData& RaceTableController::TableSaveData() {
    const core::FurnitureData* furniture = Need<shopfloor::FurnitureInfo>().Furniture();
    return RaceEventsManager::Instance()->GetTableSaveData(furniture ? furniture->specialId : 0);
}

// Sitting down and getting up

Gamer RaceTableController::GamerEntered(SceneObject& gamer, bool isPlayer, RaceTableChair& chair) {
    raceController->PlayedCount = 0;
    if (!isPlayer) raceController->GetRandomOpponentCar();
    chair.Sitting = true;
    const Gamer entered = GamersHolder.AddGamer(gamer, isPlayer, chair);
    StartRaceIfReady();
    raceTableInteract->UpdateTableInteractable(IsTableFull());
    OnGamerEnterTable.Raise(entered, raceController);
    return entered;
}

void RaceTableController::SeatOpponent() {
    const auto& players = RaceTableInteract::PlayerRaceTableInteract;
    RaceTableController& table = players ? *players->raceTableController : *this;
    RaceTableChair* chair = table.chairsHolder.GetEmptyChair(true);
    if (!chair) return;
    SceneObject& guest = Instantiate(*customerPrefab, chair->sitPoint->Position(), chair->sitPoint->Rotation());
    auto& person = guest.Need<world::Person>();
    person.Sit(true);
    table.GamerOnExitAction.Add(&person, [&guest](const Gamer& left) {
        if (left.gamerGameobject == &guest) Destroy(&guest);
    });
    table.GamerEntered(guest, false, *chair);
}

void RaceTableController::GamerGoExit(SceneObject& gamer, bool isPlayer) {
    std::optional<Gamer> left = GamersHolder.RemoveGamer(gamer);
    if (!left) return;
    if (left->selectedChair) left->selectedChair->Sitting = false;
    raceTableInteract->UpdateTableInteractable(IsTableFull());
    if (auto* screens = RaceSelectionPanelController::Instance(); isPlayer && screens) {
        screens->CloseWaitingPlayerScreen();
        screens->CloseOppenentCarInfoUI();
        screens->CloseSelection();
    }
    if (isPlayer && WorldManager::IsDayOver()) AllCustomersGoExit();
    GamerOnExitAction.Raise(std::move(*left));
}

void RaceTableController::AllCustomersGoExit() {
    if (hasPlayerGamer) return;
    for (const Gamer& gamer : std::vector(GamersHolder.gamers))
        if (gamer.gamerGameobject) GamerGoExit(*gamer.gamerGameobject, gamer.isPlayer);
    raceController->ResetRace();
    GamersHolder.gamers.clear();
    if (isCountingDown) HideCountdown();
}

void RaceTableController::OnDayEnd() {
    if (!raceController->RacePrepared && !raceController->RaceStarted) AllCustomersGoExit();
    readyCheck.Stop();
    if (hasPlayerGamer && !IsTableFull()) RaceSelectionPanelController::Instance()->OpenWaitingPlayerScreen();
}

// Races

void RaceTableController::StartRaceIfReady() {
    for (const bool isFirstCar : {true, false}) scoreboard->ShowLaps(isFirstCar, 0);
    readyCheck.Stop();
    readyCheck = StartRoutine(ReadyCheck());
}

Routine RaceTableController::ReadyCheck() {
    if (GamersHolder.HasPlayer()) {
        auto& screens = *RaceSelectionPanelController::Instance();
        RaceManager::Instance()->raceController = raceController;
        if (IsTableFull() && !PutRivalsCarOnCard()) AllCustomersGoExit();
        if (!IsTableFull()) {
            screens.OpenWaitingPlayerScreen();
            co_return;
        }
        screens.OpenOppenentCarInfoUI();
        co_await RealSeconds(0.4f);
        toyCarsCardProduct->Object().Parent()->SetActive(true);
        co_return;
    }
    co_await Seconds(2);
    if (IsTableFull()) co_return raceController->StartCustomerRace(GamersHolder.gamers[0], GamersHolder.gamers[1]);
    co_await Seconds(90);  // nobody is let in any more, or gets to the other chair
    AllCustomersGoExit();
}

void RaceTableController::SetRivalsCardSeen(bool seen) {
    readyCheck.Stop();  // it may be about to show it
    toyCarsCardProduct->Object().Parent()->SetActive(seen);
}

bool RaceTableController::PutRivalsCarOnCard() {
    core::ProductScriptableObjects* car = raceController->OpponentProductCarSO;
    toyCarsCardProduct->ResetToyCar();
    if (!car) return false;
    toyCarsCardProduct->SetupToyCarCard(*car);
    toyCarsCardProduct->SpawnCar(*car);
    return true;
}

void RaceTableController::RaceEnd() {
    if (WorldManager::IsDayOver()) return AllCustomersGoExit();
    constexpr int mostRaces = 4;
    constexpr float stayChance = 0.3f;
    const int played = ++raceController->PlayedCount;
    for (const Gamer& gamer : std::vector(GamersHolder.gamers)) {
        if (gamer.isPlayer || !gamer.gamerGameobject) continue;
        if (played >= mostRaces || Random::Float() > stayChance) GamerGoExit(*gamer.gamerGameobject, false);
        else if (GamersHolder.HasPlayer()) raceController->GetRandomOpponentCar();
    }
    raceController->playerSkillsList.clear();
    StartRaceIfReady();
}

// What the winner gets

void RaceTableController::SpawnAndMovePackage(core::ProductScriptableObjects& loserCar, bool playerWin) {
    tableWinnerPlayer = playerWin;
    RaceCameraController& eyes = *raceController->raceCameraController;
    Transform& parent = playerWin ? *eyes.playerCamRace : *raceController->splineComputer->GetTransform().Parent();
    finishPackage = &Instantiate(playerWin ? *wonPackage : *lostPackage, &parent);
    finishPackage->GetComponentInChildren<shopfloor::ToyCarsCardProduct>()->SetupToyCarCard(loserCar);
    if (playerWin && collection::CollectionSaveData(*loserCar.productData.carDataSO)->count == 0)
        finishPackage->GetTransform().Find("Pack/New")->Object().SetActive(true);
    eyes.LookUp(playerWin ? 5 : 13);
    Sound::Play(playerWin ? "race/win" : "race/lose");
    StartRoutine(OpenPackageCar(&loserCar));
}

/// The card comes up, and the car jumps onto it.
Routine RaceTableController::OpenPackageCar(Ref<core::ProductScriptableObjects> loserCar) {
    const Ref<SceneObject> package = finishPackage;
    const Ref<shopfloor::ToyCarsCardProduct> card = package->GetComponentInChildren<shopfloor::ToyCarsCardProduct>();
    const auto& cars = raceController->carControllerList;
    const Ref<CarController> car = cars.at(tableWinnerPlayer ? 1 : 0);
    const bool wasClose = std::abs(cars[0]->trackDistance - cars[1]->trackDistance) < 1;
    Transform& place = package->GetTransform();
    Tween::Scale(place, place.LocalScale(), 1).SetFrom(0).SetEase(Ease::OutBack);
    Tween::MoveLocal(place, place.LocalPosition(), 1.5f)
        .SetFrom(place.LocalPosition() - Vec3(0, 0.3f, 0))
        .SetEase(Ease::InOutQuad);
    co_await Seconds(1.5f);
    if (!card || !car) co_return;
    Transform& jumping = car->GetTransform();
    Tween::Jump(jumping, card->carSpawnPoint->Position(), 0.2f, 1, 0.5f);
    Tween::Turn(jumping, card->carSpawnPoint->Rotation() * FromEuler({0, 90, 0}), 0.5f);
    co_await Seconds(0.5f);
    if (!card) co_return;
    if (car) car->Object().SetActive(false);
    card->SpawnCar(*loserCar);
    auto& finish = RaceSelectionPanelController::Instance()->raceFinishTradePanel->Need<RaceFinishPanel>();
    finish.Show(tableWinnerPlayer, wasClose, loserCar->productData.carDataSO->CarName());
}

void RaceTableController::ResetRace() {
    if (!finishPackage) return;
    Destroy(finishPackage.Get());
    raceController->raceCameraController->LookUp(0);
}

// Waiting for a bet

void RaceTableController::StartCountdown() {
    countDownTimer = 20;
    isCountingDown = true;
    raceTableInteract->UpdateTableInteractable(true);
}

void RaceTableController::StartBetRace(core::CarDataSO& firstCar, core::CarDataSO& secondCar, RaceBet newBet) {
    HideCountdown();
    raceController->BetStartCustomerRace(GamersHolder.gamers.at(0), GamersHolder.gamers.at(1), firstCar, secondCar);
    if (newBet.amount <= 0) return;
    bet = newBet;
    // What pays four times the money wins one race in four.
    const bool isRight = Random::Float() * newBet.odds < 1;
    raceController->carControllerList.at(isRight == newBet.isOnFirst ? 1 : 0)->StayBehind();
}

void RaceTableController::SettleBet(std::optional<bool> firstHasWon) {
    betting = false;
    const std::optional<RaceBet> settled = std::exchange(bet, {});
    if (!settled) return;
    if (!firstHasWon) return raceController->Earn(Money(settled->amount));
    const bool isRight = *firstHasWon == settled->isOnFirst;
    const Money money(static_cast<float>(settled->amount) * (isRight ? settled->odds : 1));
    const core::CarDataSO& winner = *raceController->carControllerList.at(*firstHasWon ? 0 : 1)->carDataSO;
    ui::MessageDisplayerUI::ShowMessage_Left(Texts::Get(isRight ? "RaceTable/betWon" : "RaceTable/betLost",
                                                        {{"car", winner.CarName()}, {"money", FormatMoney(money)}}));
    if (isRight) raceController->Earn(money);
}

RaceTableController::SaveList RaceTableController::SaveMembers() {
    return {bet ? bet->amount : 0, raceController->OwedFee(), raceController->playedCards};
}

void RaceTableController::LoadMembers(const SaveList& members) {
    RaceBet lost;
    members.Read(lost.amount, lateFee, lostCards);
    if (lost.amount > 0) bet = lost;
}

void RaceTableController::EachFrame() {
    if (!isCountingDown) return;
    if (betting) return scoreboard->HideSeconds();  // they have time
    countDownTimer -= Time::delta;
    scoreboard->ShowSeconds(static_cast<int>(std::ceil(std::max(countDownTimer, 0.0f))));
    if (countDownTimer <= 0) StopCountdown();
}

void RaceTableController::HideCountdown() {
    isCountingDown = false;
    scoreboard->HideSeconds();
    raceTableInteract->UpdateTableInteractable(IsTableFull());
}

void RaceTableController::StopCountdown() {
    HideCountdown();
    AllCustomersGoExit();
}

}  // namespace race
