#include "business/Night.h"
#include "business/RentInvoicesManager.h"
#include "core/EventManager.h"
#include "core/ObjectsManager.h"
#include "core/input/OpenScreens.h"
#include "core/record/PlayerDatabase.h"
#include "core/saves/LevelManager.h"
#include "engine/storage/Background.h"
#include "player/PlayerInRoom.h"
#include "player/motion/StuckTeleportController.h"
#include "shopfloor/hands/InteractProductsHandler.h"
#include "shopfloor/placing/Placeable.h"
#include "shopfloor/registry/LinnetController.h"
#include "shopfloor/registry/MarketOpenSign.h"
#include "support/Screen.h"
#include "ui/FadeScreenUI.h"
#include "world/GameMode.h"
#include "world/day/WorldManager.h"
#include "world/home/CharacterSleepHandler.h"
#include "world/home/Door.h"

using namespace engine;

namespace player {
namespace {

/// In the shop as it is, with its furniture.
class ShopTest : public PlayerInRoom {
protected:
    ShopTest() { EnterShop(); }
    static Transform& Thing(std::string_view name) { return World::Get().FindDeep(name)->GetTransform(); }
    static std::string Hovered() {
        const Interactable* thing = Part<InteractionHandler>().Hovered();
        return thing ? thing->Name() : "";
    }
};

TEST_F(ShopTest, CanBeLeftAndUsed) {
    LookFrom({-1, 0, 1.8f}, "Door button");
    EXPECT_EQ(Hovered(), "Door button");
    Tap(Key::E);
    RunSeconds(1.5f);
    PutAt({0, 0, 1.5f}, 180);
    Hold({Key::W}, 2);
    EXPECT_LT(Feet().z, -2);
    PutAt({0, 0, -0.5f}, 0);  // and in again
    Hold({Key::W}, 1.5f);
    EXPECT_GT(Feet().z, 1.5f);

    LookFrom({-7, 0, 12.5f}, "Warehouse door");
    EXPECT_EQ(Hovered(), "Warehouse door");
    const Quat shut = Thing("Warehouse door").Rotation();
    Tap(Key::E);
    RunSeconds(0.2f);
    EXPECT_NE(Thing("Warehouse door").Rotation(), shut);  // it only rattles
    RunSeconds(0.5f);
    EXPECT_EQ(Thing("Warehouse door").Rotation(), shut);

    const Vec3 before(-1.4f, 0, 5.2f);
    Thing("Unsold box").SetPosition(before);
    PutAt(before + Vec3(0, 0, -0.9f));
    Hold({Key::W}, 1);
    EXPECT_GT(glm::distance(Thing("Unsold box").Position(), before), 0.7f);
    EXPECT_NEAR(Thing("Unsold box").Up().y, 1, 0.01f);
}

TEST_F(ShopTest, NobodyUsesWhatTheCoverStillHides) {
    LookFrom({1.45f, 0, 1.3f}, "Open sign");
    const auto& sign = *World::Get().FindFirst<shopfloor::MarketOpenSign>();
    auto* box = Assets::Find<core::ProductScriptableObjects>("box_basic");
    Part<shopfloor::InteractProductsHandler>().MoveProduct(*shopfloor::ProductsInfoBase::SpawnProduct(*box));
    const auto useAll = [&] {
        RunSeconds(0.5f);
        Tap(Key::E);
        Tap(Key::Q);
    };
    ui::FadeScreenUI& cover = *ui::FadeScreenUI::Instance();
    cover.Fade(true, 0, 4);
    useAll();
    EXPECT_FALSE(sign.IsOpen() || core::OpenScreens::Any());
    cover.Fade(false, 0, 4);
    useAll();
    EXPECT_TRUE(sign.IsOpen() && core::OpenScreens::Any());
}

TEST_F(ShopTest, AGameSavedOverNightBeginsWhereThePlayerWakes) {
    PutAt({3, 0.02f, -14});
    std::optional<Vec3> saved;
    core::LevelManager::onGameGather.Add(&Me(), [&] { saved = Feet(); });
    business::Night::Pass();
    RunSeconds(1);  // as long as the cover takes
    business::Night::WakeUp();
    RunFrames(2);
    Background::Finish();
    RunFrames(1);
    ASSERT_TRUE(saved);
    EXPECT_LT(glm::distance(*saved, core::ObjectsManager::Instance()->NextDaySpawnPoint->Position()), 0.2f);
}

TEST_F(ShopTest, WhoPutsFurnitureWhereTheyWakeWakesBesideIt) {
    const Vec3 place = core::ObjectsManager::Instance()->NextDaySpawnPoint->Position();
    Instantiate(*Template::Find("furniture/shop_shelf"), place * Vec3(1, 0, 1), noTurn);
    RunFrames(2);
    business::Night::WakeUp();
    const Vec3 start = Feet();
    EXPECT_LT(glm::distance(start, place), 1);
    Hold({Key::W}, 0.5f);
    EXPECT_GT(glm::distance(Feet(), start), 0.5f);

    // Shut in by more of it, at the door.
    Instantiate(*Template::Find("furniture/shop_shelf"), place * Vec3(1, 0, 1) + Vec3(0, 0, 1.5f), noTurn);
    Instantiate(*Template::Find("furniture/shop_shelf"), place * Vec3(1, 0, 1) + Vec3(-1, 0, 0.5f), AngleAxis(90, up));
    RunFrames(2);
    business::Night::WakeUp();
    RunFrames(5);
    EXPECT_LT(glm::distance(Feet(), Thing("Home door").Position()), 1);
}

TEST_F(ShopTest, DoorsSwingAwayFromWhoeverOpensThem) {
    const struct {
        const char* name;
        Vec3 before;
    } sides[] = {
        {"Left door", {-0.4f, 0, 1.2f}},  {"Left door", {-0.4f, 0, -1.2f}}, {"Right door", {0.4f, 0, 1.2f}},
        {"Store door", {-3.8f, 0, 6.5f}}, {"Store door", {-6.2f, 0, 6.5f}}, {"Home door", {-6, 0, 2.8f}},
        {"Home door", {-6, 0, 5.2f}},     {"Staff door", {-5.8f, 0, 7.8f}}, {"Staff door", {-5.8f, 0, 10.2f}},
        {"Yard door", {-8.8f, 0, 6.9f}},  {"Yard door", {-11.2f, 0, 6.9f}},
    };
    for (const auto& side : sides) {
        const auto leaf = [&] { return Thing(side.name).GetComponentInChildren<Collider>()->GetBounds().Center(); };
        LookFrom(side.before, side.name);
        ASSERT_EQ(Hovered(), side.name);
        const Vec3 shut = leaf(), towards = Normalized((side.before - shut) * Vec3(1, 0, 1));
        Tap(Key::E);
        RunSeconds(1.5f);
        EXPECT_LT(glm::dot(leaf() - shut, towards), -0.3f)
            << side.name << " from " << side.before.x << ", " << side.before.z;
        Thing(side.name).GetComponentInParent<Interactable>()->OnInteract(Me());
        RunSeconds(1.5f);
        EXPECT_LT(glm::distance(leaf(), shut), 0.02f);
    }
}

TEST_F(ShopTest, NoFurnitureFitsIntoADoorway) {
    Instantiate(*Template::Find("race/table"), {0, 0, 3}, noTurn).Need<shopfloor::Placeable>().StartMove(false);
    RunFrames(1);
    for (const char* door : {"Left door", "Store door", "Home door", "Staff door", "Yard door", "Warehouse door",
                             "Door to the warehouse"}) {
        const Vec3 leaf = Thing(door).GetComponentInChildren<Collider>()->GetBounds().Center();
        EXPECT_FALSE(Physics::OverlapSphere(leaf, 0.2f, LayerMask::Of({"PlacementPreview"}), Triggers::With).empty())
            << door;
    }
}

TEST_F(ShopTest, ANapInBedHoldsTheClock) {
    auto& clock = *world::WorldManager::Instance();
    LookFrom({-8.2f, 0, 2.6f}, "Bed");
    ASSERT_EQ(Hovered(), "Bed");
    const Vec3 feet = Feet(), eyes = Eye().Position();
    const auto View = [] { return Camera::Main()->GetTransform().Position(); };
    Tap(Key::E);
    RunSeconds(1);
    auto& sleeper = Part<world::CharacterSleepHandler>();
    sleeper.Sleep(*Thing("Bed").GetComponent<world::SleepingBag>());  // is in bed already
    RunSeconds(3);
    EXPECT_TRUE(sleeper.SleepActive());
    EXPECT_TRUE(Part<PlayerPauseHandler>().PauseActive());
    EXPECT_GT(glm::distance(View(), eyes), 0.8f);
    const Vec3 lying = View();
    Hold({Key::W}, 1);
    EXPECT_LT(glm::distance(Feet(), feet), 0.01f);
    EXPECT_GT(glm::distance(View(), lying), 0.001f) << "one breathes";

    RunSeconds(6.5f);
    EXPECT_EQ(clock.totalDays, 0);
    EXPECT_FALSE(Part<PlayerPauseHandler>().PauseActive());
    EXPECT_LT(glm::distance(View(), eyes), 0.01f);
    EXPECT_LT(glm::distance(sleeper.LastSleepPosition(), feet), 0.01f);

    PutAt({0, 0, 5});
    World::Get().FindFirst<world::GameMode>()->OnPlayerRespawn();
    EXPECT_LT(glm::distance(Feet(), feet), 0.01f);
}

TEST_F(ShopTest, AnOpenDoorHoldsNobodyUp) {
    auto& door = *Thing("Left door").GetComponent<world::Door>();
    const struct {
        float opener;  // on which side somebody opened it: the leaves swing to the other one
        Vec3 from;
        float yaw;
    } ways[] = {{1.5f, {2.2f, 0, -0.7f}, -80}, {-1.5f, {-0.6f, 0, -1}, -25}};
    for (const auto& way : ways) {
        PutAt({0, 0, way.opener});
        door.OpenClose(&Me());
        RunSeconds(1.5f);
        PutAt(way.from, way.yaw);
        Hold({Key::W}, 1);
        EXPECT_GT(glm::distance(Feet(), way.from), 2) << way.from.x;
        door.OpenClose(&Me());
        RunSeconds(1.5f);
    }
    PutAt({-0.5f, 0, -1});
    Hold({Key::W}, 1);
    EXPECT_LT(Feet().z, 0);  // it is shut

    door.OpenClose(&Me());
    RunSeconds(0.3f);
    door.LoadMembers(door.SaveMembers());
    const Quat loaded = door.GetTransform().LocalRotation();
    RunSeconds(1.5f);
    EXPECT_LT(AngleBetween(door.GetTransform().LocalRotation(), loaded), 0.1f) << "it was saved on its way";
}

TEST_F(ShopTest, TheEveningsReportLeadsToOneMorning) {
    auto& clock = *world::WorldManager::Instance();
    core::LevelManager::Instance()->SaveCurrentGame(0);
    RunSeconds(0.5f);
    clock.EndTheDay();
    RunSeconds(0.5f);
    core::PlayerDatabase& player = *core::PlayerDatabase::Instance();
    const engine::Money money = player.money;
    for (business::PaymentsData& bill : business::RentInvoicesManager::Instance()->paymentsDataHolder.payments)
        bill = {bill.paymentType, 1, bill.paymentType == business::PaymentType::Rent ? 200 : 0};
    clock.totalDays = 1;  // the rent is due
    business::LinnetReports& day = shopfloor::LinnetController::Instance()->customerReports;
    day.totalCustomerCount = 10;
    day.satisfiedCustomer = 7;
    day.findsProductExpensiveCustomerCount = 2;
    day.numberOfProductsSold_Day = 15;
    day.totalSalesPrice = 600;
    day.supplyExpenses = -250;

    LookFrom({-8.2f, 0, 2.6f}, "Bed");
    Tap(Key::E);
    RunSeconds(8);
    const std::string report = Screen();
    for (const char* words : {"+73 XP", "+75 XP", "-2 XP", "0 XP", "+$600", "-$250", "-$300", "+$50"})
        EXPECT_NE(report.find(words), std::string::npos) << words << " in " << report;
    Click("Next day");
    Click("Next day");
    RunSeconds(4);
    EXPECT_EQ(clock.totalDays, 2);
    EXPECT_EQ(player.money, money - engine::Money(300));
    EXPECT_EQ(clock.dayStatus, world::WorldManager::DayStatus::WaitingForDayStart);
    EXPECT_EQ(day.satisfiedCustomer, 0);
    EXPECT_LT(glm::distance(Feet(), core::ObjectsManager::Instance()->NextDaySpawnPoint->Position()), 0.2f);
    EXPECT_FALSE(core::OpenScreens::Any());
}

TEST_F(ShopTest, HasFirmGroundForStuckPlayers) {
    for (const TownSpawnPoint* point : World::Get().FindAll<TownSpawnPoint>()) {
        const Vec3 place = point->GetTransform().Position();
        PutAt(place + up * 0.5f);
        core::EventManager::StuckTeleportEvent.Raise();
        RunSeconds(0.5f);
        EXPECT_LT(glm::distance(Feet(), place), 0.1f) << point->Name();
        EXPECT_TRUE(Part<CharacterControllerMotor>().IsGrounded());
    }
}

}  // namespace
}  // namespace player
