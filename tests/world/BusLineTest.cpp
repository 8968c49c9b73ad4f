#include "core/record/ScriptableSaver.h"
#include "player/PlayerInRoom.h"
#include "support/Screen.h"
#include "ui/MessageDisplayerUI.h"
#include "world/town/TeleportHolder.h"

using namespace engine;

namespace world {
namespace {

class BusLineTest : public player::PlayerInRoom {
protected:
    BusLineTest() {
        Scenes::Add("town/bus_line");
        CreateObject("Saver").AddComponent<core::ScriptableSaver>();
        Record().money = Money(50);
        PutAt({18.5f, 0, -11.8f}, 180);
        RunFrames(3);
    }
    static core::PlayerDatabase& Record() { return *core::PlayerDatabase::Instance(); }
    static bool Frozen() { return Part<player::PlayerPauseHandler>().StopPauseHandler; }
    static void PressTheButton() {
        auto* button = World::Get().FindFirst<TeleportPlayerBehaviour>()->GetComponentInChildren<InteractiveButton>();
        button->OnInteract(Me());
    }
};

TEST_F(BusLineTest, ATicketBringsThePlayerToAnotherStop) {
    PressTheButton();
    RunSeconds(0.5f);
    EXPECT_TRUE(Frozen());
    Click("Old office");  // 52 dollars
    EXPECT_EQ(Record().money, Money(50));
    EXPECT_GT(Feet().x, 0);

    Record().money = Money(52);
    Click("Scale Street");  // is here
    EXPECT_EQ(Record().money, Money(52));
    Click("Old office");
    for (int frame = 0; frame < 25; ++frame) {  // a game may be saved in any of them
        EXPECT_EQ(Record().money, Money(Feet().x > 0 ? 52 : 0));
        RunFrames(1);
    }
    RunSeconds(2);
    PressKey(Key::Escape);  // nobody gets off on the way
    EXPECT_TRUE(Frozen());
    RunSeconds(0.2f);
    EXPECT_FALSE(Frozen());
    EXPECT_NEAR(Feet().x, -47.5f, 0.1f);
}

TEST_F(BusLineTest, EscapeStaysHereForNothing) {
    PressTheButton();
    RunSeconds(0.5f);
    PressKey(Key::Escape);
    RunSeconds(0.5f);
    EXPECT_FALSE(Frozen());
    EXPECT_EQ(Record().money, Money(50));
    EXPECT_GT(Feet().x, 0);
    PressTheButton();  // it works again
    EXPECT_TRUE(Frozen());
}

TEST_F(BusLineTest, WhoHammersKeysAndMouseBuysNothing) {
    const Vec3 button = World::Get().FindFirst<InteractiveButton>()->GetTransform().Position();
    const auto lookAtButton = [&] { PutAt({button.x, 0, button.z + 1}, 180); };
    lookAtButton();
    Record().money = Money(52);
    const TeleportHolder& line = *World::Get().FindFirst<TeleportHolder>();
    Tap(Key::E);
    ASSERT_TRUE(line.IsOpen());
    Click("Old office");  // too quick to be meant
    RunSeconds(0.6f);
    const Vec2 middle = Find("Scrim").ScreenCenter();  // where the pointer comes up
    for (const float aside : {-12.0f, 0.0f, 12.0f}) {  // a hand that hammers doesn't hold still
        Drag(middle + Vec2(0, aside), middle + Vec2(0, aside));
        RunSeconds(0.6f);
        EXPECT_TRUE(line.IsOpen());
        EXPECT_EQ(Record().money, Money(52));
    }

    const auto clickWithinAFrame = [] {
        Input::Press(Key::Mouse0);
        Input::Release(Key::Mouse0);
        RunFrames(1);
    };
    Click("Close");
    Input::LockPointer(true);
    lookAtButton();
    for (const float later : {0.0f, 0.25f}) {  // looking there took 0.2 s
        RunSeconds(later);
        clickWithinAFrame();
        EXPECT_FALSE(line.IsOpen()) << "the second click on the cross";
    }
    RunSeconds(0.6f);
    clickWithinAFrame();
    EXPECT_TRUE(line.IsOpen());
    RunSeconds(0.6f);
    Click("Old office");
    RunSeconds(0.6f);
    EXPECT_EQ(Record().money, Money(0));
}

TEST_F(BusLineTest, WhoComesWithACartonIsToldToPutItDown) {
    EnterShop();
    const Vec3 button = World::Get().FindFirst<InteractiveButton>()->GetTransform().Position();
    PutAt({button.x, 0, button.z + 1}, 180);
    auto& hands = *core::InputManager::Instance();
    hands.StopInput(core::PlayerActionType::Carryable, true);
    RunFrames(3);
    std::string said;
    ui::MessageDisplayerUI::onCenterMessage.Add([&](std::string text, ui::MessageDisplayerColorType) { said = text; });
    for (int time = 0; time < 2; ++time) {  // one may come too soon after another message
        Tap(Key::E);
        RunSeconds(0.6f);
    }
    EXPECT_EQ(said, "Put that down first.");
    EXPECT_FALSE(World::Get().FindFirst<TeleportHolder>()->IsOpen());
    hands.ResetInputs(true);
    RunFrames(3);
    Tap(Key::E);
    EXPECT_TRUE(World::Get().FindFirst<TeleportHolder>()->IsOpen());
    ui::MessageDisplayerUI::onCenterMessage.Clear();
}

}  // namespace
}  // namespace world
