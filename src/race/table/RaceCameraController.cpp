#include "race/table/RaceCameraController.h"

#include "engine/data/describe.h"
#include "engine/time/Tween.h"

namespace race {

using namespace engine;

REGISTER_COMPONENT(RaceCameraController)

void RaceCameraController::SetChairCamera(int chairIndex) {
    const bool isFirst = chairIndex == 0;
    world->SetLocalEulerAngles({0, isFirst ? 0.0f : 180.0f, 0});
    playerCamRace = isFirst ? chair1Camera : chair2Camera;
    playerCamRace->Object().SetActive(true);
    skillSlotPlayer = isFirst ? skillSlotPos1 : skillSlotPos2;
    skillSlotOpponent = isFirst ? skillSlotPos2 : skillSlotPos1;
    light->SetActive(true);
}

void RaceCameraController::PlayerExitFromTable() {
    for (const auto& camera : {chair1Camera, chair2Camera}) camera->Object().SetActive(false);
    light->SetActive(false);
}

void RaceCameraController::LookUp(float degrees) {
    constexpr float down = 29;  // to see the whole table
    const Vec3 turn = playerCamRace->LocalEulerAngles();
    Tween::TurnLocal(*playerCamRace, Vec3(down - degrees, turn.y, 0), 0.6f).SetEase(Ease::InOutQuad);
}

}  // namespace race
