/*
 * Checks the player's record: money, experience, the boxes that may be opened each day, and how
 * all of it is saved and loaded. The clock, shop and saver of the fixture are what the record
 * works with, and a new saver starts with an empty one. Loading puts the saved record in place of
 * the current one, so tests fetch it afresh through Record() and don't hold on to a reference.
 * Code that listens to a record has to sign up again after a load.
 */
#include "business/OfficeUpgrade.h"
#include "core/EventManager.h"
#include "core/record/ScriptableSaver.h"
#include "decor/sign/OfficeSignCustomizeController.h"
#include "shopfloor/registry/LinnetController.h"
#include "support/TestWorld.h"
#include "world/day/WorldManager.h"

#include <gmock/gmock.h>

using engine::Money;
using testing::ElementsAre;
using testing::Pair;

namespace core {
namespace {

class PlayerDatabaseTest : public TestWorld {
protected:
    PlayerDatabaseTest() {
        clock = &engine::CreateObject("Clock").AddComponent<world::WorldManager>();
        shop = &engine::CreateObject("Shop").AddComponent<shopfloor::LinnetController>();
        saver = &engine::CreateObject("Saver").AddComponent<ScriptableSaver>();
    }
    static PlayerDatabase& Record() { return *PlayerDatabase::Instance(); }

    engine::Ref<world::WorldManager> clock;
    engine::Ref<shopfloor::LinnetController> shop;
    engine::Ref<ScriptableSaver> saver;
};

TEST_F(PlayerDatabaseTest, ThereIsNoneWithoutAShop) {
    engine::World::Get().ClearScene();
    EXPECT_EQ(PlayerDatabase::Instance(), nullptr);
    // There is nothing to compare here: without a record these calls simply have to return without
    // touching one.
    PlayerDatabase::AddNewSkillPoint(5);
    PlayerDatabase::SetLevel(3);
    PlayerDatabase::ResetOnNExtDay();
}

TEST_F(PlayerDatabaseTest, BuyingTakesExactlyThePriceOrNothing) {
    std::vector<std::pair<bool, int>> told;
    Record().UpdatedPocketMoneyEvent.Add([&](bool sound, int change) { told.emplace_back(sound, change); });
    Record().UpdatePocketMoneyCount(Money(10.10), false);
    // One cent too much is refused, and the listener hears nothing of it. The float 10.1f must
    // then match the double 10.10 exactly, or the purchase would fail or leave a remainder.
    EXPECT_FALSE(Record().TryBuy(Money(10.11f), true));
    EXPECT_EQ(Record().money, Money(10.10));
    EXPECT_TRUE(Record().TryBuy(Money(10.1f), true));
    EXPECT_EQ(Record().money, Money());
    // Unlike a purchase, a direct change may take the money below zero.
    Record().UpdatePocketMoneyCount(Money(-0.99), false);
    EXPECT_EQ(Record().money, Money(-0.99));
    // The change is told in whole units with the fraction cut off: 10.10 becomes 10, and -0.99
    // becomes 0 rather than -1.
    EXPECT_THAT(told, ElementsAre(Pair(false, 10), Pair(true, -10), Pair(false, 0)));

    EXPECT_FALSE(Record().TryBuyWithFerrowMoney(Money(1), true));
    Record().UpdateFerrowMoneyCount(Money(3), true);
    EXPECT_TRUE(Record().TryBuyWithFerrowMoney(Money(1), true));
    EXPECT_EQ(Record().ferrowMoney, Money(2));
}

TEST_F(PlayerDatabaseTest, ExperienceLeadsToTheNextLevelAndTheRestIsLost) {
    std::vector<int> gains;
    engine::SceneObject& ear = engine::CreateObject("Ear");
    PlayerDatabase::AddedNewSkillPoint.Add(&ear, [&](int value, auto) { gains.push_back(value); });
    PlayerDatabase::AddNewSkillPoint(0, {}, true);
    PlayerDatabase::AddNewSkillPoint(190);
    // 190 and 15 make 205, which passes 200. The level rises, the 5 left over are dropped, and the
    // new level begins with 1 point of its own, told before the 15 that led to it. The 0 above
    // isn't told at all, and the day's total is 190 + 15 + 1 = 206.
    PlayerDatabase::AddNewSkillPoint(15);
    EXPECT_EQ(Record().level, 2);
    EXPECT_EQ(Record().skillPoint, 1);
    EXPECT_EQ(Record().nextLevelSkillPoint, 420);
    EXPECT_THAT(gains, ElementsAre(190, 1, 15));
    EXPECT_EQ(shop->customerReports.totalEarnedXpDay, 206);

    gains.clear();
    // With the last argument true, values grow and are rounded to whole points, gains and losses
    // alike: 10 becomes 13, 5 becomes 6 and 1 stays 1. The sum is 13 + 6 + 1 - 13 - 6 = 1, which
    // takes the record from 1 point to 2.
    for (const int value : {10, 5, 1, -10, -5}) PlayerDatabase::AddNewSkillPoint(value, {}, true);
    EXPECT_THAT(gains, ElementsAre(13, 6, 1, -13, -6));
    EXPECT_EQ(Record().skillPoint, 2);
    // Adding a whole threshold is sure to reach the next level. The thresholds 200, 420, 660 and
    // 920 lie 220, 240 and 260 apart.
    for (const int threshold : {660, 920}) {
        PlayerDatabase::AddNewSkillPoint(Record().nextLevelSkillPoint);
        EXPECT_EQ(Record().nextLevelSkillPoint, threshold);
    }
}

TEST_F(PlayerDatabaseTest, OldHandsMayLoseExperienceMoreOften) {
    // The limit is 4 losses a day before day 10, 6 from day 10 and 8 from day 20. The pairs sit on
    // both sides of each step, and a count equal to the limit is already refused.
    for (const auto& [day, most] : {std::pair(9, 4), {10, 6}, {19, 6}, {20, 8}}) {
        Record().negativeXpCount = most - 1;
        EXPECT_TRUE(Record().CanAddNegativeXp(day)) << day;
        Record().negativeXpCount = most;
        EXPECT_FALSE(Record().CanAddNegativeXp(day)) << day;
    }
    PlayerDatabase::ResetOnNExtDay();
    EXPECT_TRUE(Record().CanAddNegativeXp(20));
}

TEST_F(PlayerDatabaseTest, ExtraBoxesGoFirstAndTheDailyOnesComeBack) {
    Record().AddOpenableBoxCount(3);
    EXPECT_EQ(Record().GetOpenableBoxCount(), 13);
    // The three extra boxes are used up first and the fourth comes out of the day's ten, leaving
    // 9. The next day fills up to 10 again and doesn't add 10 to the 9.
    for (int i = 0; i < 4; ++i) Record().RemoveOpenableBoxCount();
    EXPECT_EQ(Record().openableBoxCount, 0);
    EXPECT_EQ(Record().openableBoxCountInDay, 9);
    clock->StartNextDay();
    EXPECT_EQ(Record().GetOpenableBoxCount(), 10);
    for (int i = 0; i < 12; ++i) Record().RemoveOpenableBoxCount();
    EXPECT_EQ(Record().GetOpenableBoxCount(), 0);

    Record().AddOpenableBoxCount(4999);
    EXPECT_FALSE(Record().UnlimitedOpenableBoxCount());
    // 5000 extra boxes count as unlimited. Taking one afterwards must not bring the count down to
    // 4999 and end that.
    Record().AddOpenableBoxCount(1);
    Record().RemoveOpenableBoxCount();
    EXPECT_TRUE(Record().UnlimitedOpenableBoxCount());
}

TEST_F(PlayerDatabaseTest, ALoadedGameBringsItsOwnRecord) {
    Record().UpdatePocketMoneyCount(Money(123.45), false);
    EXPECT_EQ(Record().GenerateNextID(), 1);
    Record().productsSaveDataHolder.AddNewSaveData(7, 4, true, 0.35f);
    Record().carPaintsSaveData.GetCarPaintData(3).carName = "Flea";
    const auto saved = saver->SaveMembers();

    // The old saver goes before the new one is made, so what is loaded below can come only from
    // the saved text.
    engine::World::Get().DestroyNow(&saver->Object());
    saver = &engine::CreateObject("Saver").AddComponent<ScriptableSaver>();
    EXPECT_EQ(Record().money, Money());
    int loads = 0;
    // Listens to the empty record that the load replaces. The money change after the load would
    // set it off if listeners were carried over.
    Record().UpdatedPocketMoneyEvent.Add([](bool, int) { ADD_FAILURE() << "the old record's listener was called"; });
    engine::SceneObject& ear = engine::CreateObject("Ear");
    EventManager::OnPlayerDatabaseLoad.Add(&ear, [&] { ++loads; });
    saver->LoadMembers(saved);
    EXPECT_EQ(loads, 1);
    EXPECT_EQ(Record().money, Money(123.45));
    EXPECT_EQ(Record().GenerateNextID(), 2);
    EXPECT_EQ(Record().carPaintsSaveData.GetCarPaintData(3).carName, "Flea");
    Record().UpdatePocketMoneyCount(Money(1), false);

    // A save that can't be read throws and leaves the current record alone: 123.45 plus the 1
    // added above.
    EXPECT_THROW(saver->LoadMembers({std::string("no record")}), engine::SaveError);
    EXPECT_EQ(Record().money, Money(124.45));
    EXPECT_TRUE(saver->IsVital());
}

}  // namespace
}  // namespace core
