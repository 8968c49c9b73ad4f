#pragma once

#include <functional>
#include <memory>

namespace services {

/// Whoever delivers advertisements that fill the screen. The game comes without one. A provider answers on the main
/// thread, and exactly once for each that it was told to show: also when it failed, or nobody could be asked.
class AdProvider {
public:
    virtual ~AdProvider() = default;

    virtual bool IsInterstitialReady() const = 0;
    virtual void ShowInterstitial(std::function<void()> closed) = 0;
    virtual bool IsRewardedReady() const = 0;
    virtual void ShowRewarded(std::function<void(bool watched)> closed) = 0;
    /// A strip at the edge of the screen, for those who have one.
    virtual void ShowBanner(bool /*shown*/) {}
};

/// For developers: a plain card in place of each advertisement, with a button for the reward.
std::unique_ptr<AdProvider> MakeTestAds();

}  // namespace services
