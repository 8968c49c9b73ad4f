/*
 * Swings a door between its shut and open rotations, or shakes it when it is locked. Turn sets the
 * goal, and a routine then moves the leaf frame by frame. Swing and Shake both write the leaf's
 * rotation, so whatever runs is stopped before either starts.
 */
#include "office/displays/SwingingDoor.h"

#include "engine/data/describe.h"
#include "engine/sound/Sound.h"
#include "engine/time/Random.h"
#include "engine/time/Smooth.h"
#include "office/displays/letPlayerThrough.h"

namespace office {

using namespace engine;

REGISTER_COMPONENT(SwingingDoor)

void SwingingDoor::WhenStarted() {
    Interactable::WhenStarted();
    defaulRot = GetTransform().LocalRotation();
    // Measured from the parent, not from the shut rotation: a leaf that is shut at 30 degrees
    // opens to 85, a swing of 55.
    openRot = FromEuler({0, DoorOpenAngle, 0});
    SetInteractionText(Phrase::Entry("General/Door"));
}

void SwingingDoor::OnInteract(player::ICharacter&) {
    if (!Time::Reached(m_NextTimeCanInteract)) return;
    // Set before the lock is looked at, so a locked door can't be shaken again at once either.
    // OpenDoor doesn't wait for it.
    m_NextTimeCanInteract = Time::now + m_InteractionThreshold;
    if (!isLocked) return Turn(!open);
    StopAllRoutines();
    StartRoutine(Shake());
}

void SwingingDoor::OpenDoor() {
    if (!isLocked) Turn(true);
}

void SwingingDoor::Turn(bool opens) {
    open = opens;
    Sound::PlayAt(m_DoorOpen, GetTransform().Position());
    StopAllRoutines();
    StartRoutine(Swing());
}

Routine SwingingDoor::Swing() {
    constexpr float there = 0.5f;  // degrees
    Transform& leaf = GetTransform();
    const Quat goal = open ? openRot : defaulRot;
    LetPlayerThrough(*this, true);
    // Each step covers a share of what is left, so the end is taken as reached within half a
    // degree and then set exactly.
    while (AngleBetween(leaf.LocalRotation(), goal) >= there) {
        leaf.SetLocalRotation(glm::slerp(leaf.LocalRotation(), goal, Share(smooth)));
        co_await NextFrame();
    }
    leaf.SetLocalRotation(goal);
    // Only a completed shutting makes the door solid again; an open one stays passable.
    if (!open) LetPlayerThrough(*this, false);
}

Routine SwingingDoor::Shake() {
    Sound::PlayAt(m_DoorLocked, GetTransform().Position());
    const double stop = Time::now + m_LockedAnimationDuration;
    float range = m_LockedAnimationRange, speed = 0;
    while (!Time::Reached(stop)) {
        GetTransform().SetLocalRotation(defaulRot * AngleAxis(Random::Float(-range, range), up));
        // The time left serves as smoothing time, so the shaking dies down towards the stop.
        range = Smooth(range, 0, speed, static_cast<float>(stop - Time::now));
        co_await NextFrame();
    }
    GetTransform().SetLocalRotation(defaulRot);
}

}  // namespace office
