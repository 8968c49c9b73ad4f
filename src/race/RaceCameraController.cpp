#include "race/RaceCameraController.h"

#include "engine/data/describe.h"
#include "race/SkillUIController.h"

namespace race {

REGISTER_COMPONENT(RaceCameraController)

void RaceCameraController::SetChairCamera(int chairIndex) {
    const bool isFirst = chairIndex == 0;
    world->SetLocalEulerAngles({0, isFirst ? 0.0f : 180.0f, 0});
    playerCamRace = isFirst ? chair1Camera : chair2Camera;
    playerCamRace->Object().SetActive(true);
    skillSlotPlayer = isFirst ? skillSlotPos1 : skillSlotPos2;
    skillSlotOpponent = isFirst ? skillSlotPos2 : skillSlotPos1;
}

void RaceCameraController::PlayerExitFromTable() {
    for (const auto& camera : {chair1Camera, chair2Camera}) camera->Object().SetActive(false);
}

}  // namespace race
