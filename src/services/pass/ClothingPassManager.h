#pragma once

#include "core/Singletons.h"
#include "core/catalogue/FurnitureData.h"
#include "core/saves/ISaveableComponent.h"
#include "services/pass/ClothingPassTimeController.h"
#include "services/pass/passRewards.h"

namespace services {

/// What all seasons have in common, and when the first one began. They follow one another without a pause.
class ClothingPassGlobalScriptableObject : public engine::Asset {
public:
    int passBuyPrice = 50000;         // dollars
    int xpPerReward = 500;            // opens one slot more
    int totalPassDay = 13;            // real days
    int xpIncreaseValue = 50;         // for each customer who paid
    int ClothingPassSeasonId = 1;     // the first one's; the next has the next. Players see those above 0
    std::string passStartDateString;  // of the first, "07/01/2024 00:00:00"

private:
    BOOST_DESCRIBE_CLASS(ClothingPassGlobalScriptableObject, (engine::Asset),
                         (passBuyPrice, xpPerReward, totalPassDay, xpIncreaseValue, ClothingPassSeasonId,
                          passStartDateString),
                         (), ())
};

/// What the season market offers for a week.
struct ClothingPassFurnitureMarketListHolder {
    std::vector<engine::Ref<core::FurnitureScriptableObject>> furnitureScriptableObjectList;
    BOOST_DESCRIBE_CLASS(ClothingPassFurnitureMarketListHolder, (), (furnitureScriptableObjectList), (), ())
};

/// What a season gives.
struct ClothingPassSeason {
    std::vector<engine::Ref<RewardsSlotInfoScriptableObject>> rewardSlotInfoList;  // the first opens on the first day
    BOOST_DESCRIBE_CLASS(ClothingPassSeason, (), (rewardSlotInfoList), (), ())
};

class ClothingPassBaseScriptableObject : public engine::Asset {
public:
    engine::Ref<ClothingPassGlobalScriptableObject> clothingPassGlobalScriptableObject;
    std::vector<ClothingPassFurnitureMarketListHolder> furnitureScriptableObjectListHolder;
    std::vector<ClothingPassSeason> seasons;  // after the last one the first comes again

private:
    BOOST_DESCRIBE_CLASS(ClothingPassBaseScriptableObject, (engine::Asset),
                         (clothingPassGlobalScriptableObject, furnitureScriptableObjectListHolder, seasons), (), ())
};

/// How far the player has come in a season.
struct ClothingPassPlayerData {
    float currentXP = 0;
    int rewardsCount = 0;  // open slots
    bool clothingPassPurchased = false;
    std::string clothingPassMarketLastUpdatedTime;
    int dailyFurnitureShopIndex = 0, dailyProductShopIndex = 0;
    int activeSeasonIndex = 0;  // the season to which this belongs

    BOOST_DESCRIBE_CLASS(ClothingPassPlayerData, (),
                         (currentXP, rewardsCount, clothingPassPurchased, clothingPassMarketLastUpdatedTime,
                          dailyFurnitureShopIndex, dailyProductShopIndex, activeSeasonIndex),
                         (), ())
};

struct RewardSlotSaveData {
    std::string specialId;
    bool isClaimed = false;
    BOOST_DESCRIBE_CLASS(RewardSlotSaveData, (), (specialId, isClaimed), (), ())
};

/// The season pass: whoever has bought it gets experience for each customer who pays, and for that a reward on each day
/// of the season, in real days.
class ClothingPassManager : public core::pinnacrest::Singleton<ClothingPassManager>, public core::ISaveableComponent {
public:
    static inline engine::Event<> OnProgress;  // experience, day or a claim has changed

    engine::Ref<ClothingPassBaseScriptableObject> clothingPassBaseScriptableObject;
    ClothingPassPlayerData clothingPassPlayerData;

    const ClothingPassGlobalScriptableObject& PassGlobalScriptableObject() const {
        return *clothingPassBaseScriptableObject->clothingPassGlobalScriptableObject;
    }
    /// Starts afresh when a new season has begun since the player was here last.
    void CheckSeason();
    /// The player's season's, one for each day.
    const std::vector<engine::Ref<RewardsSlotInfoScriptableObject>>& RewardSlots() const;
    bool IsGiving(const ClothingPassSpecialReward& reward) const;  // in this season
    /// A customer has paid.
    void AddXp();
    /// False when the player can't pay, or the season isn't running.
    bool TryBuyPass();

    int CurrentPassDay() const;  // of the player's season; 0: unknown
    /// Only a season with a date of its own, from the remote configuration, is followed by none.
    bool SeasonEnd() const { return CurrentPassDay() > PassGlobalScriptableObject().totalPassDay; }
    float Progress() const;  // 0..1, through the whole season

    bool IsOpen(const RewardsSlotInfoScriptableObject& slot) const;
    /// Its claim; made anew for a slot that is younger than the saved game.
    RewardSlotSaveData& SaveOf(const RewardsSlotInfoScriptableObject& slot);

    /// Patterns and garments that seasons gave; they stay.
    bool HasDesign(const std::string& specialId) const;
    void UnlockDesign(const std::string& specialId);

    SaveList SaveMembers() override { return {clothingPassPlayerData, rewardSlotsSaveDataList, unlockedDesigns}; }
    void LoadMembers(const SaveList& members) override;

protected:
    void WhenCreated() override;

private:
    struct SeasonDay {
        int season, day;  // day 0: unknown
    };
    SeasonDay Today() const;
    /// Whether there is a later one than the player's. What the player left behind open garages is paid out first.
    bool BeginNewSeason();
    void CountRewards();
    /// What seasons give can't be ordered in a new game. A loaded one has its own record of that.
    void CloseRewardProducts();

    std::vector<RewardSlotSaveData> rewardSlotsSaveDataList;
    std::vector<std::string> unlockedDesigns;

    BOOST_DESCRIBE_CLASS(ClothingPassManager, (engine::Component), (clothingPassBaseScriptableObject, AddXp), (), ())
};

}  // namespace services
