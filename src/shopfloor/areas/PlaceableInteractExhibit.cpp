/*
 * Turns the player's aim and button presses at one slot of a car stand into moves between that
 * stand and what the player holds. The slot writes its number into the stand's
 * InteractedPointIndex before a move, because the stand's checks and book-keeping work on that
 * index. After a press the button offers are worked out again, which also shows or hides the
 * hologram over an empty slot.
 */
#include "shopfloor/areas/PlaceableInteractExhibit.h"

#include "core/ObjectsManager.h"
#include "engine/data/describe.h"
#include "engine/time/Tween.h"
#include "shopfloor/areas/PlaceableInteractInfoExhibit.h"
#include "shopfloor/hands/HeldThings.h"

namespace shopfloor {

using namespace engine;
using player::ICharacter;

REGISTER_COMPONENT(PlaceableInteractExhibit)

void PlaceableInteractExhibit::WhenCreated() {
    PlaceableInteractBase::WhenCreated();
    exhibit = dynamic_cast<PlaceableInteractInfoExhibit*>(placeableInteractInfo.Get());
    // Ties the slot to the entry of the same number in the stand's list, so reordering the
    // siblings would make it serve another car.
    slot = GetTransform().SiblingIndex();
    buttons[first].inputType = player::InteractInputTypeEnum::GetKeyDown;
    buttons[second].inputType = player::InteractInputTypeEnum::GetKey;
    buttons[second].delay = 0.3f;
}

ProductsInfoBase* PlaceableInteractExhibit::Car() const {
    const auto& cars = exhibit->productsInfoList;
    // A number past the end of the list counts as an empty slot.
    return slot < int(cars.size()) ? cars[std::size_t(slot)].Get() : nullptr;
}

namespace {
/// A carton of the player's own design, say.
bool HasCars(const PlaceableInteractInfoBase* box) {
    const ProductsInfoBase* product = box ? box->ProductToMove() : nullptr;
    return product && product->Data().productType == core::ProductType::Car;
}
}  // namespace

void PlaceableInteractExhibit::UpdateHoverStatus(ICharacter& character) {
    const HeldThings held(character);
    const bool hasCarInHand = held.HasProducts() && held.products->CarryingProductType == core::ProductType::Car;
    const bool mayHoldCars = !held.Thing() && (hasCarInHand || !held.HasProducts());
    // With free hands or cars in hand the button stays on over a filled slot too, where the press
    // raises CarWanted. A box of cars needs an empty slot.
    Offer(first, mayHoldCars || (HasCars(held.Box()) && !Car()), "General5", "Place Car");
    Offer(second, Car() && mayHoldCars, "General5", "Take Car");
    OfferFurniture(held);
    mayHoldCars && !Car() ? ShowMarker() : HideMarker();
}

void PlaceableInteractExhibit::OnHoverEnd(ICharacter& character) {
    PlaceableInteractBase::OnHoverEnd(character);
    HideMarker();
}

void PlaceableInteractExhibit::HideMarker() {
    // The hologram is a shared object, so a slot touches it only while it keeps it in marker.
    if (!marker) return;
    Tweens::Stop(*marker);
    marker->SetActive(false);
    marker = nullptr;
}

void PlaceableInteractExhibit::OnInteract(ICharacter& character) {
    PlaceableInteractBase::OnInteract(character);
    HideOutline();
    // Has to precede the moves: the stand's ProductToMove, CapacityFull and AddProduct read this
    // index.
    exhibit->InteractedPointIndex = slot;
    const HeldThings held(character);
    // With a shut box the press goes to OpenClose and no car moves.
    if (held.IsBoxShut()) held.arms->OpenClose();
    else if (held.Box()) held.Box()->MoveFromThis(*exhibit, true);
    else if (held.HasProducts() && !Car()) held.products->MoveFromThis(*exhibit);
    else PlaceableInteractInfoExhibit::CarWanted.Raise(*exhibit, slot);
    UpdateHoverStatus(character);
}

void PlaceableInteractExhibit::OnInteractSecondButton(ICharacter& character) {
    PlaceableInteractBase::OnInteractSecondButton(character);
    HideOutline();
    exhibit->InteractedPointIndex = slot;
    if (ProductsInfoBase* car = Car()) exhibit->MoveFromThis(HeldThings(character).HoldFor(*car), true);
    UpdateHoverStatus(character);
}

void PlaceableInteractExhibit::ShowMarker() {
    const auto* objects = core::ObjectsManager::Instance();
    // A hologram that is already shown here is left alone, so repeated hover updates don't restart
    // its growth.
    if (!objects || marker) return;
    const bool onCards = exhibit->activeToyCarsPack;
    marker = onCards ? objects->ToyCarPackHologram : objects->CarStandEmptyPointHologram;
    Transform& body = marker->GetTransform();
    Tweens::Stop(*marker);
    body.SetPositionAndRotation(GetTransform().Position(), GetTransform().Rotation());
    marker->SetActive(true);
    const auto* places = exhibit->placePointData.GetPlacePointData(core::ProductPlacePointType::Car);
    const float size = places ? places->Point(slot).scale : 1;
    // At size 1 a loose car grows from 0.5 to 1.05, waits 0.3 seconds and settles at 0.8. A pack
    // grows to 0.8 at once, so the last step leaves it as it is.
    Sequence()
        .Append(Tween::Scale(body, (onCards ? 0.8f : 1.05f) * size, 0.3f).SetFrom(0.5f * size).SetEase(Ease::InOutSine))
        .Wait(0.3f)
        .Append(Tween::Scale(body, 0.8f * size, 0.3f));
}

}  // namespace shopfloor
