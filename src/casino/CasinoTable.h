#pragma once

#include "engine/base/Money.h"
#include "engine/graphics/Particles.h"
#include "player/Interactable.h"

#include <string>

namespace casino {

/// Base of all games of the casino: whoever uses one sits down at it, with its camera, its screen and the pointer,
/// until Escape, the game's own way out, or the evening's report. The top bar with the money stays.
///
///     void SlotMachineIntreact::OnSeated() { arm->isActive = true; }
///     void SlotMachineIntreact::OnLeft() { arm->isActive = false; }
///
/// What happens at the table answers only while IsOpen: people walk past it, too. A game that is settled calls
/// ShowResult, whether the player is still there or not.
class CasinoTable : public player::Interactable {
public:
    engine::Event<bool> onSeated;  // false: got up again

    void OnInteract(player::ICharacter& character) override;
    void Close();
    bool IsOpen() const { return isOpen; }

    /// Says what a game brought, or cost: then `money` isn't above 0. From ten times the stake on it rains confetti.
    void ShowResult(int money, int stake) const;
    /// What the player would lose if this table were gone now: a stake that isn't played out, a win that isn't paid.
    /// Tables aren't saved, so after a load this is back in the player's pocket; see StakesInPlay.
    virtual engine::Money Owed() const { return {}; }

protected:
    void WhenCreated() override;
    void WhenDisabled() override;
    virtual void OnSeated() {}
    virtual void OnLeft() {}

private:
    engine::Ref<engine::SceneObject> seat;    // with a VirtualCamera, switched off in the data
    engine::Ref<engine::SceneObject> screen;  // shown while somebody plays
    engine::Ref<engine::Particles> confetti;
    std::string playEvent;   // noted by GAFerrow; "" for none
    bool showsMoney = true;  // what the game brings is shown in CasinoUIManager
    bool isOpen = false;

    BOOST_DESCRIBE_CLASS(CasinoTable, (player::Interactable), (onSeated, Close), (),
                         (seat, screen, confetti, playEvent, showsMoney))
};

}  // namespace casino
