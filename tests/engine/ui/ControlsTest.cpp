#include "engine/data/describe.h"
#include "engine/graphics/Renderer.h"
#include "engine/input/Input.h"
#include "support/Screen.h"
#include "support/TestWorld.h"

#include <gmock/gmock.h>

namespace engine {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

/// Writes down what controls tell, as data files attach it.
class Listener : public Component {
public:
    void Hear(std::string what) { heard.push_back(what); }
    void HearNumber(float number) { heard.push_back(Text(number)); }
    void HearText(std::string text) { heard.push_back("'" + text + "'"); }
    static std::vector<std::string> Take() { return std::exchange(heard, {}); }

private:
    static inline std::vector<std::string> heard;
    BOOST_DESCRIBE_CLASS(Listener, (Component), (Hear, HearNumber, HearText), (), ())
};
REGISTER_COMPONENT(Listener)

class ControlsTest : public TestWorld {
protected:
    void Show(const std::string& objects) {
        WriteData({{"scenes/screen.json",
                    R"({ "objects": [ { "name": "Screen", "Canvas": {}, "Listener": {}, "children": [)" + objects +
                        "] } ] }"}});
        ASSERT_TRUE(Scenes::Load("screen"));
        RunFrames(1);
        Listener::Take();
    }
};

constexpr const char* twoButtons = R"(
    { "name": "Play", "Element": { "position": [0, 100] }, "Button": { "text": "Play",
        "onClick": { "call": "Screen:Listener.Hear", "with": "play" } } },
    { "name": "Menu", "Group": {}, "children": [
        { "name": "Quit", "Element": { "position": [0, -100] }, "Button": { "text": "Quit",
            "onClick": { "call": "Screen:Listener.Hear", "with": "quit" } } } ] } )";

TEST_F(ControlsTest, AButtonIsClickedWhereItIsSeen) {
    Show(twoButtons);
    EXPECT_EQ(Screen(), "Play\nQuit\n");
    Click("Play");
    Click("Quit");
    EXPECT_THAT(Listener::Take(), ElementsAre("play", "quit"));
    PointAt("Play");
    Input::Press(Key::Mouse0);
    RunFrames(1);
    Input::MovePointerTo({1, 1});
    for (const auto change : {&Input::Release, &Input::Press, &Input::Release}) change(Key::Mouse0);
    RunFrames(1);
    EXPECT_FALSE(Find("Play").GetComponent<Button>()->IsPressed()) << "pressed again elsewhere within one frame";
    Drag("Play", "Quit");
    EXPECT_THAT(Listener::Take(), IsEmpty()) << "let go elsewhere";
    Click("Play", 1);
    EXPECT_THAT(Listener::Take(), IsEmpty()) << "the right button does nothing";

    Group& menu = *Find("Menu").GetComponent<Group>();
    menu.interactable = false;
    Click("Quit");
    menu.interactable = true;
    menu.SetAlpha(0);
    Click("Quit");
    EXPECT_THAT(Listener::Take(), IsEmpty());
    EXPECT_EQ(Screen(), "Play\n");
    menu.SetAlpha(1);
    menu.blocksPointer = false;
    Click("Quit");
    EXPECT_THAT(Listener::Take(), IsEmpty());
}

TEST_F(ControlsTest, WhatLiesInFrontIsClickedFirst) {
    Show(std::string(twoButtons) + R"(, { "name": "Question", "active": false, "Canvas": { "order": 5 }, "children": [
        { "name": "Scrim", "Surface": { "kind": "Scrim" } }, { "name": "Yes", "Element": { "position": [0, 100] },
            "Button": { "text": "Yes", "onClick": { "call": "Screen:Listener.Hear", "with": "yes" } } } ] },
        { "name": "Banner", "Element": { "size": [900, 600] }, "Surface": { "color": "sun" } })");
    Click("Play");
    EXPECT_THAT(Listener::Take(), ElementsAre("play")) << "plain surfaces let clicks through";
    Find("Play");
    SceneObject* question = World::Get().FindDeep("Question");
    question->SetActive(true);
    Click("Play");
    Click("Quit");
    EXPECT_THAT(Listener::Take(), ElementsAre("yes"));
    question->SetActive(false);
    Click("Quit");
    EXPECT_THAT(Listener::Take(), ElementsAre("quit"));
}

TEST_F(ControlsTest, QuickClicksCountForWhatStoodThereFirst) {
    Show(R"({ "name": "Hire", "Button": { "text": "Hire" } },
            { "name": "Dismiss", "active": false, "Button": { "text": "Dismiss" } },
            { "name": "More", "Element": { "position": [0, 90] }, "Button": { "text": "+" } })");
    std::vector<std::string> clicked;
    SceneObject &hire = Find("Hire").Object(), &dismiss = *World::Get().FindDeep("Dismiss");
    const auto replace = [&](SceneObject& before, SceneObject& after) {
        before.GetComponent<Button>()->onClick.Add(&before, [&] {
            clicked.push_back(before.Name());
            before.SetActive(false);
            after.SetActive(true);
        });
    };
    replace(hire, dismiss);
    replace(dismiss, hire);
    Find("More").GetComponent<Button>()->onClick.Add(&hire, [&] { clicked.push_back("+"); });
    const auto click = [] {
        Input::Press(Key::Mouse0);
        RunFrames(2);
        Input::Release(Key::Mouse0);
        RunFrames(2);
    };
    PointAt("Hire");
    for (int i = 0; i < 5; ++i) {
        click();
        RunSeconds(0.1f);
    }
    EXPECT_THAT(clicked, ElementsAre("Hire"));
    RunSeconds(0.5f);
    click();
    EXPECT_THAT(clicked, ElementsAre("Hire", "Dismiss"));
    Click("Hire");
    EXPECT_THAT(clicked, ElementsAre("Hire", "Dismiss", "Hire")) << "the pointer was elsewhere in between";

    PointAt("More");
    for (int i = 0; i < 3; ++i) click();
    EXPECT_THAT(clicked, ElementsAre("Hire", "Dismiss", "Hire", "+", "+", "+"))
        << "one and the same button counts each";

    Button& more = *Find("More").GetComponent<Button>();
    more.onClick.Add(&more, [&] { more.SetText(more.GetText() == "Play" ? "Pause" : "Play"); });
    RunSeconds(0.5f);
    for (int i = 0; i < 3; ++i) click();
    EXPECT_EQ(more.GetText(), "Play") << "unless it has become another one";
}

TEST_F(ControlsTest, AQuickClickIsNotMeantForWhatAClickOrKeyInTheWorldHasJustOpened) {
    WriteData({{"scenes/screen.json", R"({ "objects": [ { "name": "Screen", "Canvas": {}, "Listener": {}, "children": [
            { "name": "Ride", "Element": { "position": [0, 100] }, "Button": { "text": "Ride",
                "onClick": { "call": "Screen:Listener.Hear", "with": "ride" } } } ] },
        { "name": "Eye", "position": [0, 0, -5], "Camera": {} },
        { "name": "Lever", "BoxCollider": {}, "PointerEvents": {
            "onClick": { "call": "Screen:Listener.Hear", "with": "lever" } } } ] })"}});
    ASSERT_TRUE(Scenes::Load("screen"));
    RunFrames(1);
    const auto click = [](Vec2 place) { Drag(place, place); };
    for (const Vec2 place : {Find("Ride").ScreenCenter(), Vec2(Camera::Main()->WorldToScreen(Vec3(0)))})
        for (const bool byKey : {false, true}) {
            Input::LockPointer(true);
            byKey ? Interface::UsedByKey() : click({1, 1});
            Input::LockPointer(false);
            click(place);
            EXPECT_THAT(Listener::Take(), IsEmpty());
            RunSeconds(0.6f);
            click(place);
            EXPECT_EQ(Listener::Take().size(), 1u);
        }
}

TEST_F(ControlsTest, AQuickClickLeavesTheKeyboardToTheFieldThatHasJustOpened) {
    Show(R"({ "name": "Dialog", "Element": { "size": [600, 300] },
        "Surface": { "kind": "Paper", "catchesPointer": true },
        "children": [ { "name": "Price", "Element": { "size": [300, 50] }, "TextField": { "kind": "Decimal" } } ] })");
    TextField& price = *Find("Price").GetComponent<TextField>();
    const Vec2 paper = Find("Dialog").GetComponent<Element>()->ScreenCenter() + Vec2(0, 100);
    Input::LockPointer(true);
    Drag({1, 1}, {1, 1});
    Input::LockPointer(false);
    price.Focus();
    Drag(paper, paper);
    TypeText("5");
    RunSeconds(0.6f);
    Drag(paper, paper);
    TypeText("6");
    EXPECT_EQ(price.GetText(), "5") << "the first click is the second half of a double click, the other one isn't";
}

TEST_F(ControlsTest, APressCountsWhereItHappenedHoweverLongAFrameTakes) {
    Show(twoButtons);
    const Vec2 quit = Find("Quit").GetComponent<Element>()->ScreenCenter(),
               play = Find("Play").GetComponent<Element>()->ScreenCenter();
    Input::MovePointerTo(play);
    Input::Press(Key::Mouse0);
    Input::Release(Key::Mouse0);
    Input::MovePointerTo(quit);
    RunFrames(1);
    EXPECT_THAT(Listener::Take(), ElementsAre("play"));
    Input::Press(Key::Mouse0);
    Input::MovePointerTo(play);
    RunFrames(1);
    Input::Release(Key::Mouse0);
    Input::MovePointerTo(quit);
    RunFrames(1);
    EXPECT_THAT(Listener::Take(), IsEmpty()) << "let go elsewhere";
}

TEST_F(ControlsTest, KeysReachEveryControl) {
    Show(twoButtons);
    PressKey(Key::Enter);
    EXPECT_THAT(Listener::Take(), IsEmpty()) << "nobody has the focus";
    PressKey(Key::Down);
    PressKey(Key::Enter);
    PressKey(Key::Down);
    PressKey(Key::Space);
    PressKey(Key::Down);  // there is nothing further down
    PressKey(Key::Enter);
    PressKey(Key::Tab);
    PressKey(Key::Enter);
    EXPECT_THAT(Listener::Take(), ElementsAre("play", "quit", "quit", "play"));
    Click("Quit");
    PressKey(Key::Enter);
    EXPECT_THAT(Listener::Take(), ElementsAre("quit")) << "after a click keys belong to the game again";
}

TEST_F(ControlsTest, KeysGoOnWhereAClickHasJustClosedAPart) {
    Show(twoButtons);
    SceneObject& menu = Find("Menu").Object();
    Find("Play").GetComponent<Button>()->onClick.Add(&menu, [&] { menu.SetActive(false); });
    PointAt("Play");
    Input::Press(Key::Mouse0);
    RunFrames(1);
    Input::Release(Key::Mouse0);
    Input::Press(Key::Tab);  // within the same frame
    RunFrames(1);
    PressKey(Key::Enter);
    EXPECT_THAT(Listener::Take(), ElementsAre("play", "play"));
}

TEST_F(ControlsTest, OneToggleOfAGroupIsOn) {
    Show(R"({ "name": "Choice", "Element": { "size": [600, 50] }, "Row": {},
        "ToggleGroup": { "onChange": "Screen:Listener.HearNumber" }, "children": [
        { "name": "A", "Toggle": { "text": "A", "look": "Segment", "on": true } },
        { "name": "B", "Toggle": { "text": "B", "look": "Segment" } }, { "name": "C", "Toggle": {} } ] },
        { "name": "Alone", "Element": { "position": [0, -100] }, "Toggle": { "onChange": "Screen:Listener.HearText" } })");
    const ToggleGroup& group = *Find("Choice").GetComponent<ToggleGroup>();
    Click("C");
    Click("C");
    EXPECT_EQ(group.ChosenIndex(), 2);
    EXPECT_THAT(Listener::Take(), ElementsAre("2")) << "the chosen one stays on";
    Find("B").GetComponent<Toggle>()->SetQuietly(true);
    EXPECT_EQ(group.ChosenIndex(), 1);
    EXPECT_FALSE(Find("C").GetComponent<Toggle>()->IsOn());
    EXPECT_THAT(Listener::Take(), IsEmpty());
    Click("Alone");
    Click("Alone");
    EXPECT_THAT(Listener::Take(), ElementsAre("'true'", "'false'"));
}

TEST_F(ControlsTest, ASliderFollowsHandAndKeys) {
    Show(R"({ "name": "Slider", "Element": { "size": [300, 40] }, "Slider": { "least": 0, "most": 100, "whole": true,
        "showsValue": true, "unit": "%", "onChange": "Screen:Listener.HearNumber" } })");
    Slider& slider = *Find("Slider").GetComponent<Slider>();
    const Vec2 left = Find("Slider").ToScreen({0, 20}), right = Find("Slider").ToScreen({300, 20});
    Drag(left, right);
    EXPECT_EQ(slider.Value(), 100);
    EXPECT_EQ(Listener::Take().back(), "100");
    EXPECT_EQ(Screen(), "100%\n");
    slider.SetQuietly(37.4f);
    EXPECT_EQ(slider.Value(), 37);
    slider.SetValue(37);
    EXPECT_THAT(Listener::Take(), IsEmpty());
    PressKey(Key::Right);
    EXPECT_THAT(Listener::Take(), ElementsAre("42"));
}

TEST_F(ControlsTest, ADropdownOpensAListOverEverything) {
    Show(R"({ "name": "Window", "Element": { "size": [400, 60] }, "Mask": {}, "children": [
        { "name": "Choice", "Element": { "size": [300, 50] }, "Dropdown": { "options": ["Off", "Sharp", "Soft"],
            "onChange": "Screen:Listener.HearNumber" } } ] },
        { "name": "Below", "Element": { "position": [0, -70] }, "Button": { "text": "Below",
            "onClick": { "call": "Screen:Listener.Hear", "with": "below" } } })");
    Click("Choice");
    EXPECT_THAT(Screen(), HasSubstr("Sharp"));
    Click("Option 1");
    EXPECT_THAT(Listener::Take(), ElementsAre("1")) << "not the button that lies under the list";
    EXPECT_EQ(Screen(), "Sharp\nBelow\n");

    Click("Choice");
    Input::Press(Key::Escape);
    RunFrames(1);
    Input::Release(Key::Escape);
    EXPECT_EQ(Screen(), "Sharp\nBelow\n");
    Click("Choice");
    PressKey(Key::Down);
    PressKey(Key::Enter);
    EXPECT_THAT(Listener::Take(), ElementsAre("2"));
    Dropdown& choice = *Find("Choice").GetComponent<Dropdown>();
    choice.SetOptions({"One"});
    EXPECT_EQ(choice.Value(), 0);
    choice.SetOptions({});
    Click("Choice");
    EXPECT_FALSE(choice.IsOpen());
}

TEST_F(ControlsTest, ATextFieldTakesWhatIsTyped) {
    Show(R"({ "name": "Price", "Element": { "size": [300, 50] }, "TextField": { "kind": "Decimal", "limit": 6,
        "hint": "0.00", "onSubmit": "Screen:Listener.HearText" } },
        { "name": "Name", "Element": { "size": [300, 50], "position": [0, 100] }, "TextField": { "text": "Café",
            "onEnd": "Screen:Listener.HearText" } })");
    TextField& price = *Find("Price").GetComponent<TextField>();
    EXPECT_THAT(Screen(), HasSubstr("0.00"));
    TypeText("7");
    EXPECT_EQ(price.GetText(), "") << "it has no focus";
    Click("Price");
    TypeText("1a9.5.0");
    EXPECT_EQ(price.GetText(), "19.50");
    TypeText("99");
    EXPECT_EQ(price.GetText(), "19.509") << "no longer than its limit";
    PressKey(Key::Backspace);
    price.SelectAll();
    TypeText("i");
    EXPECT_EQ(price.GetText(), "19.50") << "a letter that can't stand there wipes nothing";
    TypeText("é");
    EXPECT_EQ(price.GetText(), "2") << "the key of the 2 on a French keyboard, without Shift";
    TypeText("5");
    PressKey(Key::Enter);
    EXPECT_THAT(Listener::Take(), ElementsAre("'25'"));
    EXPECT_FALSE(Input::IsTyping());
    Click("Price");
    TypeText("8");
    EXPECT_EQ(price.GetText(), "8") << "in place of the old one";
    Click("Price");
    TypeText("9");
    EXPECT_EQ(price.GetText(), "9") << "also where one was typing already";
    price.SetText("1234");
    const Vec2 begin = Find("Price").ScreenCenter() - Vec2(134, 0), farther = begin + Vec2(12, 0);
    Drag(begin, farther);
    TypeText("56");
    EXPECT_EQ(price.GetText(), "56") << "a click by a hand that still moves";
    Input::MovePointerTo(begin);
    Input::Press(Key::Mouse0);
    RunSeconds(0.3f);
    Input::MovePointerTo(farther);
    RunFrames(1);
    Input::Release(Key::Mouse0);
    RunFrames(1);
    TypeText("7");
    EXPECT_EQ(price.GetText(), "76") << "dragging marks a part";
    PressKey(Key::Escape);

    TextField& name = *Find("Name").GetComponent<TextField>();
    Click("Name");
    PressKey(Key::End);
    PressKey(Key::Backspace);
    EXPECT_EQ(name.GetText(), "Caf") << "a letter of two bytes goes as a whole";
    name.SelectAll();
    Input::Press(Key::LeftControl);
    PressKey(Key::X);
    EXPECT_EQ(name.GetText(), "");
    PressKey(Key::V);
    PressKey(Key::V);
    Input::Release(Key::LeftControl);
    EXPECT_EQ(name.GetText(), "CafCaf");
    PressKey(Key::Escape);
    EXPECT_THAT(Listener::Take(), ElementsAre("'CafCaf'"));
}

TEST_F(ControlsTest, AListThatRunsSidewaysLeadsToItsLastCard) {
    std::string cards;
    for (int i = 0; i < 12; ++i)
        cards += Text(
            i ? "," : "", R"({ "name": "Card )", i,
            R"(", "Element": { "size": [90, 100] }, "Button": { "onClick": { "call": "Screen:Listener.Hear", "with": ")",
            i, R"(" } } })");
    Show(R"({ "name": "List", "Element": { "size": [400, 120] }, "Scroll": { "sideways": true }, "children": [
        { "name": "Cards", "Element": {}, "Row": {}, "children": [)" +
         cards + "] } ] }");
    RunFrames(2);
    PointAt("List");
    Input::TurnWheel({0, -100});
    RunSeconds(1);
    Click("Card 11");
    EXPECT_THAT(Listener::Take(), ElementsAre("11"));
}

TEST_F(ControlsTest, AListScrollsToItsEndAndNoFurther) {
    std::string rows;
    for (int i = 0; i < 20; ++i)
        rows +=
            Text(i ? "," : "", R"({ "name": "Row )", i, R"(", "Element": { "size": [-1, 50] }, "Button": { "text": ")",
                 i, R"(", "onClick": { "call": "Screen:Listener.Hear", "with": ")", i, R"(" } } })");
    Show(R"({ "name": "List", "Element": { "size": [400, 200] }, "Scroll": {}, "children": [
        { "name": "Rows", "Element": {}, "Column": {}, "children": [)" +
         rows + "] } ] }");
    Scroll& list = *Find("List").GetComponent<Scroll>();
    Click("Row 1");
    Click("Row 8");
    EXPECT_THAT(Listener::Take(), ElementsAre("1")) << "the other one is cut off";
    PointAt("List");
    Input::TurnWheel({0, -100});
    RunSeconds(1);
    EXPECT_FLOAT_EQ(list.Value(), 1);
    Click("Row 19");
    EXPECT_THAT(Listener::Take(), ElementsAre("19"));
    list.Show(Find("Row 3"));
    RunSeconds(1);
    Click("Row 3");
    EXPECT_THAT(Listener::Take(), ElementsAre("3"));
    Click("Row 5");
    for (int i = 0; i < 9; ++i) PressKey(Key::Down);
    RunSeconds(1);
    PressKey(Key::Enter);
    EXPECT_THAT(Listener::Take(), ElementsAre("5", "14")) << "keys go beyond what is in sight";
    EXPECT_THAT(Screen(), HasSubstr("14"));
    list.Show(Find("Row 3"));
    RunSeconds(1);
    // Dragging a row moves the list and doesn't click.
    const float before = list.Value();
    Drag(Find("Row 5").ScreenCenter(), Find("Row 5").ScreenCenter() + Vec2(0, 60));
    RunSeconds(1);
    EXPECT_GT(list.Value(), before);
    EXPECT_THAT(Listener::Take(), IsEmpty());
}

TEST_F(ControlsTest, PointerEventsReachDataAndParents) {
    Show(R"({ "name": "Card", "Element": { "size": [300, 200] }, "Surface": { "kind": "Card" }, "PointerEvents": {
            "onEnter": { "call": "Screen:Listener.Hear", "with": "in" }, "onLeave": { "call": "Screen:Listener.Hear", "with": "out" },
            "onClick": { "call": "Screen:Listener.Hear", "with": "card" } }, "children": [
        { "name": "Buy", "Element": { "anchor": "bottom", "margin": 10 }, "Button": { "text": "Buy",
            "onClick": { "call": "Screen:Listener.Hear", "with": "buy" } } } ] })");
    Input::MovePointerTo({1, 1});
    RunFrames(1);
    Click("Card");
    Click("Buy");
    EXPECT_THAT(Listener::Take(), ElementsAre("in", "card", "buy")) << "the card isn't left for what lies on it";
    Input::MovePointerTo({1, 1});
    RunFrames(1);
    EXPECT_THAT(Listener::Take(), ElementsAre("out"));
    Input::LockPointer(true);
    Input::MovePointerTo(Find("Card").ScreenCenter());
    RunFrames(1);
    EXPECT_THAT(Listener::Take(), IsEmpty()) << "while the pointer steers the view it touches nothing";
    Input::LockPointer(false);
}

TEST_F(ControlsTest, CanvasesAndThingsInTheWorldAreClickedToo) {
    WriteData({{"scenes/screen.json", R"({ "objects": [ { "name": "Screen", "Listener": {} },
        { "name": "Eye", "position": [5, 2, -3], "rotation": [0, 20, 0], "Camera": {} },
        { "name": "Wall", "position": [6, 2.2, 0], "rotation": [10, -15, 0], "Canvas": { "place": "World" }, "children": [
            { "name": "On the wall", "Element": { "anchor": "top left" }, "Button": { "text": "Hm",
                "onClick": { "call": "Screen:Listener.Hear", "with": "wall" } } } ] },
        { "name": "Glass", "Canvas": { "place": "Camera", "distance": 2 }, "children": [
            { "name": "On the glass", "Element": { "anchor": "bottom left" }, "Button": { "text": "Ah",
                "onClick": { "call": "Screen:Listener.Hear", "with": "glass" } } } ] },
        { "name": "Who looks from a seat", "position": [6.25, 1.1, -0.5], "CapsuleMover": {} },
        { "name": "Box", "position": [7.5, 2, 2], "BoxCollider": {}, "PointerEvents": {
            "onClick": { "call": "Screen:Listener.Hear", "with": "box" } } } ] })"}});
    ASSERT_TRUE(Scenes::Load("screen"));
    RunFrames(2);
    Click("On the wall");
    Click("On the glass");
    const auto clickBox = [] {
        const Vec2 at = Camera::Main()->WorldToScreen({7.5f, 2, 2});
        Drag(at, at);
    };
    clickBox();
    EXPECT_THAT(Listener::Take(), ElementsAre("wall", "glass", "box"));
    World::Get().Find("Wall")->GetTransform().SetEulerAngles({0, 180, 0});
    RunFrames(1);
    Click("On the wall");
    EXPECT_THAT(Listener::Take(), IsEmpty()) << "it is seen from behind";
    SceneObject& cover = CreateObject("Cover");
    cover.AddComponent<Canvas>();
    cover.AddComponent<Surface>().kind = SurfaceKind::Scrim;
    clickBox();
    EXPECT_THAT(Listener::Take(), IsEmpty()) << "the interface comes first";
}

TEST_F(ControlsTest, TheWorldIsOnlyDrawnWhereItIsSeen) {
    Show(R"({ "name": "Scrim", "active": false, "Surface": { "kind": "Scrim" } },
        { "name": "Program", "active": false, "Surface": { "color": "night" } })");
    const auto backdrop = [](bool scrim, bool program, float scale) {
        World::Get().FindDeep("Scrim")->SetActive(scrim);
        World::Get().FindDeep("Program")->SetActive(program);
        Time::scale = scale;
        RunFrames(2);
        return std::exchange(Time::scale, 1.0f), Renderer::backdrop;
    };
    using enum Renderer::Backdrop;
    EXPECT_EQ(backdrop(false, false, 0), Live);
    EXPECT_EQ(backdrop(true, false, 1), Live) << "the game goes on behind it";
    EXPECT_EQ(backdrop(true, false, 0), Kept);
    EXPECT_EQ(backdrop(true, true, 1), None);
    CreateObject("Eye").AddComponent<Camera>();
    CreateObject("Picture of a car").AddComponent<Camera>();
    EXPECT_EQ(backdrop(false, true, 1), Live) << "a screen shows what the other camera sees";
}

TEST_F(ControlsTest, APanelOpensAndClosesInItsOwnTime) {
    Show(R"({ "name": "Panel", "active": false, "Element": { "size": [400, 200] }, "Surface": { "kind": "Paper" },
        "PanelMotion": { "onClosed": { "call": "Screen:Listener.Hear", "with": "closed" } }, "children": [
        { "name": "Ok", "Button": { "text": "Ok", "onClick": { "call": "Screen:Listener.Hear", "with": "ok" } } } ] })");
    PanelMotion& panel = *World::Get().FindDeep("Panel")->GetComponent<PanelMotion>();
    Time::scale = 0;
    panel.Open();
    Click("Ok");
    EXPECT_THAT(Listener::Take(), ElementsAre("ok")) << "clicks count from the first frame";
    RunSeconds(0.3f);
    EXPECT_EQ(panel.GetTransform().LocalScale(), Vec3(1));
    panel.Close();
    RunSeconds(0.06f);
    panel.Open();
    RunSeconds(0.5f);
    EXPECT_TRUE(panel.Object().IsActive()) << "opened again while it was closing";
    PointAt("Ok");
    Input::Press(Key::Mouse0);
    RunFrames(1);
    panel.Close();
    Input::Release(Key::Mouse0);
    RunFrames(1);
    Click("Ok");
    ASSERT_TRUE(panel.Object().IsActive());
    EXPECT_THAT(Listener::Take(), IsEmpty()) << "what closes takes no more clicks";
    RunSeconds(0.2f);
    EXPECT_FALSE(panel.Object().IsActive());
    EXPECT_THAT(Listener::Take(), ElementsAre("closed"));
    Time::scale = 1;
}

}  // namespace
}  // namespace engine
