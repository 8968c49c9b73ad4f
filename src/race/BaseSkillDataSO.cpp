#include "race/BaseSkillDataSO.h"

#include "engine/data/describe.h"

namespace race {

REGISTER_ASSET(BaseSkillDataSO)
REGISTER_ASSET(BaseAllSkillDataSO)

}  // namespace race
