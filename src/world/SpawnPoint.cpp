#include "world/SpawnPoint.h"

#include "engine/data/describe.h"

namespace world {

REGISTER_COMPONENT(SpawnPoint)

}  // namespace world
