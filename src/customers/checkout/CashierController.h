#pragma once

#include "core/saves/ISaveableComponent.h"
#include "engine/object/object.h"

namespace core {
struct ProductData;
class WorkerData;
}  // namespace core
namespace player {
class Interactable;
}
namespace shopfloor {
class Placeable;
class ProductsInfoBase;
}  // namespace shopfloor

namespace customers {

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
    engine::Ref<shopfloor::Placeable> placeable;
    CashierCustomerPointsHolder customersPointHolder;
    engine::Ref<engine::Transform> itemDropStartPoint;                    // the parent of what lies on the belt
    std::vector<engine::Ref<engine::Transform>> productBandPositionList;  // front first
    std::vector<engine::Ref<shopfloor::ProductsInfoBase>> inCashierProductList;
    std::string workerScriptableObjectSpecialId;  // the hired cashier; empty when there is none
    int cashierID = -1;
    int ItemCountInCasiher = 0;  // on the belt, not yet scanned
    bool HasPlayer = false;

    bool HasWorker() const { return hasWorker; }

    // Called by customers.
    void OnAnyCustomerEnter();  // arrived at any place of the queue
    void ItemsAddedCashier();   // the one at the front has laid out everything
    bool HasCustomerInPoints() const;

    SaveList SaveMembers() override { return {hasWorker, workerScriptableObjectSpecialId, cashierID}; }
    void LoadMembers(const SaveList& members) override {
        members.Read(hasWorker, workerScriptableObjectSpecialId, cashierID);
    }

protected:
    void WhenCreated() override;

private:
    bool hasWorker = false;
    bool hasItemInCashier = false;  // the customer at the front has laid out everything
    engine::Ref<player::Interactable> cashierInteract;

    BOOST_DESCRIBE_CLASS(CashierController, (engine::Component),
                         (customersPointHolder, itemDropStartPoint, productBandPositionList), (), ())
};

}  // namespace customers
