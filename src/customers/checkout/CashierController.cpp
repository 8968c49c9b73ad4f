#include "customers/checkout/CashierController.h"

#include "engine/data/describe.h"

namespace customers {

REGISTER_COMPONENT(CashierController)

}  // namespace customers
