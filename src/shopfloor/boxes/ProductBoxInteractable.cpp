#include "shopfloor/boxes/ProductBoxInteractable.h"

#include "engine/data/describe.h"
#include "engine/sound/Sound.h"
#include "shopfloor/areas/PlaceableInteractInfoBox.h"
#include "shopfloor/boxes/ProductBoxController.h"
#include "shopfloor/carry/BoxOpenClose.h"
#include "shopfloor/carry/Carryable.h"
#include "shopfloor/hands/HeldThings.h"

namespace shopfloor {

using core::InputKeyType;
using player::ICharacter;

REGISTER_COMPONENT(ProductBoxInteractable)

void ProductBoxInteractable::WhenCreated() {
    box = GetComponent<ProductBoxController>();
    interactType = player::InteractionType::ProductBox;
    buttons[first] = {
        .inputType = player::InteractInputTypeEnum::GetKey, .delay = 0.12f, .text = {"KeyboardManagement", "Placeit"}};
    buttons[second] = {.inputType = player::InteractInputTypeEnum::GetKey,
                       .delay = 0.3f,
                       .text = {"LinnetGeneralTable", "TakeTheDress"}};
    buttons[third].text = {"General", "Carry"};
}

void ProductBoxInteractable::OnHoverStart(ICharacter& character) {
    Interactable::OnHoverStart(character);
    if (const auto* input = core::InputManager::Instance()) {
        buttons[second].key = input->GetInputKeycodeByType(InputKeyType::ShelfRemoveItemButton);
        buttons[third].key = input->GetInputKeycodeByType(InputKeyType::StartPlaceModeAndCarryButton);
    }
    UpdateHoverStatus(character);
}

void ProductBoxInteractable::UpdateHoverStatus(ICharacter& character) {
    const HeldThings held(character);
    const PlaceableInteractInfoBase* other = held.Box();
    const bool isOpen = box->boxOpenClose->isOpened && (other || !held.Thing());
    SetHasButton(isOpen && (other ? other->placedProductsCount > 0 : held.HasProducts()), first);
    SetHasButton(isOpen && !held.IsBoxShut() && box->placeableInteractInfoBox->placedProductsCount > 0, second);
    SetHasButton(held.IsFree(), third);
}

void ProductBoxInteractable::OnInteract(ICharacter& character) {
    Interactable::OnInteract(character);
    const HeldThings held(character);
    if (held.IsBoxShut()) held.arms->OpenClose();
    else if (held.Box()) held.Move(*held.Box(), *box->placeableInteractInfoBox);
    else if (held.HasProducts()) held.Move(held.Hold(), *box->placeableInteractInfoBox);
    UpdateHoverStatus(character);
}

void ProductBoxInteractable::OnInteractSecondButton(ICharacter& character) {
    Interactable::OnInteractSecondButton(character);
    const HeldThings held(character);
    if (const ProductsInfoBase* product = box->placeableInteractInfoBox->ProductToMove())
        held.Move(*box->placeableInteractInfoBox, held.Box() ? *held.Box() : held.HoldFor(*product));
    UpdateHoverStatus(character);
}

void ProductBoxInteractable::OnInteractThirdButton(ICharacter& character) {
    Interactable::OnInteractThirdButton(character);
    const HeldThings held(character);
    if (!held.IsFree()) return;
    OnHoverEnd(character);  // no line round what is held
    box->carryable->Carry(*held.arms);
}

}  // namespace shopfloor
