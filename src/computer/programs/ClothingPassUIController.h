#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/UiImage.h"
#include "services/pass/passRewards.h"
#include "ui/ComputerWindowTab.h"

namespace computer {

/// A day of the season pass: a garage with its reward, shut, open, or claimed.
class ClothingPassRewardsSlotUI : public engine::Component {
public:
    void Show(services::RewardsSlotInfoScriptableObject& slot, int day);

protected:
    void WhenCreated() override;

private:
    void ClaimReward();

    engine::Ref<services::RewardsSlotInfoScriptableObject> rewardsSlotInfoScriptableObject;
    engine::Ref<engine::UiImage> rewardIconImage;
    engine::Ref<engine::Label> rewardInfoText, dayText;
    engine::Ref<engine::SceneObject> shutter, unLockBgImage, claimedBgImage, tickIconImage;
    engine::Ref<engine::Button> claimButton;

    BOOST_DESCRIBE_CLASS(ClothingPassRewardsSlotUI, (engine::Component), (), (),
                         (rewardIconImage, rewardInfoText, dayText, shutter, unLockBgImage, claimedBgImage,
                          tickIconImage, claimButton))
};

/// The season pass as a program: how far the season is, and a reward for each of its days.
class ClothingPassUIController : public ui::ComputerWindowTab {
public:
    void OpenUI() override;
    int GetNotifiyCount() override;  // rewards that wait to be claimed
    void ClothingPassBuyButtonClicked();

protected:
    void WhenCreated() override;

private:
    /// One of the two streets: its road fills with the experience of its days.
    struct Street {
        engine::Ref<engine::UiImage> road;
        engine::Ref<engine::Transform> stones;  // its children named "Stone 3" light up when the road is there
        int firstDay = 0, lastDay = 0;
        /// The share of the road that is behind whoever has opened so many garages: up to a stone when its garage
        /// opens.
        float Done(float garages) const;
        BOOST_DESCRIBE_CLASS(Street, (), (road, stones, firstDay, lastDay), (), ())
    };
    void UpdateUI();

    std::vector<Street> streets;
    std::vector<engine::Ref<ClothingPassRewardsSlotUI>> clothingPassRewardsSlotUIList;
    engine::Ref<engine::UiImage> passCurrentDaySlider;
    engine::Ref<engine::Label> passCurrentDayText, remainingDayText, seasonIdText;
    engine::Ref<engine::Button> clothingPassBuyButton;
    engine::Ref<engine::SceneObject> owned, seasonEndWarningMessageGameobject;

    BOOST_DESCRIBE_CLASS(ClothingPassUIController, (ui::ComputerWindowTab), (ClothingPassBuyButtonClicked), (),
                         (streets, clothingPassRewardsSlotUIList, passCurrentDaySlider, passCurrentDayText,
                          remainingDayText, seasonIdText, clothingPassBuyButton, owned,
                          seasonEndWarningMessageGameobject))
};

}  // namespace computer
