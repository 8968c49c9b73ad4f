// How the prices of a product begin, and how they drift.

#include "core/catalogue/Economy.h"
#include "core/catalogue/ProductData.h"
#include "core/record/PlayerDatabase.h"
#include "engine/time/Random.h"

#include <algorithm>

namespace core {

using engine::Random;

// Cars, track boxes, mega boxes and surprise boxes have margins of their own; each remaining type,
// such as Skill or Misc, takes the general one.
float ProductData::GetStartingProfitValue() const {
    const Economy& economy = Economy::Get();
    switch (productType) {
        case ProductType::Car:
            return economy.carMargin;
        case ProductType::RaceTrackBox:
            return economy.trackMargin;
        case ProductType::MegaSupriseBox:
            return economy.megaBoxMargin;
        case ProductType::CarSupriseBox:
            return economy.boxMargin;
        default:
            return economy.margin;
    }
}

void ProductData::UpdateNewMarketValue() {
    ProductSaveData* prices = productSaveData();
    if (!prices) return;
    const Economy& economy = Economy::Get();
    // With a buyingDrift of 0.1 these are 0.9 and 1.1, used twice: for the random step from the
    // last price and for the bounds around unitPrice. At a unitPrice of 10, 10.8 times 1.1 would
    // be 11.88 and is held at 11, so many small steps can't add up to a price far from unitPrice.
    const float lowest = 1 - economy.buyingDrift, highest = 1 + economy.buyingDrift;
    prices->marketPriceStart =
        std::clamp(Random::Float(lowest, highest) * prices->marketPriceStart, unitPrice * lowest, unitPrice * highest);

    float margin = GetStartingProfitValue() * economy.marginDrift.Pick();
    if (productType == ProductType::Default)
        margin *= (PlayerDatabase::Instance()->storeStarValue < economy.manyStars ? economy.marginWithFewStars
                                                                                  : economy.marginWithManyStars)
                      .Pick();
    prices->UpdateMarketPrice(margin);

    // The lists run from oldest to newest; a thirteenth entry pushes out the front one.
    const auto remember = [](std::vector<float>& history, float price) {
        constexpr std::size_t most = 12;
        history.push_back(price);
        if (history.size() > most) history.erase(history.begin());
    };
    remember(prices->latestBuyPricesList, prices->marketPriceStart);
    remember(prices->latestSalePricesList, prices->currentMarketPrice);
}

}  // namespace core
