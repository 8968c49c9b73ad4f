#pragma once

#include "core/catalogue/BaseSkillDataSO.h"

namespace race {

class CarController;

/// Uses one type of trick, for both cars.
class BaseSkillController : public engine::Component {
public:
    core::SkillType skillType = core::SkillType::None;

    /// The trick as it was used last, by either car. It tells how long earlier ones last, too.
    const core::BaseSkillDataSO& SkillData() const { return *skillData; }

    /// Its object appears a moment later. Nothing happens when the catalogue doesn't know that level.
    void ActivateSkill(CarController& user, int level);
    /// Ends the use with this number at once; another trick takes over the car.
    void QuickRemoveSkill(CarController& car, int skillObjectID);

private:
    engine::Ref<core::BaseSkillDataSO> skillData;
};

}  // namespace race
