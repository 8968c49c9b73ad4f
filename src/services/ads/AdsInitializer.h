#pragma once

#include "engine/object/Component.h"
#include "services/ads/AdProvider.h"

namespace services {

/// Lets advertising into the game, where its hour has come. It stays for the whole run of the program. Without a
/// provider nothing is ever shown, everything that offers something for a video is hidden, and the game goes straight
/// on. "adsTest" in data/assets/settings.json brings a provider for developers.
class AdsInitializer : public engine::Component {
public:
    static AdsInitializer* Instance();  // the first one created; null when there is none

    void SetProvider(std::unique_ptr<AdProvider> newProvider) { provider = std::move(newProvider); }
    static bool HasProvider();

    /// Whether one is shown. `whenClosed` runs once it is closed, or at once when there is none; not at all while
    /// another one is shown.
    static bool TryShowInterstitial(std::function<void()> whenClosed = {});
    static bool IsRewardedReady();
    /// The same for a video that somebody watches for a reward. Tells whether it was watched to the end; when none is
    /// ready the player reads so.
    static bool TryShowRewarded(std::function<void(bool getReward)> whenClosed);
    static void ShowBanner();
    static void HideBanner();

protected:
    void WhenCreated() override;
    void WhenStarted() override;

private:
    void HourPassed(int hour);
    /// The game stands still and is silent meanwhile; afterwards everything is as it was, also under an open menu.
    void Begin();
    void End();

    std::unique_ptr<AdProvider> provider;
    bool showedAdsToday = true;  // at midday; none on the day on which the game is opened
    bool isAdPlaying = false, wasSilent = false;

    BOOST_DESCRIBE_CLASS(AdsInitializer, (engine::Component), (), (), ())
};

}  // namespace services
