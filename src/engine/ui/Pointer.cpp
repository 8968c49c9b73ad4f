#include "engine/ui/Pointer.h"

#include "engine/data/describe.h"

namespace engine {

REGISTER_COMPONENT(PointerEvents, -900)

}  // namespace engine
