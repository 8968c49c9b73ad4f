#include "core/catalogue/RemoteConfigScriptableObject.h"
#include "core/record/ScriptableSaver.h"
#include "engine/text/Format.h"
#include "services/pass/ClothingPassManager.h"
#include "support/StandIn.h"
#include "support/TestWorld.h"

using namespace engine;

namespace services {
namespace {

/// The season pass, and a player who can pay for it.
class PassTest : public TestWorld {
protected:
    PassTest() { CreateObject("Saver").AddComponent<core::ScriptableSaver>(); }
    ~PassTest() override {
        Loop::Reset();
        if (season) season->passStartDateString = shippedDate;
    }

    /// On this day of its season.
    ClothingPassManager& Pass(int day) {
        season = Assets::Find<ClothingPassGlobalScriptableObject>("pass/season");
        if (shippedDate.empty()) shippedDate = season->passStartDateString;
        const auto began = std::chrono::system_clock::now() - std::chrono::hours(24 * (day - 1) + 1);
        season->passStartDateString = FormatDate(began, "MM/dd/yyyy HH:mm:ss");
        if (!pass) {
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
    RewardsSlotInfoScriptableObject& Slot(std::size_t day) {
        return *pass->clothingPassBaseScriptableObject->rewardSlotInfoList.at(day - 1);
    }
    static core::PlayerDatabase& Player() { return *core::PlayerDatabase::Instance(); }

    Ref<ClothingPassGlobalScriptableObject> season;
    Ref<ClothingPassManager> pass;
    std::string shippedDate;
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

    Serve(9);
    EXPECT_EQ(progress.rewardsCount, 0);
    Serve(1);
    EXPECT_EQ(progress.rewardsCount, 1);
    Serve(1);
    EXPECT_EQ(progress.currentXP, 500);
    Pass(2);
    Serve(1);
    EXPECT_EQ(progress.currentXP, 550);
    Pass(13);
    EXPECT_FALSE(pass->SeasonEnd());
    Pass(14);
    EXPECT_TRUE(pass->SeasonEnd());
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

    const auto saved = pass->SaveMembers();
    Serve(10);
    EXPECT_TRUE(Slot(2).ClaimReward());
    pass->LoadMembers(saved);
    EXPECT_FALSE(Slot(1).ClaimReward());
    EXPECT_FALSE(Slot(2).ClaimReward());
    EXPECT_EQ(pass->clothingPassPlayerData.rewardsCount, 1);

    // A new season, once the news of it has come.
    season->ClothingPassSeasonId = 2;
    Pass(1);
    EXPECT_TRUE(Slot(1).IsClaimed());
    auto& config = *Assets::Find<core::RemoteConfigScriptableObject>("remote_config");
    config.RemoteConfigSettingsLoaded = true;
    Pass(1);
    EXPECT_FALSE(Slot(1).IsClaimed());
    EXPECT_FALSE(pass->clothingPassPlayerData.clothingPassPurchased);
    EXPECT_EQ(pass->clothingPassPlayerData.currentXP, 0);
    config.RemoteConfigSettingsLoaded = false;
    season->ClothingPassSeasonId = 1;
}

TEST_F(PassTest, RestsWhileNobodyKnowsTheDay) {
    Player().money = Money(100'000);
    Pass(1);
    for (const char* date :
         {"13/01/2026 00:00:00", "1/2/2026 00:00:00", " 01/02/2026 00:00:0", "02/30/2026 00:00:00"}) {
        season->passStartDateString = date;
        pass->CheckSeason();
        EXPECT_TRUE(Complained("Invalid date format: " + std::string(date)));
        EXPECT_EQ(pass->CurrentPassDay(), 0);
        EXPECT_FALSE(pass->TryBuyPass());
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
    const auto comes = [](const auto& what) { return Waited([&] { return RunFrames(1, 0.001f), what(); }); };
    ASSERT_TRUE(comes([&] { return Complained("no time in the answer"); }));
    isBroken = false;
    for (int i = 0; i < 10; ++i) controller.UpdateRealTime();
    RunSeconds(50, 0.1f);
    EXPECT_EQ(asked, 1) << "not more than once a minute";
    RunSeconds(11, 0.1f);
    controller.UpdateRealTime();
    ASSERT_TRUE(comes([&] { return controller.GetClothingPassDayNumber() != 0; }));
    EXPECT_EQ(controller.GetClothingPassDayNumber(), 4);
}

}  // namespace
}  // namespace services
