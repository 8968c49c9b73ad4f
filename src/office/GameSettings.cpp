#include "office/GameSettings.h"

#include "core/record/PlayerDatabase.h"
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

int* GameSettings::WallpaperIndex(bool isComputer) {
    auto* player = core::PlayerDatabase::Instance();
    if (!player) return nullptr;
    return isComputer ? &player->computerWallpaperIndex : &player->tabletWallpaperIndex;
}

void GameSettings::ShowWallpaper(engine::UiImage& desktop, bool isComputer) {
    const GameSettings* settings = Instance();
    const int* chosen = WallpaperIndex(isComputer);
    if (settings && chosen && *chosen >= 0 && *chosen < static_cast<int>(settings->wallPapers.size()))
        desktop.SetPicture(settings->wallPapers[static_cast<std::size_t>(*chosen)]);
}

}  // namespace office
