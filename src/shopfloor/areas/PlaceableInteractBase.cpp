#include "shopfloor/areas/PlaceableInteractBase.h"

#include "core/input/InputManager.h"
#include "engine/data/describe.h"
#include "engine/time/Tween.h"
#include "shopfloor/areas/ShelfSaleControl.h"
#include "shopfloor/carry/Carryable.h"
#include "shopfloor/hands/HeldThings.h"
#include "shopfloor/placing/Placeable.h"
#include "shopfloor/registry/LinnetController.h"

namespace shopfloor {

using namespace engine;
using core::InputKeyType;
using player::ICharacter;

void PlaceableInteractBase::WhenCreated() {
    if (!placeableInteractInfo) placeableInteractInfo = GetComponentInParent<PlaceableInteractInfoBase>(true);
    placeable = GetComponentInParent<Placeable>(true);
    shelfSaleControl = GetComponentInParent<ShelfSaleControl>(true);
}

void PlaceableInteractBase::OnHoverStart(ICharacter& character) {
    Interactable::OnHoverStart(character);
    if (const auto* input = core::InputManager::Instance()) {
        buttons[first].key = input->GetInputKeycodeByType(InputKeyType::ShelfAddItemButton);
        buttons[second].key = input->GetInputKeycodeByType(InputKeyType::ShelfRemoveItemButton);
        buttons[third].key = input->GetInputKeycodeByType(InputKeyType::StartPlaceModeAndCarryButton);
    }
    UpdateHoverStatus(character);
    // Customers and workers may be at it, too.
    user = &character;
    LinnetController::OnProductStockUpdated.Add(this, &PlaceableInteractBase::Refresh);
    InteractProductsHandler::ProductCarryingCountChanged.Add(this, &PlaceableInteractBase::Refresh);
}

void PlaceableInteractBase::Refresh() {
    HideOutline();
    if (user) UpdateHoverStatus(*user);
}

void PlaceableInteractBase::OnHoverEnd(ICharacter& character) {
    Interactable::OnHoverEnd(character);
    LinnetController::OnProductStockUpdated.RemoveAll(this);
    InteractProductsHandler::ProductCarryingCountChanged.RemoveAll(this);
    if (shelfSaleControl) shelfSaleControl->OnHoverEnd();
}

void PlaceableInteractBase::Offer(int button, bool on, const char* table, const char* key) {
    if (on) buttons[button].text = {table, key};
    SetHasButton(on, button);
}

void PlaceableInteractBase::OfferFurniture(const HeldThings& held) {
    const bool canMove = placeable && (!carryOnInteract || placeable->CanCarry());
    Offer(third, canMove && held.IsFree(), "General", "Carry");
    if (shelfSaleControl) held.IsFree() ? shelfSaleControl->OnHoverStart() : shelfSaleControl->OnHoverEnd();
}

void PlaceableInteractBase::HideOutline() {
    auto* outline = GetComponent<player::OutlinableFerrow>();
    if (!outline) return;
    outline->DisableOutline();
    Tweens::Stop(*outline);
    Tween::Call(*outline, 0.6f, [this, outline] {
        if (HoverActive()) outline->ActiveOutline();
    });
}

void PlaceableInteractBase::OnInteractThirdButton(ICharacter& character) {
    Interactable::OnInteractThirdButton(character);
    const HeldThings held(character);
    if (!placeable || !held.IsFree()) return;
    OnHoverEnd(character);  // no line round what is moved
    if (!carryOnInteract) placeable->StartMove(false);
    else if (placeable->CanCarry()) placeable->carryable->Carry(*held.arms);
}

}  // namespace shopfloor
