#include "core/catalogue/BaseSkillDataSO.h"

#include "engine/data/describe.h"

#include <algorithm>

namespace core {

REGISTER_ASSET(BaseSkillDataSO)
REGISTER_ASSET(BaseAllSkillDataSO)

const char* BaseSkillDataSO::LevelColor() const {
    constexpr const char* colors[] = {"ink", "inkSoft", "sky", "tangerine"};
    return colors[std::clamp(SkillLevel, 0, 3)];
}

BaseSkillDataSO* BaseAllSkillDataSO::GetSkillData(SkillType type, int level) const {
    for (const auto& skill : allSkillDataSOList)
        if (skill->skillType == type && skill->SkillLevel == level) return skill;
    return nullptr;
}

}  // namespace core
