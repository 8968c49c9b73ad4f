#include "race/skills/BaseSkillController.h"

#include "core/catalogue/ContainerManager.h"
#include "engine/time/Routine.h"
#include "race/skills/BaseSkillEffectController.h"
#include "race/table/SkillManager.h"

namespace race {

using namespace engine;

namespace {

constexpr float delay = 0.1f;  // between the card and what it does

Routine Use(Ref<CarController> user, Ref<BaseSkillController> controller) {
    co_await Seconds(delay);
    if (!user->IsRacing()) co_return;
    const Template& pattern = *controller->SkillData().SkillParticleTransform;
    SceneObject& object = Instantiate(pattern, &user->currentSplineFollower->track->GetTransform());
    object.Need<BaseSkillEffectController>().Begin(*user, *controller);
}

}  // namespace

void BaseSkillController::ActivateSkill(CarController& user, int level) {
    core::BaseSkillDataSO* data = core::ContainerManager::Instance()->baseSkillDataSO->GetSkillData(skillType, level);
    if (!data) return;
    skillData = data;
    user.StartRoutine(Use(&user, this));
}

void BaseSkillController::QuickRemoveSkill(CarController& car, int skillObjectID) {
    for (const auto& effect : std::vector(SkillManager::Instance()->SkillObjectList))
        if (effect && effect->SkillObjectID() == skillObjectID) return effect->QuickRemoveSkillEffect(car);
}

}  // namespace race
