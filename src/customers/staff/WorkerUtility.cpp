/*
 * Answers what a worker could do next by searching the lists of LinnetController and the delivery
 * area anew with each call. A pick joins a thing with a point where the worker can stand, and is
 * empty when nothing fits. Nothing is reserved here: the marks for boxes and places that somebody
 * is heading for are read, and setting them is up to others. The shop's LinnetController has to
 * exist, as it is used without a test.
 */
#include "customers/staff/WorkerUtility.h"

#include "core/catalogue/ContainerManager.h"
#include "customers/visit/AIController.h"
#include "engine/navigation/navigation.h"
#include "engine/time/Random.h"
#include "shopfloor/areas/PlaceableInteractInfoBox.h"
#include "shopfloor/boxes/ProductBoxController.h"
#include "shopfloor/boxes/StorageShelf.h"
#include "shopfloor/carry/Carryable.h"
#include "shopfloor/delivery/TruckItemSpawner.h"
#include "shopfloor/registry/LinnetController.h"

#include <set>

namespace customers::WorkerUtility {

using namespace engine;
using namespace shopfloor;

namespace {

Transform* FirstReachable(const AIController& worker, const ItemTakePointData& points) {
    // The first in the order of the list, not the nearest; empty entries are passed over.
    for (const Ref<Transform>& point : points.itemTakePoints)
        if (point && Navigation::CanReach(worker.GetTransform().Position(), point->Position())) return point;
    return nullptr;
}

/// What lies in the delivery area, behind what workers left somewhere: it may have been opened.
std::vector<ProductBoxController*> DeliveredBoxes() {
    std::vector<ProductBoxController*> boxes;
    for (const auto& box : LinnetController::Instance()->productBoxesList)
        if (box && box->isLeftToStaff && !box->carryable->isInStorageShelf) boxes.push_back(box);
    // Boxes with the mark were dealt with above. Without this test, one that lies in the delivery
    // area again would be listed twice.
    if (const auto* deliveries = shopfloor::TruckItemSpawner::Instance())
        for (ProductBoxController* box : deliveries->GetStoreBoxesInCargoArea())
            if (!box->isLeftToStaff) boxes.push_back(box);
    return boxes;
}

int ProductOf(const ProductBoxController& box) { return box.placeableInteractInfoBox->lastProductSpecialId; }

}  // namespace

PlacePick GetEmptyStorageShelfPoint(const AIController& worker, int productSpecialId) {
    // All racks are searched for places with the sign of the product before any without a sign,
    // which have -1. For product 12 a place marked 12 in the last rack beats an unmarked one in
    // the first.
    for (const int tag : {productSpecialId, -1})
        for (const auto& rack : LinnetController::Instance()->storageShelfsList)
            for (const auto& place : rack ? rack->boxPoints : std::vector<Ref<StorageShelfPoint>>())
                if (place->AssignedSignTag == tag && !place->isAnyWorkerGoingToThis)
                    if (Transform* point = FirstReachable(worker, place->itemTakePointData))
                        if (!place->HasAnyStorageBoxInCollider()) return {place, point};
    return {};
}

namespace {
/// Where to fetch a delivered box that nobody has in mind; null for any other.
Transform* PointToFetch(const AIController& worker, ProductBoxController& box) {
    // Left out are boxes in motion, in a rack, already spoken for, or with nothing in them.
    if (box.carryable->isCurrentlyMoving || box.carryable->isInStorageShelf || box.isAnyWorkerGoingToPickUpBox ||
        box.placeableInteractInfoBox->placedProductsCount <= 0)
        return nullptr;
    box.itemTakePoint.SnapTakePointsToGround();  // it may have been tipped over
    return FirstReachable(worker, box.itemTakePoint);
}
}  // namespace

BoxPick GetUnstockedStorageBox(const AIController& worker) {
    // A box without a place is skipped and the search goes on, so it doesn't hold up those behind
    // it.
    for (ProductBoxController* box : DeliveredBoxes())
        if (Transform* point = PointToFetch(worker, *box))
            if (GetEmptyStorageShelfPoint(worker, ProductOf(*box)).place) return {box, point};
    return {};
}

const core::ProductData* ProductWithoutPlace(const AIController& worker) {
    // The counterpart of GetUnstockedStorageBox. Both can have an answer at once, for different
    // boxes, so a product from here doesn't mean that there is no work left.
    for (ProductBoxController* box : DeliveredBoxes())
        if (PointToFetch(worker, *box) && !GetEmptyStorageShelfPoint(worker, ProductOf(*box)).place)
            return &core::ContainerManager::FindProduct(ProductOf(*box))->productData;
    return nullptr;
}

BoxPick GetProductBoxInStorageShelfs(const AIController& worker, int productSpecialId) {
    const auto take = [&](ProductBoxController& box) -> Transform* {
        if (ProductOf(box) != productSpecialId || box.carryable->isCurrentlyMoving) return nullptr;
        return FirstReachable(worker, box.GetItemTakePoints());
    };
    for (const auto& box : LinnetController::Instance()->productBoxesList)
        if (box && box->carryable->isInStorageShelf)
            if (Transform* point = take(*box)) return {box, point};
    for (ProductBoxController* box : DeliveredBoxes()) {
        // These boxes stand loose on the ground, so their points are set down before anyone asks
        // for a path to them.
        box->itemTakePoint.SnapTakePointsToGround();
        if (Transform* point = take(*box)) return {box, point};
    }
    return {};
}

BoxPick GetBoxWithRoom(const AIController& worker, const ProductsInfoBase& product) {
    TextEntry reason;
    // The first round takes boxes that hold something, the second empty ones, so an empty box is
    // not begun while a started one would do. The order is fixed: StorageWorker asks several times
    // and relies on the same box as long as nothing changes.
    for (const bool empty : {false, true})
        for (const auto& box : LinnetController::Instance()->productBoxesList)
            if (box && !box->carryable->isCurrentlyMoving &&
                (box->placeableInteractInfoBox->placedProductsCount == 0) == empty &&
                box->placeableInteractInfoBox->Accepts(product, reason))
                if (Transform* point = FirstReachable(worker, box->GetItemTakePoints())) return {box, point};
    return {};
}

namespace {
/// All that have room for more of what they hold, or held last.
std::vector<ShelfPick> ShelvesThatRanShort(const AIController& worker) {
    std::vector<ShelfPick> found;
    // An id of 0 or less means that there is no product to refill.
    for (const auto& area : LinnetController::Instance()->placeableInteractList)
        if (area && area->lastProductSpecialId > 0 && area->HasEmptPoint())
            if (Transform* point = FirstReachable(worker, area->itemTakePointsData)) found.push_back({area, point});
    // Callers take the first that suits them; shuffled, that is not the same shelf each time.
    Random::Shuffle(found);
    return found;
}
}  // namespace

BoxPick SelectRandomProduct(const AIController& worker) {
    std::set<int> tried;
    for (const ShelfPick& shelf : ShelvesThatRanShort(worker)) {
        const int product = shelf.area->lastProductSpecialId;
        // Several shelves can lack the same product, and one search through the boxes is enough
        // for it. With shelves for 5, 5 and 8 the second 5 is skipped.
        if (!tried.insert(product).second) continue;
        if (const BoxPick pick = GetProductBoxInStorageShelfs(worker, product); pick.box) return pick;
    }
    return {};
}

const core::ProductData* ProductWithoutBoard() {
    const LinnetController& shop = *LinnetController::Instance();
    // A shelf counts by the product it held last, even if it is empty now. An empty box needs no
    // board. Whether anyone can get there is not asked, unlike in the other searches.
    const auto hasNoBoard = [&](const ProductBoxController& box) {
        return box.placeableInteractInfoBox->placedProductsCount > 0 &&
               std::ranges::none_of(shop.placeableInteractList, [&](const auto& area) {
                   return area && area->lastProductSpecialId == ProductOf(box);
               });
    };
    std::vector<ProductBoxController*> boxes = DeliveredBoxes();
    for (const auto& box : shop.productBoxesList)
        if (box && box->carryable->isInStorageShelf) boxes.push_back(box);
    const auto found = std::ranges::find_if(boxes, [&](const auto* box) { return hasNoBoard(*box); });
    return found == boxes.end() ? nullptr : &core::ContainerManager::FindProduct(ProductOf(**found))->productData;
}

ShelfPick GetOneEmptyProductShelf(const AIController& worker, int productSpecialId) {
    // With several shelves for the product, the shuffled list makes this a random one of them.
    for (const ShelfPick& shelf : ShelvesThatRanShort(worker))
        if (shelf.area->lastProductSpecialId == productSpecialId) return shelf;
    return {};
}

}  // namespace customers::WorkerUtility
