#pragma once

#include "shopfloor/furniture/FurnitureInteract.h"

namespace race {

class RaceTableController;

/// Sit down, carry, set the fee; at a bet table: bet.
class RaceTableInteract : public shopfloor::FurnitureInteract {
public:
    /// The table that the player uses.
    static inline engine::Ref<RaceTableInteract> PlayerRaceTableInteract;

    engine::Ref<RaceTableController> raceTableController;
    bool betTable = false;

    bool CanExit() const { return canExit; }
    /// Once allowed, Escape leaves the table.
    void SetCanExit(bool can);
    void Exit();
    void UpdateTableInteractable(bool isTableFull);

private:
    bool canExit = false;
};

}  // namespace race
