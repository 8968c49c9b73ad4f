#include "shopfloor/LinnetController.h"

#include "engine/data/describe.h"

namespace shopfloor {

REGISTER_COMPONENT(LinnetController)

}  // namespace shopfloor
