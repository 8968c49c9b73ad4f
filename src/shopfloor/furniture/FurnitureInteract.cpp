#include "shopfloor/furniture/FurnitureInteract.h"

#include "core/input/KeybindsUI.h"
#include "engine/data/describe.h"
#include "player/Player.h"
#include "shopfloor/carry/CarryController.h"
#include "shopfloor/furniture/IAimedAt.h"
#include "shopfloor/placing/Placeable.h"

namespace shopfloor {

REGISTER_COMPONENT(FurnitureInteract)

void FurnitureInteract::WhenCreated() {
    core::KeybindsUI::OnKeybindChanged.AddWhileEnabled(this, &FurnitureInteract::ReadKeys);
    carryable = GetComponentInParent<Carryable>(true);
    placeable = GetComponentInParent<Placeable>(true);
    shelfSaleControl = GetComponent<IAimedAt>();
}

void FurnitureInteract::WhenStarted() {
    Interactable::WhenStarted();
    ReadKeys();
    SetHasButton(false, first);
    SetHasButton(true, second);
    SetInteractionText(engine::Phrase::Entry("General/Carry"), second);
}

void FurnitureInteract::ReadKeys() {
    if (const auto* input = core::InputManager::Instance())
        buttons[second].key = input->GetInputKeycodeByType(core::InputKeyType::StartPlaceModeAndCarryButton);
}

void FurnitureInteract::OnHoverStart(player::ICharacter& character) {
    Interactable::OnHoverStart(character);
    if (shelfSaleControl) shelfSaleControl->OnHoverStart();
}

void FurnitureInteract::OnHoverEnd(player::ICharacter& character) {
    Interactable::OnHoverEnd(character);
    if (shelfSaleControl) shelfSaleControl->OnHoverEnd();
}

void FurnitureInteract::OnInteractSecondButton(player::ICharacter& character) {
    Interactable::OnInteractSecondButton(character);
    carryOnInteract ? Carry() : ActiveBuildMove();
}

void FurnitureInteract::Carry() {
    auto* arms = player::Player::Module<CarryController>();
    if (!arms || !carryable) return;
    if (auto* outline = GetComponent<player::OutlinableFerrow>()) outline->DisableOutline();
    carryable->Carry(*arms);
}

void FurnitureInteract::ActiveBuildMove() {
    if (!placeable) return;
    if (auto* outline = GetComponent<player::OutlinableFerrow>()) outline->DisableOutline();
    placeable->StartMove(false);
}

}  // namespace shopfloor
