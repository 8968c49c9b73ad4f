#include "player/PlayerInRoom.h"
#include "player/motion/MotionStates.h"
#include "survival/hands/ObjectCarryController.h"

#include <gmock/gmock.h>

using namespace engine;
using testing::ElementsAre;
namespace player {
namespace {

using State = MotionStateType;

class MovementTest : public PlayerInRoom {
protected:
    MovementTest() {
        motion().onStateEntered.Add([this](MotionStateType type) { entered.push_back(type); });
        motor().onFallImpact.Add([this](float speed) { impacts.push_back(speed); });
    }
    static PlayerMotionController& motion() { return Part<PlayerMotionController>(); }
    static CharacterControllerMotor& motor() { return Part<CharacterControllerMotor>(); }
    static float Speed() { return glm::length(motor().Velocity() * Vec3(1, 0, 1)); }

    std::vector<MotionStateType> entered;
    std::vector<float> impacts;
};

constexpr float frameRates[] = {1 / 20.0f, 1 / 60.0f, 1 / 240.0f};

TEST_F(MovementTest, IsTheSameAtAnyFrameRate) {
    for (const float frame : frameRates) {
        SCOPED_TRACE(frame);
        PutAt({0, 0, 0});
        Hold({Key::W}, 2, frame);
        EXPECT_NEAR(Feet().z, 5.03f, 0.05f);
        PutAt({0, 0, 0});
        Hold({Key::W, Key::D}, 2, frame);
        EXPECT_NEAR(glm::length(Feet()), 5.03f, 0.05f);
        PutAt({0, 0, 0});
        Hold({Key::W, Key::LeftShift}, 2, frame);
        EXPECT_NEAR(Feet().z, 8.6f, 0.16f);

        RunSeconds(1, frame);
        const float ground = Feet().y;
        float top = 0;
        impacts.clear();
        entered.clear();
        Input::Press(Key::Space);  // and held
        for (float time = 0; time < 1.5f; time += frame) {
            RunFrames(1, frame);
            top = std::max(top, Feet().y - ground);
        }
        Input::Release(Key::Space);
        EXPECT_NEAR(top, 0.6f, 0.01f);
        EXPECT_THAT(impacts, ElementsAre(testing::FloatNear(4.86f, 0.02f)));
        EXPECT_THAT(entered, ElementsAre(State::Jump, State::Airborne, State::Walk, State::Idle));
        EXPECT_EQ(Speed(), 0);
    }
}

TEST_F(MovementTest, StartsAndStopsAtOnce) {
    for (const auto& [keys, speed] :
         {std::pair(std::vector{Key::W}, 2.6f), std::pair(std::vector{Key::LeftShift, Key::W}, 4.6f)}) {
        for (const Key key : keys) Input::Press(key);
        RunSeconds(0.2f);
        EXPECT_GT(Speed(), 2.4f);
        RunSeconds(0.5f);
        EXPECT_NEAR(Speed(), speed, 0.02f);
        for (const Key key : keys) Input::Release(key);
        RunSeconds(0.2f);
        EXPECT_LT(Speed(), 0.1f);
        RunSeconds(0.2f);
    }
}

TEST_F(MovementTest, JumpsAgainWhenPressedJustBeforeOrAfterLanding) {
    for (const float pause : {0.41f, 0.55f}) {  // a jump takes 0.5 s
        entered.clear();
        Tap(Key::Space);
        RunSeconds(pause);
        Tap(Key::Space);
        RunSeconds(1);
        EXPECT_EQ(std::count(entered.begin(), entered.end(), State::Jump), 2) << pause;
    }
}

TEST_F(MovementTest, OfRunAndCrouchTheLaterKeyCounts) {
    for (const bool walks : {false, true}) {
        if (walks) Input::Press(Key::W);
        Hold({Key::LeftShift, Key::LeftControl}, 0.02f);
        RunSeconds(1.5f);
        Input::Press(Key::LeftShift);
        RunSeconds(1);
        entered.clear();
        Input::Press(Key::LeftControl);
        RunSeconds(3);
        EXPECT_EQ(motion().ActiveStateType(), State::Crouch);
        EXPECT_LE(entered.size(), 2u) << "goes up and down";
        Input::Release(Key::LeftShift);
        RunSeconds(0.5f);
        entered.clear();
        Input::Press(Key::LeftShift);
        RunSeconds(3);
        EXPECT_EQ(motion().ActiveStateType(), walks ? State::Run : State::Idle);
        EXPECT_LE(entered.size(), 2u);
        for (const Key key : {Key::LeftShift, Key::LeftControl, Key::W}) Input::Release(key);
        RunSeconds(1);
    }
}

TEST_F(MovementTest, StandsUpOnlyWhereThereIsRoom) {
    for (const float shelf : {1.2f, 1.7f}) {  // its lower side
        SCOPED_TRACE(shelf);
        SceneObject& box = AddBox({0, shelf + 0.25f, 3}, {2, 0.5f, 2});
        PutAt({0, 0, 0});
        Input::Press(Key::LeftControl);
        Hold({Key::W}, 2.6f);
        Input::Release(Key::LeftControl);
        RunSeconds(1);
        EXPECT_GT(Feet().z, 2.5f);
        EXPECT_EQ(motion().ActiveStateType(), State::Crouch);
        EXPECT_LT(Eye().Position().y, 1);
        Tap(Key::Space);
        EXPECT_EQ(motion().ActiveStateType(), State::Crouch);
        Hold({Key::W}, 2);
        RunSeconds(1);
        EXPECT_EQ(motion().ActiveStateType(), State::Idle);
        EXPECT_NEAR(Eye().Position().y, 1.62f, 0.03f);
        World::Get().DestroyNow(&box);
    }
}

TEST_F(MovementTest, TakesStepsRampsAndWalls) {
    AddBox({0, 0.125f, 4}, {4, 0.25f, 4});           // a step up, and down again
    AddBox({10, 0, 6}, {4, 0.1f, 10}, {-25, 0, 0});  // a ramp
    AddBox({-10, 1, 3}, {10, 2, 0.2f}, {0, 30, 0});  // a wall across the way
    Hold({Key::W}, 1.5f);
    EXPECT_NEAR(Feet().y, 0.26f, 0.02f);
    Hold({Key::W}, 2);
    EXPECT_GT(Feet().z, 7);
    EXPECT_NEAR(Feet().y, 0.01f, 0.02f);

    PutAt({10, 0, 0});
    Hold({Key::W}, 3.3f);
    EXPECT_GT(Feet().y, 0.8f);
    RunSeconds(0.5f);
    const Vec3 there = Feet();
    RunSeconds(2);
    EXPECT_EQ(Feet(), there);  // stands on the slope

    PutAt({-10, 0, 0});
    Hold({Key::W}, 2);
    Input::Press(Key::W);
    RunSeconds(0.5f);
    EXPECT_NEAR(Speed(), 2.6f * 0.5f, 0.05f);  // along the wall
    EXPECT_LT(Feet().x, -11);
}

TEST_F(MovementTest, JumpsShortlyAfterALedgeButNotLater) {
    const auto* jumping = motion().GetStateOfType<CharacterJumpState>();
    ASSERT_EQ(jumping->DefaultJumpsCount(), 1);
    for (const float delay : {0.06f, 0.2f}) {
        SCOPED_TRACE(delay);
        SceneObject& table = AddBox({0, 0.75f, 0}, {2, 1.5f, 2});
        PutAt({0, 1.52f, 0});
        entered.clear();
        Input::Press(Key::W);
        while (motor().IsGrounded()) RunFrames(1);
        RunSeconds(delay);
        Tap(Key::Space);
        RunSeconds(1);
        Input::Release(Key::W);
        EXPECT_EQ(std::count(entered.begin(), entered.end(), State::Jump), delay < 0.1f);
        World::Get().DestroyNow(&table);
        RunSeconds(1);
    }
}

TEST_F(MovementTest, FeelsHowFarItFell) {
    for (const float frame : frameRates) {
        impacts.clear();
        motor().Teleport({0, 3.6f, 0}, noTurn);
        RunSeconds(1.5f, frame);
        EXPECT_THAT(impacts, ElementsAre(testing::FloatNear(11.95f, 0.05f))) << frame;
    }
}

TEST_F(MovementTest, PushesWhatIsLoose) {
    for (const auto& [mass, metres] : {std::pair(4.0f, 2.0f), std::pair(300.0f, 0.0f)}) {
        SCOPED_TRACE(mass);
        SceneObject& crate = AddBox({0, 0.25f, 2}, {0.5f, 0.5f, 0.5f});
        auto& body = crate.AddComponent<Rigidbody>();
        body.SetMass(mass);
        for (const float frame : frameRates) {
            crate.GetTransform().SetPositionAndRotation({0, 0.25f, 2}, noTurn);
            body.SetVelocity(Vec3(0));
            PutAt({0, 0, 0});
            Input::Press(Key::W);
            RunSeconds(1.2f, frame);  // past the first bump
            const float before = crate.GetTransform().Position().z;
            float slowest = 10;
            for (float time = 0; time < 1; time += frame) {
                RunFrames(1, frame);
                slowest = std::min(slowest, Speed());
            }
            Input::Release(Key::W);
            EXPECT_NEAR(crate.GetTransform().Position().z - before, metres, 0.6f) << frame;
            EXPECT_GE(slowest, metres / 2) << frame;
            RunSeconds(0.5f, frame);
        }
        World::Get().DestroyNow(&crate);
    }
}

TEST_F(MovementTest, StandsStillBeforeWhatIsStuck) {
    AddBox({0, 1, 2}, {6, 2, 0.2f});
    AddBox({0.1f, 0.2f, 1.5f}, {0.5f, 0.4f, 0.4f}).AddComponent<Rigidbody>().SetMass(3);
    Input::Press(Key::W);
    RunSeconds(2);
    for (int i = 0; i < 60; ++i) {
        const Vec3 before = Feet();
        RunFrames(1, 1 / 60.0f);
        EXPECT_LT(glm::distance(Feet(), before), 0.005f);
    }
}

TEST_F(MovementTest, StatesCanBeLocked) {
    motion().AddStateLocker(input, State::Run);
    motion().AddStateLocker(input, State::Run);
    motion().RemoveStateLocker(input, State::Run);
    Hold({Key::W, Key::LeftShift}, 1);
    EXPECT_THAT(entered, ElementsAre(State::Walk));
    motion().RemoveStateLocker(input, State::Run);
    Input::Press(Key::W);
    Hold({Key::LeftShift}, 1);
    EXPECT_EQ(motion().ActiveStateType(), State::Run);
    motion().ResetController();
    EXPECT_EQ(motion().ActiveStateType(), State::Idle);
    EXPECT_EQ(motion().PrevStateType(), State::Run);
}

TEST_F(MovementTest, SlidesOutOfARunIntoACrouch) {
    motion().noSlide = false;
    Input::Press(Key::LeftShift);
    Input::Press(Key::W);
    RunSeconds(2);
    entered.clear();
    Hold({Key::LeftControl}, 0.2f);
    EXPECT_GT(Speed(), 6);
    EXPECT_LT(motor().Height(), 1.1f);
    Input::Release(Key::W);
    Input::Release(Key::LeftShift);
    RunSeconds(4);
    EXPECT_THAT(entered, ElementsAre(State::Slide, State::Crouch, State::Idle));
}

TEST_F(MovementTest, StandsStillWhileFrozen) {
    Input::Press(Key::W);
    RunSeconds(0.5f);
    Part<PlayerPauseHandler>().StopPauseHandler = true;
    const Vec3 there = Feet();
    Input::Release(Key::W);
    RunSeconds(0.5f);
    Part<PlayerPauseHandler>().StopPauseHandler = false;
    RunSeconds(0.5f);
    EXPECT_LT(glm::distance(Feet(), there), 0.01f);
}

TEST_F(MovementTest, GoesOnAsBeforeAfterAScreen) {
    for (const auto& [key, state] :
         {std::pair(Key::LeftShift, State::Run), std::pair(Key::LeftControl, State::Crouch)}) {
        Input::Press(Key::W);
        Input::Press(key);
        RunSeconds(1);
        auto& pause = Part<PlayerPauseHandler>();
        pause.RegisterLocker(input);
        RunSeconds(1);
        EXPECT_EQ(Speed(), 0);
        pause.UnregisterLocker(input);
        RunSeconds(1);
        EXPECT_EQ(motion().ActiveStateType(), state);
        Input::Release(Key::W);
        Input::Release(key);
        RunSeconds(1);
    }
}

TEST_F(MovementTest, ComesBackFromASave) {
    Part<PlayerLookHandler>().LoadMembers({Vec2(20, 90)});
    Input::Press(Key::LeftControl);
    RunSeconds(1);
    std::vector<core::ISaveableComponent*> parts = Me().GetComponentsInChildren<core::ISaveableComponent>();
    std::vector<SaveList> saved;
    for (core::ISaveableComponent* part : parts) saved.push_back(part->SaveMembers());

    World::Get().DestroyNow(&Me().Object());
    Instantiate(*Template::Find("player/player"));
    parts = Me().GetComponentsInChildren<core::ISaveableComponent>();
    for (std::size_t i = 0; i < parts.size(); ++i) parts[i]->LoadMembers(saved[i]);
    RunFrames(2);
    EXPECT_EQ(motion().ActiveStateType(), State::Crouch);
    EXPECT_NEAR(Eye().Position().y, 0.92f, 0.03f);
    EXPECT_LT(glm::distance(Eye().Forward(), FromEuler({20, 90, 0}) * forward), 0.01f);
}

// What is carried, hunger and tiredness

class Axe : public Component, public player::IWeightHandler {
public:
    float TotalWeight() const override { return 30; }
};

TEST_F(MovementTest, IsSlowWithAHeavyLoadAndAnEmptyStomach) {
    Part<survival::ObjectCarryController>().LoadMembers({2, 10});  // ten bricks
    auto& hands = Part<player::IWieldablesController>();
    const float arms = std::pow(0.95f, 10.0f);
    EXPECT_NEAR(motion().VelocityMod, arms, 1e-4f);
    hands.onWieldableEquipped.Raise(&CreateObject("Axe").AddComponent<Axe>());
    EXPECT_NEAR(motion().VelocityMod, arms * 0.5f, 1e-4f);
    hands.onWieldableEquipped.Raise(nullptr);
    Part<player::IHungerManager>().SetHunger(0);
    RunSeconds(3);
    EXPECT_NEAR(motion().VelocityMod, arms * 0.9f, 1e-4f);

    const std::pair<float, bool> course[] = {{0.15f, false}, {0.05f, true}, {0.2f, true}, {0.4f, false}};
    for (const auto& [stamina, tired] : course) {
        Part<player::IStaminaController>().SetStamina(stamina);
        EXPECT_EQ(motion().IsStateLocked(State::Run), tired) << stamina;
        EXPECT_EQ(motion().IsStateLocked(State::Jump), tired) << stamina;
    }
}

}  // namespace
}  // namespace player
