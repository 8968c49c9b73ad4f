#include "computer/ComputerUI.h"
#include "computer/programs/StatatisticUI.h"
#include "core/saves/LevelManager.h"
#include "engine/storage/Background.h"
#include "support/Screen.h"
#include "support/TestWorld.h"
#include "world/day/WorldManager.h"

#include <gmock/gmock.h>

using namespace engine;
using customers::CustomerCommentsManager;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

namespace computer {
namespace {

class StatisticsTest : public TestWorld {
protected:
    StatisticsTest() {
        Scenes::Load("shop");
        RunSeconds(4);          // until the cover is gone
        PressKey(Key::Escape);  // closes the welcome
    }
    static std::string Opened() {
        ComputerUI& screen = *World::Get().FindDeep("Tablet")->GetComponentInChildren<ComputerUI>(true);
        screen.OpenComputer();
        screen.OpenMainScreen();
        screen.OpenProgramByName("statistics");
        RunSeconds(2);
        const std::string text = Screen();
        return text.substr(text.find("What people think"));
    }
    /// Where the needle of the tablet points: 0 is left, 180 right.
    static float Needle() {
        const Transform& program =
            World::Get().FindDeep("Tablet")->GetComponentInChildren<StatatisticUI>()->GetTransform();
        return AngleBetween(program.Find("Page/Content/Rating/Gauge/Needle")->LocalRotation(), noTurn);
    }
};

TEST_F(StatisticsTest, TellWhatWasSaidTodayAndWhatThatMakes) {
    EXPECT_THAT(Opened(), HasSubstr("Nobody has said a word yet."));
    EXPECT_NEAR(Needle(), 0, 0.1f);

    CustomerCommentsManager::Report("PraiseForStore1");
    CustomerCommentsManager::Report("NoCashRegister");
    CustomerCommentsManager::Report("SomethingElse");
    const std::string screen = Opened();
    EXPECT_THAT(screen, HasSubstr("They had the one my brother broke."));
    EXPECT_THAT(screen, HasSubstr("4.6\nof 5 stars"));
    EXPECT_NEAR(Needle(), 180 * 4.6f / 5, 0.1f);

    core::LevelManager::Instance()->SaveGame();
    RunFrames(1);
    Background::Finish();
    core::LevelManager::Instance()->LoadGame(core::LevelManager::Instance()->CurrentSaveId());
    RunSeconds(4);
    EXPECT_THAT(StatatisticSave::Instance()->savedComments, ElementsAre("PraiseForStore1", "NoCashRegister"));
    EXPECT_EQ(Opened(), screen);

    world::WorldManager::Instance()->StartNextDay();
    const std::string nextDay = Opened();
    EXPECT_THAT(nextDay, HasSubstr("Nobody has said a word yet."));
    EXPECT_THAT(nextDay, HasSubstr("4.6")) << "the stars stay";
}

}  // namespace
}  // namespace computer
