#include "player/PlayerInRoom.h"
#include "shopfloor/carry/CarryController.h"
#include "shopfloor/carry/Openable.h"

namespace shopfloor {

using namespace engine;
using core::InputKeyType;
using core::PlayerActionType;

/// A player with a furniture package lying before them.
class CarryTest : public player::PlayerInRoom {
protected:
    CarryTest() { Lay({0, 0, 1.2f}); }

    void Lay(Vec3 place) {
        package = &Instantiate(*Template::Find("delivery/furniture_package"), place, noTurn).Need<Carryable>();
        RunSeconds(0.5f);
    }
    void Press(InputKeyType type) { Tap(input->GetInputKeycodeByType(type)); }
    void TakeUp() {
        LookFrom({0, 0, 0}, "Furniture package");
        Press(InputKeyType::StartPlaceModeAndCarryButton);
        RunSeconds(0.4f);
    }
    static CarryController& Arms() { return Part<CarryController>(); }

    Ref<Carryable> package;
};

TEST_F(CarryTest, TakesUpWhatLiesThereAndThrowsItByKey) {
    TakeUp();
    ASSERT_EQ(Arms().currentCarryable, package.Get());
    EXPECT_EQ(input->CurrentPlayerActionType, PlayerActionType::Carryable);
    EXPECT_TRUE(package->GetTransform().IsChildOf(Eye()));

    PutAt({0, 0, 0});
    Press(InputKeyType::Throw);
    EXPECT_FALSE(Arms().Moving);
    EXPECT_EQ(input->CurrentPlayerActionType, PlayerActionType::Normal);
    RunSeconds(2);
    EXPECT_GT(package->GetTransform().Position().z, 1.2f) << "flies ahead";
    EXPECT_NEAR(package->GetTransform().Position().y, 0, 0.3f) << "lies on the floor";
}

TEST_F(CarryTest, IsLetGoAheadByWhoLooksDownToo) {
    TakeUp();
    Arms().StopCarry();
    EXPECT_GT(package->GetTransform().Position().z, 0.3f);
}

TEST_F(CarryTest, AKeyRightAfterThePickUpDoesNothing) {
    LookFrom({0, 0, 0}, "Furniture package");
    Press(InputKeyType::StartPlaceModeAndCarryButton);
    Press(InputKeyType::Throw);
    EXPECT_TRUE(Arms().Moving);
}

// However close the player stands to something thin, what they let go stays on their side of it.
TEST_F(CarryTest, NothingGetsThroughWalls) {
    AddBox({0, 1.5f, 5}, {20, 3, 0.1f});
    AddBox({5, 1.5f, 0}, {0.1f, 3, 20});
    for (const float yaw : {0.0f, 45.0f, 90.0f})
        for (const bool thrown : {false, true}) {
            if (!Arms().Moving) package->Carry(Arms());
            PutAt({4.6f, 0, 4.6f}, yaw);
            RunSeconds(0.3f);
            thrown ? Arms().ThrowCarryObject() : Arms().StopCarry();
            RunSeconds(1);
            const Vec3 place = package->GetTransform().Position();
            EXPECT_TRUE(place.x < 5 && place.z < 5 && place.y > -0.1f)
                << "yaw " << yaw << (thrown ? " thrown" : " dropped") << " at " << place.x << " " << place.y << " "
                << place.z;
        }
}

TEST_F(CarryTest, AfterALoadOnlyWhatStandsOnARackHangsInTheAir) {
    for (const auto& [onRack, kinematic] : {std::pair(true, true), {true, false}, {false, true}}) {
        package->LoadMembers({false, kinematic, onRack, Vec3(0)});
        EXPECT_EQ(package->GetComponent<Rigidbody>()->IsKinematic(), onRack && kinematic);
    }
}

// Held through a wall by the picture, it would lie behind that wall after a load.
TEST_F(CarryTest, WhatIsHeldIsSavedWhereItCouldBePutDown) {
    AddBox({0, 1.5f, 3}, {20, 3, 0.1f});
    package->Carry(Arms());
    PutAt({0, 0, 2.6f});
    RunSeconds(0.3f);
    const auto saved = package->SaveMembers();
    Lay({5, 0, 0});
    package->GetTransform().SetEulerAngles({60, 180, 0});  // as hands hold a carton
    package->LoadMembers(saved);
    RunSeconds(1);
    EXPECT_LT(package->GetTransform().Position().z, 3);
    EXPECT_NEAR(package->GetTransform().Position().x, 0, 0.5f);
    EXPECT_GT(package->GetTransform().Up().y, 0.99f);
    EXPECT_FALSE(package->isCurrentlyMoving);
}

// There is room only overhead, from where it would fall onto something.
TEST_F(CarryTest, WhatIsHeldInACornerIsSavedOnTheNearestFreeGround) {
    EnterShop();
    const Vec3 openFloor{-2, 0, 3};
    Lay(openFloor);
    package->Carry(Arms());
    const Vec3 here{0, 0, 6};
    AddBox(here + Vec3(0, 0.7f, 0.8f), {2, 1.4f, 0.8f});
    AddBox(here + Vec3(0, 0.7f, -0.8f), {2, 1.4f, 0.8f});
    AddBox(here + Vec3(0.8f, 0.7f, 0), {0.8f, 1.4f, 0.8f});
    PutAt(here);
    RunSeconds(0.3f);
    const auto saved = package->SaveMembers();
    const Quat turn = package->GetTransform().Rotation();
    Lay(openFloor);
    package->GetTransform().SetRotation(turn);
    package->LoadMembers(saved);
    const Vec3 place = package->GetTransform().Position();
    RunSeconds(1);
    EXPECT_LT(glm::distance(package->GetTransform().Position(), place), 0.05f) << "stands there";
    EXPECT_GT(package->GetTransform().Up().y, 0.99f);
    EXPECT_GT(glm::distance(Feet(), place), 0.4f);
}

TEST_F(CarryTest, WhatFellOutOfTheWorldComesBackWithALoad) {
    package->GetTransform().SetPosition({0, -1000, 0});
    package->openable->LoadMembers({false, 3001});
    EXPECT_EQ(package->GetTransform().Position(), Vec3(0, 3, 0));
}

}  // namespace shopfloor
