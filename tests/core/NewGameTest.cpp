#include "core/PlayerDatabase.h"
#include "core/RentInvoicesManager.h"
#include "support/TestWorld.h"
#include "world/WorldManager.h"

using NewGameTest = TestWorld;

namespace core {

TEST_F(NewGameTest, BeginsInTheMorningWithTheStartMoneyOnce) {
    for (int game = 0; game < 2; ++game) {
        ASSERT_TRUE(engine::Scenes::Load("shop"));
        RunFrames(2);
        const PlayerDatabase& record = *PlayerDatabase::Instance();
        EXPECT_GT(record.money, engine::Money());
        EXPECT_EQ(record.money, record.startMoney);
        EXPECT_EQ(record.level, 1);
        EXPECT_EQ(record.skillPoint, 0);
        EXPECT_EQ(record.nextLevelSkillPoint, 200);
        EXPECT_EQ(record.GetOpenableBoxCount(), 10);
        EXPECT_EQ(world::WorldManager::Instance()->M_Time.Hour, 9);
        EXPECT_EQ(world::WorldManager::Instance()->M_Time.Minute, 0);

        world::WorldManager::Instance()->StartNextDay();
        EXPECT_EQ(RentInvoicesManager::Instance()->GetInvoicesCount(), 3);
        EXPECT_GE(RentInvoicesManager::Instance()->GetAllInvoicesPrices(), 60);
    }
}

}  // namespace core
