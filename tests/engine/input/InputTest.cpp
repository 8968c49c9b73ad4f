#include "engine/data/describe.h"
#include "engine/input/Input.h"
#include "engine/input/InputAction.h"
#include "support/TestWorld.h"

#include <SDL2/SDL.h>
#include <gmock/gmock.h>

using testing::ElementsAre;

namespace engine {
namespace {

class Screen : public Component {
public:
    std::vector<std::string>* heard = nullptr;
    void Open() {
        Input::TakeEscape(this, [this] { heard->push_back(Name()); });
    }
    BOOST_DESCRIBE_CLASS(Screen, (Component), (), (), ())
};
REGISTER_COMPONENT(Screen)

class InputTest : public TestWorld {
protected:
    InputTest() {
        WriteData({{"assets/input/actions.json", R"({ "InputAction": {
            "grab": { "group": "hands", "keys": ["E", "Mouse0"] },
            "move": { "group": "feet", "axes": { "W": [0, 1], "S": [0, -1], "A": [-1, 0], "D": [1, 0] } },
            "look": { "source": "PointerMovement", "scale": 0.5 },
            "turn": { "source": "Wheel", "scale": 120 },
            "pause": { "keys": ["Escape"] } } })"}});
    }
    static InputAction& Action(std::string_view name) { return *Assets::Find<InputAction>(name); }
    void Listen(InputAction& action) {
        action.started.Add([this](InputAction* a) { heard.push_back(a->Name() + " started"); });
        action.performed.Add([this](InputAction* a) { heard.push_back(a->Name() + " " + Text(a->Value2().x)); });
        action.cancelled.Add([this](InputAction* a) { heard.push_back(a->Name() + " cancelled"); });
    }
    std::vector<std::string> heard;
};

TEST_F(InputTest, ActionsTellWhatTheirKeysDo) {
    InputAction &grab = Action("grab"), &move = Action("move"), &look = Action("look"), &turn = Action("turn");
    Listen(grab);
    Input::Press(Key::E);
    RunFrames(1);
    EXPECT_TRUE(grab.WasStarted() && grab.IsPressed() && Input::WentDown(Key::E));
    Input::Press(Key::Mouse0);  // the second key changes nothing until both are up
    Input::Release(Key::E);
    RunFrames(1);
    EXPECT_TRUE(grab.IsPressed() && !grab.WasStarted());
    Input::Release(Key::Mouse0);
    Input::Press(Key::E);  // within one frame nothing is lost
    Input::Release(Key::E);
    RunFrames(1);
    EXPECT_THAT(heard,
                ElementsAre("grab started", "grab 1", "grab cancelled", "grab started", "grab 1", "grab cancelled"));
    EXPECT_FALSE(Input::IsDown(Key::E));
    EXPECT_TRUE(Input::WentDown(Key::E) && Input::WentUp(Key::E));

    Input::Press(Key::W);
    Input::Press(Key::A);
    RunFrames(1);
    EXPECT_EQ(move.Value2(), Vec2(-1, 1));
    heard.clear();
    Listen(look);
    for (int i = 0; i < 2; ++i) {  // the same movement twice is two movements
        Input::MovePointerBy({3, 0});
        Input::MovePointerBy({1, 4});
        RunFrames(1);
        EXPECT_EQ(look.Value2(), Vec2(2, 2));
    }
    Input::TurnWheel({0, -2});
    RunFrames(1);
    EXPECT_THAT(heard, ElementsAre("look started", "look 2", "look 2", "look cancelled"));
    EXPECT_EQ(turn.Value2(), Vec2(0, -240));
    RunFrames(1);
    EXPECT_FALSE(turn.IsPressed());
}

TEST_F(InputTest, ActionsAreSwitchedAndBlocked) {
    InputAction &grab = Action("grab"), &move = Action("move");
    Input::Press(Key::E);
    Input::Press(Key::W);
    RunFrames(1);
    Listen(grab);
    Listen(move);
    for (const char* group : {"hands", "feet"})
        for (InputAction* action : InputAction::InGroup(group)) {
            action->SetEnabled(false);  // off and on again within a frame is nothing
            action->SetEnabled(true);
        }
    RunFrames(1);
    EXPECT_THAT(heard, ElementsAre());
    for (InputAction* action : {&grab, &move}) {
        action->Block();
        action->Block();
        action->Unblock();
        EXPECT_FALSE(action->IsPressed());  // at once
    }
    RunFrames(1);
    EXPECT_THAT(heard, ElementsAre("grab cancelled", "move cancelled"));
    heard.clear();
    for (InputAction* action : {&grab, &move}) {
        action->Unblock();
        action->Unblock();  // one too many leaves it on
        EXPECT_TRUE(action->IsEnabled());
    }
    RunFrames(2);
    EXPECT_THAT(heard, ElementsAre("move started", "move 0"));  // the held button waits for its next press
    heard.clear();
    Input::Release(Key::E);
    Input::Press(Key::E);
    RunFrames(1);
    EXPECT_THAT(heard, ElementsAre("grab started", "grab 1"));
}

TEST_F(InputTest, KeysAreRebound) {
    InputAction &grab = Action("grab"), &move = Action("move");
    EXPECT_EQ(grab.KeyText(), "E");
    EXPECT_EQ(move.KeyText(), "W/A/S/D");
    Input::Press(Key::E);
    RunFrames(1);
    grab.Rebind(Key::E, Key::LeftShift);
    move.Rebind(Key::W, Key::Up);
    RunFrames(1);
    EXPECT_FALSE(grab.IsPressed());  // a key that is no longer its own holds nothing
    EXPECT_EQ(grab.KeyText(), "Left Shift");
    Input::Press(Key::LeftShift);
    Input::Press(Key::Up);
    RunFrames(1);
    EXPECT_TRUE(grab.IsPressed());
    EXPECT_EQ(move.Value2(), Vec2(0, 1));
    grab.ResetKeys();
    EXPECT_EQ(grab.MainKey(), Key::E);
}

TEST_F(InputTest, EscapeHasOneOwner) {
    const auto screen = [&](const char* name) -> Screen& {
        Screen& made = CreateObject(name).AddComponent<Screen>();
        made.heard = &heard;
        made.Open();
        return made;
    };
    const auto press = [&] {
        heard.clear();
        Input::Press(Key::Escape);
        Input::Release(Key::Escape);
        RunFrames(1);
        return heard;
    };
    Listen(Action("pause"));
    Screen &list = screen("list"), &editor = screen("editor"), &tip = screen("tip");
    EXPECT_THAT(press(), ElementsAre("tip"));
    EXPECT_FALSE(Input::WentDown(Key::Escape));
    Destroy(&tip.Object());
    RunFrames(1);
    EXPECT_THAT(press(), ElementsAre("editor"));
    editor.Object().SetActive(false);  // hidden without leaving
    EXPECT_THAT(press(), ElementsAre("list"));
    editor.Object().SetActive(true);
    Input::TakeEscape(&list, [&] {  // asked again: now it is the topmost
        heard.push_back("list closes");
        Input::LeaveEscape(&list);
    });
    EXPECT_THAT(press(), ElementsAre("list closes"));
    EXPECT_THAT(press(), ElementsAre("editor"));
    Input::LeaveEscape(&editor);
    EXPECT_THAT(press(), ElementsAre("pause started", "pause 1", "pause cancelled"));
    EXPECT_TRUE(Input::WentDown(Key::Escape));
}

TEST_F(InputTest, TypingKeepsLettersFromTheGame) {
    InputAction& move = Action("move");
    Input::Press(Key::D);
    RunFrames(1);
    Input::StartTyping();
    Input::Press(Key::W);
    Input::Type("w");
    Input::Press(Key::Backspace);
    Input::Press(Key::Enter);
    Input::Release(Key::D);  // held since before: let go as usual
    RunFrames(1);
    EXPECT_EQ(move.Value2(), Vec2(0));
    EXPECT_FALSE(Input::WentDown(Key::W) || Input::WentDown(Key::Backspace) || Input::WentDown(Key::Enter));
    ASSERT_EQ(Input::Typed().size(), 3u);
    EXPECT_EQ(Input::Typed()[0].text, "w");
    EXPECT_EQ(Input::Typed()[1].key, Key::Backspace);
    Input::StopTyping();
    Input::Release(Key::W);
    Input::Press(Key::W);
    RunFrames(1);
    EXPECT_EQ(move.Value2(), Vec2(0, 1));
    EXPECT_TRUE(Input::Typed().empty());
}

TEST_F(InputTest, KeysOfAnyKeyboardHaveNames) {
    struct Case {
        SDL_Keycode code;
        SDL_Scancode place;
        Key key;
        const char *name, *label;
    };
    const Case cases[] = {
        {SDLK_r, SDL_SCANCODE_R, Key::R, "R", "R"},
        {SDLK_z, SDL_SCANCODE_W, Key::W, "W", "W"},  // French: by the place
        {0x642, SDL_SCANCODE_R, Key::R, "R", "R"},   // Arabic
        {SDLK_AMPERSAND, SDL_SCANCODE_1, Key::Digit1, "Digit1", "1"},
        {SDLK_ESCAPE, SDL_SCANCODE_CAPSLOCK, Key::Escape, "Escape", "Escape"},  // the player exchanged them
        {SDLK_LSHIFT, SDL_SCANCODE_LSHIFT, Key::LeftShift, "LeftShift", "Left Shift"},
        {SDLK_F12, SDL_SCANCODE_F12, Key::F12, "F12", "F12"},
        {SDLK_KP_7, SDL_SCANCODE_KP_7, Key::Keypad7, "Keypad7", "Keypad 7"},
        {SDLK_BACKSLASH, SDL_SCANCODE_BACKSLASH, Key::Backslash, "Backslash", "\\"},
    };
    for (const Case& c : cases) {
        SDL_Event event{};
        event.type = SDL_KEYDOWN;
        event.key.keysym.sym = c.code;
        event.key.keysym.scancode = c.place;
        Input::Handle(event);
        RunFrames(1);
        EXPECT_THAT(Input::NewlyDown(), ElementsAre(c.key)) << c.name;
        EXPECT_EQ(KeyName(c.key), c.name);
        EXPECT_EQ(KeyLabel(c.key), c.label);
        Key read = Key::None;
        EXPECT_TRUE(KeyFromName(c.name, read) && read == c.key);
        event.type = SDL_KEYUP;
        event.key.keysym.sym = SDLK_UNKNOWN;  // the keyboard's language was changed meanwhile
        Input::Handle(event);
        RunFrames(1);
        EXPECT_TRUE(Input::WentUp(c.key));
    }
    EXPECT_EQ(static_cast<int>(Key::R), 114);  // numbers that data and prompts rely on
    EXPECT_EQ(static_cast<int>(Key::Mouse1), 324);
    Key kept = Key::T;
    EXPECT_FALSE(KeyFromName("Nonsense", kept));
    EXPECT_EQ(kept, Key::T);
    SDL_Event away{};
    away.type = SDL_WINDOWEVENT;
    away.window.event = SDL_WINDOWEVENT_FOCUS_LOST;
    Input::Press(Key::W);
    Input::Handle(away);
    RunFrames(1);
    EXPECT_FALSE(Input::IsDown(Key::W));

    SDL_Event pad{};
    pad.type = SDL_CONTROLLERBUTTONDOWN;
    for (const auto& [button, key] :
         {std::pair{SDL_CONTROLLER_BUTTON_DPAD_DOWN, Key::Down}, std::pair{SDL_CONTROLLER_BUTTON_A, Key::Enter}}) {
        pad.cbutton.button = static_cast<Uint8>(button);
        Input::Handle(pad);
        RunFrames(1);
        EXPECT_TRUE(Input::WentDown(key));
    }
}

}  // namespace
}  // namespace engine
