#pragma once

#include "computer/OrderSaveData.h"
#include "core/Singletons.h"
#include "core/saves/ISaveableComponent.h"

#include <list>

namespace computer {

/// The orders that wait for an answer. One stays where it is until it is over or another game is loaded.
struct OrderSaveHolder {
    std::list<OrderSaveData> orderSaveDataList;

    /// Gives the one with the same id, if there is one already.
    OrderSaveData& AddNewOrderSaveData(OrderSaveData order);

    BOOST_DESCRIBE_CLASS(OrderSaveHolder, (), (orderSaveDataList), (), ())
};

/// Keeps the online orders of the shop.
class OnlineOrderController : public engine::Component, public core::ISaveableComponent, public core::ISaveableManager {
public:
    static OnlineOrderController* Instance();  // the first one created

    OrderSaveHolder orderSaveHolder;

    SaveList SaveMembers() override { return {orderSaveHolder}; }
    void LoadMembers(const SaveList& members) override { members.Read(orderSaveHolder); }

protected:
    void WhenCreated() override;

private:
    BOOST_DESCRIBE_CLASS(OnlineOrderController, (engine::Component), (), (), ())
};

}  // namespace computer
