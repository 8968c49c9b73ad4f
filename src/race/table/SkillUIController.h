#pragma once

#include "engine/data/Template.h"
#include "engine/graphics/Model.h"
#include "engine/graphics/Particles.h"
#include "engine/ui/ui.h"

namespace core {
class BaseSkillDataSO;
}

namespace race {

class CarController;
class SkillUIController;

/// Tells in words what a skill card does.
class SkillCardEffectPrefab : public engine::Component {
public:
    void SetCardData(const core::BaseSkillDataSO& skill);

private:
    engine::Ref<engine::Label> nameText, infoText, qualityText, skillPowerDurationValue;
    engine::Ref<engine::Surface> quality;  // the plate of the level

    BOOST_DESCRIBE_CLASS(SkillCardEffectPrefab, (engine::Component), (), (),
                         (nameText, infoText, qualityText, skillPowerDurationValue, quality))
};

/// A skill card on a race table. The player's can be pressed, the rival's show their backs.
class SkillButton3D : public engine::Component, public engine::PointerTarget {
public:
    engine::Ref<core::BaseSkillDataSO> skillData;
    engine::Ref<SkillUIController> skillUIController;
    bool playerOrOponnent = false;  // a player card
    bool isUsed = false;

    /// Puts it on the table. The rival's wear the card's template as it is.
    void SetData(core::BaseSkillDataSO& skill, bool isPlayers, SkillUIController& controller);
    /// To one side, turning; it is gone then.
    void FlyAway();
    /// Marks it as played and lets it dissolve.
    void ButtonSettings();
    /// Those of a stunned car are grey, lean back and can't be touched.
    void StunButtonSetter(bool isStunned);

    void PointerEntered(const engine::PointerEvent&) override;
    void PointerLeft(const engine::PointerEvent&) override;
    void PointerPressed(const engine::PointerEvent&) override;

private:
    bool CanBeTouched() const;
    void Grow(float size);

    engine::Ref<engine::Model> skillRenderer;
    engine::Ref<engine::Collider> skillCollider;
    engine::Ref<engine::Particles> sparks;
    engine::Ref<engine::SceneObject> stunImage;  // lies on it while its car is stunned
    bool stunned = false;

    BOOST_DESCRIBE_CLASS(SkillButton3D, (engine::Component), (), (), (skillRenderer, skillCollider, sparks, stunImage))
};

/// The places of cards on one side of a race table.
class SkillSlotTable : public engine::Component {
public:
    std::vector<engine::Ref<engine::Transform>> skillCardSlotItems;  // from the left, for who sits there
    std::vector<engine::Ref<SkillButton3D>> activeSkilllist;         // in play here

    /// Lays the player's side by side around the middle, and the rival's as a fan at each end, as hills and houses hide
    /// the middle of that side. More than there are places for are left out.
    void Deal(const std::vector<engine::Ref<core::BaseSkillDataSO>>& skills, bool isPlayers,
              const engine::Template& card, SkillUIController& controller);
    /// What wasn't played flies off.
    void Clear();

private:
    BOOST_DESCRIBE_CLASS(SkillSlotTable, (engine::Component), (skillCardSlotItems), (), ())
};

/// The skill cards of a race with the player: lays them out, greys those of a stunned car, plays those of the rival.
class SkillUIController : public engine::Component {
public:
    bool IsStart = false;  // the rival may play cards
    float timer = 0;       // seconds since its last one

    /// The countdown begins: the player's cards come onto the table.
    void PlayerRaceStartAction();
    /// As many face-down cards as the rival's car takes along, drawn from all there are.
    void CustomerSkillSlotCreate();
    /// The race is over: no card stays on the table.
    void ClearSkillSlots();

    /// The player presses one of their cards.
    void ApplySkill(SkillButton3D& card);
    /// The pointer rests on a card. Null: on none.
    void ShowInfo(const core::BaseSkillDataSO* skill);

protected:
    void EachFrame() override;

private:
    void StunChecker();

    engine::Ref<engine::Template> skillCardPrefab, opponentSkillCardPrefab;
    engine::Ref<SkillCardEffectPrefab> skillInfo;

    BOOST_DESCRIBE_CLASS(SkillUIController, (engine::Component), (), (),
                         (skillCardPrefab, opponentSkillCardPrefab, skillInfo))
};

}  // namespace race
