#include "shopfloor/registry/LinnetController.h"

#include "customers/CashierController.h"
#include "engine/data/describe.h"
#include "shopfloor/areas/PlaceableInteractInfoBase.h"
#include "shopfloor/boxes/ProductBoxController.h"
#include "shopfloor/boxes/StorageShelf.h"

namespace shopfloor {

using namespace engine;

REGISTER_COMPONENT(LinnetController)

namespace {
template <class T>
void Remove(std::vector<Ref<T>>& list, const T& thing) {
    std::erase_if(list, [&](const Ref<T>& known) { return !known || known.Get() == &thing; });
}
template <class T>
void Add(std::vector<Ref<T>>& list, T& thing) {
    Remove(list, thing);
    list.push_back(&thing);
}
}  // namespace

void LinnetController::AddCashier(customers::CashierController& cashier) { Add(cashierList, cashier); }
void LinnetController::RemoveCashier(customers::CashierController& cashier) { Remove(cashierList, cashier); }
void LinnetController::AddPlaceableArea(PlaceableInteractInfoBase& area) { Add(placeableInteractList, area); }
void LinnetController::RemovePlaceableArea(PlaceableInteractInfoBase& area) { Remove(placeableInteractList, area); }
void LinnetController::AddStorageShelf(StorageShelf& rack) { Add(storageShelfsList, rack); }
void LinnetController::RemoveStorageShelf(StorageShelf& rack) { Remove(storageShelfsList, rack); }
void LinnetController::AddProductBox(ProductBoxController& box) { Add(productBoxesList, box); }
void LinnetController::RemoveProductBox(ProductBoxController& box) { Remove(productBoxesList, box); }

}  // namespace shopfloor
