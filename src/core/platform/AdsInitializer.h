#pragma once

#include "engine/object/Component.h"

#include <functional>

namespace core {

/// Lets advertising into the game, where its hour has come. It stays for the whole run of the program. No advertising
/// service belongs to the game, so none is ever ready and the game goes straight on.
class AdsInitializer : public engine::Component {
public:
    static AdsInitializer* Instance();  // the first one created; null when there is none

    bool DisabledInterstitial = false, DisabledBanner = false;  // new players see none

    /// Whether one is shown. `whenClosed` runs once it is closed, or at once when there is none.
    static bool TryShowInterstitial(const std::function<void()>& whenClosed = {});
    /// For whoever offers something for watching a video: the offer is hidden while there is none.
    static bool IsRewardedReady() { return false; }
    /// Tells whether it was watched to the end.
    static bool TryShowRewarded(const std::function<void(bool getReward)>& whenClosed);

protected:
    void WhenCreated() override;

    BOOST_DESCRIBE_CLASS(AdsInitializer, (engine::Component), (), (), ())
};

}  // namespace core
