#include "customers/checkout/PlaceableCashier.h"

#include "core/record/PlayerDatabase.h"
#include "customers/checkout/CashierController.h"
#include "engine/data/describe.h"
#include "shopfloor/registry/LinnetController.h"

namespace customers {

REGISTER_COMPONENT(PlaceableCashier)

void PlaceableCashier::WhenCreated() {
    shopfloor::Placeable::WhenCreated();
    cashierBase = &Need<customers::CashierController>();
}

void PlaceableCashier::WhenStarted() {
    if (!buildingMoveActive) OpenForCustomers(true);
}
void PlaceableCashier::WhenDisabled() { OpenForCustomers(false); }

void PlaceableCashier::StartMove(bool resetLastPosition) {
    shopfloor::Placeable::StartMove(resetLastPosition);
    OpenForCustomers(false);
}

void PlaceableCashier::PlaceOperation() {
    shopfloor::Placeable::PlaceOperation();
    OpenForCustomers(true);
}

void PlaceableCashier::OpenForCustomers(bool open) {
    shopfloor::LinnetController* shop = shopfloor::LinnetController::Instance();
    if (!shop || !cashierBase) return;
    cashierBase->SwitchScreens(open);
    if (!open) return shop->Leave(shop->cashierList, *cashierBase);
    shop->Enter(shop->cashierList, *cashierBase);
    core::PlayerDatabase* record = core::PlayerDatabase::Instance();
    if (record && cashierBase->cashierID == -1) cashierBase->cashierID = record->GenerateNextID();
}

}  // namespace customers
