#include "core/effects/TriggerEventHandler.h"

#include "engine/data/describe.h"
#include "engine/physics/Collider.h"

namespace core {
REGISTER_COMPONENT(TriggerEventHandler)
}
