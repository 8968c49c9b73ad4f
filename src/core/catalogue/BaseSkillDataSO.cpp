/*
 * Fills in what a skill's data leaves open when it is loaded, and finds skills by type and level.
 */
#include "core/catalogue/BaseSkillDataSO.h"

#include "engine/data/describe.h"

#include <algorithm>

namespace core {

REGISTER_ASSET(BaseSkillDataSO)
REGISTER_ASSET(BaseAllSkillDataSO)

void BaseSkillDataSO::WhenLoaded() {
    const std::string type = boost::describe::enum_to_string(skillType, "");
    // Type Boost gets the key "SkillNameBoost"; an entry set in the data is kept.
    if (SkillName.IsEmpty()) SkillName = {"SkillWordsTable", "SkillName" + type};
    if (SkillInfoText.IsEmpty()) SkillInfoText = {"SkillWordsTable", "SkillInfo" + type};
    const engine::Template* card = engine::Template::Find("goods/" + Name());
    if (SkillIcon.empty() && card) SkillIcon = card->Picture();
    // Must follow the line above, since it builds on the icon found there.
    if (SkillDisableIcon.empty()) SkillDisableIcon = SkillIcon + " main='#A88A86'";
}

const char* BaseSkillDataSO::LevelColor() const {
    constexpr const char* colors[] = {"ink", "inkSoft", "sky", "tangerine"};
    // Levels outside 0 to 3 take the nearest colour: 5 gives "tangerine".
    return colors[std::clamp(SkillLevel, 0, 3)];
}

BaseSkillDataSO* BaseAllSkillDataSO::GetSkillData(SkillType type, int level) const {
    for (const auto& skill : allSkillDataSOList)
        if (skill->skillType == type && skill->SkillLevel == level) return skill;
    return nullptr;
}

}  // namespace core
