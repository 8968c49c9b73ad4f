#include "core/GameSettings.h"
#include "core/record/PlayerDatabase.h"
#include "engine/ui/Group.h"
#include "player/PlayerInRoom.h"
#include "screens/PlayerUIManager.h"
#include "screens/console/DevConsoleHelper.h"
#include "shopfloor/areas/PlaceableInteractInfoBase.h"
#include "shopfloor/registry/LinnetController.h"
#include "support/Screen.h"
#include "world/day/WorldManager.h"

#include <gmock/gmock.h>

#include <map>

using namespace engine;
using testing::HasSubstr;
using testing::Not;

namespace screens {
namespace {

class ConsoleTest : public player::PlayerInRoom {
protected:
    ~ConsoleTest() override { core::GameSettings::Instance()->SetIsAdmin(false); }
};

TEST_F(ConsoleTest, IsForAdministratorsAlone) {
    EnterShop();
    EXPECT_EQ(World::Get().FindFirst<DevConsoleHelper>(true), nullptr);
    Tap(Key::F1);
    EXPECT_THAT(Screen(), Not(HasSubstr("Type a command")));
}

TEST_F(ConsoleTest, EveryCommandWorksAndExplainsWhatItNeeds) {
    core::GameSettings::Instance()->SetIsAdmin(true);
    EnterShop();
    auto& console = *World::Get().FindFirst<DevConsoleHelper>(true);
    const std::map<std::string, std::string> examples = {
        {"dollars", "500"},  {"gems", "5"},    {"levelNumber", "7"}, {"points", "50"},        {"seconds", "0.5"},
        {"hour", "12"},      {"minutes", "5"}, {"day", "3"},         {"trueOrFalse", "true"}, {"carAndCount", "101 2"},
        {"carNumber", "105"}};
    bool done = false;
    for (const ConsoleCommand& command : console.commands) {
        SCOPED_TRACE(command.name);
        const std::string needed = command.wants.IsEmpty() ? "" : examples.at(command.wants.key);
        EXPECT_THAT(console.Execute(command.name + " " + needed, done), "Done");
        EXPECT_TRUE(done);
        if (needed.empty()) EXPECT_EQ(console.Execute(command.name + " 1 2 3", done), "Nothing may follow it.");
        else EXPECT_THAT(console.Execute(command.name + " nonsense", done), HasSubstr("It needs: "));
        EXPECT_FALSE(done);
        RunFrames(2);
    }
    console.Execute("MakeTea", done);
    EXPECT_FALSE(done);
}

TEST_F(ConsoleTest, DoesWhatIsTyped) {
    core::GameSettings::Instance()->SetIsAdmin(true);
    EnterShop();
    auto& console = *World::Get().FindFirst<DevConsoleHelper>(true);
    const Money before = core::PlayerDatabase::Instance()->money;
    Tap(Key::F1);
    RunFrames(5);
    TypeText("/AddMoney 1234");
    PressKey(Key::Enter);
    EXPECT_EQ(core::PlayerDatabase::Instance()->money, before + Money(1234));
    EXPECT_THAT(Screen(), HasSubstr("/AddMoney 1234"));
    EXPECT_EQ(Time::scale, 0);
    Tap(Key::F1);
    EXPECT_EQ(Time::scale, 1);
    EXPECT_THAT(Screen(), Not(HasSubstr("/AddMoney 1234")));

    bool done = false;
    console.Execute("SetDisablePlayerUI", done);
    EXPECT_EQ(PlayerUIManager::Instance()->Need<Group>().Alpha(), 0);
    console.Execute("SetActivePlayerUI", done);
    EXPECT_EQ(PlayerUIManager::Instance()->Need<Group>().Alpha(), 1);
    console.Execute("SetTotalDay 12", done);
    EXPECT_EQ(world::WorldManager::Instance()->totalDays, 12);
    console.Execute("/StopTime", done);
    EXPECT_FALSE(world::WorldManager::Instance()->M_Time.ProgressTime);
    Instantiate(*Template::Find("furniture/pedestal"), {0.2f, 0, 4.5f}, noTurn);  // nothing stands on it yet
    RunFrames(1);
    console.Execute("FillAllShelves", done);
    for (const auto& area : shopfloor::LinnetController::Instance()->placeableInteractList)
        EXPECT_TRUE(!area || area->placedProductsCount > 0) << area->GetTransform().Parent()->Name();
}

}  // namespace
}  // namespace screens
