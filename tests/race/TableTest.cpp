#include "collection/PlayerCollectionsManager.h"
#include "core/catalogue/CarDataSO.h"
#include "core/input/OpenScreens.h"
#include "core/record/PlayerDatabase.h"
#include "core/saves/LevelManager.h"
#include "player/PlayerInRoom.h"
#include "race/screens/BetTableUImanager.h"
#include "race/screens/RaceSelectionPanelController.h"
#include "race/table/CarController.h"
#include "race/table/RaceController.h"
#include "race/table/RaceTableInteract.h"
#include "race/table/SkillManager.h"
#include "screens/PlayerUIManager.h"
#include "shopfloor/areas/ToyCarsCardProduct.h"
#include "support/Screen.h"

#include <gmock/gmock.h>

using namespace engine;
using testing::HasSubstr;
using testing::Not;

namespace race {
namespace {

/// The race table of the shop on its first morning.
class TableTest : public player::PlayerInRoom {
protected:
    TableTest() { EnterShop(); }

    RaceTableController& Table() { return World::Get().FindDeep("Race table")->Need<RaceTableController>(); }
    void SitDown() {
        LookFrom({2.2f, 0, 2.1f}, "Race table");
        Tap(Key::E);
        RunSeconds(0.2f);
        ASSERT_TRUE(Table().hasPlayerGamer);
    }
    /// Neither the player nor the table remembers that somebody sat there.
    void ExpectFree() {
        RunSeconds(0.5f);
        EXPECT_FALSE(Table().hasPlayerGamer);
        EXPECT_FALSE(Table().GamersHolder.HasPlayer());
        EXPECT_EQ(core::InputManager::Instance()->CurrentPlayerActionType, core::PlayerActionType::Normal);
        EXPECT_FALSE(Input::IsPointerShown());
        EXPECT_FALSE(core::OpenScreens::Any());
        EXPECT_THAT(Screen(), Not(HasSubstr("rival")));
    }
    /// Somebody takes the next chair, and goes when the table lets them.
    SceneObject& Seat(const char* name) {
        SceneObject& customer = World::Get().CreateObject(name);
        Table().GamerEntered(customer, false, *Table().chairsHolder.GetEmptyChair(true));
        return customer;
    }
};

TEST_F(TableTest, CustomersRaceSixLapsAndPayTheFee) {
    const Money before = core::PlayerDatabase::Instance()->money;
    Seat("One");
    RunSeconds(3, 0.1f);
    EXPECT_TRUE(Table().raceController->carControllerList.empty()) << "nobody races alone";
    Seat("Other");
    RunSeconds(2.2f, 0.1f);
    RaceController& race = *Table().raceController;
    ASSERT_EQ(race.carControllerList.size(), 2u);
    while (!race.isRaceFinish) RunFrames(1, 0.1f);
    EXPECT_EQ(std::max(race.carControllerList[0]->LapCount(), race.carControllerList[1]->LapCount()), 6);
    Table().LoadMembers(Table().SaveMembers());
    core::LevelManager::onGameLoaded.Raise();
    EXPECT_EQ((core::PlayerDatabase::Instance()->money - before), Money(8)) << "a game saved before they pay";
    RunSeconds(4.2f, 0.1f);
    EXPECT_EQ((core::PlayerDatabase::Instance()->money - before), Money(16));
    EXPECT_THAT(Screen(), HasSubstr("+$8.00"));
}

TEST_F(TableTest, TheWinnerTakesTheLosersCar) {
    core::CarDataSO& mine = *Assets::Find<core::CarDataSO>("catalogue/cars/105");
    for (const bool wins : {true, false}) {
        collection::CollectionSaveData(mine)->AddCount(1);
        SitDown();
        EXPECT_THAT(Screen(), HasSubstr("The shop is closed: nobody comes to race"));
        Seat("Rival");
        RunSeconds(1);
        EXPECT_THAT(Screen(), HasSubstr("A challenge!"));
        auto& screens = *RaceSelectionPanelController::Instance();
        screens.AcceptRace();
        screens.PickCar(&mine);
        screens.OpenSkillSelectionPanel();
        screens.RaceReady();
        for (const char* count : {"3", "2", "1", "GO!"}) {
            RunSeconds(0.5f);
            EXPECT_EQ(World::Get().FindDeep("Countdown")->GetComponentInChildren<Label>()->GetText(), count);
            RunSeconds(0.5f);
        }
        RunSeconds(0.1f);
        RaceController& race = *Table().raceController;
        ASSERT_TRUE(race.skillUseReady);
        const core::CarDataSO& theirs = *race.carControllerList[1]->carDataSO;
        const int before = collection::CollectionSaveData(theirs)->count;
        PressKey(Key::Escape);
        EXPECT_TRUE(race.RaceStarted) << "nobody runs away from a race";
        RunSeconds(0.4f);
        PressKey(Key::Escape);
        for (int lap = 0; lap < 6; ++lap) race.carControllerList[wins ? 0 : 1]->UpdateLapCount(true);
        EXPECT_EQ(collection::CollectionSaveData(theirs)->count, before + wins);
        EXPECT_EQ(collection::CollectionSaveData(mine)->count, 1);
        RunSeconds(2.5f);
        EXPECT_THAT(Screen(), HasSubstr(wins ? "Take the car" : "Hand it over"));
        const SceneObject* won = World::Get().FindDeep("Won car");
        EXPECT_EQ(won && won->GetTransform().Find("Pack/New")->Object().IsActive(), wins && before == 0);
        Click("Race screens/Finish/Button");
        RunSeconds(1);
        EXPECT_TRUE(race.carControllerList.empty());
        PressKey(Key::Escape);
        ExpectFree();
        Table().AllCustomersGoExit();
    }
}

TEST_F(TableTest, TheProgramMayBeClosedDuringATrick) {
    SitDown();
    Seat("Rival");
    auto& screens = *RaceSelectionPanelController::Instance();
    screens.AcceptRace();
    screens.PickCar(Assets::Find<core::CarDataSO>("catalogue/cars/105"));
    screens.OpenSkillSelectionPanel();
    screens.RaceReady();
    RunSeconds(5);
    const auto& cars = Table().raceController->carControllerList;
    SkillManager::Instance()->ApplySkill(core::SkillType::TimeRewind, 1, *cars.at(0));
    RunSeconds(0.5f);
    EXPECT_TRUE(cars.at(1)->IsStunned());
    // What it leaves in the log is this test's failure.
}

TEST_F(TableTest, BetsAreTakenPaidAndGivenBack) {
    SceneObject& object = Instantiate(*Template::Find("race/bet_table"), {0, 0, 5}, noTurn);
    RunSeconds(0.1f);
    auto& table = object.Need<RaceTableController>();
    auto& record = *core::PlayerDatabase::Instance();
    auto& bets = *engine::World::Get().FindFirst<BetTableUImanager>(true);
    core::CarDataSO& slow = *Assets::Find<core::CarDataSO>("catalogue/cars/101");
    core::CarDataSO& fast = *Assets::Find<core::CarDataSO>("catalogue/cars/107");
    const auto odds = BetTableUImanager::CalculateBettingOdds(10, 30);
    EXPECT_NEAR(odds.first, 1.333f, 0.001f);
    EXPECT_NEAR(odds.second, 4, 0.001f);

    enum End { Won, Lost, Cancelled };
    for (const End end : {Won, Lost, Cancelled}) {
        SceneObject &one = World::Get().CreateObject("One"), &other = World::Get().CreateObject("Other");
        table.GamerEntered(one, false, *table.chairsHolder.GetEmptyChair(true));
        table.GamerEntered(other, false, *table.chairsHolder.GetEmptyChair(true));
        RunSeconds(2.2f, 0.1f);
        ASSERT_TRUE(table.IsWaitingForBet());
        bets.Open(table, slow, fast);
        PressKey(Key::Escape);
        EXPECT_FALSE(core::OpenScreens::Any() || table.betting) << "thought better of it";
        bets.Open(table, slow, fast);
        RunSeconds(30, 0.1f);
        ASSERT_TRUE(table.IsWaitingForBet()) << "they have time while the player thinks";
        bets.player1->UpdateBetIncrease();
        for (int i = 0; i < 60; ++i) bets.player2->UpdateBetIncrease();
        EXPECT_EQ(bets.player1->betValue, 0);
        EXPECT_EQ(bets.player2->betValue, 50);
        const Money start = record.money;
        bets.ApproveClick();
        EXPECT_EQ(record.money, start - Money(50));
        EXPECT_EQ(core::InputManager::Instance()->CurrentPlayerActionType, core::PlayerActionType::Normal);
        RaceController& race = *table.raceController;
        if (end == Cancelled) race.StopRace();
        else
            for (int lap = 0; lap < 6; ++lap) race.carControllerList[end == Won ? 1 : 0]->UpdateLapCount(true);
        const Money paid = end == Won ? Money(50 * bets.player2->betOddsValue) : Money(end == Lost ? 0 : 50);
        EXPECT_EQ(record.money, start - Money(50) + paid) << end;
        EXPECT_FALSE(table.betting);
        table.AllCustomersGoExit();
    }
    EXPECT_LT(bets.player2->betOddsValue, bets.player1->betOddsValue) << "the faster car pays less";

    // A race that ran when the game was saved isn't there when it is loaded.
    const Money saved = record.money;
    table.LoadMembers({20});
    core::LevelManager::onGameLoaded.Raise();
    EXPECT_EQ(record.money, saved + Money(20));
    core::LevelManager::onGameLoaded.Raise();
    EXPECT_EQ(record.money, saved + Money(20));
}

TEST_F(TableTest, ThePlayerCanLeaveBeforeTheRace) {
    SitDown();
    PressKey(Key::Escape);
    ExpectFree();
    SitDown();
    Seat("Rival");
    RunSeconds(1);
    PressKey(Key::Escape);
    ExpectFree();
    EXPECT_EQ(Table().GamersHolder.gamers.size(), 1u) << "the rival waits for somebody else";
    const SceneObject& rivalsCard = *Table().toyCarsCardProduct->Object().Parent();
    for (const bool accepts : {false, true}) {
        SitDown();
        accepts ? RaceSelectionPanelController::Instance()->AcceptRace() : Table().raceTableInteract->Close();
        RunSeconds(1);
        EXPECT_FALSE(rivalsCard.IsActive()) << "it was about to be shown";
    }
}

}  // namespace
}  // namespace race
