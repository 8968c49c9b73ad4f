#pragma once

#include <boost/describe/class.hpp>

#include <vector>

namespace core {

/// What a product costs in this game. All prices are dollars for a single item.
struct ProductSaveData {
    int specialId = 0;                 // of the product
    float marketPriceStart = 0;        // what the player pays when ordering
    float currentMarketPrice = 0;      // what customers think it is worth
    float currentPlayerSellPrice = 0;  // on the price tag; change it by SetCurrentPlayerSellPrice
    bool isUnlocked = false;           // can be ordered
    std::vector<float> latestBuyPricesList, latestSalePricesList;  // for its chart, oldest first, at most 12

    static constexpr float highestSellPrice = 1'000'000;
    void SetCurrentPlayerSellPrice(float price);  // held between 0 and the highest
    /// The market pays the buying price and `margin` on top: 0.35 is 35 per cent.
    void UpdateMarketPrice(float margin);

    bool IsCheapPrice() const;
    /// Asked by each customer anew. From 15.5 per cent above the market price on some find it too expensive, from 25
    /// per cent on all do.
    bool IsExpensivePrice() const;

    BOOST_DESCRIBE_CLASS(ProductSaveData, (),
                         (specialId, marketPriceStart, currentMarketPrice, currentPlayerSellPrice, isUnlocked,
                          latestBuyPricesList, latestSalePricesList),
                         (), ())
};

}  // namespace core
