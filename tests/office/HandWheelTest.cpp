#include "core/input/OpenScreens.h"
#include "core/record/PlayerDatabase.h"
#include "core/record/ScriptableSaver.h"
#include "office/VisualTutorialUI.h"
#include "office/desk/OfficeComputer.h"
#include "office/desk/PhotosPanelUI.h"
#include "office/desk/TabletController.h"
#include "office/handwheel/HandTools.h"
#include "player/PlayerInRoom.h"
#include "support/Screen.h"

#include <gmock/gmock.h>

using namespace engine;
using testing::ElementsAre;

namespace office {
namespace {

/// The player in the old office.
class HandWheelTest : public player::PlayerInRoom {
protected:
    HandWheelTest() {
        CreateObject("Saver").AddComponent<core::ScriptableSaver>();
        Record().evVisualTutorialCompleted = true;
        Scenes::Add("town/old_office_desk");
        Input::ShowPointer(false);
        for (const auto& tool : HandWheelUI_Input::Tools()) {
            const auto name = std::string(tool.note);
            tool.taken->Add(input.Get(), [this, name] { heard.push_back(name); });
            if (tool.putAway) tool.putAway->Add(input.Get(), [this, name] { heard.push_back("no " + name); });
        }
        PutAt({-44.5f, 0, 3});
    }
    static core::TutorialData& Record() { return core::PlayerDatabase::Instance()->tutorialData; }

    /// Holds the key, moves the mouse (y up) and lets go.
    void Pick(Vec2 way) {
        Input::Press(Key::N);
        RunFrames(3);
        Input::MovePointerBy(way);
        RunFrames(3);
        Input::Release(Key::N);
        RunSeconds(1.5f);
    }
    bool Holds(HandTool tool) { return HandTools::Instance()->IsHeld(tool); }

    std::vector<std::string> heard;
};

constexpr Vec2 tablet{0, 80}, sponge{-70, 50}, spray{-35, -80}, wave{80, -15}, nothing{0, 0};

TEST_F(HandWheelTest, PutsOneToolAwayBeforeItTakesTheNext) {
    Pick(spray);
    EXPECT_TRUE(Holds(HandTool::Spray));
    Pick(sponge);
    EXPECT_TRUE(Holds(HandTool::Sponge));
    EXPECT_THAT(heard, ElementsAre("HandWheelSprayOpen", "no HandWheelSprayOpen", "HandWheelSpongeOpen"));
    Pick(nothing);
    EXPECT_FALSE(Part<player::IWieldablesController>().ActiveWieldable()) << "the hands are free again";

    Pick(spray);
    PutAt({0, 0, 0});
    RunSeconds(1.5f);
    EXPECT_FALSE(Part<player::IWieldablesController>().ActiveWieldable()) << "the tools stay in the office";
    heard.clear();
    Pick(spray);
    EXPECT_TRUE(heard.empty()) << "there is no wheel anywhere else";
}

TEST_F(HandWheelTest, GivesBackTheKeysThatItTookAndNoOthers) {
    auto& jump = *Assets::Find<InputAction>("input/jump");
    auto& map = *Assets::Find<InputAction>("input/map");
    jump.Block();  // by somebody else
    Pick(spray);
    EXPECT_FALSE(jump.IsEnabled());
    EXPECT_TRUE(map.IsEnabled());
    Pick(nothing);
    EXPECT_FALSE(jump.IsEnabled());
    jump.Unblock();
    EXPECT_TRUE(jump.IsEnabled());
    EXPECT_FALSE(core::OpenScreens::Any());
}

TEST_F(HandWheelTest, GoesRoundFromTheTopToTheLeft) {
    const auto& wheel = *World::Get().FindDeep("Hand wheel")->GetComponent<HandWheelUI>();
    const std::pair<float, int> cases[] = {{0, 0}, {25, 0}, {27, 1}, {180, 4}, {308, 6}, {340, 0}};
    for (const auto& [angle, slot] : cases) EXPECT_EQ(wheel.SlotAt(angle), slot) << angle;
}

TEST_F(HandWheelTest, EscapeShutsItWithoutAChoice) {
    Input::Press(Key::N);
    RunFrames(3);
    Input::MovePointerBy(spray);
    RunFrames(3);
    PressKey(Key::Escape);
    EXPECT_FALSE(core::OpenScreens::Any());
    Input::Release(Key::N);
    RunSeconds(1.5f);
    EXPECT_FALSE(Holds(HandTool::Spray));
}

TEST_F(HandWheelTest, StaysShutWhileTheHandWaves) {
    HandWheelUI_Input::OnExpressionUIButtonSelected.Add(input.Get(), [] {});
    Pick(wave);
    const std::size_t soFar = heard.size();
    if (Holds(HandTool::Expression)) {
        Pick(spray);
        EXPECT_FALSE(Holds(HandTool::Spray));
    }
    HandWheelUI_Input::Instance()->CloseAll();
    Pick(spray);
    EXPECT_TRUE(Holds(HandTool::Spray));
    EXPECT_GT(heard.size(), soFar);
}

TEST_F(HandWheelTest, RaisesTheTabletWithALitScreenAndThePointer) {
    Record().evVisualTutorialCompleted = false;
    auto& screen = *TabletController::Instance();
    Pick(tablet);
    EXPECT_TRUE(screen.TabletActive());
    EXPECT_TRUE(Input::IsPointerShown());
    EXPECT_THAT(Screen(), testing::HasSubstr("Finds"));

    const auto& held = *HandTools::Instance()->Find(HandTool::Tablet)->GetTransform().FindDeep("Case");
    EXPECT_GT(Eye().PointToLocal(held.Position()).y, -0.05f) << "before the player's eyes";

    World::Get().FindFirst<ComputerUISystemManager>()->OpenProgram("items");
    PressKey(Key::Escape);
    EXPECT_TRUE(screen.TabletActive()) << "back from the page first";
    PressKey(Key::Escape);
    EXPECT_FALSE(screen.TabletActive());
    RunSeconds(1.5f);
    EXPECT_THAT(Screen(), testing::HasSubstr("Understood")) << "explained once";
    Click("Picture tutorial/Popup/Panel/Buttons/Close");
    EXPECT_TRUE(Record().evVisualTutorialCompleted);
    EXPECT_FALSE(core::OpenScreens::Any());
    EXPECT_FALSE(Input::IsPointerShown());
}

TEST_F(HandWheelTest, TheTabletsCameraTakesPhotosOnAWalk) {
    Pick(tablet);
    World::Get().FindFirst<ComputerUISystemManager>()->OpenProgram("camera");
    EXPECT_FALSE(Input::IsPointerShown());
    const Vec3 before = Feet();
    Hold({Key::W}, 0.5f);
    EXPECT_GT(glm::distance(before, Feet()), 0.5f);
    auto& photos = TabletController::Instance()->Need<ScreenShotControls>();
    LookFrom({-44.35f, 0, 8.4f}, "Office computer");
    RunSeconds(0.5f);
    PressKey(Key::Mouse0);
    EXPECT_FALSE(World::Get().FindFirst<OfficeComputer>()->GetTransform().Find("Seat")->Object().IsActive())
        << "who photographs a thing doesn't use it";
    photos.TakeScreenShot();
    EXPECT_EQ(photos.Photos().size(), 1u);
    PressKey(Key::Escape);
    EXPECT_TRUE(Input::IsPointerShown()) << "back at the tiles";
    World::Get().FindFirst<ComputerUISystemManager>()->OpenProgram("photos");
    RunFrames(2);
    EXPECT_EQ(World::Get().FindFirst<PhotosPanelUI>()->GetTransform().Find("List")->ChildCount(), 1);
    PressKey(Key::Escape);
    PressKey(Key::Escape);
    EXPECT_FALSE(core::OpenScreens::Any());
}

TEST_F(HandWheelTest, ThePictureTutorialGoesOnFromBelongingsToLoadingUp) {
    auto& tutorial = *VisualTutorialUI::Instance();
    tutorial.OpenUI(VisualTutorialType::Esya);
    tutorial.OpenUI(VisualTutorialType::Garaj);  // one is open
    tutorial.Close();
    EXPECT_TRUE(Record().esyaVisualTutorialCompleted);
    EXPECT_FALSE(Record().garajVisualTutorialCompleted);
    RunSeconds(1.1f);  // it fades in
    EXPECT_THAT(Screen(), testing::HasSubstr("Loading up"));
    tutorial.Close();
    EXPECT_TRUE(Record().yukiiVisualTutorialCompleted);
    EXPECT_FALSE(core::OpenScreens::Any());
}

}  // namespace
}  // namespace office
