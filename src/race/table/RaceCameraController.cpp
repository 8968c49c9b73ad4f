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
    cameraIndex = cameraList.size();
}

void RaceCameraController::PlayerExitFromTable() {
    BackToChair();
    for (const auto& camera : {chair1Camera, chair2Camera}) camera->Object().SetActive(false);
    light->SetActive(false);
}

void RaceCameraController::NextCamera() {
    const std::size_t next = cameraIndex < cameraList.size() ? cameraIndex + 1 : 0;
    BackToChair();
    cameraIndex = next;
    if (next < cameraList.size()) cameraList[next]->SetActive(true);
}

void RaceCameraController::BackToChair() {
    for (const auto& camera : cameraList) camera->SetActive(false);
    cameraIndex = cameraList.size();
}

void RaceCameraController::LookUp(float degrees) {
    constexpr float down = 29;  // to see the whole table
    const Vec3 turn = playerCamRace->LocalEulerAngles();
    Tween::TurnLocal(*playerCamRace, Vec3(down - degrees, turn.y, 0), 0.6f).SetEase(Ease::InOutQuad);
}

}  // namespace race
