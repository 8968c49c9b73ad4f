#include "casino/roulette/RuletIntreact.h"

#include "engine/data/describe.h"

namespace casino {

REGISTER_COMPONENT(RuletIntreact)

}  // namespace casino
