#pragma once

#include "engine/base/Money.h"
#include "engine/object/object.h"
#include "engine/time/Ease.h"
#include "engine/time/Routine.h"
#include "engine/time/Spline.h"
#include "race/table/RaceTableController.h"

#include <optional>

namespace core {
class BaseSkillDataSO;
class CarDataSO;
class ProductScriptableObjects;
}  // namespace core

namespace race {

class CarController;
class RaceCameraController;
class RaceRewardSign;
class RaceScoreboard;

/// The race of a table: two cars on its track.
class RaceController : public engine::Component {
public:
    engine::Event<> OnRaceStarted, OnRaceEnd, OnRaceCancel;

    engine::Ref<RaceTableController> raceTableController;
    engine::Ref<RaceCameraController> raceCameraController;
    engine::Ref<engine::SplineTrack> splineComputer;  // none given: the one below it
    int totalLapCount = 6;
    engine::Ease carAginingMode = engine::Ease::InOutSine;  // how cars change their speed for curves

    bool RacePrepared = false;  // the player has accepted it
    bool RaceStarted = false;   // from the player's countdown to the finish
    bool isRaceFinish = false;
    bool skillUseReady = false;  // cards may be played
    int PlayedCount = 0;         // races since somebody sat down last

    /// There is something to see.
    bool IsRunning() const { return !carControllerList.empty() && !isRaceFinish; }

    std::vector<engine::Ref<CarController>> carControllerList;         // the player's comes first
    std::vector<engine::Ref<core::BaseSkillDataSO>> playerSkillsList;  // the cards that the player picked
    std::vector<int> playedCards;                                      // by the player, in the race that runs
    engine::Ref<core::ProductScriptableObjects> OpponentProductCarSO;  // that the customer brings against the player

    core::ProductScriptableObjects* GetRandomOpponentCar();
    /// It stands at the start, in the lane to the right if it is the first.
    CarController& CreateCar(core::CarDataSO& car, const Gamer& gamer);
    /// 3, 2, 1, GO! and off, in a race with the player. Both cars are there.
    void StartCountdown();
    void StartRace();
    void StartCustomerRace(const Gamer& first, const Gamer& second);
    void BetStartCustomerRace(const Gamer& first, const Gamer& second, core::CarDataSO& firstCar,
                              core::CarDataSO& secondCar);
    /// The player gets it, and sees it rise over the table.
    void Earn(engine::Money amount);
    void ShowLaps(const CarController& car);
    void RaceFinish(CarController& winner);
    /// The player has seen the result: on to the next race, or home.
    void RaceFinishSelectButton();
    /// Customers leave, the race is cancelled.
    void StopRace();
    void ResetRace();  // cancels what isn't over
    /// What the winner of a customers' race will pay when they have celebrated. Dollars.
    float OwedFee() const;
    void TakeFee(float fee);

protected:
    void WhenCreated() override;

private:
    bool HasPlayer() const;
    engine::Routine CountDown();
    void SettlePlayerRace(CarController& winner);
    engine::Routine RaceFinishedActions();
    void EndRace();
    void TakeMoneyFromCustomers();
    void RemoveCars();

    engine::Ref<RaceScoreboard> scoreboard;
    engine::Ref<RaceRewardSign> rewardSign;
    engine::RoutineRef countdown, finishing;
    std::optional<Gamer> owesFee;  // the customer who has won, until the fee is paid
    int toldOfFeeOn = -1;          // the day on which the player last read where the money comes from

    BOOST_DESCRIBE_CLASS(RaceController, (engine::Component),
                         (splineComputer, raceCameraController, totalLapCount, carAginingMode), (),
                         (scoreboard, rewardSign))
};

}  // namespace race
