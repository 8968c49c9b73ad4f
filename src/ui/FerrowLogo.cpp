#include "ui/FerrowLogo.h"

#include "engine/data/describe.h"
#include "engine/time/Tween.h"
#include "engine/ui/Group.h"

namespace ui {

using namespace engine;

REGISTER_COMPONENT(FerrowLogo)

void FerrowLogo::WhenStarted() {
    if (std::exchange(gameOpenedFirstTime, true)) return Object().SetActive(false);
    cover->SetActive(true);
    StartRoutine(Show());
}

Routine FerrowLogo::Show() {
    Group& sign = *logo->GetComponent<Group>();
    sign.SetAlpha(0);
    Tween::Fade(sign, 1, 1).SetDelay(0.5f).InRealTime();
    Tween::Scale(logo->GetTransform(), 1, 1).SetFrom(0.8f).SetEase(Ease::OutBack).SetDelay(0.5f).InRealTime();
    co_await RealSeconds(4);
    Tween::Fade(*cover->GetComponent<Group>(), 0, 0.5f).InRealTime();
    co_await RealSeconds(0.5f);
    Object().SetActive(false);
}

}  // namespace ui
