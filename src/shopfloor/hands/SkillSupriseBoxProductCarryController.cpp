#include "shopfloor/hands/SkillSupriseBoxProductCarryController.h"

#include "engine/data/describe.h"

namespace shopfloor {

REGISTER_COMPONENT(SkillSupriseBoxProductCarryController)

}  // namespace shopfloor
