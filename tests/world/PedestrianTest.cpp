#include "engine/navigation/navigation.h"
#include "support/TestWorld.h"
#include "world/day/WorldManager.h"
#include "world/town/PedestrianManager.h"

#include <set>

namespace world {
namespace {

using PedestrianTest = TestWorld;

TEST_F(PedestrianTest, TheStreetFillsByAndByAndEmptiesForTheNextDay) {
    ASSERT_TRUE(engine::Scenes::Load("town/people"));
    const PedestrianManager& street = *PedestrianManager::Instance();
    RunSeconds(2.9f, 0.1f);
    EXPECT_EQ(street.Walking(), 0);
    std::set<float> starts;  // routes are used in turn
    for (int i = 0; i < 3; ++i) {
        RunSeconds(3, 0.1f);
        starts.insert(street.GetTransform().Children().back()->Position().x);
    }
    EXPECT_EQ(street.Walking(), 3);
    EXPECT_EQ(starts.size(), 3u);
    RunSeconds(90, 0.1f);
    EXPECT_EQ(street.Walking(), 25);  // there is no ground here on which they could leave
    WorldManager::OnNextDayStarted.Raise();
    EXPECT_EQ(street.Walking(), 0);
    RunSeconds(3.1f, 0.1f);
    EXPECT_EQ(street.Walking(), 1);
}

TEST_F(PedestrianTest, NobodyNewComesToAStreetThatIsLoadedInTheEvening) {
    engine::CreateObject("Clock").AddComponent<WorldManager>().dayStatus = WorldManager::DayStatus::DayEnd;
    engine::Scenes::Add("town/people");
    RunSeconds(7, 0.1f);
    EXPECT_EQ(PedestrianManager::Instance()->Walking(), 0);
}

TEST_F(PedestrianTest, EveryRouteLeadsAllTheWay) {
    ASSERT_TRUE(engine::Scenes::Load("shop"));
    RunFrames(2);
    for (const Point* way : engine::World::Get().FindAll<Point>())
        for (std::size_t i = 1; i < way->points.size(); ++i)
            EXPECT_TRUE(engine::Navigation::CanReach(way->points[i - 1], way->points[i])) << way->Name() << ", " << i;
}

}  // namespace
}  // namespace world
