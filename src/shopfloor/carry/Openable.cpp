/*
 * Keeps one flag for open or shut and raises an event when Open or Close sets it. OpenClose picks
 * one of the two by the flag, and both are virtual, so the steps of a derived class run too.
 * Loading restores the flag without raising either event.
 */
#include "shopfloor/carry/Openable.h"

#include "engine/data/describe.h"
#include "engine/physics/Rigidbody.h"
#include "engine/sound/Sound.h"

namespace shopfloor {

using namespace engine;

REGISTER_COMPONENT(Openable)

void Openable::Open(bool isPlayer) {
    isOpened = true;
    OnOpen.Raise();
    if (isPlayer && !openSound.Empty()) Sound::Play(openSound);
}

void Openable::Close(bool isPlayer) {
    isOpened = false;
    OnClose.Raise();
    if (isPlayer && !closeSound.Empty()) Sound::Play(closeSound);
}

void Openable::OpenClose(bool isPlayer) { isOpened ? Close(isPlayer) : Open(isPlayer); }

void Openable::LoadMembers(const SaveList& members) {
    members.Read(isOpened, furnitureSpecialId);
    OnGameLoad();
}

void Openable::OnGameLoad() {
    constexpr float lost = -1000;  // it fell out of the world
    // Only a thing with a Rigidbody is brought back: from y = -1200 it goes to (0, 3, 0), at -999
    // it stays.
    if (GetComponent<Rigidbody>() && GetTransform().Position().y <= lost) GetTransform().SetPosition({0, 3, 0});
}

}  // namespace shopfloor
