#pragma once

#include "player/Interactable.h"

#include <string>

namespace casino {

/// Base of all games of the casino: whoever uses one sits down at it, with its camera, its screen and the pointer,
/// until Escape, the game's own way out, or the evening's report. The top bar with the money stays.
///
///     void SlotMachineIntreact::OnSeated() { arm->isActive = true; }
///     void SlotMachineIntreact::OnLeft() { arm->isActive = false; }
///
/// What happens at the table answers only while IsOpen: people walk past it, too.
class CasinoTable : public player::Interactable {
public:
    engine::Event<bool> onSeated;  // false: got up again

    void OnInteract(player::ICharacter& character) override;
    void Close();
    bool IsOpen() const { return isOpen; }

protected:
    void WhenEnabled() override;
    void WhenDisabled() override;
    virtual void OnSeated() {}
    virtual void OnLeft() {}

private:
    engine::Ref<engine::SceneObject> seat;    // with a VirtualCamera, switched off in the data
    engine::Ref<engine::SceneObject> screen;  // shown while somebody plays
    std::string playEvent;                    // noted by GAFerrow; "" for none
    bool showsMoney = true;                   // what the game brings is shown in CasinoUIManager
    bool isOpen = false;

    BOOST_DESCRIBE_CLASS(CasinoTable, (player::Interactable), (onSeated, Close), (),
                         (seat, screen, playEvent, showsMoney))
};

}  // namespace casino
