#include "shopfloor/areas/PlaceableInteract.h"

#include "engine/data/describe.h"
#include "engine/sound/Sound.h"
#include "shopfloor/hands/HeldThings.h"

namespace shopfloor {

using player::ICharacter;

REGISTER_COMPONENT(PlaceableInteract)

void PlaceableInteract::WhenCreated() {
    PlaceableInteractBase::WhenCreated();
    buttons[first].inputType = buttons[second].inputType = player::InteractInputTypeEnum::GetKey;
}

void PlaceableInteract::UpdateHoverStatus(ICharacter& character) {
    const HeldThings held(character);
    const bool hasGoods = placeableInteractInfo->placedProductsCount > 0, hasBox = held.Box();
    // A lid takes its time; then the goods follow each other quickly.
    const float pause = held.IsBoxShut() ? 0.4f : hasBox ? 0.05f : 0.12f;
    buttons[first].delay = pause;
    buttons[second].delay = hasBox ? pause : 0.3f;
    const bool canPlace = hasBox ? held.Box()->placedProductsCount > 0 : !held.Thing() && held.HasProducts();
    Offer(first, canPlace, "KeyboardManagement", "Placeit");
    Offer(second, hasGoods && (hasBox || !held.Thing()), "LinnetGeneralTable", "TakeTheDress");
    OfferFurniture(held);
}

void PlaceableInteract::OnInteract(ICharacter& character) {
    PlaceableInteractBase::OnInteract(character);
    HideOutline();
    const HeldThings held(character);
    if (held.IsBoxShut()) {
        held.arms->OpenClose();
    } else if (PlaceableInteractInfoBase* box = held.Box()) {
        held.Move(*box, *placeableInteractInfo);
    } else if (!held.Thing() && held.HasProducts()) {
        held.Move(held.Hold(), *placeableInteractInfo);
    }
    UpdateHoverStatus(character);
}

void PlaceableInteract::OnInteractSecondButton(ICharacter& character) {
    PlaceableInteractBase::OnInteractSecondButton(character);
    const HeldThings held(character);
    const ProductsInfoBase* product = placeableInteractInfo->ProductToMove();
    if (!product) return;
    HideOutline();
    if (held.IsBoxShut()) {
        held.arms->OpenClose();
    } else if (PlaceableInteractInfoBase* box = held.Box()) {
        held.Move(*placeableInteractInfo, *box);
    } else if (!held.Thing()) {
        const int before = placeableInteractInfo->placedProductsCount;
        held.Move(*placeableInteractInfo, held.HoldFor(*product));
        if (placeableInteractInfo->placedProductsCount < before)
            engine::Sound::PlayAt("goods/toy_place", GetTransform().Position());
    }
    UpdateHoverStatus(character);
}

}  // namespace shopfloor
