/*
 * Checks where walkers can go, which way they choose and how a crowd moves through the shop scene.
 * The first two tests only question the navigation, before and after a door is locked, and run two
 * frames after each lock before asking again. The last one sends twenty agents in and out and
 * examines them after every frame, so that a collision or a jam is reported when it happens and
 * not only at the end.
 */
#include "engine/data/Scenes.h"
#include "engine/data/Template.h"
#include "engine/navigation/navigation.h"
#include "support/TestWorld.h"
#include "world/home/Door.h"

#include <algorithm>

using namespace engine;

namespace world {
namespace {

/// People who walk by themselves through the shop as it is.
class WalkersTest : public TestWorld {
protected:
    WalkersTest() {
        Scenes::Load("shop");
        RunFrames(2);
    }
    static Door& DoorNamed(std::string_view name) { return World::Get().FindDeep(name)->Need<Door>(); }
};

TEST_F(WalkersTest, ReachTheRoomsThatAreMeantForThem) {
    constexpr Vec3 street{2, 0, -2.5f}, hall{0, 0, 4.5f}, home{-7.3f, 0, 2}, store{-6, 0, 6.5f}, staff{-6, 0, 10},
        yard{-11, 0, 6.5f};
    const struct {
        const char* name;
        Vec3 from, to;
        bool reachable;
    } cases[] = {
        {"into the shop", street, hall, true},          {"into the store room", hall, store, true},
        {"to the staff room", store, staff, true},      {"from the yard", yard, store, true},
        {"into the player's home", store, home, false},
    };
    for (const auto& c : cases) EXPECT_EQ(Navigation::CanReach(c.from, c.to), c.reachable) << c.name;
    DoorNamed("Staff door").IsLocked = true;
    RunFrames(2);
    EXPECT_FALSE(Navigation::CanReach(store, staff));
}

TEST_F(WalkersTest, CustomersFromTheYardTakeTheFrontDoor) {
    constexpr Vec3 depot{-29.25f, 0, 39}, hall{-4, 0, 6};
    // Tells whether a path bends inside the strip with x between -10.5 and -5 and z above 0. The
    // depot at x -29.25 and the hall at x -4 both lie outside it, so the two ends can't count by
    // themselves.
    const auto through = [&](bool isStranger) {
        NavPath path;
        EXPECT_TRUE(Navigation::FindPath(depot, hall, path, isStranger));
        return std::ranges::any_of(path.corners,
                                   [](Vec3 corner) { return corner.x < -5 && corner.x > -10.5f && corner.z > 0; });
    };
    EXPECT_TRUE(through(false)) << "staff need not walk round the house";
    EXPECT_FALSE(through(true));
    DoorNamed("Left door").IsLocked = true;
    RunFrames(2);
    // With the left door locked, even a stranger is led through the strip that was avoided before.
    EXPECT_TRUE(through(true)) << "better than not at all";
}

TEST_F(WalkersTest, TwentyGoInRoundANewShelfAndOutAgain) {
    constexpr std::size_t count = 20;
    std::vector<NavAgent*> people;
    for (std::size_t i = 0; i < count; ++i) {
        // Two rows of ten, 0.9 apart in both directions, so all start well beyond the 0.4 that is
        // demanded between any two.
        const Vec3 start{-4.5f + 0.9f * static_cast<float>(i % 10), 0, i < 10 ? -2.3f : -3.2f};
        people.push_back(&Instantiate(*Template::Find("people/passer_by"), start, noTurn).Need<NavAgent>());
        people.back()->Object().SetActive(true);
    }
    RunFrames(2);
    SceneObject* shelf = nullptr;
    std::vector<float> still(count);  // seconds that each has stood on the way
    // Returns nothing because the ASSERT macros need a void function; a failed one leaves only
    // this lambda.
    const auto everybodyGets = [&](const char* where, Vec3 first, std::size_t columns) {
        SCOPED_TRACE(where);
        const auto goal = [&](std::size_t i) {
            // Fills a grid row by row, one unit apart: with five columns, walker 7 gets column 2
            // of row 1. With as many columns as walkers it becomes a single line.
            return first + Vec3(static_cast<float>(i % columns), 0, static_cast<float>(i / columns));
        };
        for (std::size_t i = 0; i < count; ++i) ASSERT_TRUE(people[i]->SetDestination(goal(i)));
        float time = 0;
        for (; std::any_of(people.begin(), people.end(), [](NavAgent* p) { return p->HasPath(); }); time += 0.02f) {
            ASSERT_LT(time, 30);
            // Appears once, when people are already on their way, so paths found earlier must give
            // way to it. The pointer lives outside the lambda, which keeps the second walk from
            // adding another.
            if (time > 3 && !shelf) shelf = &Instantiate(*Template::Find("furniture/shop_shelf"), {0, 0, 2.2f}, noTurn);
            RunFrames(1);
            for (std::size_t i = 0; i < count; ++i) {
                const Vec3 place = people[i]->GetTransform().Position();
                // Looking only at lower indices compares each pair once.
                for (std::size_t k = 0; k < i; ++k)
                    ASSERT_GT(glm::distance(place, people[k]->GetTransform().Position()), 0.4f)
                        << i << " stands in " << k << " after " << time << " s";
                // Starts again from zero as soon as someone moves or has arrived, so only an
                // unbroken wait of 4 seconds counts as stuck.
                still[i] = people[i]->HasPath() && glm::length(people[i]->Velocity()) < 0.1f ? still[i] + 0.02f : 0;
                ASSERT_LT(still[i], 4) << i << " is stuck at " << place.x << ", " << place.z;
                // The limit of 4 leaves a second after the shelf appears for anyone standing there
                // to get out.
                ASSERT_FALSE(time > 4 && std::abs(place.x) < 0.8f && std::abs(place.z - 2.2f) < 0.2f)
                    << i << " stands in the shelf";
            }
        }
        for (std::size_t i = 0; i < count; ++i)
            EXPECT_LT(glm::distance(people[i]->GetTransform().Position(), goal(i)), 0.8f) << i;
    };
    everybodyGets("in", {-2.9f, 0, 3.4f}, 5);
    everybodyGets("out", {-9, 0, -3.2f}, count);
    RunSeconds(2);
    EXPECT_FALSE(DoorNamed("Left door").IsOpen()) << "falls shut behind them";
}

}  // namespace
}  // namespace world
