#include "casino/Atm.h"

#include "engine/data/describe.h"

namespace casino {
REGISTER_COMPONENT(Atm)
}
