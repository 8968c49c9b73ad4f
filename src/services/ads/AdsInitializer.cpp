#include "services/ads/AdsInitializer.h"

#include "core/EventManager.h"
#include "core/GAFerrow.h"
#include "core/GameSettings.h"
#include "core/catalogue/RemoteConfigScriptableObject.h"
#include "core/input/OpenScreens.h"
#include "core/saves/LevelManager.h"
#include "engine/data/describe.h"
#include "engine/object/object.h"
#include "engine/sound/Mixer.h"
#include "engine/text/Texts.h"
#include "ui/MessageDisplayerUI.h"
#include "world/day/WorldManager.h"

#include <algorithm>

namespace services {

using engine::Mixer;
using world::WorldManager;

REGISTER_COMPONENT(AdsInitializer)

namespace {

engine::Ref<AdsInitializer> instance;

/// New players see no advertisement that they didn't ask for.
bool SparesPlayer() {
    const auto* config = core::RemoteConfigScriptableObject::Instance();
    const auto* clock = WorldManager::Instance();
    return config && clock && clock->totalDays < config->adActiveDay;
}

}  // namespace

AdsInitializer* AdsInitializer::Instance() { return instance; }

void AdsInitializer::WhenCreated() {
    if (instance) return engine::Destroy(&Object());
    instance = this;
    engine::World::Get().KeepThroughScenes(Object());
    core::LevelManager::onGameLoaded.Add(this, [this] { showedAdsToday = true; });
    WorldManager::OnNextDayStarted.Add(this, [this] { showedAdsToday = false; });
    WorldManager::OnHourPassed.Add(this, &AdsInitializer::HourPassed);
    core::EventManager::computerScreenEnter.Add(this, &AdsInitializer::HideBanner);
    core::EventManager::computerScreenExit.Add(this, &AdsInitializer::ShowBanner);
}

void AdsInitializer::WhenStarted() {
    const auto* settings = core::GameSettings::Instance();
    if (!provider && settings && settings->adsTest) provider = MakeTestAds();
}

void AdsInitializer::HourPassed(int hour) {
    constexpr int midday = 15;
    const auto* config = core::RemoteConfigScriptableObject::Instance();
    if (hour != midday || std::exchange(showedAdsToday, true) || !config || !config->isMiddayInterstitialAdActive)
        return;
    const std::vector<int>& without = config->middayInterstitialDisabledDayList;
    if (std::find(without.begin(), without.end(), WorldManager::Instance()->totalDays) == without.end())
        TryShowInterstitial();
}

bool AdsInitializer::HasProvider() { return instance && instance->provider; }
bool AdsInitializer::IsRewardedReady() { return HasProvider() && instance->provider->IsRewardedReady(); }

void AdsInitializer::ShowBanner() {
    if (HasProvider() && !SparesPlayer()) instance->provider->ShowBanner(true);
}
void AdsInitializer::HideBanner() {
    if (HasProvider()) instance->provider->ShowBanner(false);
}

void AdsInitializer::Begin() {
    isAdPlaying = true;
    HideBanner();
    core::OpenScreens::Open(this, {.timeScale = 0.0f, .freeze = true, .back = [] {}});
    wasSilent = Mixer::IsPaused();
    Mixer::PauseAll(true);
}

void AdsInitializer::End() {
    isAdPlaying = false;
    core::OpenScreens::Close(this);
    Mixer::PauseAll(wasSilent);
    ShowBanner();
}

bool AdsInitializer::TryShowInterstitial(std::function<void()> whenClosed) {
    const auto goOn = [](const std::function<void()>& next) {
        if (next) next();
        return false;
    };
    if (!HasProvider() || SparesPlayer()) return goOn(whenClosed);
    if (instance->isAdPlaying) return false;
    if (!instance->provider->IsInterstitialReady()) {
        core::GAFerrow::SendEvent("InterstitialAdNotAvaible");
        return goOn(whenClosed);
    }
    core::GAFerrow::SendEvent("InterstitialAdReady");
    instance->Begin();
    instance->provider->ShowInterstitial([whenClosed = std::move(whenClosed)] {
        instance->End();
        if (whenClosed) whenClosed();
    });
    return true;
}

bool AdsInitializer::TryShowRewarded(std::function<void(bool getReward)> whenClosed) {
    if (instance && instance->isAdPlaying) return false;
    if (!IsRewardedReady()) {
        core::GAFerrow::SendEvent("RewardedAdNotAvaible");
        ui::MessageDisplayerUI::ShowMessage_Center(engine::Texts::Get("MobileLocalizationTable", "Ad is not ready"),
                                                   true, ui::MessageDisplayerColorType::Red, false);
        if (whenClosed) whenClosed(false);
        return false;
    }
    core::GAFerrow::SendEvent("RewardedAdAvaible");
    instance->Begin();
    instance->provider->ShowRewarded([whenClosed = std::move(whenClosed)](bool watched) {
        instance->End();
        if (whenClosed) whenClosed(watched);
    });
    return true;
}

}  // namespace services
