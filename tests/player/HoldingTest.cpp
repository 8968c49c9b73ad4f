#include "core/input/FerrowCursorControl.h"
#include "core/input/OpenScreens.h"
#include "engine/graphics/ScreenEffects.h"
#include "player/CustomActionManager.h"
#include "player/PlayerInRoom.h"
#include "player/PlayerQuestManager.h"
#include "player/camera/CameraEffectsHandler.h"
#include "player/input/InputActionsBlocker.h"

#include <gmock/gmock.h>

using namespace engine;
using core::OpenScreens;
using testing::ElementsAre;

namespace player {
namespace {

/// What holds the player still: locks, frozen controls, actions that take a while, talks.
class HoldingTest : public PlayerInRoom {
protected:
    HoldingTest() {
        core::FerrowCursorControl::SetCursorActive(false);
        pause().onPause.Add([this] { events.push_back("pause"); });
        pause().onUnpause.Add([this] { events.push_back("unpause"); });
    }
    static PlayerPauseHandler& pause() { return Part<PlayerPauseHandler>(); }
    bool CanWalk() {
        const Vec3 before = Feet();
        Hold({Key::W}, 0.5f);
        return glm::distance(Feet(), before) > 0.5f;
    }

    SceneObject &map = CreateObject("Map"), &bag = CreateObject("Bag");
    std::vector<std::string> events;
};

TEST_F(HoldingTest, LocksCountAndTheirWishesAddUp) {
    pause().RegisterLocker(&map, {.UnlockCursor = true});
    pause().RegisterLocker(&bag, {.BlurBackground = true, .EnableColorTweaks = true});
    RunSeconds(0.5f);
    EXPECT_TRUE(Input::IsPointerShown());
    EXPECT_GT(ScreenEffects::Now().blur, 0.3f);
    EXPECT_LT(ScreenEffects::Now().saturation, -0.2f);
    pause().UnregisterLocker(&bag);
    RunSeconds(0.5f);
    EXPECT_TRUE(Input::IsPointerShown());
    EXPECT_EQ(ScreenEffects::Now().blur, 0);
    EXPECT_FALSE(CanWalk());
    pause().UnregisterLocker(&map);
    EXPECT_FALSE(Input::IsPointerShown());
    EXPECT_TRUE(CanWalk());
    EXPECT_THAT(events, ElementsAre("pause", "unpause"));
}

TEST_F(HoldingTest, NoLockIsHeldForEver) {
    pause().RegisterLocker(&map);
    pause().StopPauseHandler = true;
    pause().RegisterLocker(&bag);    // refused
    pause().UnregisterLocker(&map);  // taken all the same
    pause().StopPauseHandler = false;
    EXPECT_TRUE(CanWalk());
    pause().RegisterLocker(&bag);
    World::Get().DestroyNow(&bag);
    RunFrames(2);
    EXPECT_TRUE(CanWalk());
    EXPECT_FALSE(OpenScreens::Any());
}

TEST_F(HoldingTest, ALockUnderAScreenGivesNothingBack) {
    pause().RegisterLocker(&bag, {.UnlockCursor = true});
    OpenScreens::Open(&map, {.mode = core::PlayerActionType::Pause, .cursor = true, .freeze = true});
    pause().UnregisterLocker(&bag);
    EXPECT_FALSE(CanWalk());
    EXPECT_TRUE(Input::IsPointerShown());
    OpenScreens::Close(&map);
    EXPECT_TRUE(CanWalk());
    EXPECT_FALSE(Input::IsPointerShown());
}

TEST_F(HoldingTest, ActionsEndByThemselvesOrWhenCancelled) {
    auto& actions = Part<CustomActionManager>();
    std::string log;
    const auto start = [&](char name, bool canCancel) {
        actions.StartAction({.Name = "Eat",
                             .duration = 1,
                             .canCancel = canCancel,
                             .OnCompleteCallbacks = [&log, name] { log += name; },
                             .OnCanceledCallbacks = [&log, name] { log += std::string("-") + name; }});
    };
    float progress = 0;
    actions.onActionStart.Add([&](const CustomActionParams& action) { progress = action.GetProgress(); });
    start('a', false);
    EXPECT_EQ(progress, 0);
    EXPECT_FALSE(CanWalk());
    actions.TryCancelAction();
    RunSeconds(0.6f);
    EXPECT_EQ(log, "a");
    EXPECT_TRUE(CanWalk());
    start('b', true);
    RunSeconds(0.5f);
    start('c', true);  // takes the other's place
    RunSeconds(0.5f);
    actions.TryCancelAction();
    RunSeconds(1);
    EXPECT_EQ(log, "a-b-c");
    EXPECT_THAT(events, ElementsAre("pause", "unpause", "pause", "unpause", "pause", "unpause"));
}

TEST_F(HoldingTest, ATalkFreezesThePlayer) {
    Part<PlayerQuestManager>().DialogueStarted();
    const Vec3 view = Eye().Forward();
    Input::MovePointerBy({100, 0});
    EXPECT_FALSE(CanWalk());
    EXPECT_EQ(Eye().Forward(), view);
    EXPECT_TRUE(Input::IsPointerShown());
    Part<PlayerQuestManager>().DialogueStopped();
    EXPECT_TRUE(CanWalk());
    EXPECT_FALSE(Input::IsPointerShown());
}

TEST_F(HoldingTest, TouchControlsGoWithWhatTheyMove) {
    WriteData({{"templates/touch.json", R"({ "name": "Touch", "children": [{ "name": "Walk" }, { "name": "Turn" }],
                    "MobileInputHelper": { "movementInputsUI": "Walk", "rotateInputsUI": "Turn" } })"}});
    const Transform& touch = Instantiate(*Template::Find("touch")).GetTransform();
    const auto shown = [&] {
        return std::pair(touch.Child(0)->Object().IsActive(), touch.Child(1)->Object().IsActive());
    };
    input->StopInput(core::PlayerActionType::ManageCashRegister, true);
    EXPECT_EQ(shown(), std::pair(false, false));
    input->ResetInputs(true);
    EXPECT_EQ(shown(), std::pair(true, true));
}

TEST_F(HoldingTest, BlockedActionsAreFreeOnceNobodyBlocksThem) {
    WriteData({{"assets/input.json", R"({ "InputAction": { "wave": { "keys": ["H"] } } })"},
               {"templates/tablet.json",
                R"({ "name": "Tablet", "InputActionsBlocker": { "m_ActionsToBlock": ["wave"] } })"}});
    const auto add = [] { return Instantiate(*Template::Find("tablet")).GetComponent<InputActionsBlocker>(); };
    InputActionsBlocker *one = add(), *other = add();
    const InputAction& wave = *Assets::Find<InputAction>("wave");
    one->AddInputBlocker();
    other->AddInputBlocker();
    one->RemoveInputBlocker();
    one->RemoveInputBlocker();  // once too often
    EXPECT_FALSE(wave.IsEnabled());
    World::Get().DestroyNow(&other->Object());
    EXPECT_TRUE(wave.IsEnabled());
}

TEST_F(HoldingTest, EffectsPassAndDontAddUp) {
    const auto flat = [](float change) { return CameraEffectSettings::Effect{true, change, Curve(1)}; };
    auto& camera = Part<CameraEffectsHandler>();
    camera.DoAnimationEffect({.Duration = 2, .VignetteEffect = flat(0.8f)});
    RunSeconds(1);
    EXPECT_NEAR(ScreenEffects::Now().vignette, 0.4f, 0.02f);
    camera.DoAnimationEffect({.Duration = 2, .ExposureEffect = flat(-1)});
    RunSeconds(1);
    EXPECT_EQ(ScreenEffects::Now().vignette, 0);
    EXPECT_NEAR(ScreenEffects::Now().exposure, -0.5f, 0.02f);
    RunSeconds(1.1f);
    EXPECT_EQ(ScreenEffects::Now().exposure, 0);
}

}  // namespace
}  // namespace player
