#include "computer/programs/ClothingPassUIController.h"

#include "core/record/PlayerDatabase.h"
#include "engine/data/describe.h"
#include "engine/sound/Sound.h"
#include "engine/text/Format.h"
#include "engine/time/Tween.h"
#include "services/pass/ClothingPassManager.h"
#include "ui/MessageDisplayerUI.h"

#include <algorithm>

namespace computer {

using namespace engine;
using services::ClothingPassManager;

REGISTER_COMPONENT(ClothingPassRewardsSlotUI)
REGISTER_COMPONENT(ClothingPassUIController)

namespace {

constexpr float shutterHeight = 46, roadLength = 1212, stoneSize = 30;  // canvas units

std::string Day(int number) { return Texts::Get("DailyReportTable", "Day") + " " + std::to_string(number); }

void Roll(SceneObject& shutter, float up) {
    Element& element = Element::Of(shutter);
    Tweens::Stop(element);
    Tween::Move(element, Vec2(0, up), 0.4f).SetEase(Ease::InOutSine).InRealTime();
}

}  // namespace

void ClothingPassRewardsSlotUI::WhenCreated() {
    claimButton->onClick.Add(this, &ClothingPassRewardsSlotUI::ClaimReward);
    // Under the pointer a shut garage shows more of what is in it.
    auto& pointer = Need<PointerEvents>();
    pointer.onEnter.Add(this, [this] { Roll(*shutter, shutterHeight); });
    pointer.onLeave.Add(this, [this] { Roll(*shutter, 0); });
    pointer.onClick.Add(this, [this] {
        const ClothingPassManager& pass = *ClothingPassManager::Instance();
        if (!shutter->IsActive() || pass.SeasonEnd()) return;
        const bool hasPass = pass.clothingPassPlayerData.clothingPassPurchased;
        ui::MessageDisplayerUI::Refuse(hasPass ? "SeasonPass/howToOpen" : "SeasonPass/needsPass");
    });
}

void ClothingPassRewardsSlotUI::Show(services::RewardsSlotInfoScriptableObject& slot, int day) {
    rewardsSlotInfoScriptableObject = &slot;
    const std::string icon = slot.RewardIcon();
    rewardIconImage->SetPicture(icon);
    rewardIconImage->SetColor(icon == "icon:money" ? Theme::GetColor("leaf")
                              : icon == "icon:gem" ? Theme::GetColor("grape")
                                                   : Color());
    const bool isPaint = icon.starts_with("prints:paints/");
    rewardIconImage->covers = isPaint;
    rewardInfoText->SetText(slot.GetRewardValueInfoText());
    dayText->SetText(Day(day));
    const ClothingPassManager& pass = *ClothingPassManager::Instance();
    rewardInfoText->SetColor(Theme::GetColor(pass.clothingPassPlayerData.clothingPassPurchased ? "ink" : "inkFaint"));

    const bool open = pass.IsOpen(*rewardsSlotInfoScriptableObject);
    const bool claimed = open && rewardsSlotInfoScriptableObject->IsClaimed();
    shutter->SetActive(!open);
    const float below = open ? 16 : shutterHeight + 6;  // the picture is whole below the shutter
    Element::Of(rewardIconImage->Object())
        .SetMargin(isPaint ? Margin{0, 0, 0, 0} : Margin{10, below, 10, open ? 16.0f : 8.0f});
    unLockBgImage->SetActive(open && !claimed);
    claimedBgImage->SetActive(claimed);
    tickIconImage->SetActive(claimed);
    claimButton->Object().SetActive(open && !claimed);
}

void ClothingPassRewardsSlotUI::ClaimReward() {
    if (rewardsSlotInfoScriptableObject->ClaimReward()) Sound::Play("goods/box_open");
}

void ClothingPassUIController::WhenCreated() {
    ClothingPassManager::OnProgress.AddWhileEnabled(this, &ClothingPassUIController::UpdateUI);
}

void ClothingPassUIController::OpenUI() {
    ComputerWindowTab::OpenUI();
    ClothingPassManager& pass = *ClothingPassManager::Instance();
    pass.CheckSeason();
    clothingPassBuyButton->SetText(Texts::Get("SeasonPass", "buy") + "  " +
                                   FormatDollars(pass.PassGlobalScriptableObject().passBuyPrice));
    UpdateUI();
}

float ClothingPassUIController::Street::Done(float garages) const {
    if (garages >= static_cast<float>(lastDay)) return 1;
    const int day = std::max(static_cast<int>(garages), firstDay - 1);
    const auto middle = [this](int number) {
        const Transform* stone = stones->Find("Stone " + std::to_string(number));
        return stone ? Element::Of(stone->Object()).Position().x + stoneSize / 2 : 0;
    };
    const float way = std::max(garages - static_cast<float>(day), 0.0f);
    return Lerp(middle(day), middle(day + 1), way) / roadLength;
}

void ClothingPassUIController::UpdateUI() {
    const ClothingPassManager& pass = *ClothingPassManager::Instance();
    const services::ClothingPassPlayerData& player = pass.clothingPassPlayerData;
    const int days = pass.PassGlobalScriptableObject().totalPassDay, day = pass.CurrentPassDay();
    const int shownDay = std::clamp(day, 0, days);
    const bool isOver = pass.SeasonEnd(), isKnown = day > 0;

    passCurrentDaySlider->SetFill(static_cast<float>(shownDay) / static_cast<float>(days));
    passCurrentDayText->SetText(isKnown ? Day(shownDay) : "...");
    if (isKnown && !isOver) remainingDayText->SetText(Phrase::Counted("Counts/daysLeft", days - shownDay));
    else remainingDayText->SetText("");
    const int season = player.activeSeasonIndex;
    seasonIdText->SetText(Texts::Get("General2", "Season") + (season > 0 ? " " + std::to_string(season) : ""));

    seasonEndWarningMessageGameobject->SetActive(isOver);
    owned->SetActive(player.clothingPassPurchased && !isOver);
    clothingPassBuyButton->Object().SetActive(!player.clothingPassPurchased && !isOver);
    clothingPassBuyButton->SetInteractable(isKnown);

    const float reached = player.currentXP / static_cast<float>(pass.PassGlobalScriptableObject().xpPerReward);
    for (const Street& street : streets) {
        street.road->SetFill(street.Done(reached));
        for (int stone = 0; stone <= days; ++stone)
            if (Transform* found = street.stones->Find("Stone " + std::to_string(stone))) {
                const bool isLit = stone <= player.rewardsCount;
                found->Find("Lit")->Object().SetActive(isLit);
                found->Find("Number")->Need<Label>().SetColor(Theme::GetColor(isLit ? "ink" : "cream"));
            }
    }
    const auto& slots = pass.RewardSlots();
    for (std::size_t i = 0; i < std::min(slots.size(), clothingPassRewardsSlotUIList.size()); ++i)
        clothingPassRewardsSlotUIList[i]->Show(*slots[i], static_cast<int>(i) + 1);
}

int ClothingPassUIController::GetNotifiyCount() {
    auto* pass = ClothingPassManager::Instance();
    if (!pass) return 0;
    const auto& slots = pass->RewardSlots();
    return static_cast<int>(std::count_if(slots.begin(), slots.end(), [&](const auto& slot) {
        return pass->IsOpen(*slot) && !pass->SaveOf(*slot).isClaimed;
    }));
}

void ClothingPassUIController::ClothingPassBuyButtonClicked() {
    if (!ClothingPassManager::Instance()->TryBuyPass()) ui::MessageDisplayerUI::Refuse("Computer/notEnoughMoney");
}

}  // namespace computer
