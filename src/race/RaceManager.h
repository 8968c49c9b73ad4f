#pragma once

#include "core/Singletons.h"
#include "engine/data/Template.h"

namespace race {

class RaceController;

/// Points to the race that the player sits at.
class RaceManager : public core::SingletonFerrow<RaceManager> {
public:
    engine::Event<> PlayerRaceInitAction;    // the cards are chosen; raised by the selection screens
    engine::Event<> PlayerRaceFinishAction;  // the cars have changed hands; raised by the race

    engine::Ref<RaceController> raceController;
    engine::Ref<engine::Template> playerTagCanvas;  // over the player's car

private:
    BOOST_DESCRIBE_CLASS(RaceManager, (engine::Component), (playerTagCanvas), (), ())
};

}  // namespace race
