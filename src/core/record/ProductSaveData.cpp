#include "core/record/ProductSaveData.h"

#include "engine/time/Random.h"

#include <algorithm>

namespace core {

void ProductSaveData::SetCurrentPlayerSellPrice(float price) {
    currentPlayerSellPrice = price > 0 ? std::min(price, highestSellPrice) : 0;  // 0 for not-a-number, too
}

void ProductSaveData::UpdateMarketPrice(float margin) { currentMarketPrice = (margin + 1) * marketPriceStart; }

bool ProductSaveData::IsCheapPrice() const { return currentPlayerSellPrice <= currentMarketPrice * 0.9f; }

bool ProductSaveData::IsExpensivePrice() const {
    return currentPlayerSellPrice >=
           currentMarketPrice + engine::Random::Float(currentMarketPrice * 0.155f, currentMarketPrice * 0.25f);
}

}  // namespace core
