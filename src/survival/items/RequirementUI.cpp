#include "survival/items/RequirementUI.h"

#include "engine/data/describe.h"

namespace survival {

REGISTER_COMPONENT(RequirementUI)

}  // namespace survival
