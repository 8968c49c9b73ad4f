/*
 * Runs a clothing pass against made-up calendar dates and checks what its days, purchases, rewards
 * and saves do. Pass(day) moves the season's start into the past, as the clock itself can't be
 * moved, and brings one lasting manager up to date; Serve() then earns points on it, and Slot()
 * reaches the rewards of the running season. Both use the manager that Pass() makes, so Pass() has
 * to come first. The expected values rest on 50 points for a customer, 500 for a reward and 13
 * days for a season. The last test does without the manager and asks a small web server for the
 * time.
 */
#include "core/catalogue/RemoteConfigScriptableObject.h"
#include "core/record/ScriptableSaver.h"
#include "decor/paint/OfficePaintManager.h"
#include "engine/text/Format.h"
#include "services/pass/ClothingPassManager.h"
#include "support/StandIn.h"
#include "support/TestWorld.h"

#include <set>
#include <tuple>

using namespace engine;

namespace services {
namespace {

/// The season pass, and a player who can pay for it.
class PassTest : public TestWorld {
protected:
    PassTest() { CreateObject("Saver").AddComponent<core::ScriptableSaver>(); }
    ~PassTest() override {
        Loop::Reset();
        // The season is an asset that outlives the test, so the values it came with go back for
        // the next one. A test that didn't call Pass() has nothing to restore.
        if (season) std::tie(season->ClothingPassSeasonId, season->passStartDateString) = shipped;
    }

    /// On this day of its season.
    ClothingPassManager& Pass(int day) {
        season = Assets::Find<ClothingPassGlobalScriptableObject>("pass/season");
        // Remembered on the first call alone, as later calls would find the values written below.
        // An id of 0 means not yet remembered, so the asset's own id must not be 0.
        if (!shipped.first) shipped = {season->ClothingPassSeasonId, season->passStartDateString};
        season->ClothingPassSeasonId = 1;
        // Day 1 began 1 hour ago, day 14 began 24 * 13 + 1 = 313 hours ago. The extra hour keeps
        // now clear of the border between two days.
        const auto began = std::chrono::system_clock::now() - std::chrono::hours(24 * (day - 1) + 1);
        season->passStartDateString = FormatDate(began, "MM/dd/yyyy HH:mm:ss");
        if (!pass) {
            // Inactive until the manager has its asset. Later calls keep this manager, so
            // references to its player data stay good while a test moves from day to day.
            SceneObject& object = World::Get().CreateInactive("Season pass");
            object.AddComponent<ClothingPassTimeController>();
            pass = &object.AddComponent<ClothingPassManager>();
            pass->clothingPassBaseScriptableObject = Assets::Find<ClothingPassBaseScriptableObject>("pass/pass");
            object.SetActive(true);
        }
        pass->CheckSeason();
        return *pass;
    }
    void Serve(int customers) {
        for (int i = 0; i < customers; ++i) pass->AddXp();
    }
    RewardsSlotInfoScriptableObject& Slot(std::size_t day) { return *pass->RewardSlots().at(day - 1); }
    static core::PlayerDatabase& Player() { return *core::PlayerDatabase::Instance(); }

    Ref<ClothingPassGlobalScriptableObject> season;
    Ref<ClothingPassManager> pass;
    std::pair<int, std::string> shipped;
};

TEST_F(PassTest, OpensOneRewardADay) {
    ClothingPassPlayerData& progress = Pass(1).clothingPassPlayerData;
    Serve(5);
    EXPECT_EQ(progress.currentXP, 0) << "nobody has bought it";
    Player().money = Money(49'999);
    EXPECT_FALSE(pass->TryBuyPass());
    Player().money = Money(50'000);
    EXPECT_TRUE(pass->TryBuyPass());
    EXPECT_FALSE(pass->TryBuyPass());
    EXPECT_EQ(Player().money, Money(0));

    // Nine customers bring 450 points, short of the 500 for a reward; the tenth fills it.
    Serve(9);
    EXPECT_EQ(progress.rewardsCount, 0);
    Serve(1);
    EXPECT_EQ(progress.rewardsCount, 1);
    // Day 1 has room for one reward, so this customer adds nothing. On day 2 the counting goes on
    // from 500.
    Serve(1);
    EXPECT_EQ(progress.currentXP, 500);
    Pass(2);
    Serve(1);
    EXPECT_EQ(progress.currentXP, 550);
    Pass(13);
    // From 550 points the 13 rewards take (6500 - 550) / 50 = 119 customers; the other 81 must not
    // push the count past 13.
    Serve(200);
    EXPECT_EQ(progress.rewardsCount, 13);
}

TEST_F(PassTest, PaysEachRewardOnce) {
    Player().money = Money(50'000);
    Pass(2).TryBuyPass();
    Serve(10);
    EXPECT_FALSE(Slot(2).ClaimReward()) << "it is shut";
    EXPECT_TRUE(Slot(1).ClaimReward());
    EXPECT_FALSE(Slot(1).ClaimReward());
    EXPECT_EQ(Player().money, Money(Slot(1).money));

    // Saved between the two claims. Loading brings back 500 points, so slot 1 stays claimed and
    // slot 2 is shut again.
    const auto saved = pass->SaveMembers();
    Serve(10);
    EXPECT_TRUE(Slot(2).ClaimReward());
    pass->LoadMembers(saved);
    EXPECT_FALSE(Slot(1).ClaimReward());
    EXPECT_FALSE(Slot(2).ClaimReward());
    EXPECT_EQ(pass->clothingPassPlayerData.rewardsCount, 1);
}

TEST_F(PassTest, SeasonsFollowOneAnother) {
    const auto& seasons = Assets::Find<ClothingPassBaseScriptableObject>("pass/pass")->seasons;
    std::set<std::string> ids;
    for (const ClothingPassSeason& one : seasons) {
        EXPECT_EQ(one.rewardSlotInfoList.size(), 13u);
        for (const auto& slot : one.rewardSlotInfoList) EXPECT_TRUE(ids.insert(slot->specialId).second);
    }
    SceneObject& paintShop = World::Get().CreateInactive("Paints");
    auto& paintManager = paintShop.AddComponent<decor::OfficePaintManager>();
    paintManager.paintGlobalSettingsScriptableObject =
        Assets::Find<decor::OfficePaintGlobalSettingsScriptableObject>("painting/own_paints");
    paintShop.SetActive(true);
    ClothingPassPlayerData& progress = Pass(13).clothingPassPlayerData;
    progress.clothingPassPurchased = true;
    // 40 * 50 = 2000 points open slots 1 to 4. Two are claimed below, which leaves slots 2 and 3
    // for the end of the season to pay.
    Serve(40);
    const int paints = 4;  // the day with one
    EXPECT_TRUE(Slot(1).ClaimReward());
    EXPECT_TRUE(Slot(paints).ClaimReward());
    const std::string first = Slot(1).specialId;
    Player().money = Money(0);

    // What was still open is paid out, and all begins anew.
    Pass(14);
    EXPECT_EQ(Player().money, Money(seasons[0].rewardSlotInfoList[2]->money));
    EXPECT_EQ(progress.activeSeasonIndex, 2);
    EXPECT_EQ(pass->CurrentPassDay(), 1);
    EXPECT_FALSE(pass->SeasonEnd());
    EXPECT_FALSE(progress.clothingPassPurchased);
    EXPECT_EQ(progress.currentXP, 0);
    EXPECT_NE(Slot(1).specialId, first);
    EXPECT_TRUE(seasons[0].rewardSlotInfoList[paints - 1]->specialReward->IsClaimed());

    // After the last one the first comes again; for a paint that the player has there are dollars.
    const int again = 13 * static_cast<int>(seasons.size());
    Pass(again + 13);
    EXPECT_EQ(Slot(1).specialId, first);
    progress.clothingPassPurchased = true;
    Serve(40);
    Player().money = Money(0);
    EXPECT_TRUE(Slot(paints).ClaimReward());
    EXPECT_EQ(Player().money, Money(Slot(paints).specialReward->passedSeasonMarketPrice));
}

TEST_F(PassTest, OpensGoodsAndDesignsThatNewGamesDontHave) {
    auto& products = *Assets::Find<ClothingPassNewProductReward>("pass/play_mats");
    auto& designs = *Assets::Find<ClothingPassPaintDesignReward>("pass/jumpers");
    const core::ProductData& mat = products.productScriptableObject.front()->productData;
    Player().productsSaveDataHolder.AddNewSaveData(mat.specialId, 10, true, 0);
    EXPECT_TRUE(products.IsClaimed());
    Pass(1);
    // The casts give the list one element type, without which the loop wouldn't compile. The
    // rewards are claimed directly, with no purchase and no points.
    for (ClothingPassSpecialReward* reward :
         {static_cast<ClothingPassSpecialReward*>(&products), static_cast<ClothingPassSpecialReward*>(&designs)}) {
        EXPECT_FALSE(reward->IsClaimed());
        reward->ClaimReward();
        EXPECT_TRUE(reward->IsClaimed());
    }
    EXPECT_TRUE(mat.productSaveData()->isUnlocked);
    const auto saved = pass->SaveMembers();
    Pass(14);
    pass->LoadMembers(saved);
    EXPECT_TRUE(pass->HasDesign("jumper_woman"));
}

TEST_F(PassTest, ABoughtPassOutlastsAClockThatGoesBack) {
    Player().money = Money(50'000);
    ClothingPassPlayerData& progress = Pass(14).clothingPassPlayerData;
    EXPECT_TRUE(pass->TryBuyPass());
    Serve(5);
    // 250 is five customers at 50 points. A season begun anew would show no points and no
    // purchase, so this tells a kept pass from a fresh one.
    const auto expect = [&](int season) {
        EXPECT_TRUE(progress.clothingPassPurchased) << season;
        EXPECT_EQ(progress.currentXP, 250) << season;
        EXPECT_EQ(progress.activeSeasonIndex, season);
    };
    Pass(13);  // an hour earlier it was another season
    expect(2);
    Pass(14);
    expect(2);
    progress.activeSeasonIndex = 40;  // bought while the clock was a year ahead
    Pass(14);
    expect(2);
    // By the calendar this is day 13 of season 1, where 5000 points would open ten rewards. The
    // pass belongs to season 2, which hasn't got beyond its first day.
    Pass(13);
    Serve(100);
    EXPECT_EQ(progress.rewardsCount, 1) << "not those of the season before";
    Pass(27);
    EXPECT_FALSE(progress.clothingPassPurchased);
}

TEST_F(PassTest, ADateFromElsewhereGoesBeforeTheCalendar) {
    auto& config = *Assets::Find<core::RemoteConfigScriptableObject>("remote_config");
    ClothingPassPlayerData& progress = Pass(21).clothingPassPlayerData;
    progress.clothingPassPurchased = true;
    EXPECT_EQ(progress.activeSeasonIndex, 2);
    const auto began = [&](int daysAgo) {
        const auto date = std::chrono::system_clock::now() - std::chrono::hours(24 * daysAgo + 1);
        config.ClothingPassSeasonStartDate = FormatDate(date, "MM/dd/yyyy HH:mm:ss");
        pass->CheckSeason();
    };
    began(4);  // a little later than by the calendar: the same season
    EXPECT_EQ(pass->CurrentPassDay(), 5);
    EXPECT_TRUE(progress.clothingPassPurchased);
    began(0);
    EXPECT_EQ(pass->CurrentPassDay(), 1);
    EXPECT_EQ(progress.activeSeasonIndex, 3);
    EXPECT_FALSE(progress.clothingPassPurchased);
    // Thirteen full days use up the season. By the calendar the next would begin here, but a date
    // from the remote settings stands for one season.
    began(13);
    EXPECT_TRUE(pass->SeasonEnd()) << "none follows by itself";
    // The destructor restores the season asset alone, so this date has to be taken out here.
    config.ClothingPassSeasonStartDate.clear();
}

TEST_F(PassTest, RestsWhileNobodyKnowsTheDay) {
    Player().money = Money(100'000);
    Pass(1);
    // A month 13, missing zeros, a leading space at the usual length of 19 characters, and a day
    // that February doesn't have.
    for (const char* date :
         {"13/01/2026 00:00:00", "1/2/2026 00:00:00", " 01/02/2026 00:00:0", "02/30/2026 00:00:00"}) {
        season->passStartDateString = date;
        pass->CheckSeason();
        EXPECT_TRUE(Complained("Invalid date format: " + std::string(date)));
        EXPECT_EQ(pass->CurrentPassDay(), 0);
        EXPECT_FALSE(pass->TryBuyPass());
        // Set by hand, since buying is refused: even a bought pass must earn nothing while the day
        // is 0.
        pass->clothingPassPlayerData.clothingPassPurchased = true;
        Serve(1);
        EXPECT_EQ(pass->clothingPassPlayerData.currentXP, 0);
        pass->clothingPassPlayerData.clothingPassPurchased = false;
    }
}

TEST_F(PassTest, AsksAWebClockWhenThereIsOne) {
    std::atomic<int> asked = 0;
    std::atomic<bool> isBroken = true;
    const StandIn clock([&](net::tcp::socket caller) {
        char request[2000];
        caller.read_some(net::asio::buffer(request));
        ++asked;
        const std::string time = isBroken ? "soon" : "2024-07-04T12:30:00.123456+00:00";
        const std::string body = R"({"datetime":")" + time + "\"}";
        const std::string reply =
            "HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n" + body;
        caller.write_some(net::asio::buffer(reply));
    });
    WriteData(
        {{"scenes/season.json",
          R"({ "objects": [ { "name": "Clock", "ClothingPassTimeController": { "clockAddress": "http://127.0.0.1:)" +
              clock.Port() + R"(" } } ] })"}});
    Scenes::Load("season");
    auto& controller = *World::Get().FindFirst<ClothingPassTimeController>();
    controller.Init("07/01/2024 00:00:00");
    EXPECT_EQ(controller.GetClothingPassDayNumber(), 0);
    // Runs a frame before each look, so that an answer can get in. A frame is a millisecond of
    // game time, which hardly touches the minute measured below.
    const auto comes = [](const auto& what) { return Waited([&] { return RunFrames(1, 0.001f), what(); }); };
    ASSERT_TRUE(comes([&] { return Complained("no time in the answer"); }));
    isBroken = false;
    for (int i = 0; i < 10; ++i) controller.UpdateRealTime();
    RunSeconds(50, 0.1f);
    EXPECT_EQ(asked, 1) << "not more than once a minute";
    RunSeconds(11, 0.1f);
    controller.UpdateRealTime();
    ASSERT_TRUE(comes([&] { return controller.GetClothingPassDayNumber() != 0; }));
    // From midnight on July 1 to 12:30 on July 4 three full days have passed, so it is the fourth.
    EXPECT_EQ(controller.GetClothingPassDayNumber(), 4);
}

}  // namespace
}  // namespace services
