#include "computer/ComputerWindowTab.h"

#include "engine/data/describe.h"

namespace computer {

REGISTER_COMPONENT(ComputerWindowTab)

}  // namespace computer
