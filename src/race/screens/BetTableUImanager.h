#pragma once

#include "engine/object/object.h"
#include "engine/ui/ui.h"

namespace core {
class CarDataSO;
}

namespace race {

class BetTableUImanager;
class RaceTableController;

/// One car on the bet screen, with the bet on it.
class BetPerson : public engine::Component {
public:
    int betValue = 0;        // dollars
    float betOddsValue = 0;  // times that it pays the bet

    void SetPerson(const core::CarDataSO& car, float multiplier);
    void ClearBetValue();
    void UpdateBetIncrease() { Change(1); }
    void UpdateBetReduce() { Change(-1); }

protected:
    void WhenCreated() override;
    void EachFrame() override;

private:
    void Change(int dollars);
    void SetBetValue(int amount);

    engine::Ref<BetTableUImanager> betTableUIManager;
    engine::Ref<engine::UiImage> icon, speedBar, handlingBar, durabilityBar;
    engine::Ref<engine::Button> less, more;
    float heldFor = 0, nextStep = 0;  // seconds that one of them is held, and when it changes the bet again
    engine::Ref<engine::Label> carName, speed, handling, durability, probabilityWin, oddsValueText, betValueText;

    BOOST_DESCRIBE_CLASS(BetPerson, (engine::Component), (), (),
                         (betTableUIManager, less, more, icon, speedBar, handlingBar, durabilityBar, carName, speed,
                          handling, durability, probabilityWin, oddsValueText, betValueText))
};

/// Two cars are about to race at a betting table. The player may bet on one of them.
class BetTableUImanager : public engine::Component {
public:
    engine::Ref<BetPerson> player1, player2;

    void Open(RaceTableController& betTable, core::CarDataSO& car1, core::CarDataSO& car2);
    /// Takes the money and starts the race.
    void ApproveClick();
    void Close();
    void ClearOtherPerson(const BetPerson& person);

    /// What a bet against each pays, in multiples of it: more against the faster one.
    static std::pair<float, float> CalculateBettingOdds(float speed1, float speed2);

protected:
    void EachFrame() override;

private:
    engine::Ref<core::CarDataSO> curentPlayer1, curentPlayer2;
    engine::Ref<RaceTableController> table;

    BOOST_DESCRIBE_CLASS(BetTableUImanager, (engine::Component), (player1, player2, ApproveClick), (), ())
};

}  // namespace race
