#include "services/pass/ClothingPassManager.h"

#include "core/catalogue/RemoteConfigScriptableObject.h"
#include "core/record/PlayerDatabase.h"
#include "core/saves/LevelManager.h"
#include "engine/data/describe.h"
#include "engine/object/object.h"
#include "world/day/NotificationUI.h"

#include <algorithm>

namespace services {

using namespace engine;

REGISTER_ASSET(ClothingPassGlobalScriptableObject)
REGISTER_ASSET(ClothingPassBaseScriptableObject)
REGISTER_COMPONENT(ClothingPassManager)

namespace {

/// When the season begins; empty when the seasons follow one another by themselves.
std::string RemoteDate() {
    const auto* remote = core::RemoteConfigScriptableObject::Instance();
    return remote ? remote->ClothingPassSeasonStartDate : "";
}

}  // namespace

void ClothingPassManager::WhenCreated() {
    Singleton::WhenCreated();
    core::LevelManager::onGameLoaded.AddWhileEnabled(this, &ClothingPassManager::CheckSeason);
    CloseRewardProducts();
}

void ClothingPassManager::LoadMembers(const SaveList& members) {
    members.Read(clothingPassPlayerData, rewardSlotsSaveDataList, unlockedDesigns);
}

void ClothingPassManager::CloseRewardProducts() {
    core::PlayerDatabase* player = core::PlayerDatabase::Instance();
    if (!player) return;
    for (const auto* reward : Assets::All<ClothingPassNewProductReward>())
        for (const auto& product : reward->productScriptableObject)
            if (auto* saved = player->productsSaveDataHolder.GetProductBySpecialId(product->productData.specialId))
                saved->isUnlocked = false;
}

bool ClothingPassManager::HasDesign(const std::string& specialId) const {
    return std::find(unlockedDesigns.begin(), unlockedDesigns.end(), specialId) != unlockedDesigns.end();
}

void ClothingPassManager::UnlockDesign(const std::string& specialId) {
    if (!HasDesign(specialId)) unlockedDesigns.push_back(specialId);
}

void ClothingPassManager::CheckSeason() {
    const std::string ownDate = RemoteDate();
    Need<ClothingPassTimeController>().Init(ownDate.empty() ? PassGlobalScriptableObject().passStartDateString
                                                            : ownDate);
    BeginNewSeason();
    CountRewards();
}

ClothingPassManager::SeasonDay ClothingPassManager::Today() const {
    const ClothingPassGlobalScriptableObject& first = PassGlobalScriptableObject();
    const auto& clock = Need<ClothingPassTimeController>();
    const int day = clock.GetClothingPassDayNumber(), length = first.totalPassDay;
    if (day <= 0) return {clothingPassPlayerData.activeSeasonIndex, 0};
    if (RemoteDate().empty()) return {first.ClothingPassSeasonId + (day - 1) / length, (day - 1) % length + 1};
    // With a date of its own it takes the place of the season that would begin nearest to it.
    const int later = std::max(clock.DaysFrom(first.passStartDateString), 0);
    return {first.ClothingPassSeasonId + (later + length / 2) / length, day};
}

int ClothingPassManager::CurrentPassDay() const {
    const SeasonDay today = Today();
    const bool isBefore =
        today.season < clothingPassPlayerData.activeSeasonIndex;  // the clock went back since it began
    return isBefore ? std::min(today.day, 1) : today.day;
}

bool ClothingPassManager::BeginNewSeason() {
    const int season = Today().season;
    int& active = clothingPassPlayerData.activeSeasonIndex;
    // Whoever hasn't bought one joins any season. A bought one lasts while the clock goes back a little, over the first
    // midnight of its season; if the clock was far ahead, it moves to the season that there really is.
    if (!clothingPassPlayerData.clothingPassPurchased || season < active - 1) active = season;
    if (season <= active) return false;
    bool isPaid = false;
    for (const auto& slot : RewardSlots()) isPaid |= slot->ClaimReward();
    if (auto* notices = World::Get().FindFirst<world::NotificationUI>(true); notices && isPaid)
        notices->AddNewNotification(Phrase::Entry("Notices/newSeason"), "icon:flag");
    clothingPassPlayerData = {
        .clothingPassMarketLastUpdatedTime = clothingPassPlayerData.clothingPassMarketLastUpdatedTime,
        .activeSeasonIndex = season};
    rewardSlotsSaveDataList.clear();
    OnProgress.Raise();
    return true;
}

const std::vector<Ref<RewardsSlotInfoScriptableObject>>& ClothingPassManager::RewardSlots() const {
    const auto& seasons = clothingPassBaseScriptableObject->seasons;
    const int before = clothingPassPlayerData.activeSeasonIndex - PassGlobalScriptableObject().ClothingPassSeasonId;
    return seasons[static_cast<std::size_t>(std::max(before, 0)) % seasons.size()].rewardSlotInfoList;
}

bool ClothingPassManager::IsGiving(const ClothingPassSpecialReward& reward) const {
    const auto& slots = RewardSlots();
    return std::any_of(slots.begin(), slots.end(), [&](const auto& slot) { return slot->specialReward == &reward; });
}

void ClothingPassManager::CountRewards() {
    const int slots = static_cast<int>(RewardSlots().size());
    const auto open = static_cast<int>(clothingPassPlayerData.currentXP) / PassGlobalScriptableObject().xpPerReward;
    clothingPassPlayerData.rewardsCount = std::clamp(open, 0, slots);
}

void ClothingPassManager::AddXp() {
    if (!clothingPassPlayerData.clothingPassPurchased) return;
    Need<ClothingPassTimeController>().UpdateRealTime();
    if (BeginNewSeason()) return;
    const ClothingPassGlobalScriptableObject& season = PassGlobalScriptableObject();
    // One reward a day. An unknown day brings none.
    const auto most = static_cast<float>(CurrentPassDay() * season.xpPerReward);
    float& xp = clothingPassPlayerData.currentXP;
    if (xp >= most) return;
    xp = std::min(most, xp + static_cast<float>(season.xpIncreaseValue));
    CountRewards();
    OnProgress.Raise();
}

bool ClothingPassManager::TryBuyPass() {
    Need<ClothingPassTimeController>().UpdateRealTime();  // midnight may have passed since the program was opened
    BeginNewSeason();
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
    const auto& slots = RewardSlots();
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
