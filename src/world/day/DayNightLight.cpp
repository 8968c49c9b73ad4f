#include "world/day/DayNightLight.h"

#include "core/saves/LevelManager.h"
#include "engine/data/describe.h"
#include "engine/graphics/Light.h"
#include "world/day/WorldManager.h"

namespace world {

REGISTER_COMPONENT(DayNightLight)

void DayNightLight::WhenCreated() {
    WorldManager::ShopIsClosing.AddWhileEnabled(this, [this] { Switch(true); });
    WorldManager::ShopOpens.AddWhileEnabled(this, [this] { Switch(false); });
    core::LevelManager::onGameLoaded.AddWhileEnabled(this, [this] {
        if (const WorldManager* clock = WorldManager::Instance())
            Switch(clock->dayStatus != WorldManager::DayStatus::DayStarted);
    });
}

void DayNightLight::Switch(bool on) {
    for (engine::MovingLight* light : GetComponentsInChildren<engine::MovingLight>(true)) light->Object().SetActive(on);
}

}  // namespace world
