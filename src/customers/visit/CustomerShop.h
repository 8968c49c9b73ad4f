#pragma once

#include "customers/visit/AIController.h"
#include "customers/visit/CustomerCart.h"

namespace shopfloor {
class PlaceableInteractInfoBase;
}

namespace customers {

class CashierController;
class CustomerSpawnerShop;
class CustomerSpeechBubble;
struct CashierCustomerPoint;

/// One customer: comes in, looks around, takes what they like and can afford, queues, pays and leaves. Never saved.
class CustomerShop : public AIController {
public:
    static constexpr int SKILLPOINT_COUNT_EVERT_PRODUCT = 5;  // experience for each product sold

    std::vector<CustomerBuyItemList> BuyModelList;
    CustomerCartHolder customerCart;
    std::vector<engine::Ref<shopfloor::ProductsInfoBase>> productsInfoList;  // on the belt, in its order
    engine::Ref<engine::Transform> ExitPoint;
    engine::Ref<shopfloor::PlaceableInteractInfoBase> CurrentSelectedShelf;
    engine::Ref<engine::Transform> CurrentItemTakePoint;
    engine::Ref<CashierController> currentCashier;
    bool giveCreditCard = false;     // pays by card, else in cash
    bool customerContacted = false;  // the player has taken the cash or the card that this customer holds out
    bool completedOrder = false;     // has paid
    bool GoingToExit = false;

    void Setup(engine::Transform& exitPoint, CustomerSpawnerShop& spawner);
    void DayEnd_DestroyCustomer();  // with everything in the basket

    // Called by the till.
    void GoToNextCashierPoint();  // the queue has moved up
    void MoveBandPosition(int scannedIndex, shopfloor::ProductsInfoBase& scanned);
    void GiveMoneyAnim();  // everything is scanned: holds out the cash or the card
    void OpenClose(bool holdOut);
    void TakeCartMoney();  // has paid: books the sale and leaves

private:
    BOOST_DESCRIBE_CLASS(CustomerShop, (AIController), (), (), ())
};

}  // namespace customers
