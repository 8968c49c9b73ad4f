#pragma once

#include "race/table/SkillUIController.h"

namespace race {

/// The eyes of those who sit at a race table, and the places of their cards.
class RaceCameraController : public engine::Component {
public:
    engine::Ref<engine::Transform> playerCamRace;  // the player's eyes, while they sit here
    engine::Ref<SkillSlotTable> skillSlotPos1, skillSlotPos2;
    engine::Ref<SkillSlotTable> skillSlotPlayer, skillSlotOpponent;

    void SetChairCamera(int chairIndex);
    void PlayerExitFromTable();
    /// From the chair to one place round the track after the other, and back.
    void NextCamera();
    void BackToChair();
    /// From the table to what happens over it. 0: back down.
    void LookUp(float degrees);

private:
    engine::Ref<engine::Transform> chair1Camera, chair2Camera;
    std::vector<engine::Ref<engine::SceneObject>> cameraList;  // to see a race from elsewhere
    std::size_t cameraIndex = 0;                               // in the list; its size: the chair
    engine::Ref<engine::Transform> world;                      // turns its low side to the player
    engine::Ref<engine::SceneObject> light;                    // while the player sits here

    BOOST_DESCRIBE_CLASS(RaceCameraController, (engine::Component), (), (),
                         (skillSlotPos1, skillSlotPos2, chair1Camera, chair2Camera, cameraList, world, light))
};

}  // namespace race
