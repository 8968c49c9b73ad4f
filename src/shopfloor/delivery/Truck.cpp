/*
 * Gives a truck what belongs to driving: turning wheels, engine sound, the shut shape, and a push
 * for a player who stands in the way. MoveStart and MoveStop set the flag that EachFrame checks.
 * The truck's own position isn't changed here, so whoever starts it must also move it.
 */
#include "shopfloor/delivery/Truck.h"

#include "engine/data/describe.h"
#include "engine/physics/CapsuleMover.h"
#include "engine/sound/AudioSource.h"
#include "engine/time/Time.h"
#include "player/Player.h"

namespace shopfloor {

using namespace engine;

REGISTER_COMPONENT(Truck)

void Truck::MoveStart() {
    moving = true;
    if (auto* engine = GetComponent<AudioSource>(); engine && !engine->IsPlaying()) engine->Play();
    Need<Model>().SetShape(shut);
}

void Truck::MoveStop() {
    moving = false;
    Need<Model>().SetShape(open);
}

void Truck::EachFrame() {
    constexpr float turn = 750;  // degrees a second
    if (!moving) return;
    for (const Ref<Transform>& wheel : wheels)
        wheel->SetLocalRotation(wheel->LocalRotation() * AngleAxis(turn * Time::delta, right));
    PutPlayerAside();
}

/// Before it gets there, or it would push the player along the road.
void Truck::PutPlayerAside() const {
    constexpr float halfWidth = 1.8f, ahead = 8, behind = -3.5f, speed = 7;  // metres, metres a second
    const player::Player* player = player::Player::LocalPlayer();
    auto* mover = player ? player->GetComponent<CapsuleMover>() : nullptr;
    if (!mover) return;
    const Vec3 place = GetTransform().PointToLocal(player->GetTransform().Position());
    // Measured along the truck's own axes: a player 1 m to the side and 7 m ahead is in the way,
    // one 2 m to the side isn't.
    if (std::abs(place.x) > halfWidth || place.z > ahead || place.z < behind) return;
    // The push goes to the side where the player already is: x = -1 leads left, x = 0 or more
    // leads right.
    mover->Move(GetTransform().Rotation() * right * ((place.x < 0 ? -speed : speed) * Time::delta));
}

}  // namespace shopfloor
