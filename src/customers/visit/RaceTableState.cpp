#include "customers/visit/RaceTableState.h"

#include "business/LinnetReports.h"
#include "customers/visit/CustomerShop.h"
#include "engine/navigation/NavAgent.h"
#include "engine/time/Random.h"
#include "engine/time/Tween.h"
#include "race/RaceEventsManager.h"
#include "race/table/GetEmptyRaceTable.h"
#include "race/table/RaceController.h"
#include "race/table/RaceTableInteract.h"
#include "shopfloor/placing/Placeable.h"
#include "shopfloor/registry/LinnetController.h"
#include "world/day/WorldManager.h"
#include "world/people/Person.h"

namespace customers {

using namespace engine;
using world::WorldManager;

// On the way

bool RaceTableState::TrySearchRaceTableAndGo(race::RaceTableController* preferred) {
    if (WorldManager::IsDayOver()) return false;
    const auto pick = preferred ? race::GetEmptyRaceTable(customer.GetTransform(), *preferred)
                                : race::GetEmptyRaceTable(customer.GetTransform());
    if (!pick.table) return false;
    GoToTable(*pick.table, *pick.walkPoint, pick.chair);
    return true;
}

bool RaceTableState::IsRivalWanted() const {
    const auto& player = race::RaceTableInteract::PlayerRaceTableInteract;
    if (!player || hadEnough) return false;
    const race::RaceTableController& table = *player->raceTableController;
    return !table.IsTableFull() && table.chairsHolder.GetEmptyChair(true);
}

bool RaceTableState::JoinPlayer() {
    if (!IsRivalWanted()) return false;
    // Who can't get there doesn't leave the queue for it again and again.
    hadEnough = !TrySearchRaceTableAndGo(race::RaceTableInteract::PlayerRaceTableInteract->raceTableController);
    return !hadEnough;
}

void RaceTableState::GoToTable(race::RaceTableController& table, Transform& point, race::RaceTableChair* chair) {
    RaceTableController = &table;
    walkPoint = &point;
    selectedChair = chair;
    if (chair) chair->TargetCustomer = &customer;
    table.SetComingCustomerCount(table.ComingCustomerCount() + 1);
    customer.stateMachine.TransitionToState(customer.walkingState.Setup(
        point, table.GetComponentInParent<shopfloor::Placeable>(true), [this] { RaceTableMoveOnComplete(); },
        [this] { MoveFail(); }));
}

void RaceTableState::Forget() {
    if (!RaceTableController) return;
    RaceTableController->SetComingCustomerCount(RaceTableController->ComingCustomerCount() - 1);
    if (selectedChair && selectedChair->TargetCustomer == &customer) selectedChair->TargetCustomer = nullptr;
    race::RaceController& race = *RaceTableController->raceController;
    for (auto* happening : {&race.OnRaceStarted, &race.OnRaceEnd, &race.OnRaceCancel}) happening->RemoveAll(&customer);
    RaceTableController->GamerOnExitAction.RemoveAll(&customer);
    RaceTableController = nullptr;
    selectedChair = nullptr;
}

void RaceTableState::TurnToTable() {
    if (walkPoint) Tween::Turn(customer.GetTransform(), walkPoint->Rotation(), 0.2f);
}

void RaceTableState::MoveFail() {
    hadEnough = true;
    Forget();
    TurnToTable();
    customer.WaitForAvaibleWay();
}

void RaceTableState::RaceTableMoveOnComplete() {
    if (!RaceTableController || WorldManager::IsDayOver()) return MoveFail();
    race::RaceTableController& table = *RaceTableController;
    const race::TableSaveData& fee = table.TableSaveData();
    if (fee.IsExpensivePrice()) {
        customer.customerSpechBubble->ShowMessage(Phrase::Entry("General5/Table Price is Too High!"), Mood::tooDear);
        return MoveFail();
    }
    PlayPrice = fee.playPrice_PlayerEntered;
    customer.LinnetGoCompleted = true;
    TurnToTable();
    if (table.IsTableFull()) table.raceController->IsRunning() ? Watch() : MoveFail();
    else if (!selectedChair || selectedChair->Sitting) AskAgain();
    else Play();
}

/// Who came to watch finds the table without a race, or who came to play finds their chair taken. What is free there
/// belongs to whoever comes first.
void RaceTableState::AskAgain() {
    race::RaceTableController& table = *RaceTableController;
    Forget();
    if (race::RaceTableChair* chair = table.chairsHolder.GetEmptyChair(false)) chair->TargetCustomer = nullptr;
    if (!TrySearchRaceTableAndGo(&table) && !TrySearchRaceTableAndGo()) customer.StartRoutine(GoOn());
}

Routine RaceTableState::GoOn() {
    co_await Seconds{1};
    customer.UpdateMovementStatus();
}

// At the table

void RaceTableState::Play() {
    race::RaceTableController& table = *RaceTableController;
    table.raceController->OnRaceStarted.Add(&customer, [this] { customer.StartRoutine(PlayRandomAnimation()); });
    table.GamerOnExitAction.Add(&customer, [this](const race::Gamer& gamer) { GetUpChair(gamer); });
    customer.StartRoutine(SitChair(selectedChair->sitPoint));
    table.GamerEntered(customer.Object(), false, *selectedChair);
}

Routine RaceTableState::SitChair(Ref<Transform> seat) {
    customer.navmeshAgent->SetEnabled(false);
    co_await Seconds{0.05f};
    customer.ShowBasket(false);
    customer.person->Sit(true);
    Tweens::Stop(customer.GetTransform());
    Tween::Move(customer.GetTransform(), seat->Position(), 0.4f);
    Tween::Turn(customer.GetTransform(), seat->Rotation(), 0.4f);
}

Routine RaceTableState::PlayRandomAnimation() {
    for (;;) {
        co_await Seconds{Random::Float(8, 15)};
        if (!RaceTableController || !RaceTableController->raceController->IsRunning()) co_return;
        const int animation = Random::Int(0, 5);
        if (animation == 0) continue;
        customer.animator->SetInt("TableRandomPlayIdleAnim", animation);
        customer.animator->SetTrigger("TableRandomAnim");
    }
}

void RaceTableState::GetUpChair(const race::Gamer& gamer) {
    if (gamer.gamerGameobject != &customer.Object()) return;
    hadEnough = hadEnough || RaceTableController->GamersHolder.HasPlayer();
    Forget();
    customer.person->StandUp();
    customer.ShowBasket(!customer.customerCart.cart.empty());
    customer.StopAllRoutines();
    customer.StartRoutine([](CustomerShop& customer, Ref<Transform> place) -> Routine {
        Tweens::Stop(customer.GetTransform());
        Tween::Move(customer.GetTransform(), place->Position(), 0.5f);
        Tween::Turn(customer.GetTransform(), place->Rotation(), 0.5f);
        co_await Seconds{0.55f};
        customer.navmeshAgent->SetEnabled(true);
        customer.UpdateMovementStatus();
    }(customer, walkPoint));
    business::LinnetReports::AddCustomerPlayedGameAtTable(1);
}

void RaceTableState::Watch() {
    // Who came for a chair stands too close to it.
    if (selectedChair)
        if (const auto pick = race::GetPlaceToWatch(customer.GetTransform(), *RaceTableController); pick.table) {
            Forget();
            return GoToTable(*pick.table, *pick.walkPoint, nullptr);
        }
    race::RaceController& race = *RaceTableController->raceController;
    race.OnRaceEnd.Add(&customer, [this] { WatchingRaceEnd(); });
    race.OnRaceCancel.Add(&customer, [this] { WatchingRaceEnd(); });
}

void RaceTableState::WatchingRaceEnd() {
    if (!shopfloor::LinnetController::Instance()) return;  // the scene ends, and there is nowhere to go
    Forget();
    if (Random::Float() > 0.5f || !TrySearchRaceTableAndGo()) customer.UpdateMovementStatus();
}

}  // namespace customers
