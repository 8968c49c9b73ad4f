#pragma once

#include "core/saves/ISaveableComponent.h"
#include "engine/data/Template.h"
#include "engine/object/object.h"
#include "engine/time/Routine.h"
#include "engine/ui/ui.h"
#include "shopfloor/areas/ItemTakePointData.h"

#include <optional>

namespace core {
class CarDataSO;
class ProductScriptableObjects;
}  // namespace core
namespace shopfloor {
class FurnitureInfo;
class Placeable;
class ToyCarsCardProduct;
}  // namespace shopfloor

namespace race {

class RaceController;
class RaceScoreboard;
class RaceTableInteract;
struct TableSaveData;

/// One of the two chairs of a race table.
class RaceTableChair : public engine::Component {
public:
    engine::Ref<engine::Transform> sitPoint;
    std::vector<engine::Ref<engine::Transform>> walkPoins;  // from where a customer gets onto it
    int chairIndex = 0;                                     // 0 or 1: the side of the table
    bool Sitting = false;
    engine::Ref<engine::Component> TargetCustomer;  // on the way here

protected:
    void WhenCreated() override;

private:
    BOOST_DESCRIBE_CLASS(RaceTableChair, (engine::Component), (sitPoint, walkPoins, chairIndex), (), ())
};

struct ChairHolder {
    std::vector<engine::Ref<RaceTableChair>> chairs;

    /// The first that nobody sits on, for a customer also one that nobody else is on the way to. Null: none.
    RaceTableChair* GetEmptyChair(bool isCustomer) const;

    BOOST_DESCRIBE_CLASS(ChairHolder, (), (chairs), (), ())
};

/// What a race asks of those who aren't the player.
class IRaceGuest {
public:
    virtual ~IRaceGuest() = default;
    virtual float FeeAtTable() const = 0;  // dollars, as it was when they came to the table
    virtual void SitStill() = 0;           // the race is over: no more fidgeting
};

/// Somebody who sits at a race table.
struct Gamer {
    engine::Ref<engine::SceneObject> gamerGameobject;
    bool isPlayer = false, isAI = false;
    engine::Ref<RaceTableChair> selectedChair;
};

/// Who sits at a table; the player comes first.
struct GamerHolder {
    std::vector<Gamer> gamers;

    bool HasPlayer() const;
    Gamer AddGamer(engine::SceneObject& gamer, bool isPlayer, RaceTableChair& chair);
    /// Whoever it was; none when nobody of that kind sits here.
    std::optional<Gamer> RemoveGamer(const engine::SceneObject& gamer);
};

/// On one of two cars of customers.
struct RaceBet {
    bool isOnFirst = true;
    int amount = 0;  // dollars, already taken
    float odds = 0;  // times that it pays the amount
};

/// A table with two chairs and a small track. Customers and the player sit down at it; when both chairs are taken,
/// they race.
class RaceTableController : public engine::Component, public core::ISaveableComponent {
public:
    engine::Event<Gamer, engine::Ref<RaceController>> OnGamerEnterTable;
    engine::Event<Gamer> GamerOnExitAction;

    engine::Ref<RaceController> raceController;
    engine::Ref<RaceTableInteract> raceTableInteract;
    engine::Ref<shopfloor::ToyCarsCardProduct> toyCarsCardProduct;  // shows the rival's car to the player
    shopfloor::ItemTakePointData tableWalkPoints;                   // where people stand and watch
    ChairHolder chairsHolder;
    GamerHolder GamersHolder;
    bool hasPlayerGamer = false;
    bool tableWinnerPlayer = false;  // of the last race
    bool betting = false;            // the player looks at the bet screen, or has a bet on this race

    bool IsTableFull() const { return GamersHolder.gamers.size() > 1; }
    int ComingCustomerCount() const { return comingCustomerCount; }
    void SetComingCustomerCount(int count) { comingCustomerCount = std::max(count, 0); }
    race::TableSaveData& TableSaveData();

    Gamer GamerEntered(engine::SceneObject& gamer, bool isPlayer, RaceTableChair& chair);
    void GamerGoExit(engine::SceneObject& gamer, bool isPlayer);
    void AllCustomersGoExit();
    void RaceEnd();
    /// For the developer console: somebody sits down at once, where the player is waiting if they are at a table.
    void SeatOpponent();
    void ResetRace();  // destroys the winner's card
    /// The rival's car, on its card over the track.
    void SetRivalsCardSeen(bool seen);
    /// The ready check: whoever sits here waits, is asked, or races.
    void StartRaceIfReady();
    /// Customers wait for the player's bet, and leave when there is none.
    void StartCountdown();
    void StopCountdown();
    /// While customers wait for it, at a betting table.
    bool IsWaitingForBet() const { return isCountingDown; }
    void StartBetRace(core::CarDataSO& firstCar, core::CarDataSO& secondCar, RaceBet newBet);
    /// Pays when the right car has won. Without a winner the player gets the money back.
    void SettleBet(std::optional<bool> firstHasWon);
    /// After the player's race: the loser's car goes to the winner, on its card.
    void SpawnAndMovePackage(core::ProductScriptableObjects& loserCar, bool playerWin);

    // A race isn't saved. What it has cost the player so far comes back with the game: the money of a bet and the cards
    // that were played. What customers owe for theirs comes, too.
    SaveList SaveMembers() override;
    void LoadMembers(const SaveList& members) override;

protected:
    void WhenCreated() override;
    void WhenDisabled() override;
    void WhenStarted() override;
    void EachFrame() override;

private:
    void EnterRegistry();
    void LeaveRegistry();
    void OnDayEnd();
    engine::Routine ReadyCheck();
    /// False when there is none.
    bool PutRivalsCarOnCard();
    engine::Routine OpenPackageCar(engine::Ref<core::ProductScriptableObjects> loserCar);
    void HideCountdown();

    engine::Ref<engine::Template> customerPrefab;  // for SeatOpponent
    engine::Ref<shopfloor::Placeable> placeable;
    engine::Ref<RaceScoreboard> scoreboard;
    engine::Ref<engine::Template> wonPackage, lostPackage;  // as the player sees them: the first from the own eyes
    engine::Ref<engine::SceneObject> finishPackage;
    engine::RoutineRef readyCheck;
    int comingCustomerCount = 0;
    float countDownTimer = 0;  // seconds
    bool isCountingDown = false;
    std::optional<RaceBet> bet;  // on the race that runs
    // Of a race that ran, or was just over, when the game was saved.
    float lateFee = 0;
    std::vector<int> lostCards;

    BOOST_DESCRIBE_CLASS(RaceTableController, (engine::Component),
                         (raceController, toyCarsCardProduct, tableWalkPoints, chairsHolder, SeatOpponent), (),
                         (customerPrefab, scoreboard, wonPackage, lostPackage))
};

}  // namespace race
