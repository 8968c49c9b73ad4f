#pragma once

#include "core/Singletons.h"
#include "race/BaseSkillDataSO.h"

namespace race {

class CarController;

/// Where tricks are used, and where their objects are known.
class SkillManager : public core::SingletonFerrow<SkillManager> {
public:
    void ApplySkill(SkillType skillType, int level, CarController& user);
    /// The race is over: everything that tricks have left behind goes.
    void DestroySkillObject();
};

}  // namespace race
