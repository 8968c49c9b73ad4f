#pragma once

#include "engine/object/object.h"

namespace race {

class SkillSlotTable;

/// The eyes of those who sit at a race table, and the places of their cards.
class RaceCameraController : public engine::Component {
public:
    engine::Ref<engine::Transform> playerCamRace;  // the player's eyes, while they sit here
    engine::Ref<SkillSlotTable> skillSlotPos1, skillSlotPos2;
    engine::Ref<SkillSlotTable> skillSlotPlayer, skillSlotOpponent;

    void SetChairCamera(int chairIndex);
    void PlayerExitFromTable();

private:
    engine::Ref<engine::Transform> chair1Camera, chair2Camera;
    engine::Ref<engine::Transform> world;  // turns its low side to the player

    BOOST_DESCRIBE_CLASS(RaceCameraController, (engine::Component), (), (),
                         (skillSlotPos1, skillSlotPos2, chair1Camera, chair2Camera, world))
};

}  // namespace race
