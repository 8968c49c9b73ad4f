#include "core/record/ProductSaveData.h"

#include "core/catalogue/Economy.h"

#include <algorithm>

namespace core {

void ProductSaveData::SetCurrentPlayerSellPrice(float price) {
    currentPlayerSellPrice = price > 0 ? std::min(price, highestSellPrice) : 0;  // 0 for not-a-number, too
}

void ProductSaveData::UpdateMarketPrice(float margin) { currentMarketPrice = (margin + 1) * marketPriceStart; }

bool ProductSaveData::IsCheapPrice() const {
    return currentPlayerSellPrice <= currentMarketPrice * Economy::Get().bargain;
}

bool ProductSaveData::IsExpensivePrice() const {
    return currentPlayerSellPrice >= currentMarketPrice * (1 + Economy::Get().tooDear.Pick());
}

}  // namespace core
