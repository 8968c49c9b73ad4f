#pragma once

#include "shopfloor/furniture/FurnitureInteract.h"

namespace race {

class RaceTableController;

/// Sit down, carry, set the fee; at a bet table: bet.
class RaceTableInteract : public shopfloor::FurnitureInteract {
public:
    /// The table that the player uses.
    static inline engine::Ref<RaceTableInteract> PlayerRaceTableInteract;

    static inline engine::Event<bool> OnPlayerSits;  // down, or up again

    engine::Ref<RaceTableController> raceTableController;
    bool betTable = false;

    void OnInteract(player::ICharacter& character) override;
    void OnInteractSecondButton(player::ICharacter& character) override;
    void OnInteractThirdButton(player::ICharacter& character) override;

    bool CanExit() const { return canExit; }
    /// While allowed, Escape leaves the table.
    void SetCanExit(bool can) { canExit = can; }
    void Exit();
    void UpdateTableInteractable(bool isTableFull);

protected:
    void WhenStarted() override;
    void WhenDisabled() override;
    void ReadKeys() override;

private:
    void SitDown();
    void OpenBets();
    void Back();

    bool canExit = false;

    BOOST_DESCRIBE_CLASS(RaceTableInteract, (shopfloor::FurnitureInteract), (betTable), (), ())
};

}  // namespace race
