#include "office/building/Dollar.h"

#include "core/record/PlayerDatabase.h"
#include "engine/data/describe.h"
#include "engine/physics/physics.h"
#include "engine/sound/AudioSource.h"
#include "engine/time/Tween.h"
#include "player/Player.h"

namespace office {

using namespace engine;

REGISTER_COMPONENT(Dollar)

void Dollar::WhenTriggerEntered(Collider& other) {
    if (other.GetComponentInParent<player::Player>()) Collect();
}

void Dollar::Collect() {
    if (std::exchange(collected, true)) return;
    Need<AudioSource>().Play();
    core::PlayerDatabase::Instance()->UpdatePocketMoneyCount(Money(dolarValue), false);
    Transform& place = GetTransform();
    Tween::Move(place, place.Position() + Vec3(0, 0.5f, 0), 0.25f);
    Tween::Scale(place, 0, 0.25f);
    StartRoutine(DestroyAndPlayEventTime());
}

Routine Dollar::DestroyAndPlayEventTime() {
    co_await Seconds{2};  // until it has been heard
    onCompletedCollect.Raise();
    Destroy(&Object());
}

void Dollar::LoadMembers(const SaveList& members) {
    members.Read(collected);
    if (collected) Destroy(&Object());
}

}  // namespace office
