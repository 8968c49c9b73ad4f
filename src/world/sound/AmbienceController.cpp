/*
 * Two events drive one fade of the street's peopleVolume: the first nonzero count of pedestrians
 * on a started day raises it, and the day's end lowers it to 0. The flag set in between makes
 * later counts leave the volume alone until the day has ended.
 */
#include "world/sound/AmbienceController.h"

#include "engine/data/describe.h"
#include "engine/time/Tween.h"
#include "world/day/WorldManager.h"
#include "world/sound/Surroundings.h"
#include "world/town/PedestrianManager.h"

namespace world {

using namespace engine;

REGISTER_COMPONENT(AmbienceController)

void AmbienceController::WhenCreated() {
    WorldManager::OnDayEnd.AddWhileEnabled(this, &AmbienceController::OnDayEnd);
    PedestrianManager::OnActivePedestrianCountChanged.AddWhileEnabled(
        this, &AmbienceController::OnActivePedestrianCountChanged);
}

void AmbienceController::OnActivePedestrianCountChanged(int count) {
    const WorldManager* clock = WorldManager::Instance();
    const bool isOpen = clock && clock->dayStatus == WorldManager::DayStatus::DayStarted;
    if (count == 0 || ambienceSoundIsActive || !isOpen) return;
    ambienceSoundIsActive = true;
    Fade(0.45f, 15);
}

void AmbienceController::OnDayEnd() {
    ambienceSoundIsActive = false;
    Fade(0, 5);
}

void AmbienceController::Fade(float volume, float seconds) {
    Surroundings& street = Need<Surroundings>();
    // The old fade has to go first, or a 15-second rise could still be writing the same volume as
    // the 5-second fall.
    Tweens::Stop(street);
    Tween::Of(street, &Surroundings::peopleVolume, volume, seconds);
}

}  // namespace world
