#include "business/OfficeUpgrade.h"
#include "collection/PlayerCollectionsManager.h"
#include "computer/ComputerUI.h"
#include "computer/orders/OnlineOrderController.h"
#include "computer/shop/ItemShopCartUI.h"
#include "core/catalogue/ContainerManager.h"
#include "core/record/BrandSaveData.h"
#include "core/record/PlayerDatabase.h"
#include "customers/checkout/CashierController.h"
#include "decor/sign/OfficeSignCustomizeController.h"
#include "engine/data/Scenes.h"
#include "engine/data/Template.h"
#include "player/Player.h"
#include "screens/tutorial/TutorialController.h"
#include "shopfloor/hands/InteractProductsHandler.h"
#include "shopfloor/hands/SupriseBoxProductCarryController.h"
#include "shopfloor/registry/LinnetController.h"
#include "shopfloor/registry/MarketOpenSign.h"
#include "support/Saving.h"
#include "support/Screen.h"
#include "survival/building/Buildable.h"
#include "world/day/WorldManager.h"
#include "world/town/TownPlace.h"

#include <gmock/gmock.h>

#include <set>

using namespace testing;

namespace screens {
namespace {

using ui::PlayerTutorialActionType;

/// The first days in the real shop, after what has to be learned.
class ErrandsTest : public SavedGame {
protected:
    ErrandsTest() {
        engine::Scenes::Load("shop");
        RunSeconds(3);
        PressKey(engine::Key::Escape);  // the welcome
        Tutorial().tutorialListHolder.tutorialindex = Tutorial().StepCount();
    }
    static TutorialController& Tutorial() { return *TutorialController::Instance(); }

    static std::string TaskAt(int day, int hour) {
        auto& clock = *world::WorldManager::Instance();
        clock.totalDays = day;
        clock.SetHour(hour);
        RunSeconds(1.5f);
        const TutorialData* task = Tutorial().Task();
        return task ? task->text.key : "";
    }
};

TEST_F(ErrandsTest, EachHourOfTheFirstDaysOffersSomething) {
    struct {
        int day, hour;
        const char* task;
    } hours[] = {{0, 10, "maker"},  {0, 13, "skills"}, {0, 16, "map"},    {0, 19, "hunt"}, {1, 10, "orders"},
                 {1, 13, "casino"}, {1, 16, "camp"},   {1, 20, "trader"}, {2, 10, "camp"}, {2, 14, "office"},
                 {2, 18, "season"}, {2, 20, "map"},    {3, 10, "camp"}};
    for (const auto& [day, hour, task] : hours) EXPECT_EQ(TaskAt(day, hour), task) << "day " << day << ", " << hour;
}

TEST_F(ErrandsTest, OnlyWhoHasACarIsToldToPutOneOnAStand) {
    engine::Instantiate(*engine::Template::Find("furniture/pedestal"));
    EXPECT_EQ(TaskAt(0, 10), "maker");
    collection::PlayerCollectionsManager::Instance()->AddCollectionItems(101, 1);
    EXPECT_EQ(TaskAt(0, 10), "stand");
}

TEST_F(ErrandsTest, WhatIsDoneIsNotOfferedAgain) {
    EXPECT_EQ(TaskAt(0, 15), "map");
    ui::TutorialGuide::QuestTriggerEvent.Raise(PlayerTutorialActionType::TownMapOpened);
    ui::TutorialGuide::QuestTriggerEvent.Raise(PlayerTutorialActionType::OpenASkillBox);  // before anybody asked
    EXPECT_EQ(TaskAt(0, 15), "race");
    ui::TutorialGuide::QuestTriggerEvent.Raise(PlayerTutorialActionType::SatAtRaceTable);
    EXPECT_EQ(TaskAt(0, 15), "maker");
    SaveAndLoad();
    EXPECT_EQ(TaskAt(0, 15), "maker");
    ui::TutorialGuide::QuestTriggerEvent.Raise(PlayerTutorialActionType::MakerBought);
    EXPECT_EQ(TaskAt(0, 15), "maker");  // the next one
}

TEST_F(ErrandsTest, WhatIsDoneAtTheOpenBackpackIsTickedOffAfterwards) {
    Tutorial().tutorialListHolder.tutorialindex = 10;  // until the first evening's report
    EXPECT_EQ(TaskAt(0, 15), "map");
    RunSeconds(3);
    PressKey(engine::Key::I);
    RunSeconds(1);
    ui::TutorialGuide::QuestTriggerEvent.Raise(PlayerTutorialActionType::TownMapOpened);
    RunSeconds(4);
    PressKey(engine::Key::I);
    RunSeconds(1);
    EXPECT_TRUE(Find("Player interface/Tutorial/Card/Done").Object().IsActiveInTree());
}

TEST_F(ErrandsTest, TheArrowLeadsToTheOrdersUntilOneIsTaken) {
    world::WorldManager::Instance()->StartNextDay();  // brings some
    EXPECT_EQ(TaskAt(1, 10), "orders");
    RunSeconds(3);
    PressKey(engine::Key::Tab);
    RunSeconds(1);
    const engine::SceneObject& arrow = Find("Player interface/Tutorial/Before all/Arrow").Object();
    EXPECT_TRUE(arrow.IsActive());
    auto& orders = *computer::OnlineOrderController::Instance();
    orders.AcceptOrder(orders.orderSaveHolder.orderSaveDataList.front());
    RunSeconds(0.1f);
    EXPECT_FALSE(arrow.IsActive()) << "they could only cancel it there";
    orders.CancelOrder();
    RunSeconds(0.1f);
    EXPECT_TRUE(arrow.IsActive());
    orders.orderSaveHolder.orderSaveDataList.clear();
    RunSeconds(0.1f);
    EXPECT_FALSE(arrow.IsActive()) << "the list is empty";
}

/// Or they would follow the arrow once more, and close the shop again.
TEST_F(ErrandsTest, WhoTurnsTheSignBeforeALessonIsLedToTheTillAtOnce) {
    Tutorial().tutorialListHolder.tutorialindex = 7;
    for (int i = 0; i < 30 && Screen().find("Turn the sign") == std::string::npos; ++i) RunSeconds(1);
    engine::World::Get().FindFirst<shopfloor::MarketOpenSign>()->OnInteract(*player::Player::LocalPlayer());
    RunSeconds(3);
    EXPECT_THAT(Screen(), HasSubstr("Sit down at the till"));
    engine::World::Get().FindFirst<shopfloor::MarketOpenSign>()->OnInteract(*player::Player::LocalPlayer());
    RunSeconds(3);
    EXPECT_THAT(Screen(), HasSubstr("Turn the sign")) << "nobody comes";
    engine::World::Get().FindFirst<shopfloor::MarketOpenSign>()->OnInteract(*player::Player::LocalPlayer());
    world::WorldManager::Instance()->SetHour(21);
    RunSeconds(3);
    EXPECT_THAT(Screen(), HasSubstr("read the report")) << "nobody comes any more";
}

TEST_F(ErrandsTest, WhoHasBeenSomewhereIsSentThereOnlyForTheNextHunt) {
    EXPECT_EQ(TaskAt(0, 19), "hunt");
    engine::Transform& feet = player::Player::LocalPlayer()->GetTransform();
    const engine::Vec3 before = feet.Position();
    feet.SetPosition(world::TownPlace::Find("Hunt house")->GetTransform().Position());
    EXPECT_EQ(TaskAt(0, 19), "map");
    feet.SetPosition(world::TownPlace::Find("Camp")->GetTransform().Position());
    EXPECT_EQ(TaskAt(0, 19), "map");
    feet.SetPosition(before);
    EXPECT_EQ(TaskAt(1, 16), "orders");
    EXPECT_EQ(TaskAt(1, 19), "hunt");
}

TEST_F(ErrandsTest, LaterEachMorningBringsWhatIsLeft) {
    const auto raise = [](PlayerTutorialActionType action) { ui::TutorialGuide::QuestTriggerEvent.Raise(action); };
    core::PlayerDatabase::SetLevel(2);
    EXPECT_EQ(TaskAt(4, 10), "trader") << "it is Friday";
    EXPECT_EQ(TaskAt(5, 10), "billboard") << "cashiers come at level 3, and there is no car to paint";
    EXPECT_EQ(TaskAt(5, 19), "billboard") << "also when another hour had its own";
    SaveAndLoad();
    EXPECT_EQ(TaskAt(5, 20), "billboard");
    core::PlayerDatabase::SetLevel(3);
    EXPECT_EQ(TaskAt(6, 10), "staff");
    EXPECT_EQ(TaskAt(7, 10), "floor");
    raise(PlayerTutorialActionType::FloorBought);
    EXPECT_EQ(TaskAt(7, 11), "") << "the next one comes tomorrow";
    SaveAndLoad();
    EXPECT_EQ(TaskAt(7, 12), "");
    raise(PlayerTutorialActionType::LuckyCardsPlayed);  // before anybody asked
    decor::OfficeSignCustomizeController::Instance()->SetTabelaName("Small Wheels");
    EXPECT_EQ(TaskAt(8, 10), "hut");
    engine::Instantiate(*engine::Template::Find("buildables/hut_roof"))
        .Need<survival::Buildable>()
        .SetActivationState(survival::BuildableActivationState::Placed, false);
    EXPECT_EQ(TaskAt(8, 11), "");

    // All the others, each done on its day.
    for (const auto& maker : core::ContainerManager::Instance()->baseBrandsScriptableObjects->allBrandsDataList)
        maker->brandsData.brandSaveData()->isUnlocked = true;
    auto& building = *business::OfficeUpgrade::Instance();
    building.shopAreaLevel = static_cast<int>(building.shopAreas.size());
    std::vector<std::string> came;
    int day = 9;
    for (std::string task; !(task = TaskAt(day, 10)).empty() && day < 60; ++day) {
        came.push_back(task);
        Tutorial().tutorialListHolder.errandsDone.push_back(task);
    }
    EXPECT_THAT(came, IsSupersetOf({"photo", "design", "house", "casino", "season", "staff", "billboard"}));
    EXPECT_THAT(came, Not(Contains(AnyOf("hut", "name", "luckyCards", "floor", "maker", "sticker"))));
    EXPECT_EQ(std::set(came.begin(), came.end()).size(), came.size());
    EXPECT_EQ(TaskAt(day + 1, 10), "") << "nothing is left";
}

TEST_F(ErrandsTest, AnOlderGameGoesOnWithWhatItLacks) {
    shopfloor::LinnetController::Instance()->cashierList.front()->workerScriptableObjectSpecialId = "odetta";
    core::PlayerDatabase::SetLevel(12);
    world::WorldManager::Instance()->totalDays = 40;
    Tutorial().tutorialListHolder.mornings = {};
    SaveAndLoad();
    EXPECT_EQ(Tutorial().Task()->text.key, "billboard") << "somebody is at the till";
}

TEST_F(ErrandsTest, TheArrowLeadsToPayOnlyWhoHasTheMoney) {
    Tutorial().tutorialListHolder.tutorialindex = 0;
    core::PlayerDatabase::Instance()->money = engine::Money(300);
    RunSeconds(3);
    PressKey(engine::Key::Tab);
    RunSeconds(1);
    auto& tablet = Find("Player interface/Tablet").Object();
    tablet.GetComponentInChildren<computer::ComputerUI>()->OpenProgramByName("shop");
    auto& cart = *tablet.GetComponentInChildren<computer::ItemShopCartUI>();
    const auto& makers = core::ContainerManager::Instance()->baseBrandsScriptableObjects->allBrandsDataList;
    auto& box = makers.front()->brandsData.productsOwnedBrand->productsOwnedBrandList.front()->productData;
    cart.AddCart(box, false);
    cart.OpenUI();
    RunSeconds(0.5f);
    const engine::SceneObject& arrow = Find("Player interface/Tutorial/Before all/Arrow").Object();
    EXPECT_TRUE(arrow.IsActive());
    cart.AddCart(box, false);
    RunSeconds(0.5f);
    EXPECT_FALSE(arrow.IsActive());
}

TEST_F(ErrandsTest, TheArrowLeadsToTheKeyOfABoxInHandOnlyWhoMayOpenIt) {
    Tutorial().tutorialListHolder.tutorialindex = 5;  // the cars in the collection, on the tablet
    RunSeconds(3);
    player::Player::LocalPlayer()
        ->GetModule<shopfloor::InteractProductsHandler>()
        ->supriseBoxProductCarryController->Need<shopfloor::SupriseBoxProductCarryController>()
        .LoadMembers({std::vector<int>{1101}});
    RunSeconds(0.5f);
    const engine::SceneObject& arrow = Find("Player interface/Tutorial/Before all/Arrow").Object();
    EXPECT_TRUE(arrow.IsActive());
    core::PlayerDatabase& record = *core::PlayerDatabase::Instance();
    record.openableBoxCountInDay = record.openableBoxCount = 0;
    RunSeconds(0.5f);
    EXPECT_FALSE(arrow.IsActive());
}

TEST_F(ErrandsTest, WhoHasNoMoneyForGoodsIsToldToOpen) {
    Tutorial().tutorialListHolder.tutorialindex = 0;
    core::PlayerDatabase& record = *core::PlayerDatabase::Instance();
    RunSeconds(4);
    EXPECT_THAT(Screen(), HasSubstr("A shop needs goods"));
    record.money = engine::Money(201);  // and delivery costs 2
    RunSeconds(25);
    EXPECT_THAT(Screen(), HasSubstr("The shop can open as it is"));
    record.money = engine::Money(500);
    RunSeconds(25);
    EXPECT_THAT(Screen(), HasSubstr("A shop needs goods"));
}

}  // namespace
}  // namespace screens
