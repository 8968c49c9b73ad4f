/*
 * Loads the real shop scene and checks what a new game starts with, whether its money covers the
 * first bills, and which products can be ordered.
 */
#include "business/RentInvoicesManager.h"
#include "core/catalogue/ContainerManager.h"
#include "core/record/PlayerDatabase.h"
#include "support/TestWorld.h"
#include "world/day/WorldManager.h"

using NewGameTest = TestWorld;

namespace core {

/// With the game's own data.
TEST_F(NewGameTest, TheFirstMorningAndTheSecond) {
    ASSERT_TRUE(engine::Scenes::Load("shop"));
    RunFrames(2);
    PlayerDatabase& record = *PlayerDatabase::Instance();
    EXPECT_GT(record.money, engine::Money());
    EXPECT_EQ(record.money, record.startMoney);
    EXPECT_EQ(record.level, 1);
    EXPECT_EQ(record.skillPoint, 0);
    EXPECT_EQ(record.nextLevelSkillPoint, 200);
    EXPECT_EQ(record.GetOpenableBoxCount(), 10);
    world::WorldManager& clock = *world::WorldManager::Instance();
    EXPECT_EQ(clock.M_Time.Hour, 9);
    EXPECT_EQ(clock.M_Time.Minute, 0);

    clock.StartNextDay();
    const business::RentInvoicesManager& bills = *business::RentInvoicesManager::Instance();
    EXPECT_GT(bills.GetAllInvoicesPrices(), 0);
    // The starting money must cover all the bills of the second morning, since nothing has been
    // sold by then. TryBuy also takes the sum, so this comes last.
    EXPECT_TRUE(record.TryBuy(engine::Money(bills.GetAllInvoicesPrices()), false));
}

TEST_F(NewGameTest, OnlyWhatTheTabletSellsCanBeOrdered) {
    ASSERT_TRUE(engine::Scenes::Load("shop"));
    RunFrames(2);
    const auto canOrder = [](const char* product) {
        return ContainerManager::Instance()->CanBeOrdered(
            engine::Assets::Find<ProductScriptableObjects>(product)->productData);
    };
    // A high level keeps the refusals below from resting on a level that is too low. What remains
    // is whether a maker is open, whether one sells the product, and whether it is sold by itself.
    PlayerDatabase::Instance()->level = 20;
    EXPECT_TRUE(canOrder("box_basic"));
    EXPECT_FALSE(canOrder("box_faster")) << "its maker is still closed";
    EXPECT_FALSE(canOrder("box_vendingmachine")) << "no maker has it";
    EXPECT_FALSE(canOrder("101")) << "a car comes out of a box";
}

}  // namespace core
