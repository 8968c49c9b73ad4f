/*
 * Moves the player to a spawn point when the stuck event is raised. The point depends on tutorial
 * progress and on the distance from the motor's present position. Without a motor or a suitable
 * point nothing happens.
 */
#include "player/motion/StuckTeleportController.h"

#include "core/EventManager.h"
#include "core/record/PlayerDatabase.h"
#include "engine/data/describe.h"
#include "player/Player.h"
#include "player/motion/CharacterControllerMotor.h"

namespace player {

using namespace engine;

REGISTER_COMPONENT(TownSpawnPoint)
REGISTER_COMPONENT(StuckTeleportController)

namespace {

constexpr int tutorialStepsAtHome = 4;

/// The first home point for somebody who is new, else the nearest of the others. Null when there is none.
const TownSpawnPoint* ChoosePoint(Vec3 from) {
    const core::PlayerDatabase* record = core::PlayerDatabase::Instance();
    // Without a record the player doesn't count as new. With an unfinished tutorial, index 3 still
    // does and 4 doesn't.
    const bool isNew = record && !record->tutorialData.tutorialCompleted &&
                       record->tutorialData.currentTutorialIndex < tutorialStepsAtHome;
    const TownSpawnPoint* nearest = nullptr;
    float shortest = 0;
    for (const TownSpawnPoint* point : World::Get().FindAll<TownSpawnPoint>()) {
        // If no home point exists, a new player gets the nearest of the others.
        if (point->teleportInHomeTutorialOnly) {
            if (isNew) return point;
            continue;
        }
        const float distance = glm::distance(from, point->GetTransform().Position());
        // The first candidate is taken whatever its distance; on a tie the earlier one stays.
        if (nearest && distance >= shortest) continue;
        nearest = point;
        shortest = distance;
    }
    return nearest;
}

}  // namespace

void StuckTeleportController::WhenCreated() {
    core::EventManager::StuckTeleportEvent.AddWhileEnabled(this, &StuckTeleportController::StuckTeleport);
}

void StuckTeleportController::StuckTeleport() {
    auto* motor = Player::Module<CharacterControllerMotor>();
    const TownSpawnPoint* point = motor ? ChoosePoint(motor->GetTransform().Position()) : nullptr;
    // A null motor also leaves the point null, so this one test covers both.
    if (point) motor->Teleport(point->GetTransform().Position(), point->GetTransform().Rotation());
}

}  // namespace player
