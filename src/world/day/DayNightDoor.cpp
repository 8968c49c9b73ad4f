#include "world/day/DayNightDoor.h"

#include "core/saves/LevelManager.h"
#include "engine/data/describe.h"
#include "engine/sound/Sound.h"
#include "player/Player.h"
#include "world/day/WorldManager.h"

namespace world {

using namespace engine;

REGISTER_COMPONENT(DayNightDoor)

void DayNightDoor::WhenCreated() {
    Door::WhenCreated();
    WorldManager::ShopOpens.AddWhileEnabled(this, &DayNightDoor::OnShopOpens);
    WorldManager::ShopIsClosing.AddWhileEnabled(this, &DayNightDoor::OnShopIsClosing);
    core::LevelManager::onGameLoaded.AddWhileEnabled(this, [this] {
        const WorldManager* clock = WorldManager::Instance();
        if (clock && clock->dayStatus != WorldManager::DayStatus::DayStarted) OnShopIsClosing();
    });
}

void DayNightDoor::OnInteract(player::ICharacter& character) {
    if (closedShop) Sound::PlayAt(m_DoorLocked, GetTransform().Position());
    else Door::OnInteract(character);
}

void DayNightDoor::OnShopOpens() {
    closedShop = false;
    SetDescriptionText("");
}

void DayNightDoor::OnShopIsClosing() {
    constexpr float near = 30;  // metres
    const player::Player* player = player::Player::LocalPlayer();
    if (player && glm::distance(player->GetTransform().Position(), GetTransform().Position()) < near) return;
    closedShop = true;
    SetDescriptionText(closedDescriptiontext);
    Shut();
}

}  // namespace world
