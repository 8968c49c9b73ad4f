#include "core/EventManager.h"
#include "core/record/PlayerDatabase.h"
#include "core/record/ScriptableSaver.h"
#include "player/PlayerInRoom.h"
#include "support/Screen.h"
#include "world/town/NavigationRadar.h"

using namespace engine;

namespace world {
namespace {

using NavigationMapTest = player::PlayerInRoom;

TEST_F(NavigationMapTest, ShowsThePlayerAndMarksAPlaceInTheWorld) {
    Scenes::Add("town/map");
    PutAt({30, 0, -35});  // half way to the left, and three quarters up: south is up, and east left
    Tap(Key::M);
    RunSeconds(0.5f);
    const Element& map = Find("Map");
    EXPECT_LT(glm::distance(Find("Me").ScreenCenter(), map.ToScreen(map.Size() * Vec2(0.25f, 0.75f))), 2);

    SceneObject& mark = *World::Get().Find("Town map/Mark");
    EXPECT_FALSE(mark.IsActive());
    Click("Me");
    EXPECT_TRUE(mark.IsActive());
    EXPECT_LT(glm::distance(mark.GetTransform().Position(), Vec3(30, 0.5f, -35)), 0.5f);
    Click("Map", 1);
    EXPECT_FALSE(mark.IsActive());

    PressKey(Key::Escape);
    RunSeconds(0.5f);
    EXPECT_EQ(Screen(), "");
    EXPECT_FALSE(Part<player::PlayerPauseHandler>().StopPauseHandler);
}

TEST_F(NavigationMapTest, TheRadarGoesWithTheRestAndStaysAwayForThoseWhoDontWantIt) {
    CreateObject("Record").AddComponent<core::ScriptableSaver>();
    Scenes::Add("town/map");
    RunSeconds(0.1f);
    const Group& radar = *World::Get().Find("Radar/Rim")->GetComponent<Group>();
    for (const bool wanted : {true, false}) {
        core::PlayerDatabase::Instance()->lastHudActiveStatus = wanted;
        core::EventManager::computerScreenEnter.Raise();
        EXPECT_EQ(radar.Alpha(), 0);
        core::EventManager::computerScreenExit.Raise();
        EXPECT_EQ(radar.Alpha(), wanted);
    }
}

}  // namespace
}  // namespace world
