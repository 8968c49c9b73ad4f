#include "ui/ComputerWindowTab.h"

#include "engine/data/describe.h"

namespace ui {

REGISTER_COMPONENT(ComputerWindowTab)

}  // namespace ui
