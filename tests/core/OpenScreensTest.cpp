/*
 * Checks the stack of open screens, where the topmost decides the input mode, cursor, time scale,
 * HUD and the target of Escape. What a screen leaves unset it takes over from the one below, and
 * when the last one closes the state from before the first returns. The fixture therefore starts
 * from a state of its own, carrying with the cursor hidden, which IsAsBefore() recognises. Screens
 * opened through its Open() note their name and close themselves when Escape reaches them.
 */
#include "core/EventManager.h"
#include "core/input/FerrowCursorControl.h"
#include "core/input/OpenScreens.h"
#include "engine/input/Input.h"
#include "engine/time/Time.h"
#include "support/TestWorld.h"

#include <gmock/gmock.h>

using engine::Input;
using engine::Key;
using engine::Time;
using testing::ElementsAre;

namespace core {
namespace {

class OpenScreensTest : public TestWorld {
protected:
    OpenScreensTest() {
        core::FerrowCursorControl::SetCursorActive(false);
        for (const char* name : {"Menu", "Question", "Map"}) screens.push_back(&engine::CreateObject(name));
        // Leaves two modes in a row, Normal and then Carryable on top. Going back once after all
        // screens have closed must lead to Normal, which shows that the screens left nothing in
        // between.
        input.ResetInputs(true);
        input.StopInput(PlayerActionType::Carryable, true);
    }
    void Open(engine::Referable* screen, ScreenWishes wishes) {
        // Replaces any way back the caller has set. The handler has to close the screen itself, as
        // Escape merely calls it. The cast holds because the tests pass scene objects here.
        wishes.back = [this, screen] {
            pressed.push_back(static_cast<engine::SceneObject*>(screen)->Name());
            OpenScreens::Close(screen);
        };
        OpenScreens::Open(screen, std::move(wishes));
    }
    void PressEscape() {
        // Releasing the key at once lets the next call count as a new press.
        Input::Press(Key::Escape);
        Input::Release(Key::Escape);
        RunFrames(1);
    }
    bool IsHeld() const { return input.GamePaused && Time::scale == 0 && Input::IsPointerShown(); }
    bool IsAsBefore() const {
        return input.CurrentPlayerActionType == PlayerActionType::Carryable && !input.GamePaused && Time::scale == 1 &&
               !Input::IsPointerShown();
    }

    InputManager& input = engine::CreateObject("Input").AddComponent<InputManager>();
    std::vector<engine::SceneObject*> screens;
    std::vector<std::string> pressed;
    const ScreenWishes holding{.mode = PlayerActionType::Pause, .cursor = true, .timeScale = 0};
};

TEST_F(OpenScreensTest, GiveBackWhatWasThereOnceTheTopmostCloses) {
    Open(screens[0], holding);
    Open(screens[1], {});
    Open(screens[2], {.mode = PlayerActionType::ManageCashRegister, .cursor = false, .timeScale = 0.5f});
    OpenScreens::Close(screens[0]);  // at the bottom, in the middle: nobody may notice
    OpenScreens::Close(screens[1]);
    // Closing the two lower screens must not bring back their wishes or the state from before: the
    // Map still sets the mode and the scale of 0.5.
    EXPECT_EQ(input.CurrentPlayerActionType, PlayerActionType::ManageCashRegister);
    EXPECT_EQ(Time::scale, 0.5f);
    OpenScreens::Close(screens[2]);
    EXPECT_TRUE(IsAsBefore());
    input.BackOldInput();  // also what lies before the mode is as it was
    EXPECT_EQ(input.CurrentPlayerActionType, PlayerActionType::Normal);
}

TEST_F(OpenScreensTest, EscapeGoesToTheTopmost) {
    int dropped = 0;
    // Registered before any screen opens, so it lies below all of them and may run only after the
    // last has closed.
    input.RegisterBackInputAction([&] { ++dropped; });
    Open(screens[0], holding);
    Open(screens[1], {});
    PressEscape();
    // The Question is gone and the Menu below it still stops the game.
    EXPECT_TRUE(IsHeld());
    OpenScreens::Open(screens[2]);  // knows no way back, and keeps it from those below
    PressEscape();
    // An action registered while the Map is open belongs to the top and runs a single time. The
    // press after it does nothing, as the Map has no way back of its own.
    input.RegisterBackInputAction([&] { pressed.push_back("once"); });
    PressEscape();
    PressEscape();
    OpenScreens::Close(screens[2]);
    EXPECT_TRUE(IsHeld());
    EXPECT_EQ(dropped, 0);
    PressEscape();
    EXPECT_TRUE(IsAsBefore());
    // The first press runs the action from the start of the test and uses it up, so the second
    // finds nothing and the count stays at 1.
    PressEscape();
    PressEscape();
    EXPECT_THAT(pressed, ElementsAre("Question", "once", "Menu"));
    EXPECT_EQ(dropped, 1);
}

/// Upper screens tidy up after themselves, before or after they close.
TEST_F(OpenScreensTest, TheLowerScreenKeepsItsEscape) {
    for (const bool before : {true, false}) {
        Open(screens[0], holding);
        Open(screens[1], {});
        // This action must be removed without being called, and the Menu's way back must survive
        // the removal in either order. Each round therefore adds one Menu and no "once".
        input.RegisterBackInputAction([&] { pressed.push_back("once"); });
        if (before) input.RemoveAllBackInputActions();
        OpenScreens::Close(screens[1]);
        if (!before) input.RemoveAllBackInputActions();
        PressEscape();
        EXPECT_TRUE(IsAsBefore());
    }
    EXPECT_THAT(pressed, ElementsAre("Menu", "Menu"));
}

/// As at a till with a question over it: whoever closes leaves the HUD as those below want it.
TEST_F(OpenScreensTest, SeatsShareTheHudAndKeepTheirCamera) {
    std::string over = "bar radar ";  // what lies over the world
    const auto show = [&](const char* part) { over += part; };
    // Hiding a part that isn't shown makes find() return npos, and erase() then throws. Showing
    // one twice would leave it in the text twice, so both mistakes surface.
    const auto hide = [&](const std::string& part) { over.erase(over.find(part), part.size()); };
    EventManager::ActiveTopInfoUI.Add(screens[0], [&] { show("bar "); });
    EventManager::CloseTopInfoUI.Add(screens[0], [&] { hide("bar "); });
    EventManager::ActiveHudUIEvent.Add(screens[0], [&] { show("radar "); });
    EventManager::CloseHudUIEvent.Add(screens[0], [&] { hide("radar "); });
    engine::SceneObject& camera = engine::CreateObject("Camera");
    camera.SetActive(false);

    Open(screens[0], {.hud = Hud::TopBar, .camera = &camera});
    EXPECT_EQ(over, "bar ");
    Open(screens[1], {.hud = Hud::None});
    // It asks for nothing and so takes over the empty HUD of the screen below. It keeps that even
    // when the screen it came from closes first, and the bar returns only once this one has
    // closed.
    Open(screens[2], {});
    EXPECT_EQ(over, "");
    OpenScreens::Close(screens[1]);
    EXPECT_EQ(over, "");
    OpenScreens::Close(screens[2]);
    EXPECT_EQ(over, "bar ");
    EXPECT_TRUE(camera.IsActive());
    Open(screens[1], {});
    // The camera belongs to its own screen and goes off with it, although another screen is still
    // open above. The HUD is given back later, by the last one to close.
    OpenScreens::Close(screens[0]);
    EXPECT_FALSE(camera.IsActive());
    OpenScreens::Close(screens[1]);
    EXPECT_EQ(over, "bar radar ");
}

TEST_F(OpenScreensTest, ADestroyedScreenHoldsNobody) {
    Open(screens[0], holding);
    Open(screens[1], {.timeScale = 0.5f});
    // Neither screen is closed first. Within a frame the stack has to drop the destroyed ones and
    // restore time, cursor and mode.
    engine::World::Get().DestroyNow(screens[0]);
    engine::World::Get().DestroyNow(screens[1]);
    RunFrames(1);
    EXPECT_TRUE(IsAsBefore());
    EXPECT_FALSE(OpenScreens::Any());
}

}  // namespace
}  // namespace core
