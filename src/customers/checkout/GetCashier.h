#pragma once

#include "customers/checkout/CashierController.h"
#include "customers/visit/CustomerCart.h"

namespace customers {

/// A till and a free place in its queue; the place belongs to the till.
struct CashierPick {
    engine::Ref<CashierController> cashier;  // none: `info` says why
    CashierCustomerPoint* point = nullptr;
};

/// The shorter a queue the better, and rather one with a hired cashier than one where the player is to serve.
CashierPick GetCashier(const engine::Transform& customerTransform, CustomerGetCashierPointInfo& info);

}  // namespace customers
