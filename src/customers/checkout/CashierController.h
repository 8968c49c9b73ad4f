#pragma once

#include "core/saves/ISaveableComponent.h"
#include "customers/checkout/CustomerMoney.h"
#include "engine/animation/Morph.h"
#include "engine/object/object.h"

#include <optional>

namespace core {
struct ProductData;
struct WorkerData;
}  // namespace core
namespace player {
class Player;
}
namespace shopfloor {
class Placeable;
class ProductsInfoBase;
}  // namespace shopfloor

namespace customers {

class CashierInteract;
class CashierManager;
class CashRegisterScreenUI;
class CustomerShop;

/// A place in the queue. The one at the front, number 0, is at the belt.
struct CashierCustomerPoint {
    int index = 0;
    bool hasCustomer = false;         // somebody is on the way here, or stands here
    bool hasCustomerAtPoint = false;  // stands here
    bool pointWalkable = true;
    engine::Ref<CustomerShop> customer;
    engine::Ref<engine::Transform> pointTransform;

    BOOST_DESCRIBE_CLASS(CashierCustomerPoint, (), (pointTransform), (), ())
};

struct CashierCustomerPointsHolder {
    std::vector<CashierCustomerPoint> customerPoints;  // front first

    /// Where a customer who waits further back moves up to; null: nowhere.
    CashierCustomerPoint* GetEmptyPoint(const engine::Transform& customerTransform);

    BOOST_DESCRIBE_CLASS(CashierCustomerPointsHolder, (), (customerPoints), (), ())
};

/// A till with its queue, its belt, its drawer and its card terminal. The player or a hired cashier works it.
class CashierController : public engine::Component, public core::ISaveableComponent {
public:
    /// How the next customer of the player pays; nobody's answer leaves it to them. A new player meets cash first.
    static inline engine::Event<std::optional<CustomerMoneyType>&> AskForPayment;

    engine::Ref<shopfloor::Placeable> placeable;
    CashierCustomerPointsHolder customersPointHolder;
    engine::Ref<engine::Transform> itemDropStartPoint;                           // the parent of what lies on the belt
    std::vector<engine::Ref<engine::Transform>> productBandPositionList;         // front first
    std::vector<engine::Ref<shopfloor::ProductsInfoBase>> inCashierProductList;  // on the belt, not yet scanned
    engine::Ref<CashierManager> cashierManager;
    engine::Ref<engine::SceneObject> cashierCam;  // the view of who sits here
    std::string workerScriptableObjectSpecialId;  // the hired cashier; empty when there is none
    int cashierID = -1;
    bool HasPlayer = false;

    bool HasWorker() const { return !workerScriptableObjectSpecialId.empty(); }
    /// Somebody stands at any place of the queue.
    bool IsAnyoneWaiting() const;
    /// Who is being served, from the moment when everything lies on the belt. Null: nobody.
    CustomerShop* Served() const;
    bool IsAllScanned() const { return Served() && inCashierProductList.empty(); }

    // Called by customers.
    void OnAnyCustomerEnter();  // arrived at any place of the queue
    void ItemsAddedCashier();   // the one at the front has laid out everything
    bool HasCustomerInPoints() const;

    // For whoever works here.
    /// Scans something that lies on the belt: it goes onto the screen and into the bag.
    void MoveProductToShoppingBagPoint(shopfloor::ProductsInfoBase& product);
    /// The customer has paid and goes; the queue moves up.
    void TakeMoneyFromCustomer();

    void PlayerEnterCashier();
    void PlayerExitOnCashier();  // called by CashierPlayer

    /// The screen that asks for it takes the money.
    void SpawnCashierAiOnBuy(const core::WorkerData& worker);
    void DismissalWorker();

    /// What is lit goes out while the till is moved.
    void SwitchScreens(bool on);

    SaveList SaveMembers() override { return {HasWorker(), workerScriptableObjectSpecialId, cashierID}; }
    void LoadMembers(const SaveList& members) override;

protected:
    void WhenCreated() override;

private:
    double PriceOf(const core::ProductData& product) const;
    void AskForMoney(CustomerShop& customer);
    void FlyIntoBag(shopfloor::ProductsInfoBase& product);
    void OfferForScan(shopfloor::ProductsInfoBase& product, bool offer);
    void StepBehind(const player::Player& player) const;
    void MakeRoom(const player::Player& player) const;
    void ClearBelt();
    void ResetCashier();
    void SpawnCashierAI(const core::WorkerData& worker);

    bool hasItemInCashier = false;  // the customer at the front has laid out everything
    engine::Ref<CashierInteract> cashierInteract;
    engine::Ref<CashRegisterScreenUI> registerScreen;
    engine::Ref<engine::SceneObject> currentWorker;
    engine::Ref<engine::Transform> workerPoint;
    engine::Ref<engine::Morph> shoppingBag;
    engine::Ref<engine::Transform> shoppingBagProductEnterPoint;  // above it
    std::vector<engine::Ref<engine::SceneObject>> screens;

    BOOST_DESCRIBE_CLASS(CashierController, (engine::Component),
                         (customersPointHolder, itemDropStartPoint, productBandPositionList, cashierManager,
                          cashierCam),
                         (), (registerScreen, workerPoint, shoppingBag, shoppingBagProductEnterPoint, screens))
};

}  // namespace customers
