#pragma once

#include "player/Seat.h"
#include "shopfloor/furniture/FurnitureInteract.h"

namespace race {

class RaceTableController;

/// Sit down, carry, set the fee; at a bet table: bet.
class RaceTableInteract : public player::SeatAt<shopfloor::FurnitureInteract> {
public:
    /// The table that the player uses.
    static inline engine::Ref<RaceTableInteract> PlayerRaceTableInteract;

    static inline engine::Event<bool> OnPlayerSits;  // down, or up again

    engine::Ref<RaceTableController> raceTableController;
    bool betTable = false;

    void OnInteract(player::ICharacter& character) override;
    void OnInteractSecondButton(player::ICharacter& character) override;
    void OnInteractThirdButton(player::ICharacter& character) override;

    /// While allowed, Escape leaves the table.
    void SetCanExit(bool can) { canExit = can; }
    void UpdateTableInteractable(bool isTableFull);

protected:
    void WhenStarted() override;
    void ReadKeys() override;
    void OnSeated() override;
    void OnLeft() override;
    bool CanSit() override;
    bool CanLeave() const override { return canExit; }
    void Back() override;

private:
    void OpenBets();

    bool canExit = true;

    BOOST_DESCRIBE_CLASS(RaceTableInteract, (player::SeatAt<shopfloor::FurnitureInteract>), (betTable), (), ())
};

}  // namespace race
