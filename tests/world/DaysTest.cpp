#include "core/saves/LevelManager.h"
#include "engine/graphics/Light.h"
#include "support/TestWorld.h"
#include "world/day/SeasonManager.h"
#include "world/day/WorldManager.h"

namespace world {
namespace {

using engine::Daylight;
using DayStatus = WorldManager::DayStatus;

/// A clock on which 24 hours take five minutes.
class DaysTest : public TestWorld {
protected:
    DaysTest() {
        WorldManager::OnHourPassed.Add(&listener, [this](int hour) { hours.push_back(hour); });
        WorldManager::OnDayEnd.Add(&listener, [this] { ++endings; });
        WorldManager::OfficeLightActiveEvent.Add(&listener, [this] { ++lampsOn; });
    }

    static WorldManager& MakeClock() {
        auto& clock = engine::World::Get().CreateInactive("Clock").AddComponent<WorldManager>();
        clock.M_Time.ProgressTime = true;
        clock.Object().SetActive(true);
        core::LevelManager::onGameLoaded.Raise();
        return clock;
    }

    struct : engine::Referable {
    } listener;
    std::vector<int> hours;
    int endings = 0, lampsOn = 0;
};

TEST_F(DaysTest, ADayRunsFromTheSignToTheClosingHourAndStands) {
    WorldManager& clock = MakeClock();
    RunSeconds(10, 0.1f);
    EXPECT_EQ(clock.GetGameTime().GetTimeToString(true, true, true), "09:00:00");

    clock.StarDay();
    RunSeconds(149.5f, 0.1f);
    EXPECT_EQ(clock.M_Time.Hour, 20);
    EXPECT_EQ(clock.dayStatus, DayStatus::DayStarted);
    RunSeconds(0.7f, 0.1f);
    EXPECT_EQ(clock.dayStatus, DayStatus::DayEnd);
    clock.StarDay();  // the sign doesn't open it again
    RunSeconds(20, 0.1f);
    EXPECT_EQ(clock.GetGameTime().GetTimeToString(true, true, false), "21:00");
    EXPECT_EQ(endings, 1);
    EXPECT_EQ(hours, (std::vector{9, 10, 11, 12, 13, 14, 15, 16, 17, 18, 19, 20, 21}));

    clock.StartNextDay();
    EXPECT_EQ(clock.M_Time.Hour, 9);
    EXPECT_EQ(clock.dayStatus, DayStatus::WaitingForDayStart);
    EXPECT_EQ(WorldManager::GetDayName(), "Tuesday");
    clock.EndTheDay();
    RunSeconds(0.3f, 0.1f);
    EXPECT_EQ(clock.dayStatus, DayStatus::DayEnd);
}

TEST_F(DaysTest, TimeStandsWhileItIsPassedByNothing) {
    WorldManager& clock = MakeClock();
    clock.SetHour(12);
    clock.PassTime(0, 5);
    RunSeconds(4.9f, 0.1f);
    EXPECT_EQ(clock.M_Time.Hour, 12);
    EXPECT_EQ(clock.M_Time.Minute, 0);
    RunSeconds(12.6f, 0.1f);  // 12.5 seconds are an hour
    EXPECT_EQ(clock.M_Time.Hour, 13);
}

TEST_F(DaysTest, DuskGoesOnWhereItWasSaved) {
    const auto& light = engine::CreateObject("Daylight").AddComponent<Daylight>();
    WorldManager* clock = &MakeClock();
    clock->SetHour(19);
    RunSeconds(10.1f, 0.1f);  // the first frame only shows the hour
    EXPECT_NEAR(light.Evening(), 1 / 3.0f, 0.01f);
    EXPECT_EQ(lampsOn, 0);

    const auto saved = clock->SaveMembers();
    engine::World::Get().DestroyNow(&clock->Object());
    clock = &MakeClock();
    clock->LoadMembers(saved);
    RunSeconds(4.8f, 0.1f);
    EXPECT_EQ(lampsOn, 0);
    RunSeconds(0.3f, 0.1f);
    EXPECT_NEAR(light.Evening(), 0.5f, 0.01f);
    EXPECT_EQ(lampsOn, 1);
    RunSeconds(20, 0.1f);  // beyond closing time
    EXPECT_EQ(light.Evening(), 1);
    EXPECT_EQ(lampsOn, 1);
    clock->StartNextDay();
    EXPECT_EQ(light.Evening(), 0);

    clock->LoadMembers({0.5f, 3, DayStatus::DayStarted});  // from before there were evenings
    EXPECT_EQ(clock->M_Time.Hour, 12);
}

TEST_F(DaysTest, ALoadedGameAnnouncesOnlyWhatIsNew) {
    WorldManager& clock = MakeClock();
    clock.LoadMembers({12.5f / 24, 3, DayStatus::DayStarted, 0.0f});
    RunSeconds(5, 0.1f);
    EXPECT_EQ(hours, std::vector<int>());
    RunSeconds(2, 0.1f);
    EXPECT_EQ(hours, std::vector{13});
    clock.LoadMembers({9 / 24.0f, 4, DayStatus::WaitingForDayStart, 0.0f});
    clock.StarDay();
    RunSeconds(1, 0.1f);
    EXPECT_EQ(hours, (std::vector{13, 9}));
}

TEST_F(DaysTest, SeasonsTakeTurnsEveryTwentyDays) {
    WorldManager& clock = MakeClock();
    auto& seasons = engine::CreateObject("Seasons").AddComponent<SeasonManager>();
    seasons.seasonActive = true;
    std::vector<int> changes;
    SeasonManager::OnNextSeasonStarted.Add(&listener, [&] { changes.push_back(clock.totalDays); });
    for (int i = 0; i < 45; ++i) clock.StartNextDay();
    EXPECT_EQ(changes, (std::vector{20, 40}));
    EXPECT_EQ(seasons.seasonData.currentSeason, SeasonType::Summer);
    seasons.seasonActive = false;
    for (int i = 0; i < 20; ++i) clock.StartNextDay();
    EXPECT_EQ(changes.size(), 2u);
}

TEST(GameTimeTest, IsWrittenInTwoWays) {
    EXPECT_EQ((GameTime{9, 5, 0}.GetTimeToString(true, true, false)), "09:05");
    EXPECT_EQ((GameTime{0, 5, 7}.GetTimeToString(false, true, true)), "05:07");
    EXPECT_EQ((GameTime{0, 5, 0}.GetTimeToStringWithSuffixes(true, true, true)), "5m ");
    EXPECT_EQ(GameTime::FromRealTime(59.5f, 1).GetTimeToStringWithSuffixes(true, true, true), "1m ");
    EXPECT_EQ(GameTime::FromRealTime(10, 0.001f).GetTimeToString(true, true, true), "02:46:40");
}

}  // namespace
}  // namespace world
