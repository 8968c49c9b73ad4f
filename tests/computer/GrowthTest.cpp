#include "business/OfficeUpgrade.h"
#include "computer/ComputerUI.h"
#include "computer/programs/StoreManagerUI.h"
#include "computer/programs/WorkersUI.h"
#include "core/record/PlayerDatabase.h"
#include "core/record/ScriptableSaver.h"
#include "core/saves/LevelManager.h"
#include "engine/navigation/navigation.h"
#include "engine/physics/physics.h"
#include "engine/storage/Background.h"
#include "shopfloor/placing/BuildableGround.h"
#include "support/Screen.h"
#include "support/TestWorld.h"

#include <gmock/gmock.h>

using namespace engine;
using testing::HasSubstr;
using testing::Not;

namespace computer {
namespace {

/// In the shop as it is, with the program for more room open on the tablet.
class GrowthTest : public TestWorld {
protected:
    GrowthTest() {
        Scenes::Load("shop");
        RunSeconds(4);          // until the cover is gone
        PressKey(Key::Escape);  // closes the welcome
        screen = World::Get().FindDeep("Tablet")->GetComponentInChildren<ComputerUI>(true);
        PressKey(Key::Tab);
        Open();
    }
    void Open() {
        screen->OpenProgramByName("areas");
        const Ref<StoreManagerUI> program = screen->GetComponentInChildren<StoreManagerUI>();
        if (Transform* tab = program->GetTransform().Find("Tabs/Warehouse")) tab->Object().SetName("Other tab");
        int number = 0;
        for (auto* card : screen->GetComponentsInChildren<OfficeUpgradeContentItem>())
            card->payButton->Object().SetName("Pay " + std::to_string(++number));
        RunFrames(2);
    }
    static business::OfficeUpgrade& Building() { return *World::Get().FindFirst<business::OfficeUpgrade>(); }
    static bool IsReached(const business::Areas& part) {
        return Navigation::CanReach({0, 0, -2}, part.area->GetTransform().Position());
    }
    static bool TakesFurniture(const business::Areas& part, shopfloor::buildArea kind) {
        const auto floor = Physics::Raycast({part.area->GetTransform().Position() + Vec3(0, 2, 0), Vec3(0, -1, 0)}, 3);
        const auto* ground = floor ? floor->collider->GetComponent<shopfloor::BuildableGround>() : nullptr;
        return ground && ground->Suits({kind});
    }

    Ref<ComputerUI> screen;
};

TEST_F(GrowthTest, WhatIsBoughtIsOpenFloorAndStaysOpen) {
    core::PlayerDatabase& player = *core::PlayerDatabase::Instance();
    player.money = Money(200'000);
    player.level = 26;
    Open();
    const auto buyAll = [&](const std::vector<business::Areas>& areas, shopfloor::buildArea kind) {
        int number = 0;
        for (const business::Areas& part : areas) {
            EXPECT_FALSE(IsReached(part)) << part.area->Name();
            const Money before = player.money;
            Click("Pay " + std::to_string(++number));
            RunSeconds(1);
            EXPECT_EQ(before - player.money, Money(part.unlockPrice));
            EXPECT_TRUE(IsReached(part)) << part.area->Name();
            EXPECT_TRUE(TakesFurniture(part, kind)) << part.area->Name();
        }
    };
    buyAll(Building().shopAreas, shopfloor::buildArea::ShopArea);
    EXPECT_THAT(Screen(), Not(HasSubstr("Pay"))) << "everything is bought";
    Click("Other tab");
    buyAll(Building().warehouseAreas, shopfloor::buildArea::StorageArea);

    core::LevelManager::Instance()->SaveGame();
    RunFrames(1);
    Background::Finish();
    core::LevelManager::Instance()->LoadGame(core::LevelManager::Instance()->CurrentSaveId());
    RunSeconds(3);
    EXPECT_EQ(Building().shopAreaLevel, 6);
    EXPECT_TRUE(IsReached(Building().shopAreas.back()));
    EXPECT_TRUE(IsReached(Building().warehouseAreas.back()));
}

TEST_F(GrowthTest, OnlyTheNextPartIsSoldToWhoeverMayAndCan) {
    core::PlayerDatabase& player = *core::PlayerDatabase::Instance();
    const auto press = [&](const char* button) {
        Open();
        Click(button);
        RunSeconds(0.5f);
        return Building().shopAreaLevel;
    };
    const business::Areas& first = Building().shopAreas.front();
    player.money = Money(100'000);
    EXPECT_THAT(Screen(), HasSubstr("LEVEL " + std::to_string(first.unlockLevel)));
    EXPECT_EQ(press("Pay 1"), 0) << "the player's level is too low";
    core::PlayerDatabase::SetLevel(first.unlockLevel);
    RunFrames(2);
    EXPECT_THAT(Screen(), Not(HasSubstr("LEVEL " + std::to_string(first.unlockLevel)))) << "reached with the page open";
    player.money = Money(first.unlockPrice - 1);
    EXPECT_EQ(press("Pay 1"), 0) << "too dear";
    player.money = Money(100'000);
    EXPECT_EQ(press("Pay 1"), 1);
    EXPECT_EQ(press("Pay 2"), 1) << "the second part needs a higher level";
}

/// "Dismiss" doesn't come up where "Hire" was.
TEST_F(GrowthTest, OneClickTooManyDismissesNobody) {
    core::PlayerDatabase::SetLevel(10);
    core::PlayerDatabase::Instance()->money = Money(1000);
    screen->OpenMainScreen();
    screen->OpenProgramByName("staff");
    screen->GetComponentInChildren<WorkersUI_Template>()->hireButton->Object().SetName("Hire the first");
    RunFrames(2);
    PointAt("Hire the first");
    for (int i = 0; i < 3; ++i) {
        PressKey(Key::Mouse0);
        RunSeconds(0.4f);
    }
    EXPECT_LT(core::PlayerDatabase::Instance()->money, Money(1000));
    EXPECT_THAT(Screen(), HasSubstr("Dismiss"));
}

TEST_F(GrowthTest, ASavedGameMayKnowMoreThanThereIs) {
    Building().LoadMembers({99, -3});
    EXPECT_EQ(Building().warehouseAreaLevel, 4);
    EXPECT_EQ(Building().shopAreaLevel, 0);
}

TEST_F(GrowthTest, WhoeverUnlocksEverythingCanStillBuyTheLastPart) {
    core::ScriptableSaver::Instance()->SetMaxLevelMoneyAndUnlockEverything();
    EXPECT_TRUE(IsReached(Building().shopAreas[4]));
    EXPECT_FALSE(IsReached(Building().shopAreas[5]));
    EXPECT_FALSE(IsReached(Building().warehouseAreas[3]));
    Building().shopAreaLevel = 1;
    Building().AdminDownArea();
    EXPECT_TRUE(IsReached(Building().shopAreas[0]));
    EXPECT_FALSE(IsReached(Building().shopAreas[1]));
}

}  // namespace
}  // namespace computer
