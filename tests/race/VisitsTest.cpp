#include "collection/PlayerCollectionsManager.h"
#include "core/catalogue/CarDataSO.h"
#include "core/record/PlayerDatabase.h"
#include "customers/visit/CustomerShop.h"
#include "customers/visit/CustomerSpawnerShop.h"
#include "engine/time/Random.h"
#include "player/PlayerInRoom.h"
#include "race/RaceEventsManager.h"
#include "race/screens/RaceSelectionPanelController.h"
#include "race/table/CarController.h"
#include "race/table/RaceController.h"
#include "race/table/RaceTableInteract.h"
#include "shopfloor/registry/LinnetController.h"
#include "support/Screen.h"
#include "world/day/WorldManager.h"

#include <gmock/gmock.h>

using namespace engine;
using customers::CustomerShop;

namespace race {
namespace {

/// Customers who come in and go to the race table first.
class VisitsTest : public player::PlayerInRoom {
protected:
    VisitsTest() {
        Random::Seed(3);
        EnterShop();
        world::WorldManager::Instance()->StarDay();
        Shop().marketOpenStatus = shopfloor::MarketOpenStatus::Open;
        Shop().customerShopSpawner->SetEnabled(false);  // nobody else comes
        door = &World::Get().CreateObject("Door step").GetTransform();
        door->SetPosition({0, 0, -1});
    }
    static shopfloor::LinnetController& Shop() { return *shopfloor::LinnetController::Instance(); }
    static RaceTableController& Table() { return *Shop().raceTablesList.at(0); }
    Ref<CustomerShop> Come() {
        SceneObject& body = Instantiate(*Template::Find("till/shopper"), door->Position(), noTurn);
        auto& customer = body.Need<CustomerShop>();
        customer.ExitPoint = door;
        EXPECT_TRUE(customer.raceTableState.TrySearchRaceTableAndGo());
        return &customer;
    }
    /// The player sits at the table.
    void RaceWhoeverComes() {
        core::CarDataSO& car = *Assets::Find<core::CarDataSO>("catalogue/cars/101");
        collection::CollectionSaveData(car)->AddCount(1);
        for (int i = 0; i < 300 && !Table().IsTableFull(); ++i) RunFrames(1, 0.1f);
        auto& screens = *RaceSelectionPanelController::Instance();
        RunSeconds(1);
        screens.AcceptRace();
        screens.PickCar(&car);
        screens.RaceReady();
        RunSeconds(5);
    }
    static int Games() { return Shop().customerReports.customerPlayedGameAtTable; }

    Ref<Transform> door;
};

TEST_F(VisitsTest, TwoSitDownAndRaceWhileAThirdWatchesAndAllGetUpAgain) {
    const Money before = core::PlayerDatabase::Instance()->money;
    const Ref<CustomerShop> one = Come(), other = Come();
    for (int i = 0; i < 300 && !Table().IsTableFull(); ++i) RunFrames(1, 0.1f);
    ASSERT_TRUE(Table().IsTableFull());
    Table().TableSaveData().playPrice_PlayerEntered = 3;  // too late for these two
    RunSeconds(3, 0.1f);
    EXPECT_TRUE(Table().raceController->IsRunning());
    for (const auto& player : {one, other}) {
        const auto& chairs = Table().chairsHolder.chairs;
        EXPECT_TRUE(std::ranges::any_of(chairs, [&](const auto& chair) {
            return glm::distance(chair->sitPoint->Position(), player->GetTransform().Position()) < 0.01f;
        }));
    }
    Table().SetComingCustomerCount(0);  // else hardly anybody comes to watch
    Come();
    EXPECT_EQ(Table().ComingCustomerCount(), 1);

    for (int i = 0; i < 3000 && Games() < 1; ++i) RunFrames(1, 0.1f);
    for (int i = 0; i < 300 && (Games() < 2 || Table().ComingCustomerCount() > 0); ++i) {
        Table().AllCustomersGoExit();  // one may wait for another rival
        RunFrames(1, 0.1f);
    }
    EXPECT_GE(Games(), 2);
    EXPECT_EQ(Table().ComingCustomerCount(), 0);
    EXPECT_GE(core::PlayerDatabase::Instance()->money, before + Money(8));
    for (const auto& chair : Table().chairsHolder.chairs) EXPECT_FALSE(chair->Sitting || chair->TargetCustomer);
}

TEST_F(VisitsTest, WhoFindsTheChairTakenWatchesFromFurtherAway) {
    const Ref<CustomerShop> late = Come();
    const float usual = std::exchange(late->navmeshAgent->speed, 0.3f);
    Table().raceTableInteract->OnInteract(Me());  // onto the chair that they have chosen
    Come();
    RaceWhoeverComes();
    ASSERT_TRUE(Table().raceController->IsRunning());
    late->navmeshAgent->speed = usual;
    RunSeconds(12, 0.05f);
    ASSERT_TRUE(Table().raceController->IsRunning());
    const Vec3 place = late->GetTransform().Position();
    EXPECT_LT(glm::distance(place, Table().GetTransform().Position()), 1.6f);
    for (const auto& chair : Table().chairsHolder.chairs)
        EXPECT_GT(glm::distance(place, chair->GetTransform().Position()), 1);
    EXPECT_TRUE(Scenes::Load("menu")) << "the player leaves, and whoever watches has nowhere to go";
}

TEST_F(VisitsTest, NobodyWalksRoundATableWhoseOtherChairIsBlocked) {
    Come();
    for (int i = 0; i < 300 && Table().GamersHolder.gamers.empty(); ++i) RunFrames(1, 0.1f);
    for (const auto& way : Table().chairsHolder.chairs.at(1)->walkPoins) way->SetPosition({0, 50, 0});
    auto& customer = Instantiate(*Template::Find("till/shopper"), door->Position(), noTurn).Need<CustomerShop>();
    EXPECT_FALSE(customer.raceTableState.TrySearchRaceTableAndGo());
}

TEST_F(VisitsTest, OneWhoIsShoppingJoinsThePlayerAndGoesOnShoppingAfterwards) {
    auto& customer = Instantiate(*Template::Find("till/shopper"), door->Position(), noTurn).Need<CustomerShop>();
    customer.ExitPoint = door;
    Table().raceTableInteract->OnInteract(Me());
    customer.UpdateMovementStatus();
    for (int i = 0; i < 100 && !Table().IsTableFull(); ++i) RunFrames(1, 0.1f);
    ASSERT_TRUE(Table().IsTableFull());
    Table().GamerGoExit(customer.Object(), false);
    RunSeconds(1);
    EXPECT_EQ(Table().ComingCustomerCount(), 0);
    EXPECT_TRUE(customer.GoingToExit);  // there is nothing to buy
}

TEST_F(VisitsTest, TheLoserSitsThereUntilThePlayerTakesTheCar) {
    Table().raceTableInteract->OnInteract(Me());
    const Ref<CustomerShop> rival = Come();
    RaceWhoeverComes();
    for (int lap = 0; lap < 6; ++lap) Table().raceController->carControllerList.at(0)->UpdateLapCount(true);
    Come();
    RunSeconds(40, 0.05f);
    ASSERT_EQ(Table().GamersHolder.gamers.size(), 2u);
    EXPECT_EQ(Table().GamersHolder.gamers[1].gamerGameobject, &rival->Object());
    EXPECT_LT(glm::distance(Table().GamersHolder.gamers[1].selectedChair->sitPoint->Position(),
                            rival->GetTransform().Position()),
              0.01f);
}

TEST_F(VisitsTest, ADearTableIsLeftAlone) {
    Table().TableSaveData().playPrice_PlayerEntered = 9.2f;
    Come();
    for (int i = 0; i < 200 && Table().ComingCustomerCount() > 0; ++i) RunFrames(1, 0.1f);
    EXPECT_THAT(::Screen(), testing::HasSubstr("Too dear for one race!"));
    EXPECT_FALSE(Table().chairsHolder.chairs[0]->Sitting || Table().chairsHolder.chairs[0]->TargetCustomer);
    EXPECT_EQ(Games(), 0);
}

}  // namespace
}  // namespace race
