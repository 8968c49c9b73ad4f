#include "office/GameSettings.h"

#include "engine/data/describe.h"

#include <algorithm>

namespace office {

REGISTER_ASSET(GameSettings)

bool RaceSettings::HasRaceToday(int dayID) const {
    return std::ranges::find(normalRaceDays, dayID) != normalRaceDays.end();
}

}  // namespace office
