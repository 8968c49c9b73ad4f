#include "collection/opening/PlayerCamChange.h"

#include "collection/opening/StageCamera.h"
#include "engine/data/describe.h"
#include "engine/time/Tween.h"

namespace collection {

using namespace engine;

REGISTER_COMPONENT(PlayerCamChange)

void PlayerCamChange::PrepareBoxCamera() { supriseBoxOpenCamera->Need<StageCamera>().Prepare(); }

void PlayerCamChange::OpenBoxCamera() {
    supriseBoxOpenCamera->Need<StageCamera>().Show();
    specialBoxOpenUI->Object().SetActive(true);
}

void PlayerCamChange::BackBoxCamera() {
    specialBoxOpenUI->Object().SetActive(false);
    supriseBoxOpenCamera->Need<StageCamera>().Hide();
}

void PlayerCamChange::PutBefore(Transform& copy, const Transform& original) const {
    const auto halfHeight = [](const Camera& camera) { return std::tan(glm::radians(camera.fieldOfView) / 2); };
    const Camera& worldCamera = *supriseBoxOpenCamera->Need<StageCamera>().worldCamera;
    const float smaller = halfHeight(*supriseBoxOpenCamera) / halfHeight(worldCamera);
    const Vec3 seen = worldCamera.GetTransform().PointToLocal(original.Position());
    copy.SetPosition(supriseBoxOpenCamera->GetTransform().PointToWorld(seen * Vec3(smaller, smaller, 1)));
    copy.SetLocalScale(original.WorldScale() * smaller);
}

void PlayerCamChange::StartCameraEffect() {
    if (Theme::calm) return;
    for (const auto& [value, most] :
         {std::pair(&ScreenEffects::colorFringe, 0.5f), std::pair(&ScreenEffects::blur, 0.25f)})
        Tween::Of(*postProcessVolume, value, most, 0.25f).SetFrom(0).SetLoops(2, TweenLoop::BackAndForth);
}

}  // namespace collection
