#include "customers/staff/StockerBrain.h"

#include "core/catalogue/ProductData.h"
#include "customers/staff/RestBrain.h"
#include "customers/visit/CustomerSpeechBubble.h"
#include "engine/data/describe.h"
#include "shopfloor/areas/PlaceableInteractInfoBox.h"
#include "shopfloor/boxes/ProductBoxController.h"
#include "shopfloor/boxes/StorageShelf.h"
#include "shopfloor/carry/BoxOpenClose.h"
#include "shopfloor/placing/Placeable.h"
#include "world/day/WorldManager.h"

namespace customers {

using namespace engine;
using namespace shopfloor;

REGISTER_COMPONENT(StoreWorkerBrain)
REGISTER_COMPONENT(StorageWorkerBrain)

ProductBoxController* StockerBrain::CarriedBox() const {
    const Carryable* thing = workerController->carryController->currentCarryable;
    return thing ? thing->GetComponent<ProductBoxController>() : nullptr;
}

Routine StockerBrain::GoToCarryableObject(BoxPick pick) {
    const Ref<Carryable> thing = pick.box->carryable;
    co_await WalkTo(pick.takePoint, thing->placeable, thing);
    if (!arrived || !thing) co_return;
    Face(thing->GetTransform().Position());
    co_await Seconds(0.3f);
    if (!thing) co_return;
    workerController->carryController->Lift(*thing);
    co_await Seconds(0.5f);
}

Routine StockerBrain::FindEmptyStorageAndGoForDropBox() {
    const PlacePick pick = WorkerUtility::GetEmptyStorageShelfPoint(
        *workerController, CarriedBox()->placeableInteractInfoBox->lastProductSpecialId);
    if (!pick.place) {
        working = false;
        co_return;
    }
    const Reservation place(*pick.place, &StorageShelfPoint::isAnyWorkerGoingToThis, Object());
    co_await WalkTo(pick.takePoint, pick.place->storageShelf->placeable);
    if (!arrived || !pick.place || !CarriedBox()) co_return;
    Face(pick.place->GetTransform().Position());
    pick.place->AddBox(*workerController->carryController, false);
    co_await Seconds(1);
}

bool StockerBrain::IsNews(const core::ProductData* product) {
    const int today = world::WorldManager::Today();
    const auto hasSaidSo = [&](const StockerBrain* one) {
        const auto told = one->toldOn.find(product);
        return typeid(*one) == typeid(*this) && told != one->toldOn.end() && told->second == today;
    };
    if (!product || std::ranges::any_of(World::Get().FindAll<StockerBrain>(), hasSaidSo)) return false;
    toldOn[product] = today;
    return true;
}

// Shelves

Routine StoreWorkerBrain::UpdateBrain() {
    if (const ProductBoxController* box = CarriedBox()) {
        const PlaceableInteractInfoBox& inside = *box->placeableInteractInfoBox;
        if (inside.placedProductsCount == 0) {
            workerController->carryController->DestroyCarryObject();
            co_await Seconds(0.5f);
        } else if (const ShelfPick shelf =
                       WorkerUtility::GetOneEmptyProductShelf(*workerController, inside.lastProductSpecialId);
                   shelf.area) {
            co_await GoToShelfForFill(shelf);
        } else {
            co_await FindEmptyStorageAndGoForDropBox();
            // With the racks full it would serve this product alone until the box is empty.
            if (!working && WorkerUtility::SelectRandomProduct(*workerController).box) co_await PutAside();
        }
    } else if (const BoxPick pick = WorkerUtility::SelectRandomProduct(*workerController); pick.box) {
        co_await GoToCarryableObject(pick);
    } else {
        working = false;
        SayWhyWaiting();
    }
}

void StoreWorkerBrain::SayWhyWaiting() {
    const core::ProductData* product = WorkerUtility::ProductWithoutBoard();
    if (!IsNews(product)) return;
    WaitsForBoard.Raise(*product);
    if (auto* bubble = GetComponentInChildren<CustomerSpeechBubble>(true))
        bubble->ShowMessage(Phrase::Entry("CustomerMessages/noBoard", {{"product", product->Name()}}), Mood::notFound);
}

/// The box stands where its worker rests until it is wanted again.
Routine StoreWorkerBrain::PutAside() {
    RestPoint* place = Need<RestBrain>().Place();
    if (!place) co_return;
    co_await WalkTo(&place->GetTransform());
    if (arrived) workerController->carryController->StopCarry();
    working = arrived;
}

Routine StoreWorkerBrain::GoToShelfForFill(ShelfPick pick) {
    const Ref<Placeable> furniture =
        pick.area->placeableAreaController ? pick.area->placeableAreaController->placeable : nullptr;
    co_await WalkTo(pick.takePoint, furniture);
    if (!arrived || !pick.area || !CarriedBox()) co_return;
    const Ref<ProductBoxController> box = CarriedBox();
    if (!box->boxOpenClose->isOpened) box->boxOpenClose->Open(false);
    Face(pick.area->GetTransform().Position());
    co_await Seconds(0.5f);
    const auto canGoOn = [&] {
        return box && pick.area && !(furniture && furniture->buildingMoveActive) &&
               box->placeableInteractInfoBox->CanMoveProduct(*pick.area, false);
    };
    while (canGoOn()) {
        box->placeableInteractInfoBox->MoveFromThis(*pick.area, false);
        co_await Seconds(0.1f);
    }
    co_await Seconds(0.5f);
}

// Deliveries

Routine StorageWorkerBrain::UpdateBrain() {
    if (CarriedBox()) {
        co_await FindEmptyStorageAndGoForDropBox();
    } else if (const BoxPick pick = WorkerUtility::GetUnstockedStorageBox(*workerController); pick.box) {
        const Reservation box(*pick.box, &ProductBoxController::isAnyWorkerGoingToPickUpBox, Object());
        // Its place, too: nobody should end up with a box that fits nowhere.
        const PlacePick goal = WorkerUtility::GetEmptyStorageShelfPoint(
            *workerController, pick.box->placeableInteractInfoBox->lastProductSpecialId);
        const Reservation place(*goal.place, &StorageShelfPoint::isAnyWorkerGoingToThis, Object());
        co_await GoToCarryableObject(pick);
    } else {
        working = false;
        const core::ProductData* product = WorkerUtility::ProductWithoutPlace(*workerController);
        if (IsNews(product)) FindsNoPlace.Raise(*product);
    }
}

}  // namespace customers
