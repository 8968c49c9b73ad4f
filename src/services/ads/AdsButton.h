#pragma once

#include "engine/ui/Button.h"

namespace services {

/// Beside a Button: a video for openings of boxes, dollars or experience, whichever comes first here. Gone where there
/// are no videos.
class AdsButton : public engine::Component {
public:
    engine::Event<bool> OnRewardedVideoEnd;  // whether it was watched to the end

    void AdsButtonClick();

protected:
    void WhenCreated() override;

private:
    void RewardedWideoCompleted(bool watched);

    bool isOpenableBoxAdd_Rewarded = false, isDollarReward = false, isXpReward = false;
    int openableBoxAddCount = 10, rewardDollarCount = 10, rewardXpCount = 10;

    BOOST_DESCRIBE_CLASS(AdsButton, (engine::Component), (OnRewardedVideoEnd, AdsButtonClick), (),
                         (isOpenableBoxAdd_Rewarded, isDollarReward, isXpReward, openableBoxAddCount, rewardDollarCount,
                          rewardXpCount))
};

/// What a video is offered for when something runs out. They ask nothing where there are no videos.
struct AdsPopupManager {
    static void OpenSupriseBoxCountAddPopup();  // ten more boxes to open
    static void Open_ads_1000_Dollar_Popup();
};

}  // namespace services
