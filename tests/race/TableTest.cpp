#include "core/record/PlayerDatabase.h"
#include "player/PlayerInRoom.h"
#include "race/CarController.h"
#include "race/RaceController.h"
#include "support/Screen.h"

#include <gmock/gmock.h>

using namespace engine;

namespace race {
namespace {

/// The race table of the shop on its first morning.
class TableTest : public player::PlayerInRoom {
protected:
    TableTest() { EnterShop(); }

    RaceTableController& Table() { return World::Get().FindDeep("Race table")->Need<RaceTableController>(); }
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
    RunSeconds(4.2f, 0.1f);
    EXPECT_EQ((core::PlayerDatabase::Instance()->money - before), Money(25));
    EXPECT_THAT(Screen(), testing::HasSubstr("+$25.00"));
}

}  // namespace
}  // namespace race
