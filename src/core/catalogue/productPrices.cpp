// How the prices of a product begin, and how they drift.

#include "core/catalogue/ProductData.h"
#include "core/record/PlayerDatabase.h"
#include "engine/time/Random.h"

#include <algorithm>

namespace core {

using engine::Random;

float ProductData::GetStartingProfitValue() const {
    switch (productType) {
        case ProductType::Car:
            return START_CAR_MARGIN;
        case ProductType::RaceTrackBox:
            return START_RACETRACKBOX_MARGIN;
        case ProductType::MegaSupriseBox:
            return START_MEGASURPRISEBOX_MARGIN;
        case ProductType::CarSupriseBox:
            return START_CARSURPRISEBOX_MARGIN;
        default:
            return START_DEFAULT_MARGIN;
    }
}

void ProductData::UpdateNewMarketValue() {
    ProductSaveData* prices = productSaveData();
    if (!prices) return;
    constexpr float lowest = 1 - MaxPricePercent, highest = 1 + MaxPricePercent;
    prices->marketPriceStart =
        std::clamp(Random::Float(lowest, highest) * prices->marketPriceStart, unitPrice * lowest, unitPrice * highest);

    float margin = GetStartingProfitValue() * Random::Float(0.6f, 1.4f);
    if (productType == ProductType::Default)
        margin *=
            PlayerDatabase::Instance()->storeStarValue < 2.5f ? Random::Float(0.7f, 0.9f) : Random::Float(1.1f, 1.3f);
    prices->UpdateMarketPrice(margin);

    const auto remember = [](std::vector<float>& history, float price) {
        constexpr std::size_t most = 12;
        history.push_back(price);
        if (history.size() > most) history.erase(history.begin());
    };
    remember(prices->latestBuyPricesList, prices->marketPriceStart);
    remember(prices->latestSalePricesList, prices->currentMarketPrice);
}

}  // namespace core
