#include "customers/visit/AIController.h"
#include "engine/navigation/navigation.h"
#include "engine/physics/physics.h"
#include "shopfloor/placing/Placeable.h"
#include "support/TestWorld.h"

using namespace customers;
using namespace engine;

namespace {

/// A bare floor of 12 by 12 m with somebody in its middle.
class Walking : public TestWorld {
protected:
    Walking() {
        Block("Floor", {0, -0.5f, 0}, {12, 1, 12});
        CreateObject("Ground").AddComponent<NavGround>();
        SceneObject& object = Instantiate(*Template::Find("people/person"), Vec3(0), noTurn);
        NavAgent& agent = object.AddComponent<NavAgent>();
        agent.speed = 1.4f;
        agent.angularSpeed = 300;
        somebody = &object.AddComponent<AIController>();
        target = &CreateObject("Target").GetTransform();
        target->SetPosition({3, 0, 0});
        RunFrames(1);
    }

    static SceneObject& Block(std::string name, Vec3 center, Vec3 size) {
        SceneObject& object = World::Get().CreateInactive(std::move(name));
        object.GetTransform().SetPosition(center);
        object.AddComponent<BoxCollider>().SetSize(size);
        object.SetActive(true);
        return object;
    }
    static void Enclose(Vec3 place) {
        SceneObject& pen = CreateObject("Pen");
        for (const auto& [way, size] : {std::pair<Vec3, Vec3>{{1, 1, 0}, {0.2f, 2, 2.2f}},
                                        {{-1, 1, 0}, {0.2f, 2, 2.2f}},
                                        {{0, 1, 1}, {2.2f, 2, 0.2f}},
                                        {{0, 1, -1}, {2.2f, 2, 0.2f}}}) {
            SceneObject& side = Block("Side", place + way, size);
            side.GetTransform().SetParent(&pen.GetTransform());
            side.AddComponent<NavObstacle>();
        }
    }
    void Walk(shopfloor::Placeable* furniture = nullptr) {
        somebody->stateMachine.TransitionToState(somebody->walkingState.Setup(
            *target, furniture, [this] { ++arrived; }, [this] { ++failed; }));
    }
    float Distance() const { return glm::distance(somebody->GetTransform().Position(), target->Position()); }
    bool Stands() const {
        return somebody->stateMachine.currentState == &somebody->idleState && !somebody->navmeshAgent->HasPath();
    }

    Ref<AIController> somebody;
    Ref<Transform> target;
    int arrived = 0, failed = 0;
};

}  // namespace

TEST_F(Walking, ArrivesOnceAtATargetThatMovesAndMayGoOnAtOnce) {
    Walk();
    somebody->walkingState.MoveTargetOnCompleted = [this] {
        ++arrived;
        target->SetPosition({0, 0, -3});
        Walk();
    };
    RunSeconds(1);
    EXPECT_EQ(somebody->animator->State(), "Walk");
    target->SetPosition({3, 0, 3});
    RunSeconds(4);
    EXPECT_EQ(arrived, 1);
    EXPECT_TRUE(somebody->walkingState.Walking);
    RunSeconds(7);
    EXPECT_EQ(arrived, 2);
    EXPECT_EQ(failed, 0);
    EXPECT_LT(Distance(), 0.64f);
    EXPECT_TRUE(Stands());
    EXPECT_NE(somebody->animator->State(), "Walk");
}

TEST_F(Walking, WhatSpoilsAWalkEndsItOnce) {
    shopfloor::Placeable& shelf = CreateObject("Shelf").AddComponent<shopfloor::Placeable>();
    const struct {
        const char* name;
        std::function<void()> spoil;
        float within;  // seconds
    } cases[] = {
        {"the furniture is moved", [&] { shelf.buildingMoveActive = true; }, 0.05f},
        {"the way is closed", [&] { Enclose(target->Position()); }, 0.2f},
        {"it can't get on", [&] { somebody->navmeshAgent->speed = 0; }, 8.5f},
        {"the target is gone", [&] { Destroy(&target->Object()); }, 0.2f},
    };
    for (const auto& [name, spoil, within] : cases) {
        SCOPED_TRACE(name);
        shelf.buildingMoveActive = false;
        World::Get().DestroyNow(World::Get().Find("Pen"));
        somebody->navmeshAgent->Warp({0, 0, 0});
        somebody->navmeshAgent->speed = 1.4f;
        failed = 0;
        Walk(&shelf);
        RunSeconds(1);
        EXPECT_EQ(failed, 0);
        spoil();
        RunSeconds(within);
        EXPECT_EQ(failed, 1);
        EXPECT_TRUE(Stands());
        RunSeconds(0.5f);
        EXPECT_EQ(failed, 1);
    }
    EXPECT_EQ(arrived, 0);
}
