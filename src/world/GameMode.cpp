#include "world/GameMode.h"

#include "core/LevelManager.h"
#include "engine/base/log.h"
#include "engine/data/describe.h"
#include "engine/physics/physics.h"
#include "player/CharacterControllerMotor.h"
#include "ui/FerrowCursorControl.h"
#include "ui/PlayerUIBehaviour.h"

namespace world {

using namespace engine;

REGISTER_COMPONENT(SpawnPoint)
REGISTER_COMPONENT(GameMode)

void GameMode::WhenEnabled() { core::LevelManager::onGameLoaded.Add(this, &GameMode::OnGameLoaded); }
void GameMode::WhenDisabled() { core::LevelManager::onGameLoaded.Remove(this, &GameMode::OnGameLoaded); }

void GameMode::WhenStarted() {
    // A game that is being loaded may bring a player of its own.
    const core::LevelManager* director = core::LevelManager::Instance();
    if (!director || !director->IsLoading()) OnGameLoaded();
}

void GameMode::OnGameLoaded() {
    if (!player::Player::LocalPlayer()) {
        if (!m_PlayerPrefab) return LogError("Player prefab null, assign it in the inspector.");
        Instantiate(*m_PlayerPrefab);
        if (player::Player* player = player::Player::LocalPlayer()) PlacePlayer(*player);
    }
    auto* screens = World::Get().FindFirst<ui::PlayerUIBehavioursManager>(true);
    if (!screens && m_PlayerUIPrefab)
        screens = Instantiate(*m_PlayerUIPrefab).GetComponent<ui::PlayerUIBehavioursManager>();
    if (screens) screens->AttachToPlayer(player::Player::LocalPlayer());
    Destroy(m_SceneCamera.Get());
    ui::FerrowCursorControl::SetCursorActive(false);
}

void GameMode::PlacePlayer(player::Player& player) {
    Vec3 place = GetTransform().Position();
    Quat turn = GetTransform().Rotation();
    if (const auto* point = GetComponentInChildren<SpawnPoint>()) {
        place = point->GetTransform().Position();
        turn = point->GetTransform().Rotation();
    } else if (const auto hit = Physics::Raycast({place + up, -up}, 10, LayerMask::All(), Triggers::Without)) {
        place = hit->point + up * 0.1f;
    }
    if (auto* motor = player.GetModule<player::CharacterControllerMotor>()) motor->Teleport(place, turn);
}

}  // namespace world
