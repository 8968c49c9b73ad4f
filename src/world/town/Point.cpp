#include "world/town/Point.h"

#include "engine/data/describe.h"

namespace world {

REGISTER_COMPONENT(Point)

}  // namespace world
