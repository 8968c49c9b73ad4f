#include "computer/ComputerController.h"

#include "core/EventManager.h"
#include "core/GAFerrow.h"
#include "core/input/KeybindsUI.h"
#include "core/input/OpenScreens.h"
#include "engine/data/describe.h"

namespace computer {

using namespace engine;
using core::EventManager;

REGISTER_COMPONENT(ComputerController)

void ComputerController::WhenCreated() {
    EventManager::computerScreenExit.AddWhileEnabled(this, &ComputerController::CloseComputerScreen);
    core::KeybindsUI::OnKeybindChanged.AddWhileEnabled(this, &ComputerController::UpdateKeys);
    placeable = GetComponentInParent<shopfloor::Placeable>();
    computerUI->onLeave.Add(this, &ComputerController::CloseComputerScreen);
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

void ComputerController::OnInteract(player::ICharacter& character) {
    if (!InteractionEnabled()) return;
    Interactable::OnInteract(character);
    interacted = true;
    SetInteractionEnabled(false);
    core::OpenScreens::Open(this, {.mode = core::PlayerActionType::Pause,
                                   .cursor = true,
                                   .hud = core::Hud::None,
                                   .camera = computerCam,
                                   .back = [this] { computerUI->Back(); }});
    computerUI->OpenComputer();
    EventManager::computerScreenEnter.Raise();
    core::GAFerrow::SendEvent("ComputerStart");
}

void ComputerController::CloseComputerScreen() {
    if (!std::exchange(interacted, false)) return;
    computerUI->CloseAllUI();
    computerUI->Object().SetActive(false);
    core::OpenScreens::Close(this);
    SetInteractionEnabled(true);
    EventManager::computerScreenExit.Raise();
}

void ComputerController::OnInteractThirdButton(player::ICharacter& character) {
    Interactable::OnInteractThirdButton(character);
    if (placeable) placeable->StartMove(false);
}

}  // namespace computer
