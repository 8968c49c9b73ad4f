#include "core/record/PlayerDatabase.h"

#include "core/GAFerrow.h"
#include "core/catalogue/ContainerManager.h"
#include "core/catalogue/Economy.h"
#include "core/record/ScriptableSaver.h"
#include "engine/base/log.h"

#include <algorithm>
#include <limits>

namespace core {

using engine::Money;

namespace {

/// What events tell of a change: whole dollars, without the cents.
int WholeDollars(Money sum) {
    using Limits = std::numeric_limits<int>;
    return static_cast<int>(
        std::clamp<std::int64_t>(sum.Units() / Money::unitsPerDollar, Limits::min(), Limits::max()));
}

}  // namespace

PlayerDatabase::PlayerDatabase()
    : nextLevelSkillPoint(Economy::Get().firstLevel), openableBoxCountInDay(Economy::Get().boxesADay) {}

PlayerDatabase* PlayerDatabase::Instance() {
    ScriptableSaver* saver = ScriptableSaver::Instance();
    return saver ? saver->playerDatabase.get() : nullptr;
}

// Money

void PlayerDatabase::UpdatePocketMoneyCount(Money value, bool playSound) {
    money += value;
    UpdatedPocketMoneyEvent.Raise(playSound, WholeDollars(value));
}

void PlayerDatabase::UpdateFerrowMoneyCount(Money value, bool playSound) {
    ferrowMoney += value;
    UpdatedFerrowMoneyEvent.Raise(playSound, WholeDollars(value));
}

bool PlayerDatabase::TryBuy(Money price, bool playBuySound) {
    if (money < price) return false;
    UpdatePocketMoneyCount(-price, playBuySound);
    return true;
}

bool PlayerDatabase::TryBuyWithFerrowMoney(Money price, bool playBuySound) {
    if (ferrowMoney < price) return false;
    UpdateFerrowMoneyCount(-price, playBuySound);
    return true;
}

// Experience

void PlayerDatabase::AddNewSkillPoint(int value, std::optional<engine::Color> color, bool useMultiplier) {
    PlayerDatabase* record = Instance();
    if (value == 0 || !record) return;
    if (useMultiplier) value = static_cast<int>(static_cast<float>(value) * Economy::Get().experienceFactor);
    record->skillPoint += value;
    if (record->skillPoint >= record->nextLevelSkillPoint) {
        GAFerrow::SendEvent("LevelUp-" + std::to_string(record->level));
        SetLevel(record->level + 1);
    }
    AddedNewSkillPoint.Raise(value, color);
}

void PlayerDatabase::SetLevel(int newLevel) {
    PlayerDatabase* record = Instance();
    if (!record) return;
    record->nextLevelSkillPoint += record->level * Economy::Get().everyLevel + Economy::Get().firstLevel;
    record->skillPoint = 0;
    record->level = newLevel;
    OnLevelUp.Raise();
    AddNewSkillPoint(1, {}, true);
}

bool PlayerDatabase::CanAddNegativeXp(int totalDays) const {
    return negativeXpCount < (totalDays < 10 ? 4 : totalDays < 20 ? 6 : 8);
}

void PlayerDatabase::ResetOnNExtDay() {
    if (PlayerDatabase* record = Instance()) record->negativeXpCount = 0;
}

// Boxes

void PlayerDatabase::RemoveOpenableBoxCount() {
    if (UnlimitedOpenableBoxCount()) return;
    if (openableBoxCount > 0) --openableBoxCount;
    else if (openableBoxCountInDay > 0) --openableBoxCountInDay;
    OpenableBoxCountChanged.Raise();
}

void PlayerDatabase::AddOpenableBoxCount(int count) {
    openableBoxCount += count;
    OpenableBoxCountChanged.Raise();
}

void PlayerDatabase::OnNextDayStarted() {
    openableBoxCountInDay = Economy::Get().boxesADay;
    OpenableBoxCountChanged.Raise();
}

// The data check

void PlayerDatabase::CheckData() {
    tutorialData.tutorialCompleted = true;
    UpdateProductsSaveHolderList();
    if (creditsData.size() < 3) creditsData = {1000, 5000, 20000};  // what the bank offers
    if (!firstCheck) {
        firstCheck = true;
        money += startMoney;
    }
}

void PlayerDatabase::UpdateProductsSaveHolderList() {
    const ContainerManager* catalogue = ContainerManager::Instance();
    if (!catalogue) return;
    for (const auto& brands : {catalogue->baseBrandsScriptableObjects, catalogue->skillBrandsSciprtableObjects})
        for (const auto& brand : brands->allBrandsDataList)
            if (!brandsSaveHolder.HasBrand(brand->brandsData.name))
                brandsSaveHolder.AddNewBrand(brand->brandsData.name).isUnlocked = brand->unlockInStart;

    for (const auto& asset : catalogue->baseProductsScriptableObjects->allProductsDataList) {
        const ProductData& product = asset->productData;
        const float margin = product.GetStartingProfitValue();
        if (!productsSaveDataHolder.HasProduct(product.specialId))
            productsSaveDataHolder.AddNewSaveData(product.specialId, product.unitPrice, true, margin);
        ProductSaveData& prices = *productsSaveDataHolder.GetProductBySpecialId(product.specialId);
        if (product.useChart) {
            if (prices.latestSalePricesList.empty()) prices.latestSalePricesList = {prices.currentMarketPrice};
            if (prices.latestBuyPricesList.empty()) prices.latestBuyPricesList = {prices.marketPriceStart};
        } else {  // follows the catalogue, also when that has changed since the game was saved
            prices.marketPriceStart = product.unitPrice;
            prices.UpdateMarketPrice(margin);
        }
        prices.SetCurrentPlayerSellPrice(prices.currentPlayerSellPrice);
    }
}

}  // namespace core
