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

// The pointer comes up on a ticket.
TEST_F(BusLineTest, AQuickClickAfterTheKeyBuysNothing) {
    const Vec3 button = World::Get().FindFirst<InteractiveButton>()->GetTransform().Position();
    PutAt({button.x, 0, button.z + 1}, 180);
    Record().money = Money(52);
    Tap(Key::E);
    ASSERT_TRUE(World::Get().FindFirst<TeleportHolder>()->IsOpen());
    for (const int left : {52, 0}) {
        Click("Old office");
        RunSeconds(0.6f);
        EXPECT_EQ(Record().money, Money(left));
    }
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
