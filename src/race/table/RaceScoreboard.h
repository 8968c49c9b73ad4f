#pragma once

#include "engine/base/Money.h"
#include "engine/object/object.h"
#include "engine/ui/ui.h"

namespace race {

/// The board at the end of a race table, with the laps of both cars, or the seconds left to bet. It has two sides.
class RaceScoreboard : public engine::Component {
public:
    void ShowLaps(bool isFirstCar, int laps);
    void ShowSeconds(int seconds);
    void HideSeconds();

private:
    void ShowSeconds(bool on);

    std::vector<engine::Ref<engine::SceneObject>> lapsParents;
    std::vector<engine::Ref<engine::Label>> firstLaps, secondLaps, betCountdownTexts;

    BOOST_DESCRIBE_CLASS(RaceScoreboard, (engine::Component), (), (),
                         (lapsParents, firstLaps, secondLaps, betCountdownTexts))
};

/// What a race earned rises over the table, readable from everywhere.
class RaceRewardSign : public engine::Component {
public:
    void Rise(engine::Money amount);

private:
    engine::Ref<engine::Label> rewardPriceText;
    engine::Ref<engine::Group> group;

    BOOST_DESCRIBE_CLASS(RaceRewardSign, (engine::Component), (), (), (rewardPriceText, group))
};

}  // namespace race
