#include "screens/AdOfferUIManager.h"

#include "engine/data/describe.h"
#include "engine/time/Tween.h"
#include "services/ads/AdsInitializer.h"
#include "world/day/WorldManager.h"

namespace screens {

using namespace engine;

REGISTER_COMPONENT(AdOfferUIManager)

void AdOfferUIManager::WhenCreated() { Object().SetActive(services::AdsInitializer::HasProvider()); }

void AdOfferUIManager::UpdateUI() {
    const auto* clock = world::WorldManager::Instance();
    const bool evenDay = !clock || clock->totalDays % 2 == 0;
    xpAdsButton->SetActive(evenDay);
    dolarAdsButton->SetActive(!evenDay);
    Transform& shown = (evenDay ? xpAdsButton : dolarAdsButton)->GetTransform();
    Tweens::Stop(shown);
    shown.SetLocalScale(Vec3(1));
    Tween::Scale(shown, 1.05f, 0.85f).SetEase(Ease::InOutSine).SetLoops(-1, TweenLoop::BackAndForth).InRealTime();
}

}  // namespace screens
