#include "race/table/RaceController.h"

#include "business/LinnetReports.h"
#include "collection/PlayerCollectionsManager.h"
#include "core/catalogue/CarDataSO.h"
#include "core/catalogue/ContainerManager.h"
#include "core/record/PlayerDatabase.h"
#include "core/utility.h"
#include "engine/data/describe.h"
#include "engine/sound/Sound.h"
#include "engine/text/Format.h"
#include "player/OutlinableFerrow.h"
#include "race/RaceEventsManager.h"
#include "race/RaceManager.h"
#include "race/screens/RaceInfoPanel.h"
#include "race/screens/RaceSelectionPanelController.h"
#include "race/table/CarController.h"
#include "race/table/RaceCameraController.h"
#include "race/table/RacePositionUI.h"
#include "race/table/RaceScoreboard.h"
#include "race/table/RaceTableInteract.h"
#include "race/table/SkillUIController.h"
#include "ui/MessageDisplayerUI.h"
#include "world/day/WorldManager.h"
#include "world/people/Person.h"

#include <algorithm>

namespace race {

using namespace engine;
using core::QualityType;

REGISTER_COMPONENT(RaceController)

namespace {

constexpr float startPlace = 0.01f;  // share of the track
constexpr int lapsOfCustomers = 6;

core::BaseProductsScriptableObjects& Products() {
    return *core::ContainerManager::Instance()->baseProductsScriptableObjects;
}

core::ProductScriptableObjects* ProductOf(const core::CarDataSO& car) {
    for (const auto& product : Products().GetAllCarList())
        if (product->productData.carDataSO.Get() == &car) return product;
    return nullptr;
}

RaceSelectionPanelController& Screens() { return *RaceSelectionPanelController::Instance(); }
RaceInfoPanel& Panel() { return Screens().racerLapsPanel->Need<RaceInfoPanel>(); }

/// Customers show what they think of it.
void Celebrate(const Gamer& gamer, bool hasWon) {
    if (!gamer.gamerGameobject) return;
    if (auto* guest = gamer.gamerGameobject->GetComponent<IRaceGuest>()) guest->SitStill();
    if (auto* person = gamer.gamerGameobject->GetComponent<world::Person>()) hasWon ? person->Win() : person->Lose();
}

}  // namespace

void RaceController::WhenCreated() {
    if (!splineComputer) splineComputer = GetComponentInChildren<SplineTrack>(true);
}

// Cars

bool RaceController::HasPlayer() const { return !carControllerList.empty() && carControllerList.front()->isPlayerCar; }

CarController& RaceController::CreateCar(core::CarDataSO& car, const Gamer& gamer) {
    if (carControllerList.size() >= 2) throw std::logic_error("a race has room for two cars");
    auto& made = Instantiate(*car.raceCarPrefab, &splineComputer->GetTransform()).Need<CarController>();
    made.carDataSO = &car;
    made.raceController = this;
    made.GamerInfo = gamer;
    made.isPlayerCar = gamer.isPlayer;
    made.Init();
    SplineFollower& follower = *made.currentSplineFollower;
    follower.track = splineComputer;
    follower.offset.x = carControllerList.empty() ? 1.0f : -1.0f;
    follower.SetPlace(startPlace);
    made.SetupOutlinableFerrow(gamer.isPlayer);
    if (gamer.isPlayer) {
        made.me_PlayerTag = &Instantiate(*RaceManager::Instance()->playerTagCanvas, &made.GetTransform());
        made.OpenTag();
    }
    carControllerList.emplace_back(&made);
    ShowLaps(made);
    return made;
}

// The race

void RaceController::StartRace() {
    CarController &first = *carControllerList.at(0), &second = *carControllerList.at(1);
    first.opponentCarController = &second;
    second.opponentCarController = &first;
    first.StartRace();
    second.StartRace();
    for (const auto& car : carControllerList)
        if (const SceneObject* gamer = car->GamerInfo.gamerGameobject)
            if (auto* badge = gamer->GetComponentInChildren<RacePositionUI>(true)) badge->OpenUI(*car);
    OnRaceStarted.Raise();
    if (!first.isPlayerCar) return;
    Screens().skillUIController->IsStart = true;
    if (second.carDataSO->skillCapacity == 3) second.UpdateCarSpeed(second.OriginalFollowerSpeed() * 1.1f);
    for (const auto& car : carControllerList) car->Need<player::OutlinableFerrow>().ActiveOutline();
}

void RaceController::StartCountdown() {
    for (const auto& car : carControllerList)
        if (!ProductOf(*car->carDataSO)) {
            LogError("No product sells car ", car->carDataSO->specialId, ", so it can't be raced for");
            raceTableController->raceTableInteract->SetCanExit(true);
            return raceTableController->raceTableInteract->Close();
        }
    RaceStarted = true;
    countdown = StartRoutine(CountDown());
}

Routine RaceController::CountDown() {
    Screens().skillUIController->CustomerSkillSlotCreate();
    Screens().skillUIController->PlayerRaceStartAction();
    Panel().OpenPanel(*this);
    co_await Panel().CountDown();
    skillUseReady = true;
    StartRace();
}

void RaceController::StartCustomerRace(const Gamer& first, const Gamer& second) {
    if (raceTableController && raceTableController->raceTableInteract->betTable)
        return raceTableController->StartCountdown();
    const auto& cars = Products().GetCarList(QualityType::Basic);
    const auto [one, other] = core::GetTwoDifferentElements(cars);
    BetStartCustomerRace(first, second, *one->productData.carDataSO, *other->productData.carDataSO);
}

void RaceController::BetStartCustomerRace(const Gamer& first, const Gamer& second, core::CarDataSO& firstCar,
                                          core::CarDataSO& secondCar) {
    ResetRace();
    totalLapCount = lapsOfCustomers;
    CreateCar(firstCar, first);
    CreateCar(secondCar, second);
    StartRace();
}

void RaceController::ShowLaps(const CarController& car) {
    const bool isFirst = !carControllerList.empty() && carControllerList.front().Get() == &car;
    if (scoreboard) scoreboard->ShowLaps(isFirst, car.LapCount());
    if (HasPlayer()) Panel().UpdateLapCount(car);
}

// The finish

void RaceController::RaceFinish(CarController& winner) {
    if (std::exchange(isRaceFinish, true)) return;
    RaceStarted = skillUseReady = false;
    playedCards.clear();
    for (const auto& car : carControllerList) Celebrate(car->GamerInfo, car.Get() == &winner);
    if (HasPlayer()) SettlePlayerRace(winner);
    else owesFee = winner.GamerInfo;
    if (raceTableController) raceTableController->SettleBet(carControllerList.front().Get() == &winner);
    finishing = StartRoutine(RaceFinishedActions());
}

/// The loser's car goes to the winner.
void RaceController::SettlePlayerRace(CarController& winner) {
    for (const auto& car : carControllerList) car->CloseTag();
    Screens().skillUIController->ClearSkillSlots();
    Panel().ClosePanel();
    core::CarDataSO& lost = *winner.opponentCarController->carDataSO;
    collection::CollectionSaveDataBase& record = *collection::CollectionSaveData(lost);
    raceTableController->SpawnAndMovePackage(*ProductOf(lost), winner.isPlayerCar);
    winner.isPlayerCar ? record.AddCount(1) : record.RemoveCount(1);
    RaceManager::Instance()->PlayerRaceFinishAction.Raise();
}

Routine RaceController::RaceFinishedActions() {
    constexpr float rematchChance = 0.5f;
    co_await Seconds(4);
    EndRace();
    if (!raceTableController || raceTableController->hasPlayerGamer) co_return;
    if (!world::WorldManager::IsDayOver() && Random::Float() <= rematchChance) raceTableController->StartRaceIfReady();
    else raceTableController->RaceEnd();
}

void RaceController::EndRace() {
    TakeMoneyFromCustomers();
    OnRaceEnd.Raise();
    RemoveCars();
    ResetRace();
}

void RaceController::RaceFinishSelectButton() {
    if (isRaceFinish) EndRace();
    raceTableController->ResetRace();
    raceTableController->raceTableInteract->SetCanExit(true);
    if (world::WorldManager::IsDayOver()) raceTableController->raceTableInteract->Close();
    else raceTableController->RaceEnd();
}

float RaceController::OwedFee() const {
    if (!owesFee || !owesFee->gamerGameobject || !raceTableController) return 0;
    const auto* guest = owesFee->gamerGameobject->GetComponent<IRaceGuest>();
    return guest ? guest->FeeAtTable() : raceTableController->TableSaveData().playPrice_PlayerEntered;
}

void RaceController::TakeMoneyFromCustomers() {
    const float fee = OwedFee();
    owesFee.reset();
    if (fee > 0) TakeFee(fee);
}

void RaceController::TakeFee(float fee) {
    business::LinnetReports::AddTotalSalesPriceCount(Money(fee));
    Earn(Money(fee));
    const int today = world::WorldManager::Instance()->totalDays;
    if (std::exchange(toldOfFeeOn, today) != today)
        ui::MessageDisplayerUI::ShowMessage_Left(Texts::Get("RaceTable/fee", {{"money", FormatMoney(fee)}}));
}

void RaceController::Earn(Money amount) {
    rewardSign->Rise(amount);
    Sound::PlayAt("till/coin", GetTransform().Position());
    core::PlayerDatabase::Instance()->UpdatePocketMoneyCount(amount, false);
}

void RaceController::StopRace() {
    raceTableController->AllCustomersGoExit();
    ResetRace();
}

void RaceController::ResetRace() {
    TakeMoneyFromCustomers();  // they have raced, even if they are sent away before they could pay
    if (raceTableController) raceTableController->SettleBet(std::nullopt);
    countdown.Stop();
    finishing.Stop();
    if (HasPlayer() && RaceSelectionPanelController::Instance()) {  // a scene that ends may have taken them first
        Screens().skillUIController->ClearSkillSlots();
        Panel().ClosePanel();
    }
    RaceStarted = RacePrepared = isRaceFinish = skillUseReady = false;
    playedCards.clear();
    if (carControllerList.empty()) return;
    RemoveCars();
    OnRaceCancel.Raise();
}

void RaceController::RemoveCars() {
    for (const Ref<CarController>& car : carControllerList)
        if (car) Destroy(&car->Object());
    carControllerList.clear();
}

// The rival

core::ProductScriptableObjects* RaceController::GetRandomOpponentCar() {
    using enum QualityType;
    const auto mayRace = [](const core::ProductData& product) {
        return product.carDataSO && !product.carDataSO->isPaintable &&
               std::ranges::count(std::array{Basic, Faster, Elite, Pro, Champion, Master}, product.carDataSO->carType);
    };
    std::vector<core::ProductScriptableObjects*> candidates;
    for (const auto& product : Products().GetAllCarList())
        if (mayRace(product->productData)) candidates.push_back(product.Get());
    OpponentProductCarSO = nullptr;
    if (candidates.empty()) return nullptr;
    core::ProductScriptableObjects* pick = Random::Pick(candidates);
    if (pick->productData.isSouvenir && Random::Float() < 0.5f) pick = Random::Pick(candidates);  // they come seldom
    OpponentProductCarSO = pick;
    return pick;
}

}  // namespace race
