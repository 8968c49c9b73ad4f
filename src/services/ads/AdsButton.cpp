#include "services/ads/AdsButton.h"

#include "core/GAFerrow.h"
#include "core/record/PlayerDatabase.h"
#include "engine/data/describe.h"
#include "engine/object/object.h"
#include "services/ads/AdsInitializer.h"
#include "ui/MessageDisplayerUI.h"
#include "ui/PoppupManager.h"
#include "ui/TutorialGuide.h"

namespace services {

using namespace engine;
using core::PlayerDatabase;

REGISTER_COMPONENT(AdsButton)

namespace {

constexpr int boxesForAVideo = 10, dollarsForAVideo = 1000;

void GiveBoxes(int count) {
    PlayerDatabase::Instance()->AddOpenableBoxCount(count);
    core::GAFerrow::SendEvent("Rewarded_BoxOpenCount" + std::to_string(count));
}
void GiveDollars(int count) {
    PlayerDatabase::Instance()->UpdatePocketMoneyCount(Money(count), true);
    core::GAFerrow::SendEvent("Rewarded_Dollar: " + std::to_string(count));
}

/// Nobody is asked to watch anything before they know the game.
bool IsTooEarly() {
    if (!ui::TutorialGuide::IsRunning()) return false;
    ui::MessageDisplayerUI::Refuse("General4/CompleteTheTutorial");
    return true;
}

void Offer(const char* question, void (*give)(int), int count) {
    if (!AdsInitializer::HasProvider() || ui::TutorialGuide::IsRunning()) return;
    ui::PoppupManager::OpenPopup(Phrase::Entry(question).Now(), "", Texts::Get("Offers", "watch"), "", true)
        ->OnClickYesButton([give, count] {
            AdsInitializer::TryShowRewarded([give, count](bool watched) {
                if (watched) give(count);
            });
        });
}

}  // namespace

void AdsButton::WhenCreated() {
    Need<Button>().onClick.Add(this, &AdsButton::AdsButtonClick);
    if (!AdsInitializer::HasProvider()) Object().SetActive(false);
}

void AdsButton::AdsButtonClick() {
    if (!IsTooEarly())
        AdsInitializer::TryShowRewarded([button = Ref<AdsButton>(this)](bool watched) {
            if (button) button->RewardedWideoCompleted(watched);
        });
}

void AdsButton::RewardedWideoCompleted(bool watched) {
    if (watched && isOpenableBoxAdd_Rewarded) GiveBoxes(openableBoxAddCount);
    else if (watched && isDollarReward) GiveDollars(rewardDollarCount);
    else if (watched && isXpReward) {
        PlayerDatabase::AddNewSkillPoint(rewardXpCount);
        core::GAFerrow::SendEvent("Rewarded_XP: " + std::to_string(rewardXpCount));
    }
    OnRewardedVideoEnd.Raise(watched);
}

void AdsPopupManager::OpenSupriseBoxCountAddPopup() { Offer("Offers/moreBoxes", GiveBoxes, boxesForAVideo); }
void AdsPopupManager::Open_ads_1000_Dollar_Popup() { Offer("Offers/dollars", GiveDollars, dollarsForAVideo); }

}  // namespace services
