#include "core/GameSettings.h"
#include "core/input/OpenScreens.h"
#include "core/record/PlayerDatabase.h"
#include "core/saves/LevelManager.h"
#include "core/saves/SaveLoadManager.h"
#include "engine/graphics/Window.h"
#include "engine/input/Input.h"
#include "engine/storage/Background.h"
#include "engine/storage/UserFiles.h"
#include "engine/ui/Interface.h"
#include "screens/FerrowLogo.h"
#include "screens/SaveFileTransferUI.h"
#include "support/Screen.h"
#include "support/TestWorld.h"
#include "ui/FadeScreenUI.h"
#include "ui/PoppupManager.h"
#include "ui/PopupInputField.h"

#include <gmock/gmock.h>

#include <fstream>

using testing::AllOf;
using testing::AnyOf;
using testing::HasSubstr;
using testing::Not;

namespace screens {
namespace {

using engine::Key;
using engine::Time;

/// The real menu and the real shop, without a window.
class MenusTest : public TestWorld {
protected:
    MenusTest() { screens::FerrowLogo::gameOpenedFirstTime = true; }
    void EnterShop() {
        ASSERT_TRUE(engine::Scenes::Load("menu"));
        RunSeconds(0.5f);
        int loads = 0;
        core::LevelManager::onGameLoadStart.Add(core::LevelManager::Instance(), [&] { ++loads; });
        Click("Start");
        Click("Start");
        RunSeconds(0.1f);
        EXPECT_THAT(Screen(), HasSubstr(core::LevelManager::Instance()->loadingRandomText));
        EXPECT_NE(core::LevelManager::Instance()->loadingRandomText, "");
        RunSeconds(2, 0.05f);
        EXPECT_EQ(loads, 1);
        core::LevelManager::onGameLoadStart.RemoveAll(core::LevelManager::Instance());
        ASSERT_EQ(engine::Scenes::Active(), "shop");
    }
    /// Unhurriedly, where the pointer is.
    static void ClickOn() {
        for (int clicks = 0; clicks < 4; ++clicks) {
            RunSeconds(0.6f);
            PressKey(Key::Mouse0);
        }
        RunSeconds(0.5f);
    }
};

TEST_F(MenusTest, AGameIsStartedPausedSavedAndContinued) {
    ASSERT_TRUE(engine::Scenes::Load("menu"));
    RunSeconds(0.5f);
    EXPECT_THAT(Screen(), Not(HasSubstr("Continue")));
    EXPECT_THAT(Screen(), Not(HasSubstr("Load")));
    EnterShop();
    EXPECT_FALSE(ui::FadeScreenUI::fadeActive);
    EXPECT_THAT(Screen(), HasSubstr("$500.00"));
    EXPECT_THAT(Screen(), HasSubstr("09:00 am"));
    EXPECT_THAT(Screen(), HasSubstr("0 / 200 XP"));
    core::PlayerDatabase::Instance()->UpdatePocketMoneyCount(engine::Money(123), false);

    PressKey(Key::Escape);
    PressKey(Key::Escape);  // too soon after the first
    RunSeconds(0.5f);
    EXPECT_EQ(Time::scale, 0);
    EXPECT_THAT(Screen(), HasSubstr("Paused"));
    Click("Player interface/Pause/Panel/Save");
    RunSeconds(0.5f);
    EXPECT_THAT(Screen(), HasSubstr("Save game"));
    Click("Player interface/Pause/Save slots/Panel/Slot 2/Use");
    RunFrames(1);
    engine::Background::Finish();
    RunSeconds(0.5f);
    EXPECT_THAT(Screen(), HasSubstr("Saved game 2"));
    PressKey(Key::Escape);  // the slots
    RunSeconds(0.5f);
    EXPECT_THAT(Screen(), HasSubstr("Paused"));
    PressKey(Key::Escape);
    RunSeconds(0.5f);
    EXPECT_EQ(Time::scale, 1);
    EXPECT_FALSE(engine::Input::IsPointerShown());

    core::LevelManager::Instance()->QuitToMenu();
    RunSeconds(6, 0.05f);
    ASSERT_EQ(engine::Scenes::Active(), "menu");
    Click("Continue");
    RunSeconds(6, 0.05f);
    EXPECT_EQ(engine::Scenes::Active(), "shop");
    EXPECT_THAT(Screen(), HasSubstr("$623.00"));
}

/// The slot of the running game is saved into at a click, another one only after a question.
TEST_F(MenusTest, AnotherGameIsReplacedOnlyWhenThePlayerWantsIt) {
    EnterShop();
    const auto save = [](const std::string& slot) {
        Click("Player interface/Pause/Save slots/Panel/Slot " + slot + "/Use");
        RunSeconds(0.5f);
    };
    const auto finish = [] {
        engine::Background::Finish();
        RunSeconds(0.5f);
    };
    PressKey(Key::Escape);  // closes the welcome
    PressKey(Key::Escape);
    RunSeconds(0.5f);
    Click("Player interface/Pause/Panel/Save");
    for (const char* slot : {"1", "2", "2"}) {
        save(slot);
        finish();
        EXPECT_THAT(Screen(), AllOf(HasSubstr("Day 0 \u00B7 Level 1 \u00B7 $500.00"), Not(HasSubstr("Save over it?"))));
    }
    core::PlayerDatabase::Instance()->UpdatePocketMoneyCount(engine::Money(11), false);
    for (const char* answer : {"No", "Yes"}) {
        save("1");
        EXPECT_THAT(Screen(), HasSubstr("Save over it?"));
        Click(std::string("Director/Question/Panel/Buttons/") + answer);
        RunFrames(3);
        finish();
        EXPECT_EQ(core::LevelManager::Instance()->CurrentSaveId(), *answer == 'N' ? 1 : 0);
        ClickOn();
        EXPECT_THAT(Screen(), Not(HasSubstr("Save over it?"))) << "the next game lies below that answer";
    }
    EXPECT_THAT(Screen(), HasSubstr("Level 1 \u00B7 $511.00"));

    core::LevelManager::Instance()->LoadGame(1);
    RunSeconds(6, 0.05f);
    EXPECT_EQ(core::SaveLoadManager::LastSaveID(), 1) << "\"Continue\" leads to what was played last";

    core::LevelManager::Instance()->SaveCurrentGame(2);
    RunFrames(3);
    finish();
    core::LevelManager::Instance()->QuitToMenu();
    RunSeconds(6, 0.05f);
    Click("Start");
    RunSeconds(2);
    EXPECT_THAT(Screen(), HasSubstr("All three slots are taken"));
    EXPECT_EQ(engine::Scenes::Active(), "menu");
}

/// From the menu of a new game as well as by the window's own button.
TEST_F(MenusTest, NobodyLosesAGameWithoutAWord) {
    EnterShop();
    RunSeconds(4);
    PressKey(Key::Escape);  // closes the welcome
    PressKey(Key::Escape);
    RunSeconds(0.5f);
    for (const char* answer : {"Director/Question/Panel/Buttons/No", ""}) {
        Click("Player interface/Pause/Panel/Quit");
        RunSeconds(0.5f);
        EXPECT_THAT(Screen(), HasSubstr("Save before you go?"));
        if (*answer) Click(answer);
        else PressKey(Key::Escape);
        RunSeconds(0.5f);
        EXPECT_THAT(Screen(), AllOf(Not(HasSubstr("Save before")), HasSubstr("Paused")));
    }
    // Just saved, there is nothing to ask, but for who then deletes that save.
    Click("Player interface/Pause/Panel/Save");
    RunSeconds(0.5f);
    Click("Player interface/Pause/Save slots/Panel/Slot 1/Use");
    RunFrames(3);
    engine::Background::Finish();
    RunSeconds(0.5f);
    Click("Player interface/Pause/Save slots/Panel/Slot 1/Save/Delete");
    RunSeconds(0.5f);
    Click("Director/Question/Panel/Buttons/Yes");
    RunSeconds(0.5f);
    PressKey(Key::Escape);  // the slots

    EXPECT_FALSE(engine::Loop::ended);
    engine::Window::closeWanted.Raise();
    RunSeconds(0.5f);
    Click("Director/Question/Panel/Other");
    EXPECT_TRUE(std::exchange(engine::Loop::ended, false));

    RunSeconds(0.5f);
    Click("Player interface/Pause/Panel/Menu");
    RunSeconds(0.5f);
    Click("Director/Question/Panel/Buttons/Yes");
    RunFrames(5);
    engine::Background::Finish();
    RunSeconds(6, 0.05f);
    EXPECT_THAT(Screen(), HasSubstr("Continue"));
    engine::Window::closeWanted.Raise();  // nothing to lose here
    EXPECT_TRUE(std::exchange(engine::Loop::ended, false));
}

/// The town is there three frames before the game begins, and listens to keys already.
TEST_F(MenusTest, KeysPressedWhileAGameLoadsDontKeepThePointer) {
    for (const Key key : {Key::M, Key::Tab, Key::I, Key::Escape}) {
        ASSERT_TRUE(engine::Scenes::Load("menu"));
        RunSeconds(0.5f);
        EXPECT_TRUE(engine::Input::IsPointerShown());
        Click("Start");
        for (int frames = 0; frames < 500 && engine::Scenes::Active() != "shop"; ++frames) RunFrames(1);
        ASSERT_TRUE(core::LevelManager::Instance()->IsLoading());
        PressKey(key);
        RunSeconds(2);
        PressKey(Key::Escape);  // the welcome
        RunSeconds(0.5f);
        EXPECT_FALSE(core::OpenScreens::Any()) << char(key);
        EXPECT_TRUE(engine::Input::IsPointerLocked()) << char(key);
    }
}

TEST_F(MenusTest, TheOpeningIsSeenOncePerRun) {
    screens::FerrowLogo::gameOpenedFirstTime = false;
    for (const bool first : {true, false}) {
        ASSERT_TRUE(engine::Scenes::Load("menu"));
        RunSeconds(1, 0.05f);
        EXPECT_EQ(Find("Opening/Cover").Object().IsActiveInTree(), first);
        RunSeconds(4, 0.05f);
        EXPECT_FALSE(Find("Opening/Cover").Object().IsActiveInTree());
    }
}

TEST_F(MenusTest, SavesOfASmallerEditionCanBeLoadedAtOnce) {
    const std::filesystem::path demo = engine::UserFolder().string() + " Demo/Saves";
    std::filesystem::create_directories(demo);
    std::ofstream(demo / "Save 1.sav") << "a game";
    for (const char* answer : {"Later", "Demo"}) {
        screens::SaveFileTransferUI::answered = false;
        ASSERT_TRUE(engine::Scenes::Load("menu"));
        RunSeconds(0.5f);
        EXPECT_THAT(Screen(), AllOf(HasSubstr("From the demo"), Not(HasSubstr("Load"))));
        Click(std::string("Menu/Old saves/Panel/") + answer);
        RunSeconds(0.5f);
        EXPECT_THAT(Screen(), Not(HasSubstr("From the demo")));
    }
    std::filesystem::remove_all(demo.parent_path());
    engine::ShowLogOnTerminal(false);
    Click("Menu/Buttons/Load");
    RunSeconds(0.5f);
    EXPECT_THAT(Screen(), HasSubstr("This saved game can't be read."));  // nobody takes its slot for an empty one
    EXPECT_TRUE(Complained("Save 1.sav is damaged"));
}

TEST_F(MenusTest, OnlyPagesWithAnAddressHaveAButton) {
    ASSERT_TRUE(engine::Scenes::Load("menu"));
    RunSeconds(0.5f);
    EXPECT_THAT(Screen(), Not(HasSubstr("Website")));
    core::GameSettings::Instance()->socialUrl = "https://scale-street.example";
    ASSERT_TRUE(engine::Scenes::Load("menu"));
    RunSeconds(0.5f);
    core::GameSettings::Instance()->socialUrl.clear();
    EXPECT_THAT(Screen(), HasSubstr("Website"));
    EXPECT_THAT(Screen(), Not(HasSubstr("Films")));
}

TEST_F(MenusTest, OneQuestionMayLeadToTheNext) {
    ASSERT_TRUE(engine::Scenes::Load("menu"));
    RunSeconds(0.5f);
    std::string answers;
    ui::PoppupManager::OpenPopup("First?", "", "", "", true)->OnClickYesButton([&] {
        answers += "yes ";
        ui::PoppupManager::OpenPopup("Second?", "", "", "", true)->OnClickNoButton([&] { answers += "no"; });
    });
    RunSeconds(0.5f);
    EXPECT_THAT(Screen(), HasSubstr("First?"));
    Click("Yes");
    RunSeconds(0.5f);
    EXPECT_THAT(Screen(), HasSubstr("Second?"));
    PressKey(Key::Escape);
    RunSeconds(0.5f);
    EXPECT_EQ(answers, "yes no");
    EXPECT_THAT(Screen(), Not(HasSubstr("Second?")));
    EXPECT_TRUE(engine::Input::IsPointerShown());  // the menu below needs it
}

TEST_F(MenusTest, OneMoreClickAfterTellingSomethingMovesNobody) {
    EnterShop();
    PressKey(Key::Escape);  // closes the welcome
    PressKey(Key::Escape);
    RunSeconds(0.5f);
    Click("Player interface/Pause/Scrim/Links/Report");
    RunSeconds(0.5f);
    Click("Director/Text question/Panel/Buttons/Cancel");
    ClickOn();
    EXPECT_THAT(Screen(), HasSubstr("Paused"));
    RunSeconds(2);
    PressKey(Key::Mouse0);
    RunSeconds(0.5f);
    EXPECT_THAT(Screen(), Not(HasSubstr("Paused")));
}

TEST_F(MenusTest, AQuestionEndsWithItsScene) {
    ASSERT_TRUE(engine::Scenes::Load("menu"));
    RunSeconds(0.5f);
    ui::PopupInputField::OpenPopup("Name it", "", {});
    ui::PoppupManager::OpenPopup("Sure?", "", "", "", true);
    RunSeconds(0.5f);
    core::LevelManager::Instance()->LoadScene("shop");
    RunSeconds(6, 0.05f);
    ASSERT_EQ(engine::Scenes::Active(), "shop");
    EXPECT_THAT(Screen(), Not(AnyOf(HasSubstr("Sure?"), HasSubstr("Name it"))));
    PressKey(Key::Escape);  // closes the welcome
    PressKey(Key::Escape);
    RunSeconds(0.5f);
    EXPECT_THAT(Screen(), HasSubstr("Paused"));
}

TEST_F(MenusTest, NobodyClicksWhatTheCoverStillHides) {
    EnterShop();
    PressKey(Key::Escape);  // the welcome
    RunSeconds(0.5f);
    PressKey(Key::Escape);
    RunSeconds(0.5f);
    const engine::Element& resume = Find("Player interface/Pause/Panel/Resume");
    const auto isInReach = [&] {
        return engine::Interface::ObjectAt(resume.ScreenCenter())->GetTransform().IsChildOf(resume.GetTransform());
    };
    EXPECT_TRUE(isInReach());
    ui::FadeScreenUI& cover = *ui::FadeScreenUI::Instance();
    cover.Fade(true, 0, 4);
    RunSeconds(0.5f);
    cover.Fade(false, 0, 4, ui::FadeScreenUI::HideLoading);
    RunFrames(3);
    EXPECT_FALSE(isInReach());
    RunSeconds(0.5f);
    EXPECT_TRUE(isInReach());
}

}  // namespace
}  // namespace screens
