#include "services/pass/ClothingPassManager.h"

#include "core/catalogue/RemoteConfigScriptableObject.h"
#include "core/record/PlayerDatabase.h"
#include "engine/data/describe.h"

#include <algorithm>

namespace services {

using namespace engine;

REGISTER_ASSET(ClothingPassGlobalScriptableObject)
REGISTER_ASSET(ClothingPassBaseScriptableObject)
REGISTER_COMPONENT(ClothingPassManager)

void ClothingPassManager::LoadMembers(const SaveList& members) {
    members.Read(clothingPassPlayerData, rewardSlotsSaveDataList);
    CheckSeason();
}

void ClothingPassManager::CheckSeason() {
    const ClothingPassGlobalScriptableObject& season = PassGlobalScriptableObject();
    const auto* remote = core::RemoteConfigScriptableObject::Instance();
    const bool isNews = remote && remote->RemoteConfigSettingsLoaded;
    int& playersSeason = clothingPassPlayerData.activeSeasonIndex;
    if (playersSeason == 0) playersSeason = season.ClothingPassSeasonId;  // the first time here
    if (playersSeason != season.ClothingPassSeasonId && isNews) {
        const std::string lastUpdate = clothingPassPlayerData.clothingPassMarketLastUpdatedTime;
        clothingPassPlayerData = {.clothingPassMarketLastUpdatedTime = lastUpdate,
                                  .activeSeasonIndex = season.ClothingPassSeasonId};
        for (RewardSlotSaveData& slot : rewardSlotsSaveDataList) slot.isClaimed = false;
    }
    const bool hasDate = remote && !remote->ClothingPassSeasonStartDate.empty();
    Need<ClothingPassTimeController>().Init(hasDate ? remote->ClothingPassSeasonStartDate : season.passStartDateString);
    CountRewards();
}

void ClothingPassManager::CountRewards() {
    const int slots = static_cast<int>(clothingPassBaseScriptableObject->rewardSlotInfoList.size());
    const auto open = static_cast<int>(clothingPassPlayerData.currentXP) / PassGlobalScriptableObject().xpPerReward;
    clothingPassPlayerData.rewardsCount = std::clamp(open, 0, slots);
}

void ClothingPassManager::AddXp() {
    if (!clothingPassPlayerData.clothingPassPurchased) return;
    auto& clock = Need<ClothingPassTimeController>();
    clock.UpdateRealTime();
    const ClothingPassGlobalScriptableObject& season = PassGlobalScriptableObject();
    // One reward a day. An unknown day brings none.
    const auto most = static_cast<float>(clock.GetClothingPassDayNumber() * season.xpPerReward);
    float& xp = clothingPassPlayerData.currentXP;
    if (xp >= most) return;
    xp = std::min(most, xp + static_cast<float>(season.xpIncreaseValue));
    CountRewards();
    OnProgress.Raise();
}

bool ClothingPassManager::TryBuyPass() {
    const int day = CurrentPassDay();
    if (clothingPassPlayerData.clothingPassPurchased || day <= 0 || SeasonEnd() ||
        !core::PlayerDatabase::Instance()->TryBuy(Money(PassGlobalScriptableObject().passBuyPrice), true))
        return false;
    clothingPassPlayerData.clothingPassPurchased = true;
    OnProgress.Raise();
    return true;
}

float ClothingPassManager::Progress() const {
    const ClothingPassGlobalScriptableObject& season = PassGlobalScriptableObject();
    return clothingPassPlayerData.currentXP / static_cast<float>(season.totalPassDay * season.xpPerReward);
}

bool ClothingPassManager::IsOpen(const RewardsSlotInfoScriptableObject& slot) const {
    const auto& slots = clothingPassBaseScriptableObject->rewardSlotInfoList;
    const auto open = static_cast<std::size_t>(clothingPassPlayerData.rewardsCount);
    for (std::size_t i = 0; i < std::min(open, slots.size()); ++i)
        if (slots[i] == &slot) return true;
    return false;
}

RewardSlotSaveData& ClothingPassManager::SaveOf(const RewardsSlotInfoScriptableObject& slot) {
    for (RewardSlotSaveData& saved : rewardSlotsSaveDataList)
        if (saved.specialId == slot.specialId) return saved;
    return rewardSlotsSaveDataList.emplace_back(RewardSlotSaveData{slot.specialId, false});
}

}  // namespace services
