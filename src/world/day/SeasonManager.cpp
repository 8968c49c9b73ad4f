#include "world/day/SeasonManager.h"

#include "core/saves/LevelManager.h"
#include "engine/data/describe.h"
#include "world/day/WorldManager.h"

namespace world {

REGISTER_COMPONENT(SeasonManager)

namespace {
constexpr int daysOfSeason = 20;
engine::Ref<SeasonManager> instance;
}  // namespace

SeasonManager* SeasonManager::Instance() { return instance; }

void SeasonManager::WhenCreated() {
    WorldManager::OnNextDayStarted.AddWhileEnabled(this, &SeasonManager::OnNextDay);
    core::LevelManager::onGameLoaded.AddWhileEnabled(this, &SeasonManager::OnGameLoaded);
    if (!instance) instance = this;
}

void SeasonManager::OnNextDay() {
    const WorldManager* clock = WorldManager::Instance();
    if (!seasonActive || !clock || clock->totalDays % daysOfSeason != 0) return;
    SeasonType& season = seasonData.currentSeason;
    season = season == SeasonType::Summer ? SeasonType::Winter : SeasonType::Summer;
    OnNextSeasonStarted.Raise();
}

void SeasonManager::OnGameLoaded() {
    if (seasonActive) OnSeasonLoaded.Raise();
}

}  // namespace world
