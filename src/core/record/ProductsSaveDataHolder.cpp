#include "core/record/ProductsSaveDataHolder.h"

#include <algorithm>

namespace core {

void ProductsSaveDataHolder::AddNewSaveData(int specialId, float marketPrice, bool isUnlocked, float profitMargin) {
    ProductSaveData& added = productsList.emplace_back();
    added.specialId = specialId;
    added.marketPriceStart = marketPrice;
    added.isUnlocked = isUnlocked;
    added.UpdateMarketPrice(profitMargin);
    added.SetCurrentPlayerSellPrice(added.currentMarketPrice);
}

ProductSaveData* ProductsSaveDataHolder::GetProductBySpecialId(int specialId) {
    const auto found = std::find_if(productsList.begin(), productsList.end(),
                                    [&](const ProductSaveData& one) { return one.specialId == specialId; });
    return found == productsList.end() ? nullptr : &*found;
}

bool ProductsSaveDataHolder::IsUnlocked(int specialId) {
    const ProductSaveData* known = GetProductBySpecialId(specialId);
    return known && known->isUnlocked;
}

}  // namespace core
