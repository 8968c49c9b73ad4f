#pragma once

#include "engine/object/object.h"

namespace race {

class BaseSkillDataSO;
class SkillButton3D;

/// The places of cards on one side of a race table.
class SkillSlotTable : public engine::Component {
public:
    std::vector<engine::Ref<engine::Transform>> skillCardSlotItems;
    std::vector<engine::Ref<SkillButton3D>> activeSkilllist;  // in play here
    engine::Vec3 localTrueAngels{0};                          // how it lies when nobody has turned it

protected:
    void WhenEnabled() override;

private:
    BOOST_DESCRIBE_CLASS(SkillSlotTable, (engine::Component), (skillCardSlotItems), (), ())
};

/// The skill cards of a race with the player: lays them out, greys those of a stunned car, plays those of the rival.
class SkillUIController : public engine::Component {
public:
    bool IsStart = false;  // the rival may play cards
    float timer = 0;       // seconds since its last one

    /// The countdown begins: both sides get their cards.
    void PlayerRaceStartAction();
    /// As many face-down cards as the rival's car takes along.
    void CustomerSkillSlotCreate();
    /// The race is over: no card stays on the table.
    void ClearSkillSlots();
};

}  // namespace race
