/*
 * Switches collisions between the local player's capsule and the colliders of a thing off or on;
 * without a player or capsule it does nothing.
 */
#include "office/displays/letPlayerThrough.h"

#include "engine/physics/physics.h"
#include "player/Player.h"

namespace office {

using namespace engine;

void LetPlayerThrough(const Component& thing, bool on) {
    const player::Player* player = player::Player::LocalPlayer();
    CapsuleMover* body = player ? player->GetComponent<CapsuleMover>() : nullptr;
    if (!body) return;
    for (Collider* collider : thing.GetComponentsInChildren<Collider>(true))
        Physics::IgnoreCollision(*body, *collider, on);
}

}  // namespace office
