#include "shopfloor/placing/PlaceableCashier.h"

#include "core/record/PlayerDatabase.h"
#include "customers/checkout/CashierController.h"
#include "engine/data/describe.h"
#include "shopfloor/registry/LinnetController.h"

namespace shopfloor {

REGISTER_COMPONENT(PlaceableCashier)

void PlaceableCashier::WhenCreated() {
    Placeable::WhenCreated();
    cashierBase = &Need<customers::CashierController>();
}

void PlaceableCashier::WhenStarted() {
    if (!buildingMoveActive) OpenForCustomers(true);
}
void PlaceableCashier::WhenDisabled() { OpenForCustomers(false); }

void PlaceableCashier::StartMove(bool resetLastPosition) {
    Placeable::StartMove(resetLastPosition);
    OpenForCustomers(false);
}

void PlaceableCashier::PlaceOperation() {
    Placeable::PlaceOperation();
    OpenForCustomers(true);
}

void PlaceableCashier::OpenForCustomers(bool open) {
    LinnetController* shop = LinnetController::Instance();
    if (!shop || !cashierBase) return;
    cashierBase->SwitchScreens(open);
    if (!open) return shop->RemoveCashier(*cashierBase);
    shop->AddCashier(*cashierBase);
    core::PlayerDatabase* record = core::PlayerDatabase::Instance();
    if (record && cashierBase->cashierID == -1) cashierBase->cashierID = record->GenerateNextID();
}

}  // namespace shopfloor
