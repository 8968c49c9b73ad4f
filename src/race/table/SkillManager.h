#pragma once

#include "core/Singletons.h"
#include "core/catalogue/BaseSkillDataSO.h"

#include <map>

namespace race {

class BaseSkillController;
class BaseSkillEffectController;
class CarController;

/// Where tricks are used, and where their objects are known:
///
///     SkillManager::Instance()->ApplySkill(SkillType::Ice, 2, *car);
///
/// Each type has a BaseSkillController, which makes a BaseSkillEffectController for each use. That one lies in wait,
/// chases the rival or acts at once, and leaves its car as it found it.
class SkillManager : public core::SingletonFerrow<SkillManager> {
public:
    /// Whether it is allowed to, now, is for the caller to know.
    void ApplySkill(core::SkillType skillType, int level, CarController& user);
    /// A race is over: everything that its tricks have left behind goes. Those of other tables go on.
    void DestroySkillObject();

    std::vector<engine::Ref<BaseSkillEffectController>> SkillObjectList;  // at work or in wait
    int SkillObjectID = 0;                                                // of the next one

protected:
    void WhenCreated() override;

private:
    std::map<core::SkillType, engine::Ref<BaseSkillController>> skillCache;

    BOOST_DESCRIBE_CLASS(SkillManager, (engine::Component), (), (), ())
};

}  // namespace race
