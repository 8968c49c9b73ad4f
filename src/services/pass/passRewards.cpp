/*
 * Gives out what a slot of the pass holds: dollars, gems or a special reward. The slot decides
 * which through Dollars, and its icon, its text and its claim all ask that first, so they agree
 * with each other. Special rewards keep no claim of their own; they read it back from the
 * products, paints or designs they unlock. The slot's own claim lies in the save that
 * ClothingPassManager hands out.
 */
#include "services/pass/passRewards.h"

#include "core/record/PlayerDatabase.h"
#include "decor/paint/OfficePaintManager.h"
#include "engine/data/describe.h"
#include "engine/text/Format.h"
#include "engine/text/Texts.h"
#include "services/pass/ClothingPassManager.h"

namespace services {

using namespace engine;
using core::PlayerDatabase;
using decor::OfficePaintManager;

REGISTER_ASSET(ClothingPassNewProductReward)
REGISTER_ASSET(ClothingPassOfficePaint_DesignReward)
REGISTER_ASSET(ClothingPassPaintDesignReward)
REGISTER_ASSET(RewardsSlotInfoScriptableObject)
REGISTER_ASSET(PassedRewardsScriptableObject)

namespace {

std::string Counted(std::size_t count, const char* entry) {
    return std::to_string(count) + "x " + Texts::Get("General2", entry);
}

std::string Grouped(int value) { return FormatNumber(value, "N0"); }

}  // namespace

std::string ClothingPassNewProductReward::RewardIcon() const {
    // The group icon wins. It is also returned, though empty, when there are no products, which
    // keeps back() from being called on an empty list.
    return !groupRewardIcon.empty() || productScriptableObject.empty()
               ? groupRewardIcon
               : productScriptableObject.back()->productData.marketIcon;
}
std::string ClothingPassNewProductReward::GetRewardValueInfoText() const {
    return Counted(productScriptableObject.size(), "NEW PRODUCT");
}
std::string ClothingPassNewProductReward::Name() const {
    return productScriptableObject.size() == 1 ? productScriptableObject.front()->productData.Name() : "";
}
// Products without saved data are passed over.
void ClothingPassNewProductReward::ClaimReward() {
    for (const auto& product : productScriptableObject)
        if (auto* saved = PlayerDatabase::Instance()->productsSaveDataHolder.GetProductBySpecialId(
                product->productData.specialId))
            saved->isUnlocked = true;
}
// The first product stands for all, since ClaimReward unlocks them together. An empty reward
// counts as claimed, as there is nothing left to get.
bool ClothingPassNewProductReward::IsClaimed() const {
    if (productScriptableObject.empty()) return true;
    const auto* saved = PlayerDatabase::Instance()->productsSaveDataHolder.GetProductBySpecialId(
        productScriptableObject.front()->productData.specialId);
    return saved && saved->isUnlocked;
}

std::string ClothingPassOfficePaint_DesignReward::RewardIcon() const {
    return !groupRewardIcon.empty() || paintScriptableObjectList.empty()
               ? groupRewardIcon
               : paintScriptableObjectList.back()->paintData.paintIcon;
}
std::string ClothingPassOfficePaint_DesignReward::GetRewardValueInfoText() const {
    return Counted(paintScriptableObjectList.size(), "NEW STORE PAINT PATTERN");
}
// paintName is both the key of the translated text and the key under which the paint is unlocked,
// so renaming one in the data also loses earlier unlocks.
std::string ClothingPassOfficePaint_DesignReward::Name() const {
    return paintScriptableObjectList.size() == 1
               ? Texts::Get("Paints", paintScriptableObjectList.front()->paintData.paintName)
               : "";
}
void ClothingPassOfficePaint_DesignReward::ClaimReward() {
    for (const auto& paint : paintScriptableObjectList)
        OfficePaintManager::Instance()->unlockedPaintsHolder.Unlock(paint->paintData.paintName);
}
// As with products, the first paint answers for the whole list, and an empty list counts as
// claimed.
bool ClothingPassOfficePaint_DesignReward::IsClaimed() const {
    return paintScriptableObjectList.empty() || OfficePaintManager::Instance()->unlockedPaintsHolder.IsPaintUnlocked(
                                                    paintScriptableObjectList.front()->paintData.paintName);
}

std::string ClothingPassPaintDesignReward::GetRewardValueInfoText() const {
    return std::to_string(specialIdList.size()) + "x " + whatText.Get();
}
void ClothingPassPaintDesignReward::ClaimReward() {
    for (const std::string& id : specialIdList) ClothingPassManager::Instance()->UnlockDesign(id);
}
// Looks at the first design only; ClaimReward unlocks the whole list in one go.
bool ClothingPassPaintDesignReward::IsClaimed() const {
    return specialIdList.empty() || ClothingPassManager::Instance()->HasDesign(specialIdList.front());
}

// For a special slot this is above 0 only while the reward is already owned and the slot itself is
// unclaimed. With a price of 500, such a slot shows and pays 500; once claimed it gives 0 here and
// shows the reward again. Other types return money whatever they are, so a gem slot must leave
// money at 0, or dollars take the place of its gems.
int RewardsSlotInfoScriptableObject::Dollars() const {
    if (rewardType != ClothingPassRewardType::Special) return money;
    return specialReward && specialReward->IsClaimed() && !IsClaimed() ? specialReward->passedSeasonMarketPrice : 0;
}

std::string RewardsSlotInfoScriptableObject::RewardIcon() const {
    if (Dollars() > 0) return "icon:money";
    if (rewardType == ClothingPassRewardType::FerrowMoney) return "icon:gem";
    return specialReward ? specialReward->RewardIcon() : "";
}

std::string RewardsSlotInfoScriptableObject::GetRewardValueInfoText() const {
    if (const int dollars = Dollars(); dollars > 0) return FormatDollars(dollars);
    if (rewardType == ClothingPassRewardType::FerrowMoney)
        return Grouped(ferrowMoney) + "x " + Texts::Get("General2", "FERROW MONEY");
    return specialReward ? specialReward->GetRewardValueInfoText() : "";
}

// Tells about this slot, not about its special reward, which may have been owned before.
bool RewardsSlotInfoScriptableObject::IsClaimed() const {
    return ClothingPassManager::Instance()->SaveOf(*this).isClaimed;
}

bool RewardsSlotInfoScriptableObject::ClaimReward() {
    ClothingPassManager& pass = *ClothingPassManager::Instance();
    if (!pass.IsOpen(*this) || IsClaimed()) return false;
    // Has to be read before the slot is marked: afterwards Dollars gives 0 for a special slot, and
    // the owned reward would be claimed again instead of being paid for.
    const int dollars = Dollars();
    pass.SaveOf(*this).isClaimed = true;
    // Only one branch pays. Dollars come first, so a special reward that is already owned turns
    // into money and isn't claimed a second time.
    if (dollars > 0) PlayerDatabase::Instance()->UpdatePocketMoneyCount(Money(dollars), true);
    else if (rewardType == ClothingPassRewardType::FerrowMoney)
        PlayerDatabase::Instance()->UpdateFerrowMoneyCount(Money(ferrowMoney), true);
    else if (specialReward) specialReward->ClaimReward();
    // Raised last, so that listeners find the slot marked and the reward given.
    ClothingPassManager::OnProgress.Raise();
    return true;
}

}  // namespace services
