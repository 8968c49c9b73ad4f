/*
 * Adds to the common product handling what a box needs: it hides its contents under a shut lid,
 * plays sounds and keeps the box's CanSell flag in step with its count. Opening shows the products
 * at once, while closing starts a delayed routine that hides them. Changes of the contents through
 * moves and spawns end in UpdateSellButton, after the base class has brought the count up to date.
 */
#include "shopfloor/areas/PlaceableInteractInfoBox.h"

#include "engine/data/describe.h"
#include "engine/sound/Sound.h"
#include "engine/time/Tween.h"
#include "shopfloor/boxes/ProductBoxController.h"
#include "shopfloor/carry/CarryController.h"
#include "shopfloor/carry/Carryable.h"

namespace shopfloor {

using namespace engine;
using core::ProductType;

REGISTER_COMPONENT(PlaceableInteractInfoBox)

void PlaceableInteractInfoBox::WhenCreated() {
    PlaceableInteractInfoBase::WhenCreated();
    // A box without a lid gets no listeners, so its contents don't follow any opening or closing.
    if (!boxOpenable) return;
    boxOpenable->OnOpen.AddWhileEnabled(this, &PlaceableInteractInfoBox::BoxOnOpen);
    boxOpenable->OnClose.AddWhileEnabled(this, &PlaceableInteractInfoBox::BoxOnClose);
}

Transform& PlaceableInteractInfoBox::PlacesParent() const {
    return pointsParent ? pointsParent->GetTransform() : GetTransform();
}

// Its lid

void PlaceableInteractInfoBox::BoxOnOpen() {
    // Cancels a hiding that is still waiting, in case the lid was shut less than a second ago.
    hiding.Stop();
    if (pointsParent) pointsParent->SetActive(true);
    UpdateSellButton();
}

void PlaceableInteractInfoBox::BoxOnClose() {
    hiding.Stop();
    hiding = StartRoutine(HideProducts(1));
}

/// Under the shut lid nobody sees them.
Routine PlaceableInteractInfoBox::HideProducts(float delay) {
    co_await Seconds{delay};
    // The lid is asked again after the wait. Loading starts this routine without knowing the lid's
    // state, and an open box must keep its contents visible.
    if (pointsParent && !(boxOpenable && boxOpenable->isOpened)) pointsParent->SetActive(false);
}

void PlaceableInteractInfoBox::UpdateSellButton() {
    auto* box = GetComponentInParent<Carryable>(true);
    const bool isEmpty = placedProductsCount <= 0;
    // Stores the new state and compares it with the old one, so the event is raised on changes
    // only. Taking the last product turns CanSell from false to true; taking one of five changes
    // nothing.
    if (!box || std::exchange(box->CanSell, isEmpty) == isEmpty) return;
    if (box->isCurrentlyMoving) CarryController::OnSellStatusChanged.Raise(box);
}

// Its products

void PlaceableInteractInfoBox::FillProducts(core::ProductData& product, const TwitchProductInfo* gift) {
    // A product of an unsuitable size leaves the box as it was.
    if (!placePointData.CanPlace(product.placePointType)) return;
    lastProductSpecialId = product.specialId;
    auto* box = gift ? GetComponentInParent<ProductBoxController>(true) : nullptr;
    if (box) box->SetTwitchBox(gift->username, gift->bitStar);
    // The gift's count is cut to the capacity by the base class, so 20 in a box with 12 places
    // gives 12.
    SpawnProducts(gift ? gift->spawnProductCount : PlaceableAreaCapacity(product.placePointType));
    // Hides them at once, without the delay that BoxOnClose has.
    if (pointsParent) pointsParent->SetActive(false);
}

void PlaceableInteractInfoBox::SpawnProducts(int count) {
    PlaceableInteractInfoBase::SpawnProducts(count);
    UpdateSellButton();
}

void PlaceableInteractInfoBox::MoveFromThis(PlaceableInteractInfoBase& target, bool isPlayer) {
    const int before = placedProductsCount;
    PlaceableInteractInfoBase::MoveFromThis(target, isPlayer);
    // The base class doesn't report a refusal; an unchanged count shows that nothing left the box,
    // so there is no sound.
    if (placedProductsCount == before) return;
    if (isPlayer) Sound::PlayAt("goods/toy_take", GetTransform().Position());
    UpdateSellButton();
}

void PlaceableInteractInfoBox::MoveProductsToPlaceableArea(ProductsInfoBase& product, bool isPlayer) {
    PlaceableInteractInfoBase::MoveProductsToPlaceableArea(product, isPlayer);
    Sound::PlayAt("goods/toy_place", GetTransform().Position());
    UpdateSellButton();
}

void PlaceableInteractInfoBox::PlayPlaceAnimation(ProductsInfoBase& product) {
    // The product is already booked, so the last index is its own.
    const int place = placedProductsCount - 1;
    switch (product.Data().productType) {
        case ProductType::CombinedBoxes:
            return Fly(product, place, {0.2f, 0.5f, Ease::OutQuad});
        case ProductType::MegaSupriseBox:
            return Fly(product, place, {0.4f, 0.5f});
        case ProductType::RaceTrackBox:
            return Fly(product, place, {0.45f, 0.5f, Ease::OutQuad});
        default:
            return Fly(product, place, {0.6f, 0.3f});
    }
}

void PlaceableInteractInfoBox::OnGameLoad() {
    PlaceableInteractInfoBase::OnGameLoad();
    hiding.Stop();
    hiding = StartRoutine(HideProducts(0.5f));  // by then the lid is as it was saved
}

}  // namespace shopfloor
