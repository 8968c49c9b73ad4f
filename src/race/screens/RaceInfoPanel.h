#pragma once

#include "engine/input/InputAction.h"
#include "engine/object/object.h"
#include "engine/time/Routine.h"
#include "engine/ui/ui.h"

namespace race {

class CarController;
class RaceController;

/// Laps and places of the player's race, and its countdown.
class RaceInfoPanel : public engine::Component {
public:
    void OpenPanel(const RaceController& newRace);
    void ClosePanel();
    void UpdateLapCount(const CarController& car);
    /// 3, 2, 1, "GO!", a second each.
    engine::Routine CountDown();

protected:
    void LateFrame() override;

private:
    /// What is said of one car.
    struct Racer {
        engine::Ref<engine::Label> name, currentLapCountText, totalLapCountText;
        engine::Ref<engine::UiImage> car, fillLaps;

        BOOST_DESCRIBE_CLASS(Racer, (), (name, currentLapCountText, totalLapCountText, car, fillLaps), (), ())
    };
    engine::Routine Count(engine::Phrase words, std::string color, bool goes = false);

    Racer me, opponent;
    engine::Ref<engine::Label> playerPositionText;
    engine::Ref<engine::Element> countDown;
    engine::Ref<engine::Group> countDownGroup;
    engine::Ref<engine::Label> countDownText;
    engine::Ref<engine::InputAction> nextCamera;
    engine::Ref<const RaceController> race;  // whose panel it is now

    BOOST_DESCRIBE_CLASS(RaceInfoPanel, (engine::Component), (), (),
                         (me, opponent, playerPositionText, countDown, countDownGroup, countDownText, nextCamera))
};

/// After the player's race: who takes which car.
class RaceFinishPanel : public engine::Component {
public:
    /// `isClose`: less than a lap lay between the cars.
    void Show(bool playerWin, bool isClose, const std::string& carName);

protected:
    void WhenCreated() override;

private:
    engine::Ref<engine::Label> title, words;
    engine::Ref<engine::Button> button;

    BOOST_DESCRIBE_CLASS(RaceFinishPanel, (engine::Component), (), (), (title, words, button))
};

}  // namespace race
