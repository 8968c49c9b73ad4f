#include "race/RaceManager.h"

#include "engine/data/describe.h"

namespace race {

REGISTER_COMPONENT(RaceManager)

}  // namespace race
