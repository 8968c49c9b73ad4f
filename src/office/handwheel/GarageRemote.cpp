/*
 * On the start of a use, works the nearest door in reach that has a HouseDoorHelper and can be
 * interacted with, or plays a refusal when there is none.
 */
#include "office/handwheel/GarageRemote.h"

#include "engine/data/describe.h"
#include "engine/object/object.h"
#include "engine/sound/Sound.h"
#include "office/houses/SaleSign.h"
#include "world/home/Door.h"

namespace office {

using namespace engine;

REGISTER_COMPONENT(GarageRemote)

void GarageRemote::Use(player::UsePhase phase) {
    if (phase != player::UsePhase::Start) return;
    world::Door* nearest = nullptr;
    // Both the limit and the best so far: from 16, a door at 12 lowers it to 12, and one at 14 is
    // then passed over.
    float distance = reach;
    for (const HouseDoorHelper* house : World::Get().FindAll<HouseDoorHelper>()) {
        auto& door = house->Need<world::Door>();
        const float way = glm::distance(door.GetTransform().Position(), GetTransform().Position());
        if (!door.InteractionEnabled() || way > distance) continue;
        nearest = &door;
        distance = way;
    }
    Sound::Play(nearest ? "ui/tick" : "craft/refuse");
    if (nearest) nearest->OpenClose(this);
}

}  // namespace office
