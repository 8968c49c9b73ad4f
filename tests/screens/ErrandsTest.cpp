#include "core/record/PlayerDatabase.h"
#include "engine/data/Scenes.h"
#include "player/Player.h"
#include "screens/tutorial/TutorialController.h"
#include "support/Saving.h"
#include "support/Screen.h"
#include "world/day/WorldManager.h"
#include "world/town/TownPlace.h"

#include <gmock/gmock.h>

using testing::HasSubstr;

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
                 {2, 18, "season"}, {2, 20, "map"},    {3, 10, "camp"},   {4, 10, ""}};
    for (const auto& [day, hour, task] : hours) EXPECT_EQ(TaskAt(day, hour), task) << "day " << day << ", " << hour;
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

TEST_F(ErrandsTest, WhoHasNoMoneyForGoodsIsToldToOpen) {
    Tutorial().tutorialListHolder.tutorialindex = 0;
    core::PlayerDatabase& record = *core::PlayerDatabase::Instance();
    RunSeconds(4);
    EXPECT_THAT(Screen(), HasSubstr("A shop needs goods"));
    record.money = engine::Money(1);
    RunSeconds(25);
    EXPECT_THAT(Screen(), HasSubstr("The shop can open as it is"));
    record.money = engine::Money(500);
    RunSeconds(25);
    EXPECT_THAT(Screen(), HasSubstr("A shop needs goods"));
}

}  // namespace
}  // namespace screens
