#pragma once

#include "customers/visit/AIController.h"
#include "customers/visit/CustomerCart.h"
#include "customers/visit/CustomerSpeechBubble.h"
#include "customers/visit/RaceTableState.h"
#include "customers/visit/TakeProductState.h"
#include "engine/time/Routine.h"

namespace shopfloor {
class PlaceableInteractInfoBase;
}
namespace world {
class Person;
}

namespace customers {

class CashierController;
class CustomerSpawnerShop;
struct CashierCustomerPoint;

/// One customer: comes in, looks around, takes what they like and can afford, queues, pays and leaves. Never saved.
/// After each of these UpdateMovementStatus decides what comes next; whatever goes wrong leads there, too.
class CustomerShop : public AIController, public race::IRaceGuest {
public:
    static constexpr int SKILLPOINT_COUNT_EVERT_PRODUCT = 5;  // experience for each product sold

    /// Somebody took the last one that the shop had of what can be ordered, and none is on its way.
    static inline engine::Event<const core::ProductData&> SoldOut;

    std::vector<CustomerBuyItemList> BuyModelList;
    CustomerCartHolder customerCart;
    std::vector<engine::Ref<shopfloor::ProductsInfoBase>> productsInfoList;  // on the belt, in its order
    engine::Ref<engine::Transform> ExitPoint;
    engine::Ref<shopfloor::PlaceableInteractInfoBase> CurrentSelectedShelf;  // while it is there, or on the way
    engine::Ref<engine::Transform> CurrentItemTakePoint;
    engine::Ref<CashierController> currentCashier;  // whose queue it is in
    CustomerGetCashierPointInfo getCashierInfo;     // how the last look for a till went
    bool giveCreditCard = false;                    // pays by card, else in cash
    bool completedOrder = false;                    // has paid
    bool MoveShelfCompleted = false;                // has been at a shelf,
    bool LinnetGoCompleted = false;                 // or at a race table
    bool GoingToExit = false;
    RaceTableState raceTableState{*this};

    engine::Ref<world::Person> person;
    engine::Ref<CustomerSpeechBubble> customerSpechBubble;
    engine::Ref<engine::Transform> handPoint;

    float FeeAtTable() const override { return raceTableState.PlayPrice; }
    void SitStill() override { StopAllRoutines(); }

    void Setup(engine::Transform& exitPoint, CustomerSpawnerShop& spawner);
    void DayEnd_DestroyCustomer();  // with everything in the basket

    // Called by the till.
    void GoToNextCashierPoint();  // the queue has moved up
    void MoveBandPosition(int scannedIndex, shopfloor::ProductsInfoBase& scanned);
    void GiveMoneyAnim();  // everything is scanned: holds out the cash or the card
    void OpenClose(bool holdOut);
    void TakeCartMoney();  // has paid: books the sale and leaves

    // Called when the customer is done at a shelf or a race table.
    void UpdateMovementStatus();
    void WaitForAvaibleWay();  // and then decides anew
    void GoToExit();
    void FindsTooExpensive(const core::ProductData& product);
    void TakeInHand(shopfloor::ProductsInfoBase& thing);
    void PutInBasket(shopfloor::ProductsInfoBase& thing);
    void ShowBasket(bool on);

protected:
    void WhenCreated() override;
    void EachFrame() override;
    void WhenDestroyed() override;

private:
    using Then = void (CustomerShop::*)();
    void Walk(engine::Transform& target, shopfloor::Placeable* furniture, Then onArrival, Then onFail);
    void GoToShelf(shopfloor::PlaceableInteractInfoBase& area, engine::Transform& point, Then onArrival);
    void GoToShelfComplete();
    bool TrySearchModelInShelfAndMove();
    void GoToRandomShelf();
    void GoToRandomShelfComplete();

    void MoveToCashier(CashierController& cashier, CashierCustomerPoint& point, Then onFail);
    void GoToCasierCompleted();
    void PutGoodsOnBelt();
    void LeaveQueue();
    void ArrangeBelt(std::size_t most, float seconds);
    CashierCustomerPoint* QueuePoint() const;

    engine::Routine DecideLater(float seconds);
    engine::Routine WaitInQueue();

    TakeProductState takeProductState{*this};
    int queuePoint = -1;  // of the current till
    engine::RoutineRef waitingInQueue;
    bool waitingForAwaibleWay = true;  // until it has waited once: those on their way come in after closing time, too
    bool missesSomething = false;      // didn't find what it came for

    engine::Ref<engine::SceneObject> metalBasket, moneyParent, creditCard, shoppingBag;

    BOOST_DESCRIBE_CLASS(CustomerShop, (AIController), (), (),
                         (customerSpechBubble, handPoint, metalBasket, moneyParent, creditCard, shoppingBag))
};

}  // namespace customers
