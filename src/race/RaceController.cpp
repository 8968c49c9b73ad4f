#include "race/RaceController.h"

#include "core/catalogue/CarDataSO.h"
#include "core/catalogue/ContainerManager.h"
#include "core/utility.h"
#include "engine/data/describe.h"
#include "race/CarController.h"

namespace race {

using namespace engine;
using core::QualityType;

REGISTER_COMPONENT(RaceController)

namespace {

constexpr float startPlace = 0.01f;  // share of the track
constexpr int lapsOfCustomers = 6;
constexpr float pauseAfterRace = 4;  // seconds

}  // namespace

// Cars

CarController& RaceController::CreateCar(core::CarDataSO& car, const Gamer& gamer) {
    if (carControllerList.size() >= 2)
        throw std::logic_error("RaceController.GetCarPoint: carCountInRace >=3 ten buyuk. max 2 olabilir hata var");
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
    OnRaceStarted.Raise();
}

void RaceController::StartCustomerRace(const Gamer& first, const Gamer& second) {
    const auto& cars =
        core::ContainerManager::Instance()->baseProductsScriptableObjects->GetCarList(QualityType::Basic);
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
    for (const Ref<Label>& text : isFirst ? lapTexts : opponentLapTexts) text->SetText(std::to_string(car.LapCount()));
}

void RaceController::RaceFinish(CarController& winner) {
    if (std::exchange(isRaceFinish, true)) return;
    RaceStarted = false;
    StartRoutine(RaceFinishedActions(winner.GamerInfo));
}

Routine RaceController::RaceFinishedActions(Gamer winner) {
    static_cast<void>(winner);
    co_await Seconds(pauseAfterRace);
    OnRaceEnd.Raise();
    ResetRace();
}

void RaceController::ResetRace() {
    RaceStarted = RacePrepared = isRaceFinish = false;
    for (const Ref<CarController>& car : carControllerList)
        if (car) Destroy(&car->Object());
    carControllerList.clear();
}

}  // namespace race
