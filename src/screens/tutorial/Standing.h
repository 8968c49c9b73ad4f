#pragma once

#include "business/OfficeUpgrade.h"
#include "ui/TutorialGuide.h"

namespace screens {

/// What shop, town and record show of something that players are given an idea of. So it is known in older games, too.
enum class Standing {
    TooEarly,  // the player has to come further
    Open,
    Done
};
Standing StandingOf(ui::PlayerTutorialActionType action);

/// The piece of floor to buy next; null when the shop has all of them.
const business::Areas* NextFloor();

}  // namespace screens
