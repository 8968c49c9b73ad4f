#include "office/displays/CarryStub.h"

#include "engine/data/describe.h"

namespace office {

REGISTER_COMPONENT(CarryStub)

}  // namespace office
