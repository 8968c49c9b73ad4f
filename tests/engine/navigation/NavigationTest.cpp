#include "engine/navigation/navigation.h"
#include "engine/physics/physics.h"
#include "support/TestWorld.h"

#include <gmock/gmock.h>

namespace engine {
namespace {

/// A hall of 12 by 12 m, cut in two by a wall at z = 0 that leaves a door of 1.2 m at x = 4.
class NavigationTest : public TestWorld {
protected:
    NavigationTest() {
        Block("Floor", {0, -0.5f, 0}, {12, 1, 12});
        Block("Wall", {-1.3f, 1.5f, 0}, {9.4f, 3, 0.2f});
        Block("Wall", {5.3f, 1.5f, 0}, {1.4f, 3, 0.2f});
        CreateObject("Ground").AddComponent<NavGround>();
    }

    static SceneObject& Block(std::string name, Vec3 center, Vec3 size, float yaw = 0) {
        SceneObject& object = World::Get().CreateInactive(std::move(name));
        object.GetTransform().SetPosition(center);
        object.GetTransform().SetEulerAngles({0, yaw, 0});
        object.AddComponent<BoxCollider>().SetSize(size);
        object.SetActive(true);
        return object;
    }
    static SceneObject& Furniture(Vec3 center, Vec3 size, float yaw = 0) {
        SceneObject& object = Block("Furniture", center, size, yaw);
        object.AddComponent<NavObstacle>();
        return object;
    }
    static NavAgent& Walker(Vec3 place) {
        SceneObject& object = CreateObject("Walker");
        object.GetTransform().SetPosition(place);
        return object.AddComponent<NavAgent>();
    }
};

TEST_F(NavigationTest, PathsTellHowFarTheyLead) {
    Block("Table", {-4, 0.4f, 4}, {1.5f, 0.8f, 1.5f});
    Block("Turned table", {4, 0.4f, 4.2f}, {2, 0.8f, 2}, 45);
    Block("Stage", {-4, 0.5f, -4}, {3, 1, 3});  // too high to step on
    for (int i = 0; i < 4; ++i)
        Block("Step", {1 + 0.3f * static_cast<float>(i), 0.1f + 0.1f * static_cast<float>(i), -5},
              {0.3f, 0.2f + 0.2f * static_cast<float>(i), 1.5f});
    Block("Landing", {3.3f, 0.4f, -5}, {2.3f, 0.8f, 1.5f});
    RunFrames(1);
    const struct {
        const char* name;
        Vec3 from, to;
        NavPath::Status status;
        float length;
    } cases[] = {
        {"straight", {-4, 0, 2}, {4, 0, 2}, NavPath::Complete, 8},
        {"through the door", {0, 0, 2}, {0, 0, -2}, NavPath::Complete, 2 * std::hypot(3.7f, 1.6f) + 0.8f},
        {"a little above the ground", {-4, 0.8f, 2}, {4, 0.5f, 2}, NavPath::Complete, 8},
        {"up the stairs", {0, 0, -5}, {3.5f, 0.8f, -5}, NavPath::Complete, 3.65f},
        {"to a table", {0, 0, 4}, {-4, 0, 4}, NavPath::Invalid, 0},
        {"further into one than an arm reaches", {0, 0, 2}, {3.53f, 0, 3.73f}, NavPath::Invalid, 0},
        {"onto a stage", {0, 0, -4}, {-4, 1, -4}, NavPath::Partial, 2.2f},
        {"out into the void", {0, 0, 2}, {20, 0, 0}, NavPath::Invalid, 0},
        {"from the void", {0, 0, 20}, {0, 0, 2}, NavPath::Invalid, 0},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        const NavPath path = Navigation::FindPath(c.from, c.to);
        EXPECT_EQ(path.status, c.status);
        EXPECT_NEAR(path.Length(), c.length, 0.25f);
        EXPECT_EQ(Navigation::CanReach(c.from, c.to), c.status == NavPath::Complete);
        if (c.status == NavPath::Complete) {
            EXPECT_LT(glm::distance(path.corners.back(), c.to), 0.9f);
        }
    }
    ASSERT_TRUE(Navigation::NearestPoint({-4, 0, 4}, 2));
    EXPECT_NEAR(Navigation::NearestPoint({-4, 0, 4}, 2)->y, 0, 0.02f) << "beside the table, not on it";
    EXPECT_FALSE(Navigation::NearestPoint({-4, 0, 4}, 0.5f));
}

TEST_F(NavigationTest, FurnitureTakesGroundAndGivesItBack) {
    RunFrames(1);
    const Vec3 from{4, 0, 3}, to{4, 0, -3};
    SceneObject& shelf = Furniture({4, 1, 0.8f}, {3.9f, 2, 0.5f});
    EXPECT_FALSE(Navigation::CanReach(from, to)) << "at once";
    EXPECT_EQ(Navigation::FindPath(from, to).status, NavPath::Partial);
    const struct {
        const char* name;
        std::function<void()> change;
        bool free;
    } steps[] = {
        {"carried off",
         [&] {
             shelf.GetTransform().SetPosition({0, 1, 3});
         },
         true},
        {"and back",
         [&] {
             shelf.GetTransform().SetPosition({4, 1, 0.8f});
         },
         false},
        {"lifted", [&] { shelf.SetActive(false); }, true},
        {"put down", [&] { shelf.SetActive(true); }, false},
        {"hung above the heads",
         [&] {
             shelf.GetTransform().SetPosition({4, 3.2f, 0.8f});
         },
         true},
        {"hung too low",
         [&] {
             shelf.GetTransform().SetPosition({4, 2.6f, 0.8f});
         },
         false},
        {"sold", [&] { World::Get().DestroyNow(&shelf); }, true},
    };
    for (const auto& step : steps) {
        step.change();
        EXPECT_EQ(Navigation::CanReach(from, to), step.free) << step.name;
    }
    Furniture({0, 1, 3}, {4, 2, 1.4f}, 45);
    EXPECT_FALSE(Navigation::NearestPoint({1, 0, 2}, 0.3f));
    EXPECT_TRUE(Navigation::NearestPoint({1, 0, 4}, 0.3f));

    ASSERT_TRUE(Navigation::CanReach(from, {0, 0, -3}));
    WriteData({{"scenes/area.json", R"({ "objects": [ { "name": "Closed", "position": [0, 1, -3.5],
                                         "NavObstacle": { "size": [12, 2, 4.8] } } ] })"}});
    Scenes::Add("area");
    EXPECT_FALSE(Navigation::CanReach(from, {0, 0, -3}));
}

TEST_F(NavigationTest, WhoStandsWithinNewFurnitureIsLedOutOfItUnderARoof) {
    Block("Roof", {0, 3.4f, 0}, {12, 0.2f, 12});
    RunFrames(1);
    Furniture({0, 0.5f, 3}, {2, 1, 2});
    EXPECT_TRUE(Navigation::CanReach({0, 0, 3}, {4, 0, 3}));

    // The side nearest to them is shut in.
    Furniture({2.5f, 0.5f, 3}, {0.2f, 1, 3});
    for (const float z : {1.6f, 4.4f}) Furniture({1.7f, 0.5f, z}, {1.8f, 1, 0.2f});
    EXPECT_FALSE(Navigation::CanReach({1.6f, 0, 3}, {4, 0, 3}));
    EXPECT_TRUE(Navigation::CanReach({0.3f, 0, 3}, {4, 0, 3}));
}

TEST_F(NavigationTest, WalkersArrive) {
    for (const float frame : {0.05f, 1 / 60.0f, 1 / 240.0f}) {
        SCOPED_TRACE(frame);
        NavAgent& walker = Walker({0, 0, 3});
        walker.speed = 2;
        RunFrames(1, frame);
        EXPECT_TRUE(walker.SetDestination({0, 0, -3}));
        const float length = walker.RemainingDistance();
        EXPECT_NEAR(walker.SteeringTarget().x, 3.7f, 0.2f) << "the edge of the door";
        float fastest = 0, time = 0;
        while (walker.HasPath() && time < 30) {
            RunFrames(1, frame);
            time += frame;
            fastest = std::max(fastest, glm::length(walker.Velocity()));
            const Vec3 at = walker.GetTransform().Position();
            ASSERT_FALSE(std::abs(at.z) < 0.35f && std::abs(at.x - 4) > 0.4f) << "went through the wall at " << at.x;
        }
        EXPECT_NEAR(time, length / 2 + 0.25f, 0.2f);  // with setting off and halting
        EXPECT_NEAR(fastest, 2, 0.01f);
        EXPECT_LT(glm::distance(walker.GetTransform().Position(), Vec3(0, 0, -3)), 0.03f);
        EXPECT_GT(glm::dot(walker.GetTransform().Forward(), Normalized({-3.7f, 0, -2.6f})), 0.99f);
        RunFrames(1, frame);
        EXPECT_EQ(walker.Velocity(), Vec3(0));
        EXPECT_EQ(walker.RemainingDistance(), 0);
        World::Get().DestroyNow(&walker.Object());
    }
}

TEST_F(NavigationTest, WalkersDoAsTheyAreSet) {
    NavAgent& walker = Walker({0, 0, 3});
    RunFrames(1);
    walker.stoppingDistance = 1;
    walker.turnsBody = false;
    walker.SetDestination({4, 0, 3});
    RunSeconds(4);
    EXPECT_NEAR(walker.GetTransform().Position().x, 3, 0.02f);
    EXPECT_NEAR(walker.RemainingDistance(), 1, 0.02f);
    EXPECT_EQ(walker.GetTransform().Rotation(), noTurn);

    walker.movesBody = false;
    walker.SetDestination({-4, 0, 3});
    RunSeconds(1);
    EXPECT_NEAR(walker.GetTransform().Position().x, 3, 0.02f);
    EXPECT_LT(walker.Velocity().x, -3);

    EXPECT_TRUE(walker.Warp({-5.9f, 0.5f, 5}));
    EXPECT_NEAR(walker.GetTransform().Position().x, -5.7f, 0.1f);
    EXPECT_FALSE(walker.HasPath());
    EXPECT_FALSE(walker.Warp({-20, 0, 5}));

    walker.movesBody = true;
    walker.SetDestination({4, 0, 3});
    walker.SetEnabled(false);
    RunSeconds(1);
    EXPECT_NEAR(walker.GetTransform().Position().x, -5.7f, 0.1f);
}

TEST_F(NavigationTest, WalkersPassEachOtherAndGoRoundNewFurniture) {
    NavAgent& one = Walker({-5, 0, 3});
    NavAgent& other = Walker({5, 0, 3});
    RunFrames(1);
    one.SetDestination({5, 0, 3});
    other.SetDestination({-5, 0, 3});
    RunSeconds(0.5f);
    Furniture({0, 1, 3}, {1, 2, 2});
    float aside = 0;
    for (int i = 0; i < 250; ++i) {
        RunFrames(1);
        ASSERT_GT(glm::distance(one.GetTransform().Position(), other.GetTransform().Position()), 0.45f);
        for (const NavAgent* walker : {&one, &other}) {
            const Vec3 at = walker->GetTransform().Position();
            aside = std::max(aside, std::abs(at.z - 3));
            ASSERT_FALSE(std::abs(at.x) < 0.7f && std::abs(at.z - 3) < 1.2f) << "went through the furniture";
        }
    }
    EXPECT_GT(aside, 1.2f);
    EXPECT_NEAR(one.GetTransform().Position().x, 5, 0.03f);
    EXPECT_NEAR(other.GetTransform().Position().x, -5, 0.03f);

    Furniture({5, 1, 3}, {1.5f, 2, 1.5f});  // right over the walker, who finds the way out
    one.SetDestination({0, 0, 5});
    RunSeconds(4);
    EXPECT_LT(glm::distance(one.GetTransform().Position(), Vec3(0, 0, 5)), 0.05f);
}

TEST_F(NavigationTest, WalkersStepRoundThePlayer) {
    NavAgent::player = &CreateObject("Player").GetTransform();
    for (const Vec3 place : {Vec3(0, 0, 3), Vec3(0.5f, 0, 2.7f), Vec3(4, 0, 3)}) {  // the last where it wants to go
        NavAgent::player->SetPosition(place);
        NavAgent& walker = Walker({-4, 0, 3});
        walker.speed = 1.4f;
        RunFrames(1);
        ASSERT_TRUE(walker.SetDestination({4, 0, 3}));
        float nearest = 10;
        for (int i = 0; i < 400; ++i) {
            RunFrames(1);
            nearest = std::min(nearest, glm::distance(walker.GetTransform().Position(), place));
        }
        EXPECT_GT(nearest, 0.6f);
        EXPECT_LT(glm::distance(walker.GetTransform().Position(), Vec3(4, 0, 3)), place.x < 4 ? 0.1f : 1.1f);
        EXPECT_FALSE(walker.HasPath());
        Destroy(&walker.Object());
    }
}

TEST_F(NavigationTest, APlayerWhoBlocksThePassageIsWalkedThrough) {
    NavAgent::player = &CreateObject("Player").GetTransform();
    NavAgent::player->SetPosition({0, 0, 3});
    for (const float z : {2.0f, 4.0f}) Furniture({0, 1, z}, {3, 2, 1});
    Furniture({0, 1, 5.3f}, {0.5f, 2, 1.6f});
    Furniture({0, 1, -2.5f}, {0.5f, 2, 8});
    NavAgent& walker = Walker({-4, 0, 3});
    walker.speed = 1.4f;
    RunFrames(1);
    ASSERT_TRUE(walker.SetDestination({4, 0, 3}));
    RunSeconds(4);
    EXPECT_LT(walker.GetTransform().Position().x, -0.5f) << "nobody walks into a player at once";
    RunSeconds(9);
    EXPECT_LT(glm::distance(walker.GetTransform().Position(), Vec3(4, 0, 3)), 0.1f);
}

}  // namespace
}  // namespace engine
