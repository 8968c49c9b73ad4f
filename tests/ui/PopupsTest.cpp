#include "core/EventManager.h"
#include "engine/input/Input.h"
#include "engine/ui/Interface.h"
#include "support/Screen.h"
#include "support/TestWorld.h"
#include "ui/InfoPopup.h"
#include "ui/InfoPopupController.h"
#include "ui/MessageDisplayerUI.h"
#include "ui/PanelSelection.h"
#include "ui/PopupInputField.h"
#include "world/day/NotificationUI.h"
#include "world/day/WorldManager.h"

#include <gmock/gmock.h>

using testing::HasSubstr;
using testing::Not;

namespace ui {
namespace {

using engine::Key;
using engine::Vec2;

class PopupsTest : public TestWorld {
protected:
    PopupsTest() {
        EXPECT_TRUE(engine::Scenes::Load("director"));
        RunSeconds(0.5f);
    }
    ~PopupsTest() override { engine::Texts::SetLanguage("en"); }
};

TEST_F(PopupsTest, ATextIsAskedForAndGivenOnce) {
    std::string answers;
    const auto ask = [&] {
        PopupInputField::OpenPopup(
            "Name it", "Comet", [&](const std::string& name) { answers += name + ";"; }, [&] { answers += "none;"; });
        RunSeconds(0.4f);
    };
    ask();
    Click("Approve");
    Click("Approve");  // it is closing already
    EXPECT_EQ(answers, "Comet;");
    ask();
    TypeText("Meteor");  // in place of the old name
    PressKey(Key::Enter);
    RunSeconds(0.4f);
    EXPECT_EQ(answers, "Comet;Meteor;");
    EXPECT_THAT(Screen(), Not(HasSubstr("Name it")));
    ask();
    PressKey(Key::Escape);
    ask();
    Click("Director/Text question/Panel/Buttons/Cancel");
    EXPECT_EQ(answers, "Comet;Meteor;none;none;");
}

/// In every corner, and in both reading directions, the explanation is wholly on the screen and near the pointer.
TEST_F(PopupsTest, AnExplanationStaysOnTheScreen) {
    engine::Element& box = Find("Director/Explanation/Box");
    for (const char* language : {"en", "ar"}) {
        engine::Texts::SetLanguage(language);
        for (const Vec2 pointer : {Vec2(5, 5), {1275, 5}, {5, 715}, {1275, 715}, {640, 360}}) {
            engine::Input::MovePointerTo(pointer);
            RunFrames(1);
            InfoPopupController::ShowInfo("Gems buy what money can't.");
            RunFrames(1);
            const Vec2 low = box.ToScreen(Vec2(0)), high = box.ToScreen(box.Size());
            EXPECT_GE(std::min(low.x, high.x), -0.5f) << language << pointer.x;
            EXPECT_LE(std::max(low.x, high.x), 1280.5f) << language << pointer.x;
            EXPECT_GE(low.y, -0.5f);
            EXPECT_LE(high.y, 720.5f);
            EXPECT_TRUE(pointer.y < low.y || pointer.y > high.y) << "it hides what it explains";
            EXPECT_LT(glm::distance(box.ScreenCenter(), pointer), box.Size().x);
        }
    }
}

/// What a held key repeats in every frame is told now and then, also while the game is paused.
TEST_F(PopupsTest, MessagesDoNotCrowd) {
    int shown = 0;
    MessageDisplayerUI::onCenterMessage.Add([&](const std::string&, MessageDisplayerColorType) { ++shown; });
    const auto tell = [](bool gated) {
        MessageDisplayerUI::ShowMessage_Center("No room", false, MessageDisplayerColorType::Red, gated);
    };
    for (const float scale : {1.0f, 0.0f}) {
        engine::Time::scale = scale;
        shown = 0;
        RunSeconds(0.6f);
        tell(true);
        RunSeconds(0.3f);
        tell(true);
        EXPECT_EQ(shown, 1);
        RunSeconds(0.3f);
        tell(true);
        EXPECT_EQ(shown, 2);
        tell(false);
        EXPECT_EQ(shown, 3);
    }
    EXPECT_THAT(Screen(), HasSubstr("No room"));
    MessageDisplayerUI::onCenterMessage.Clear();
}

TEST_F(PopupsTest, NotificationsReplaceTheOldestAndMakeRoomForTheComputer) {
    engine::SceneObject& screens = engine::Instantiate(*engine::Template::Find("ui/player_interface"));
    RunFrames(2);
    auto& notifications = *screens.GetComponentInChildren<world::NotificationUI>();
    for (const char* text : {"first", "second", "third", "fourth"}) notifications.AddNewNotification(text, "");
    EXPECT_THAT(Screen(), HasSubstr("second\nthird\nfourth"));
    EXPECT_THAT(Screen(), Not(HasSubstr("first")));
    core::EventManager::computerScreenEnter.Raise();
    EXPECT_THAT(Screen(), Not(HasSubstr("fourth")));
    core::EventManager::computerScreenExit.Raise();
    EXPECT_THAT(Screen(), HasSubstr("fourth"));
    world::WorldManager::ShopIsClosing.Raise();
    EXPECT_THAT(Screen(), Not(HasSubstr("fourth")));
}

TEST_F(PopupsTest, SentencesWithNumbersAgreeWithThem) {
    const struct {
        int days;
        const char *english, *turkish, *arabic;
    } cases[] = {
        {0, "Last day", "Son gün", "اليوم الأخير"},
        {1, "One day left", "Bir gün kaldı", "بقي يوم واحد"},
        {2, "Two days left", "İki gün kaldı", "بقي يومان"},
        {3, "3 days left", "3 gün kaldı", "بقي 3 أيام"},
        {11, "11 days left", "11 gün kaldı", "بقي 11 يومًا"},
        {100, "100 days left", "100 gün kaldı", "بقي 100 يوم"},
        {101, "101 days left", "101 gün kaldı", "بقي 101 يوم"},
    };
    for (const auto& c : cases) {
        const auto left = engine::Phrase::Counted("Counts/daysLeft", c.days);
        for (const auto& [language, says] : {std::pair("tr", c.turkish), {"ar", c.arabic}, {"en", c.english}}) {
            ASSERT_TRUE(engine::Texts::SetLanguage(language));  // while the phrase is in sight
            EXPECT_EQ(left.Now(), says);
        }
    }
}

using WindowTest = TestWorld;

TEST_F(WindowTest, TabsShowOnePageAtATimeAndBeginWithTheFirst) {
    WriteData({{"scenes/window.json", R"({ "objects": [ { "name": "Screen", "Canvas": {}, "children": [
        { "name": "Window", "active": false, "PanelSelection": { "buttons": "Tabs", "panels": ["First", "Second", null] },
          "children": [
            { "name": "Tabs", "Element": { "anchor": "top" }, "ToggleGroup": {}, "Row": {}, "children": [
                { "name": "One", "Element": { "size": [100, 50] }, "Toggle": { "on": true } },
                { "name": "Two", "Element": { "size": [100, 50] }, "Toggle": {} },
                { "name": "Soon", "Element": { "size": [100, 50] }, "Toggle": { "interactable": false } } ] },
            { "name": "First", "ComputerWindowTab": {} },
            { "name": "Second", "ComputerWindowTab": {}, "active": false } ] } ] } ] })"}});
    ASSERT_TRUE(engine::Scenes::Load("window"));
    RunFrames(2);
    auto& window = *engine::World::Get().FindFirst<PanelSelection>(true);
    const auto shown = [&] {
        std::string pages;
        for (const char* page : {"First", "Second"})
            if (window.GetTransform().FindDeep(page)->Object().IsActiveInTree()) pages += page;
        return pages;
    };
    window.OpenUI();
    EXPECT_EQ(shown(), "First");
    Click("Two");
    EXPECT_EQ(shown(), "Second");
    Click("Soon");
    EXPECT_EQ(shown(), "Second");
    window.CloseUI();
    EXPECT_EQ(shown(), "");
    window.OpenUI();
    EXPECT_EQ(shown(), "First");
}

}  // namespace
}  // namespace ui
