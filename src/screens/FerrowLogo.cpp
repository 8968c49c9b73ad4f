#include "screens/FerrowLogo.h"

#include "engine/data/describe.h"
#include "engine/time/Tween.h"

namespace screens {

using namespace engine;

REGISTER_COMPONENT(FerrowLogo)

void FerrowLogo::WhenStarted() {
    if (std::exchange(gameOpenedFirstTime, true)) return Object().SetActive(false);
    cover->Object().SetActive(true);
    StartRoutine(Show());
}

Routine FerrowLogo::Show() {
    logo->SetAlpha(0);
    Tween::Fade(*logo, 1, 1).SetDelay(0.5f).InRealTime();
    Tween::Scale(logo->GetTransform(), 1, 1).SetFrom(0.8f).SetEase(Ease::OutBack).SetDelay(0.5f).InRealTime();
    co_await RealSeconds(4);
    Tween::Fade(*cover, 0, 0.5f).InRealTime();
    co_await RealSeconds(0.5f);
    Object().SetActive(false);
}

}  // namespace screens
