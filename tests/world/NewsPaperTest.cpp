#include "core/EventManager.h"
#include "engine/graphics/Image.h"
#include "engine/ui/UiImage.h"
#include "player/PlayerInRoom.h"
#include "support/Screen.h"
#include "world/day/WorldManager.h"
#include "world/home/NewsPaper.h"

#include <set>

using namespace engine;

namespace world {
namespace {

using NewsPaperTest = player::PlayerInRoom;

TEST_F(NewsPaperTest, IsReadAndPutBack) {
    Scenes::Add("shop/television");
    RunFrames(3);
    NewsPaper& paper = *World::Get().FindFirst<NewsPaper>();
    const Mat4 resting = paper.GetTransform().ToWorld();
    int returned = 0;
    core::EventManager::comeBackGame.Add(&paper, [&] { ++returned; });

    std::set<std::string> seen;  // with another reader's words each time
    for (int time = 0; time < 60; ++time) {
        paper.OnInteract(Me());
        EXPECT_TRUE(Part<player::PlayerPauseHandler>().StopPauseHandler);
        EXPECT_TRUE(Input::IsPointerShown());
        RunSeconds(time ? 0.1f : 0.6f);
        EXPECT_GT(paper.GetTransform().Position().y, resting[3].y + 0.1f);
        seen.insert(Screen());
        if (time % 2) PressKey(Key::Escape);
        else Click("News exit/Leave");
        EXPECT_FALSE(Part<player::PlayerPauseHandler>().StopPauseHandler);
    }
    EXPECT_EQ(seen.size(), 8);
    EXPECT_EQ(returned, 60);
    RunSeconds(0.6f);
    EXPECT_LT(glm::distance(paper.GetTransform().Position(), Vec3(resting[3])), 0.001f);
    EXPECT_EQ(Screen(), "");
}

TEST_F(NewsPaperTest, EachIssueHasAPictureOfItsOwn) {
    auto& clock = CreateObject("Clock").AddComponent<WorldManager>();
    Scenes::Add("shop/television");
    RunFrames(3);
    const UiImage& picture =
        World::Get().FindFirst<NewsPaper>()->GetTransform().Find("Page/Story/Picture/Print")->Need<UiImage>();
    std::set<std::string> printed;
    for (; clock.totalDays < 14; ++clock.totalDays) {
        World::Get().FindFirst<NewsPaper>()->UpdateNewPaperTexts();
        EXPECT_FALSE(picture.GetImage()->picture.Empty());
        printed.insert(picture.GetPicture());
    }
    EXPECT_EQ(printed.size(), 14);
}

}  // namespace
}  // namespace world
