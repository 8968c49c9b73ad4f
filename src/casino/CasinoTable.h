#pragma once

#include "engine/base/Money.h"
#include "engine/graphics/Particles.h"
#include "player/Seat.h"

#include <string>

namespace casino {

/// Base of all games of the casino: a seat with a screen of its own, which also ends with the evening's report. The top
/// bar with the money stays. Overrides of OnSeated and OnLeft call the ones here. A game that is settled calls
/// ShowResult, whether the player is still there or not.
class CasinoTable : public player::Seat {
public:
    /// Says what a game brought, or cost: then `money` isn't above 0. From ten times the stake on it rains confetti.
    void ShowResult(int money, int stake) const;
    /// What the player would lose if this table were gone now: a stake that isn't played out, a win that isn't paid.
    /// Tables aren't saved, so after a load this is back in the player's pocket; see StakesInPlay.
    virtual engine::Money Owed() const { return {}; }
    static engine::Money OwedByAll();

protected:
    void WhenCreated() override;
    void OnSeated() override;
    void OnLeft() override;
    core::ScreenWishes Wishes() const override { return {.hud = core::Hud::TopBar}; }

private:
    engine::Ref<engine::SceneObject> screen;  // shown while somebody plays
    engine::Ref<engine::Particles> confetti;
    std::string playEvent;   // noted by GAFerrow; "" for none
    bool showsMoney = true;  // what the game brings is shown in CasinoUIManager

    BOOST_DESCRIBE_CLASS(CasinoTable, (player::Seat), (), (), (screen, confetti, playEvent, showsMoney))
};

}  // namespace casino
