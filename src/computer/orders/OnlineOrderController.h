#pragma once

#include "computer/orders/OrderSaveData.h"
#include "core/Singletons.h"
#include "core/saves/ISaveableComponent.h"
#include "engine/time/Routine.h"

#include <list>

namespace shopfloor {
class ProductsInfoBase;
}

namespace computer {

/// The orders that wait for an answer. One stays where it is until it is over or another game is loaded.
struct OrderSaveHolder {
    std::list<OrderSaveData> orderSaveDataList;

    /// Gives the one with the same id, if there is one already.
    OrderSaveData& AddNewOrderSaveData(OrderSaveData order);

    BOOST_DESCRIBE_CLASS(OrderSaveHolder, (), (orderSaveDataList), (), ())
};

/// Keeps the online orders of the shop. Every morning brings five new ones, and those that nobody wanted to pack in
/// time go. The player packs one at a time, against the clock: it pays once everything is in, or it is lost.
class OnlineOrderController : public engine::Component, public core::ISaveableComponent, public core::ISaveableManager {
public:
    static OnlineOrderController* Instance();  // the first one created

    OrderSaveHolder orderSaveHolder;
    /// With the order. When it has ended, it is in the list no more.
    engine::Event<const OrderSaveData&> AcceptOrderAction, SuccessOrderAction, FailOrderAction, AddProductsAction;
    engine::Event<> NextDayAction, OrderSavesLoaded;  // the list is another one

    /// The order that is being packed; null when there is none. It isn't saved.
    const OrderSaveData* ActiveOrder() const { return activeOrder; }
    /// How many nobody has answered yet.
    int WaitingCount() const {
        return static_cast<int>(orderSaveHolder.orderSaveDataList.size()) - (activeOrder != nullptr);
    }
    float CountDownTime() const { return countDownTime; }  // seconds left for it

    void AcceptOrder(OrderSaveData& order);
    void CancelOrder();
    /// Whether the order still needs this product.
    bool IsRightOrder(const shopfloor::ProductsInfoBase& product) const;
    /// Takes a product that the order needs; it vanishes into the object that it is a child of.
    void AddProducts(shopfloor::ProductsInfoBase& product);

    SaveList SaveMembers() override { return {orderSaveHolder}; }
    void LoadMembers(const SaveList& members) override;

protected:
    void WhenCreated() override;
    void EachFrame() override;

private:
    OnlineOrderProductsData* Missing(int specialId) const;
    void OnNextDayStarted();
    void OnGameLoaded() { OrderSavesLoaded.Raise(); }
    void End(engine::Event<const OrderSaveData&>& outcome);
    engine::Routine MoveProductsOnlineOrderBox(engine::Ref<shopfloor::ProductsInfoBase> product);

    OrderSaveData* activeOrder = nullptr;
    float countDownTime = 0;

    BOOST_DESCRIBE_CLASS(OnlineOrderController, (engine::Component), (), (), ())
};

}  // namespace computer
