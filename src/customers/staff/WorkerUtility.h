#pragma once

#include "engine/object/object.h"

namespace core {
struct ProductData;
}
namespace shopfloor {
class PlaceableInteractInfoBase;
class ProductBoxController;
class ProductsInfoBase;
class StorageShelfPoint;
}  // namespace shopfloor

namespace customers {

class AIController;

// What to go to, and where to stand there. None: there is nothing to do.
struct BoxPick {
    engine::Ref<shopfloor::ProductBoxController> box;
    engine::Ref<engine::Transform> takePoint;
};
struct PlacePick {
    engine::Ref<shopfloor::StorageShelfPoint> place;
    engine::Ref<engine::Transform> takePoint;
};
struct ShelfPick {
    engine::Ref<shopfloor::PlaceableInteractInfoBase> area;
    engine::Ref<engine::Transform> takePoint;
};

/// What there is to do for workers. Only things that the one who asks can get to are ever the answer.
namespace WorkerUtility {

/// A place of a rack for a box of this product: one where it belongs, or one that is for nothing yet.
PlacePick GetEmptyStorageShelfPoint(const AIController& worker, int productSpecialId);
/// A delivered box that nobody has in mind and that there is a place for.
BoxPick GetUnstockedStorageBox(const AIController& worker);
/// The product of a delivered box that there is no place for; null when there is none.
const core::ProductData* ProductWithoutPlace(const AIController& worker);
/// A box to fill shelves from, from a rack if possible.
BoxPick GetProductBoxInStorageShelfs(const AIController& worker, int productSpecialId);
/// The same for any product that a shelf has run short of.
BoxPick SelectRandomProduct(const AIController& worker);
/// The product of a box that no shelf has a board for; null when there is none.
const core::ProductData* ProductWithoutBoard();
/// A box that this could be put into, if possible one with more of it.
BoxPick GetBoxWithRoom(const AIController& worker, const shopfloor::ProductsInfoBase& product);
/// A shelf with this product and room for more of it.
ShelfPick GetOneEmptyProductShelf(const AIController& worker, int productSpecialId);

}  // namespace WorkerUtility
}  // namespace customers
