#pragma once

#include "core/catalogue/catalogue.h"
#include "engine/data/Template.h"
#include "engine/text/Texts.h"

namespace core {

// clang-format off
enum class SkillType {
    None, Boost, Wind, Teleport, Swap, Ice, Rock, Shield, Bomb, Missile, TimeRewind, Ghost, Sharky
};
// clang-format on
BOOST_DESCRIBE_ENUM(SkillType, None, Boost, Wind, Teleport, Swap, Ice, Rock, Shield, Bomb, Missile, TimeRewind, Ghost,
                    Sharky)

/// Whom the player thinks of when playing the card.
enum class TargetType { None, Self, Opponent, All };
BOOST_DESCRIBE_ENUM(TargetType, None, Self, Opponent, All)

/// A trick that a car can do in a race, at one level, as its card tells it.
class BaseSkillDataSO : public engine::Asset {
public:
    SkillType skillType = SkillType::None;
    int SkillLevel = 1;
    int specialID = 0;                           // of the product that sells its card
    engine::TextEntry SkillName, SkillInfoText;  // of its type, if data says nothing else
    TargetType targetType = TargetType::None;
    float SkillDuration = 0;                               // seconds that it holds a car
    float SkillLifeTimeDuration = -1;                      // seconds that it waits for one; -1: for good
    float SpeedMultiplier = 1;                             // of the car that it speeds up or slows down
    std::string SkillIcon, SkillDisableIcon;               // pictures; without them as its card looks, and greyed
    engine::Ref<engine::Template> SkillParticleTransform;  // its object, with a BaseSkillEffectController

    const char* LevelColor() const;  // of the theme

protected:
    void WhenLoaded() override;

    BOOST_DESCRIBE_CLASS(BaseSkillDataSO, (engine::Asset),
                         (skillType, SkillLevel, specialID, SkillName, SkillInfoText, targetType, SkillDuration,
                          SkillLifeTimeDuration, SpeedMultiplier, SkillIcon, SkillDisableIcon, SkillParticleTransform),
                         (), ())
};

/// All skills.
class BaseAllSkillDataSO : public engine::Asset {
public:
    std::vector<engine::Ref<BaseSkillDataSO>> allSkillDataSOList;

    /// Null when there is no such skill.
    BaseSkillDataSO* GetSkillData(SkillType type, int level) const;

    BOOST_DESCRIBE_CLASS(BaseAllSkillDataSO, (engine::Asset), (allSkillDataSOList), (), ())

protected:
    void WhenLoaded() override { core::FillFromFolder(allSkillDataSOList, *this); }
};

}  // namespace core
