#include "business/RentInvoicesManager.h"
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
    EXPECT_EQ(bills.GetInvoicesCount(), 3);
    EXPECT_GE(bills.GetAllInvoicesPrices(), 60);
    EXPECT_TRUE(record.TryBuy(engine::Money(bills.GetAllInvoicesPrices()), false));
}

}  // namespace core
