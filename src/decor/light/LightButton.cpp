/*
 * Flips the office lights and keeps lamps, switch model and button text in step with one flag,
 * isOpen. Using the switch and loading a save both change that flag and then call OpenClose, which
 * derives the rest from it.
 */
#include "decor/light/LightButton.h"

#include "engine/data/describe.h"
#include "engine/graphics/Model.h"
#include "engine/sound/Sound.h"

namespace decor {

REGISTER_COMPONENT(LightButton)

void LightButton::OnInteract(player::ICharacter& character) {
    Interactable::OnInteract(character);
    isOpen = !isOpen;
    engine::Sound::PlayAt("shop/switch", GetTransform().Position());
    OpenClose();
    DisableActiveInteractable();
}

void LightButton::LoadMembers(const SaveList& members) {
    members.Read(isOpen);
    OpenClose();
}

void LightButton::OpenClose() {
    lights->Switch(isOpen);
    Need<engine::Model>().SetShape(isOpen ? "workshop/rocker_switch on=1" : "workshop/rocker_switch");
    buttons[first].text = {"Decor", isOpen ? "lightsOff" : "lightsOn"};  // what it does next
}

}  // namespace decor
