/*
 * Registers the component; it has no code beyond what its base and its header give.
 */
#include "core/ObjectsManager.h"

#include "engine/data/describe.h"

namespace core {

REGISTER_COMPONENT(ObjectsManager)

}  // namespace core
