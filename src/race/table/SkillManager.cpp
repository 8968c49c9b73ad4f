#include "race/table/SkillManager.h"

#include "engine/base/log.h"
#include "engine/data/describe.h"
#include "engine/data/values.h"
#include "race/skills/BaseSkillController.h"
#include "race/skills/BaseSkillEffectController.h"

#include <boost/describe/enum_to_string.hpp>

namespace race {

using namespace engine;

namespace {

std::string NameOf(core::SkillType type) {
    return boost::describe::enum_to_string(type, std::to_string(static_cast<int>(type)).c_str());
}

}  // namespace

REGISTER_COMPONENT(SkillManager)

void SkillManager::WhenCreated() {
    for (const core::SkillType skillType : AllValues<core::SkillType>()) {
        if (skillType == core::SkillType::None) continue;
        SceneObject& object = CreateObject(Text(NameOf(skillType), "SkillController"), &GetTransform());
        auto& controller = object.AddComponent<BaseSkillController>();
        controller.skillType = skillType;
        skillCache[skillType] = &controller;
    }
}

void SkillManager::ApplySkill(core::SkillType skillType, int level, CarController& user) {
    const auto found = skillCache.find(skillType);
    if (found == skillCache.end()) return LogError("Skill not found in cache: ", NameOf(skillType));
    found->second->ActivateSkill(user, level);
}

void SkillManager::DestroySkillObject() {
    for (const auto& effect : std::vector(SkillObjectList))
        if (effect && !effect->IsNeeded()) World::Get().DestroyNow(&effect->Object());
}

}  // namespace race
