/*
 * Drives the key settings the way a player would: a numbered button is clicked, a key is pressed,
 * and the outcome is read from the input data, the saved texts and the words on screen. The
 * fixture puts five inputs of its own into the asset and names the buttons after their place in
 * that list, so a number given to Choose() is also an index into the inputs. A question stays open
 * until a key answers it or its screen closes, so tests let time run before they ask for another
 * action.
 */
#include "core/input/KeybindsUI.h"
#include "core/input/OpenScreens.h"
#include "engine/storage/KeyValues.h"
#include "support/Screen.h"
#include "support/TestWorld.h"

#include <gmock/gmock.h>

using engine::Key;
using engine::KeyValues;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

namespace core {
namespace {

/// Throwing, opening and selling must differ. Painting gives way to throwing, but not the other way round.
class KeybindsTest : public TestWorld {
protected:
    using Keys = std::vector<Key>;  // in this order

    KeybindsTest() {
        using enum InputKeyType;
        // A row holds whether the action is on the list, the action, its default key and the
        // actions it must differ from. The last part needn't be mutual: painting names throwing,
        // but throwing doesn't name painting, and the cases below rest on that.
        holder.inputs = {{true, Throw, Key::G, {CarryOpenCloseObject, FurnitureSellButton}},
                         {true, CarryOpenCloseObject, Key::R, {Throw, FurnitureSellButton}},
                         {true, FurnitureSellButton, Key::X, {Throw, CarryOpenCloseObject}},
                         {true, PaintButton, Key::Mouse1, {Throw}},
                         {false, OpenSuprizeBox, Key::T, {Throw}}};
        engine::SceneObject& settings = engine::CreateObject("Settings");
        settings.AddComponent<engine::Canvas>();
        engine::Instantiate(*engine::Template::Find("ui/keybinds"), &settings.GetTransform());
        RunFrames(2);
        int count = 0;
        // Only the second name counts up, so both buttons of a line share a number. The fifth
        // input isn't on the list, which leaves Key 0 to Key 3 for inputs 0 to 3.
        for (const auto* line : engine::World::Get().FindDeep("Lines")->GetComponentsInChildren<KeybindUI_Template>()) {
            line->selectKeycodeButton->Object().SetName("Key " + std::to_string(count));
            line->resetButton->Object().SetName("Reset " + std::to_string(count++));
        }
        KeybindsUI::OnKeybindChanged.Add(&settings, [this] { ++changes; });
    }
    // The fixture writes into an asset found by name, which would otherwise outlive the test with
    // its replaced inputs.
    ~KeybindsTest() override { engine::Assets::Clear(); }

    void Choose(int action) { Click("Key " + std::to_string(action)); }
    Keys Now() const {
        Keys keys;
        // Leaves out the fifth input, so the result has as many keys as the lists it is compared
        // with.
        for (int i = 0; i < 4; ++i) keys.push_back(holder.inputs[i].selectedKeycode);
        return keys;
    }
    static bool Asks() { return Screen().find("Press a key") != std::string::npos; }

    InputDataHolder& holder = *engine::Assets::Find<InputDataHolder>("input/keys");
    int changes = 0;
};

TEST_F(KeybindsTest, ActionsThatMustDifferMakeRoomForEachOther) {
    struct Case {
        const char* what;
        Keys before;
        int action;
        Key pressed;
        Keys after;
    };
    // In the swap, action 0 takes R and action 1 gets the freed G. In the third case action 2
    // holds G as well, and action 1 must differ from it, so it ends on T. Painting gives up Q to
    // throwing and gets G, but when painting asks for G, throwing keeps it and both share the key.
    for (const Case& c : {
             Case{"a free key", {Key::G, Key::R, Key::X, Key::Q}, 0, Key::K, {Key::K, Key::R, Key::X, Key::Q}},
             Case{"two swap", {Key::G, Key::R, Key::X, Key::Q}, 0, Key::R, {Key::R, Key::G, Key::X, Key::Q}},
             Case{
                 "the old key won't do", {Key::G, Key::R, Key::G, Key::Q}, 0, Key::R, {Key::R, Key::T, Key::G, Key::Q}},
             Case{"who gives way", {Key::G, Key::R, Key::X, Key::Q}, 0, Key::Q, {Key::Q, Key::R, Key::X, Key::G}},
             Case{"and who doesn't", {Key::G, Key::R, Key::X, Key::Q}, 3, Key::G, {Key::G, Key::R, Key::X, Key::G}},
         }) {
        for (int i = 0; i < 4; ++i) holder.inputs[i].ChangeKeybindAndSave(c.before[i]);
        Choose(c.action);
        EXPECT_TRUE(Asks()) << c.what;
        PressKey(c.pressed);
        RunSeconds(0.2f);  // until the question is gone
        EXPECT_EQ(Now(), c.after) << c.what;
        for (int i = 0; i < 4; ++i)
            EXPECT_EQ(KeyValues::GetText(holder.inputs[i].GetSavePath()), KeyName(c.after[i])) << c.what;
    }
    // One change for each of the five choices, even where two keys moved. The direct calls that
    // set up each case aren't counted.
    EXPECT_EQ(changes, 5);
    EXPECT_EQ(engine::Assets::Find<engine::InputAction>("input/drop_item")->MainKey(), Now()[0])
        << "tools are let go with the same key as boxes";
}

TEST_F(KeybindsTest, TheQuestionWaitsForAKey) {
    Choose(0);
    // Neither key is accepted, and the question stays open. The refusal names the action that
    // holds the key, and Escape then leaves without a change.
    PressKey(Key::W);
    PressKey(Key::LeftShift);
    EXPECT_TRUE(Asks());
    EXPECT_THAT(Screen(), HasSubstr("Left Shift is taken: Run."));
    PressKey(Key::Escape);
    RunSeconds(0.5f);
    EXPECT_FALSE(Asks());
    EXPECT_FALSE(OpenScreens::Any());
    EXPECT_EQ(changes, 0);

    Click("Settings");  // takes the focus from the button
    // With the keyboard alone: the key that presses the button isn't the answer yet, but may be.
    PressKey(Key::Tab);
    PressKey(Key::Enter);
    EXPECT_TRUE(Asks());
    PressKey(Key::Enter);
    EXPECT_THAT(Screen(), HasSubstr("Enter"));
    EXPECT_EQ(changes, 1);

    // Closed with its screen, it doesn't come back with it.
    RunSeconds(0.5f);
    Choose(1);
    engine::SceneObject& settings = *engine::World::Get().Find("Settings");
    // Switching the screen off has to end the question for good. If it were still waiting, K would
    // answer it and the count would rise to 2.
    settings.SetActive(false);
    settings.SetActive(true);
    PressKey(Key::K);
    EXPECT_FALSE(Asks());
    EXPECT_EQ(changes, 1);
}

TEST_F(KeybindsTest, OnlyTheOtherButtonsOfTheMouseCanBeChosen) {
    EXPECT_THAT(Screen(), Not(HasSubstr("Mouse")));  // they are pictures
    Choose(3);
    // Neither click may count as an answer, or the press that opened the question could also
    // settle it. Mouse3 is the first button here that does.
    Click("Settings", 0);  // the second half of a double click
    Click("Settings", 1);
    EXPECT_TRUE(Asks());
    EXPECT_EQ(Now()[3], Key::Mouse1);
    PressKey(Key::Mouse3);
    EXPECT_THAT(Screen(), HasSubstr("Mouse side 1"));
}

TEST_F(KeybindsTest, AChosenKeyTellsWhatElseItDoes) {
    EXPECT_THAT(Screen(), Not(HasSubstr("Also")));  // the usual keys get on with each other
    Choose(0);
    // The hut book isn't among the fixture's five inputs, so the hint looks beyond this list.
    // Sharing a key with it is allowed and merely mentioned.
    PressKey(Key::H);
    EXPECT_THAT(Screen(), HasSubstr("Also: The hut book"));
    RunSeconds(0.5f);
    Choose(3);
    PressKey(Key::R);
    EXPECT_THAT(Screen(), HasSubstr("Also: Open or close a box, Reload"));
}

TEST_F(KeybindsTest, KeysGoBackToTheirDefaults) {
    // Set directly, all five can hold the same key, which choosing on the screen would have
    // prevented. That way it shows that Reset 1 touches index 1 alone.
    for (InputData& input : holder.inputs) input.ChangeKeybindAndSave(Key::K);
    Click("Reset 1");
    EXPECT_THAT(Now(), ElementsAre(Key::K, Key::R, Key::K, Key::K));
    holder.ResetAll();
    EXPECT_THAT(Now(), ElementsAre(Key::G, Key::R, Key::X, Key::Mouse1));
    EXPECT_EQ(holder.inputs[4].selectedKeycode, Key::K);  // isn't on the list
}

}  // namespace
}  // namespace core
