#include "screens/PlayerUIManager.h"

#include "engine/data/Template.h"
#include "engine/data/describe.h"
#include "engine/graphics/Camera.h"
#include "engine/time/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "player/KeyboardUI.h"
#include "screens/CrosshairManagerUI.h"
#include "screens/PauseMenuUI.h"
#include "screens/PlayerTopInfoUI.h"
#include "services/ads/OpenableBoxCountInfoUI.h"

namespace screens {

REGISTER_COMPONENT(PlayerUIManager)

void PlayerUIManager::WhenCreated() {
    if (!instance) instance = this;
    for (auto* image : {&hypervaneBoxBg, &hypervaneInspectorBg})
        *image = engine::Instantiate(*backdrop).GetComponentInChildren<engine::Graphic>(true);
}

engine::Routine PlayerUIManager::SetHypervaneBoxBgAlpha(float delayTime, float targetAlpha, float duration) {
    return SetHypervaneInspectorBgAlpha(delayTime, targetAlpha, duration, hypervaneBoxBg, boxCamera);
}

engine::Routine PlayerUIManager::SetHypervaneInspectorBgAlpha(float delayTime, float targetAlpha, float duration,
                                                              engine::Ref<engine::Graphic> targetImage,
                                                              engine::Ref<engine::Camera> targetCamera) {
    co_await engine::Seconds{delayTime};
    targetImage->GetComponentInParent<engine::Canvas>()->camera = targetCamera;
    targetImage->Object().SetActive(true);
    engine::Tweens::Stop(*targetImage);
    engine::Tween::Fade(*targetImage, targetAlpha, duration);
}

void PlayerUIManager::TopInfoUiOpenOrClose(bool open) {
    if (open) playerTopInfoUI->OpenUI();
    else playerTopInfoUI->CloseUI();
}

void PlayerUIManager::TopInfoUiOpenOrClose(bool open, bool showCrosshair) {
    TopInfoUiOpenOrClose(open);
    if (showCrosshair) crossHairManagerUI->ActiveCrossHair();
    else crossHairManagerUI->HideCrosshair();
}

}  // namespace screens
