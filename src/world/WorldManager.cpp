#include "world/WorldManager.h"

#include "engine/data/describe.h"

namespace world {

REGISTER_COMPONENT(WorldManager)

void WorldManager::StartNextDay() {
    ++totalDays;
    OnNextDayStarted.Raise();
}

}  // namespace world
