#include "race/RaceManager.h"

#include "engine/data/describe.h"
#include "race/RaceController.h"

namespace race {

REGISTER_COMPONENT(RaceManager)

}  // namespace race
