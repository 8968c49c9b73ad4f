/*
 * Fades a room's lamps to a strength that follows from two flags: whether it is evening and
 * whether the lamps are switched on. World events set the first, Switch the second, and Turn works
 * out the result.
 */
#include "decor/light/OfficeLightActivator.h"

#include "engine/data/describe.h"
#include "engine/graphics/Light.h"
#include "engine/time/Tween.h"
#include "world/day/WorldManager.h"

namespace decor {

using namespace engine;
using world::WorldManager;

REGISTER_COMPONENT(OfficeLightActivator)

void OfficeLightActivator::WhenCreated() {
    WorldManager::OfficeLightActiveEvent.AddWhileEnabled(this, &OfficeLightActivator::Active);
    WorldManager::OfficeLightCloseEvent.AddWhileEnabled(this, &OfficeLightActivator::Disable);
}

void OfficeLightActivator::WhenEnabled() { Turn(0); }

void OfficeLightActivator::Active() {
    isEvening = true;
    Turn(1);
}

void OfficeLightActivator::Disable() {
    isEvening = false;
    Turn(1);
}

void OfficeLightActivator::Switch(bool on) {
    isOn = on;
    Turn(0.15f);
}

void OfficeLightActivator::Turn(float seconds) {
    Room& room = Need<Room>();
    // Being switched off wins over the time of day: off gives 0, evening 1, day byDay (0.8). As
    // isEvening is kept up to date meanwhile, lamps switched on again after dark go straight to 1.
    const float strength = !isOn ? 0 : isEvening ? 1 : byDay;
    // A fade still under way would otherwise go on setting the lamps against the new one.
    Tweens::Stop(room);
    if (seconds > 0) Tween::Of(room, &Room::Lamps, &Room::SetLamps, strength, seconds);
    else room.SetLamps(strength);
}

}  // namespace decor
