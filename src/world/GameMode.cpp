#include "world/GameMode.h"

#include "core/input/FerrowCursorControl.h"
#include "core/record/PlayerDatabase.h"
#include "core/saves/LevelManager.h"
#include "engine/base/log.h"
#include "engine/data/Template.h"
#include "engine/data/describe.h"
#include "engine/physics/physics.h"
#include "player/Player.h"
#include "player/PlayerUIBehaviour.h"
#include "player/motion/CharacterControllerMotor.h"
#include "world/SpawnPoint.h"
#include "world/home/CharacterSleepHandler.h"

namespace world {

using namespace engine;

REGISTER_COMPONENT(GameMode)

bool SpawnPointData::IsDefault() const {
    return glm::dot(Position, Position) < 0.1f && AngleBetween(Rotation, noTurn) < 0.1f;
}

void GameMode::WhenCreated() { core::LevelManager::onGameLoaded.AddWhileEnabled(this, &GameMode::OnGameLoaded); }

void GameMode::WhenStarted() {
    // A game that is being loaded may bring a player of its own.
    const core::LevelManager* director = core::LevelManager::Instance();
    if (!director || !director->IsLoading()) OnGameLoaded();
}

void GameMode::OnGameLoaded() {
    if (!player::Player::LocalPlayer()) {
        if (!m_PlayerPrefab) return LogError("Player prefab null, assign it in the inspector.");
        Instantiate(*m_PlayerPrefab);
        OnPlayerRespawn();
    }
    auto* screens = World::Get().FindFirst<player::PlayerUIBehavioursManager>(true);
    if (!screens && m_PlayerUIPrefab)
        screens = Instantiate(*m_PlayerUIPrefab).GetComponent<player::PlayerUIBehavioursManager>();
    if (screens) screens->AttachToPlayer(player::Player::LocalPlayer());
    Destroy(m_SceneCamera.Get());
    core::FerrowCursorControl::SetCursorActive(false);
}

void GameMode::OnPlayerRespawn() {
    const player::Player* player = player::Player::LocalPlayer();
    if (!player) return;
    const SpawnPointData place = GetSpawnData(*player);
    if (auto* motor = player->GetModule<player::CharacterControllerMotor>())
        motor->Teleport(place.Position, place.Rotation);
}

SpawnPointData GameMode::GetSpawnData(const player::Player& player) const {
    if (const auto* sleeper = player.GetModule<CharacterSleepHandler>()) {
        const SpawnPointData bed{sleeper->LastSleepPosition(), sleeper->LastSleepRotation()};
        if (!bed.IsDefault()) return bed;
    }
    if (const auto* point = GetComponentInChildren<SpawnPoint>()) {
        if (auto* record = core::PlayerDatabase::Instance()) record->gameOpenedFirstTime = true;
        const SpawnPointData start{point->GetTransform().Position(), point->GetTransform().Rotation()};
        if (!start.IsDefault()) return start;
    }
    const Vec3 place = GetTransform().Position();
    const auto ground = Physics::Raycast({place + up, -up}, 10, LayerMask::All(), Triggers::Without);
    return {ground ? ground->point + up * 0.1f : place, GetTransform().Rotation()};
}

}  // namespace world
