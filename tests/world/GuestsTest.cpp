#include "engine/graphics/Camera.h"
#include "engine/graphics/Light.h"
#include "player/PlayerInRoom.h"
#include "world/day/EveningOnly.h"
#include "world/people/PeopleNearby.h"

using namespace engine;

namespace world {
namespace {

using GuestsTest = player::PlayerInRoom;

TEST_F(GuestsTest, TheyComeToTheCampUnseenAndOnlyInTheEvening) {
    auto& day = CreateObject("Day").AddComponent<Daylight>();
    Scenes::Add("town/camp");
    Eye().Object().AddComponent<Camera>();
    PutAt({31, 0, -27}, 180);  // looks at the fire
    const auto* fire = World::Get().FindDeep("Evening in the camp");
    const auto guests = [&] {
        int there = 0;
        for (SceneObject* one : fire->GetTransform().Find("Guests")->Object().ChildObjects())
            there += one->IsActiveInTree();
        return there;
    };
    RunSeconds(1);
    EXPECT_EQ(guests(), 0);
    day.SetEvening(0.8f);
    RunSeconds(1);
    EXPECT_EQ(guests(), 0) << "nobody appears before the player's eyes";
    PutAt({31, 0, -27}, 0);
    RunSeconds(1);
    EXPECT_EQ(guests(), 5);
    PutAt({31, 0, -27}, 180);
    RunSeconds(1);
    EXPECT_EQ(guests(), 5);
    day.SetEvening(0);
    RunSeconds(1);
    EXPECT_EQ(guests(), 0);
    day.SetEvening(1);
    RunSeconds(1);
    EXPECT_EQ(guests(), 0) << "the next evening begins anew";
}

}  // namespace
}  // namespace world
