#include "office/GameSettings.h"

#include "engine/data/describe.h"

#include <algorithm>

namespace office {

REGISTER_ASSET(GameSettings)

bool RaceSettings::HasRaceToday(int dayID) const {
    return std::ranges::find(normalRaceDays, dayID) != normalRaceDays.end();
}

const OfficeWorker& OfficeWorkerHolder::GetAccountant(int id) const {
    const auto found = std::ranges::find(accountants, id, &OfficeWorker::ID);
    return found == accountants.end() ? accountants.at(0) : *found;
}

}  // namespace office
