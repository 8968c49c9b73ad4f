#include "core/saves/LevelManager.h"
#include "player/PlayerInRoom.h"
#include "shopfloor/registry/LinnetController.h"
#include "shopfloor/registry/MarketOpenSign.h"
#include "world/day/WorldManager.h"

using namespace engine;
using world::WorldManager;

namespace shopfloor {
namespace {

class MarketOpenSignTest : public player::PlayerInRoom {};

TEST_F(MarketOpenSignTest, OpensTheDayOnceAndIsClosedInTheMorning) {
    using enum WorldManager::DayStatus;
    const auto& clock = CreateObject("Clock").AddComponent<WorldManager>();
    const auto& registry = CreateObject("Registry").AddComponent<shopfloor::LinnetController>();
    auto& sign = *Instantiate(*Template::Find("shop/open_sign")).GetComponent<MarketOpenSign>();
    const auto expect = [&](bool open, WorldManager::DayStatus day) {
        EXPECT_EQ(sign.IsOpen(), open);
        EXPECT_EQ(registry.marketOpenStatus == shopfloor::MarketOpenStatus::Open, open);
        EXPECT_EQ(clock.dayStatus, day);
        EXPECT_EQ(sign.InteractionText(), Texts::Get("LinnetGeneralTable", open ? "Closed" : "Open"));
    };
    expect(false, WaitingForDayStart);
    RunSeconds(0.5f);
    for (int click = 0; click < 2; ++click) {
        sign.OnInteract(Me());
        RunSeconds(0.2f);
        expect(true, DayStarted);
    }
    RunSeconds(0.3f);
    sign.OnInteract(Me());
    expect(false, DayStarted);  // the clock runs on
    core::LevelManager::onGameLoaded.Raise();
    expect(true, DayStarted);
    WorldManager::OnNextDayStarted.Raise();
    expect(false, DayStarted);
}

}  // namespace
}  // namespace shopfloor
