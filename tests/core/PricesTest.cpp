/*
 * Checks how product prices come about, how they age and how customers judge them. The first test
 * needs nothing but a ProductSaveData; the others build a small catalogue, from which the saver
 * fills the record of a new game. Loading compares an older record with the catalogue as it is
 * now, and the clock lets chart prices drift every third day. Products with a chart keep a history
 * and a moving base price, while the others follow their unit price.
 */
#include "core/SmallCatalogue.h"
#include "core/record/ScriptableSaver.h"
#include "support/TestWorld.h"
#include "world/day/WorldManager.h"

#include <gmock/gmock.h>

using engine::Money;
using testing::ElementsAre;

namespace core {
namespace {

TEST(ProductSaveData, CustomersCompareThePriceTagWithTheMarket) {
    ProductSaveData prices;
    prices.currentMarketPrice = 10;
    const auto timesTooExpensive = [&](float price) {
        // The same price is asked about 200 times because chance has a say: against a market price
        // of 10, 11.54 is never too much, 12.5 always is, and 12 only sometimes. The wide bounds
        // of 20 and 180 keep an unlucky run from failing the test.
        prices.SetCurrentPlayerSellPrice(price);
        int times = 0;
        for (int i = 0; i < 200; ++i) times += prices.IsExpensivePrice();
        return times;
    };
    EXPECT_EQ(timesTooExpensive(11.54f), 0);
    EXPECT_EQ(timesTooExpensive(12.5f), 200);
    const int sometimes = timesTooExpensive(12);
    EXPECT_GT(sometimes, 20);
    EXPECT_LT(sometimes, 180);

    // Cheap means at most nine tenths of the market price, with the limit itself included.
    prices.SetCurrentPlayerSellPrice(9);
    EXPECT_TRUE(prices.IsCheapPrice());
    prices.SetCurrentPlayerSellPrice(9.01f);
    EXPECT_FALSE(prices.IsCheapPrice());

    // Prices are held between 0 and 1,000,000 rather than refused.
    prices.SetCurrentPlayerSellPrice(-5);
    EXPECT_EQ(prices.currentPlayerSellPrice, 0);
    prices.SetCurrentPlayerSellPrice(2'000'000);
    EXPECT_EQ(prices.currentPlayerSellPrice, 1'000'000);
}

class PricesTest : public TestWorld {
protected:
    PricesTest() {
        car = &catalogue.AddProduct(1, ProductType::Car, 4);
        box = &catalogue.AddProduct(2, ProductType::CarSupriseBox, 20);
        box->useChart = true;
        catalogue.AddBrand(catalogue.brands, "Pebble", true);
        catalogue.AddBrand(catalogue.skillBrands, "Spark", false);
        // The catalogue has to be complete and open before the saver exists, since the new record
        // takes its products and brands from it.
        catalogue.Open();
        clock = &engine::CreateObject("Clock").AddComponent<world::WorldManager>();
        saver = &engine::CreateObject("Saver").AddComponent<ScriptableSaver>();
    }
    static PlayerDatabase& Record() { return *PlayerDatabase::Instance(); }
    // Follows the pointer without a check, so it may be asked only about products the record
    // already knows.
    static ProductSaveData& PricesOf(const ProductData* product) {
        return *Record().productsSaveDataHolder.GetProductBySpecialId(product->specialId);
    }

    SmallCatalogue catalogue;
    // One test still writes through these after adding a third product, so the catalogue must not
    // move its products when it grows.
    ProductData *car, *box;
    engine::Ref<world::WorldManager> clock;
    engine::Ref<ScriptableSaver> saver;
};

TEST_F(PricesTest, ANewGameKnowsTheWholeCatalogue) {
    EXPECT_FLOAT_EQ(PricesOf(car).marketPriceStart, 4);
    // The margin depends on the type: a car gets 35 per cent, 4 * 1.35 = 5.4, and a box 25 per
    // cent, from 20 to 25. The player's price starts out equal to the market price.
    EXPECT_FLOAT_EQ(PricesOf(car).currentMarketPrice, 5.4f);
    EXPECT_FLOAT_EQ(PricesOf(car).currentPlayerSellPrice, 5.4f);
    EXPECT_TRUE(PricesOf(car).isUnlocked);
    EXPECT_THAT(PricesOf(car).latestBuyPricesList, ElementsAre());
    EXPECT_THAT(PricesOf(box).latestBuyPricesList, ElementsAre(20));
    EXPECT_THAT(PricesOf(box).latestSalePricesList, ElementsAre(25));
    EXPECT_TRUE(Record().brandsSaveHolder.HasBrand("Pebble")->isUnlocked);
    EXPECT_FALSE(Record().brandsSaveHolder.HasBrand("Spark")->isUnlocked);
    EXPECT_EQ(Record().brandsSaveHolder.HasBrand("Nobody"), nullptr);
}

TEST_F(PricesTest, AnOldSaveLearnsWhatTheCatalogueHasGained) {
    Record().startMoney = Money(100);
    Record().UpdatePocketMoneyCount(Money(7), false);
    Record().brandsSaveHolder.HasBrand("Spark")->isUnlocked = true;
    PricesOf(car).SetCurrentPlayerSellPrice(6);
    const auto saved = saver->SaveMembers();

    // The catalogue changes between saving and loading, as it would with a newer game and an older
    // save.
    catalogue.AddBrand(catalogue.brands, "Newcomer", true);
    const ProductData& track = catalogue.AddProduct(3, ProductType::RaceTrackBox, 100);
    car->unitPrice = 5;
    box->unitPrice = 21;
    saver->LoadMembers(saved);
    EXPECT_EQ(Record().money, Money(7));
    EXPECT_EQ(Record().brandsSaveHolder.unlockedBrands.size(), 3u);
    EXPECT_TRUE(Record().brandsSaveHolder.HasBrand("Newcomer")->isUnlocked);
    EXPECT_TRUE(Record().brandsSaveHolder.HasBrand("Spark")->isUnlocked);
    EXPECT_EQ(Record().productsSaveDataHolder.productsList.size(), 3u);
    EXPECT_FLOAT_EQ(PricesOf(&track).currentMarketPrice, 115);
    // The car follows its new unit price, 5 * 1.35 = 6.75, but the 6 the player has set stays. The
    // box keeps its base of 20 despite the new 21, because a chart product's base drifts on its
    // own.
    EXPECT_FLOAT_EQ(PricesOf(car).currentMarketPrice, 6.75f);
    EXPECT_FLOAT_EQ(PricesOf(car).currentPlayerSellPrice, 6);
    EXPECT_FLOAT_EQ(PricesOf(box).marketPriceStart, 20);
    EXPECT_THAT(PricesOf(box).latestBuyPricesList, ElementsAre(20));
}

TEST_F(PricesTest, EveryThirdDayChartPricesDriftWithinTheirBand) {
    PricesOf(box).marketPriceStart = 50;  // far outside
    // Three days bring a single update, hence the second entry in the history. The base is pulled
    // from 50 to the upper end of its band, 5 per cent around the unit price of 20, so from 19 to
    // 21.
    for (int day = 0; day < 3; ++day) clock->StartNextDay();
    EXPECT_EQ(PricesOf(box).latestBuyPricesList.size(), 2u);
    EXPECT_FLOAT_EQ(PricesOf(box).marketPriceStart, 21);
    for (int i = 0; i < 40; ++i) {
        saver->UpdateMarketPrices();
        const ProductSaveData& now = PricesOf(box);
        EXPECT_GE(now.marketPriceStart, 18.999f);
        EXPECT_LE(now.marketPriceStart, 21.001f);
        EXPECT_GE(now.currentMarketPrice / now.marketPriceStart, 1.1499f);  // 0.6 of the usual 25 per cent
        EXPECT_LE(now.currentMarketPrice / now.marketPriceStart, 1.3501f);
        EXPECT_EQ(now.latestSalePricesList.back(), now.currentMarketPrice);
    }
    // The history keeps the latest 12 entries, although 42 have been added by now. The player's
    // own price and the car, which has no chart, are untouched by the updates.
    EXPECT_EQ(PricesOf(box).latestBuyPricesList.size(), 12u);
    EXPECT_EQ(PricesOf(box).latestSalePricesList.size(), 12u);
    EXPECT_FLOAT_EQ(PricesOf(box).currentPlayerSellPrice, 25);
    EXPECT_FLOAT_EQ(PricesOf(car).currentMarketPrice, 5.4f);
}

}  // namespace
}  // namespace core
