#include "shopfloor/delivery/Truck.h"

#include "engine/data/describe.h"
#include "engine/object/object.h"
#include "engine/sound/AudioSource.h"
#include "engine/time/Time.h"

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
}

}  // namespace shopfloor
