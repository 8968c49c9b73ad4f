#include "customers/CashierController.h"

#include "engine/data/describe.h"

namespace customers {

REGISTER_COMPONENT(CashierController)

}  // namespace customers
