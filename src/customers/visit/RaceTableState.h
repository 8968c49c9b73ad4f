#pragma once

#include "engine/time/Routine.h"
#include "race/table/RaceTableController.h"

namespace customers {

class CustomerShop;

/// A customer's visit to a race table: they play when a chair is free, or stand and watch. Afterwards they shop.
class RaceTableState {
public:
    explicit RaceTableState(CustomerShop& owner) : customer(owner) {}

    float PlayPrice = 0;  // dollars, the fee when they came to the table

    /// Whether they are on their way to a table, rather to `preferred`.
    bool TrySearchRaceTableAndGo(race::RaceTableController* preferred = nullptr);
    /// Whether the player sits alone at a race table, nobody is on the way there, and they would like to.
    bool IsRivalWanted() const;
    bool JoinPlayer();
    /// They head for the exit: nobody waits for them any more.
    void ClosedSign() { Forget(); }

private:
    void GoToTable(race::RaceTableController& table, engine::Transform& point, race::RaceTableChair* chair);
    void RaceTableMoveOnComplete();
    void MoveFail();
    void AskAgain();
    void Play();
    void Watch();
    void WatchingRaceEnd();
    void GetUpChair(const race::Gamer& gamer);
    void Forget();
    void TurnToTable();

    engine::Routine SitChair(engine::Ref<engine::Transform> seat);
    engine::Routine GoOn();
    engine::Routine PlayRandomAnimation();

    CustomerShop& customer;
    engine::Ref<race::RaceTableController> RaceTableController;  // on the way to it, or there
    engine::Ref<race::RaceTableChair> selectedChair;             // none: to watch
    engine::Ref<engine::Transform> walkPoint;
    bool hadEnough = false;  // of the player's table
};

}  // namespace customers
