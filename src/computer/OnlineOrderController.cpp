#include "computer/OnlineOrderController.h"

#include "engine/data/describe.h"

#include <algorithm>

namespace computer {
namespace {
engine::Ref<OnlineOrderController> instance;
}

REGISTER_COMPONENT(OnlineOrderController)

OrderSaveData& OrderSaveHolder::AddNewOrderSaveData(OrderSaveData order) {
    const auto known = std::find_if(orderSaveDataList.begin(), orderSaveDataList.end(),
                                    [&](const OrderSaveData& one) { return one.OrderId == order.OrderId; });
    return known != orderSaveDataList.end() ? *known : orderSaveDataList.emplace_back(std::move(order));
}

OnlineOrderController* OnlineOrderController::Instance() { return instance; }

void OnlineOrderController::WhenCreated() {
    if (!instance) instance = this;
}

}  // namespace computer
