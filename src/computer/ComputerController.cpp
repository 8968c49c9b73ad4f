#include "computer/ComputerController.h"

#include "core/EventManager.h"
#include "core/GAFerrow.h"
#include "core/input/KeybindsUI.h"
#include "engine/data/describe.h"

namespace computer {

using namespace engine;
using core::EventManager;

REGISTER_COMPONENT(ComputerController)

void ComputerController::WhenCreated() {
    EventManager::computerScreenExit.AddWhileEnabled(this, &ComputerController::Close);
    core::KeybindsUI::OnKeybindChanged.AddWhileEnabled(this, &ComputerController::UpdateKeys);
    placeable = GetComponentInParent<shopfloor::Placeable>();
    computerUI->onLeave.Add(this, &ComputerController::Close);
}

void ComputerController::WhenStarted() {
    Interactable::WhenStarted();
    buttons[third].has = placeable;
    UpdateKeys();
}

void ComputerController::UpdateKeys() {
    if (auto* keys = core::InputManager::Instance())
        buttons[third].key = keys->GetInputKeycodeByType(core::InputKeyType::StartPlaceModeAndCarryButton);
}

void ComputerController::OnSeated() {
    computerUI->OpenComputer();
    EventManager::computerScreenEnter.Raise();
    core::GAFerrow::SendEvent("ComputerStart");
}

void ComputerController::OnLeft() {
    if (computerUI) {
        computerUI->CloseAllUI();
        computerUI->Object().SetActive(false);
    }
    EventManager::computerScreenExit.Raise();
}

void ComputerController::OnInteractThirdButton(player::ICharacter& character) {
    Interactable::OnInteractThirdButton(character);
    if (placeable) placeable->StartMove(false);
}

}  // namespace computer
