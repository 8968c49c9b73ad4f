#include "decor/light/OfficeLightActivator.h"

#include "engine/data/describe.h"
#include "engine/graphics/Light.h"
#include "engine/time/Tween.h"
#include "world/day/WorldManager.h"

namespace decor {

using namespace engine;
using world::WorldManager;

REGISTER_COMPONENT(OfficeLightActivator)

void OfficeLightActivator::WhenEnabled() {
    WorldManager::OfficeLightActiveEvent.Add(this, &OfficeLightActivator::Active);
    WorldManager::OfficeLightCloseEvent.Add(this, &OfficeLightActivator::Disable);
    Need<Room>().SetLamps(byDay);
}

void OfficeLightActivator::WhenDisabled() {
    WorldManager::OfficeLightActiveEvent.Remove(this, &OfficeLightActivator::Active);
    WorldManager::OfficeLightCloseEvent.Remove(this, &OfficeLightActivator::Disable);
}

void OfficeLightActivator::Active() { Turn(1); }
void OfficeLightActivator::Disable() { Turn(byDay); }

void OfficeLightActivator::Turn(float strength) {
    Room& room = Need<Room>();
    Tweens::Stop(room);
    Tween::Of(room, &Room::Lamps, &Room::SetLamps, strength, 1);
}

}  // namespace decor
