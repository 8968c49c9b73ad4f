#include "player/WGTEventHandler.h"

#include "engine/data/describe.h"

namespace player {

REGISTER_COMPONENT(WGTEventHandler)

}  // namespace player
