#include "core/catalogue/OnlineOrderSlotDataScriptableObject.h"

#include "computer/OnlineOrderController.h"
#include "core/catalogue/BaseOnlineOrderAllDataScriptableObject.h"
#include "core/catalogue/ContainerManager.h"
#include "engine/base/log.h"
#include "engine/text/Texts.h"
#include "world/WorldManager.h"

#include <algorithm>

namespace core {

void OnlineOrderSlotDataScriptableObject::GenerateNewSlot() {
    computer::OrderSaveData order;
    order.GenerateRandomNewOrder();
    Load(computer::OnlineOrderController::Instance()->orderSaveHolder.AddNewOrderSaveData(std::move(order)));
}

void OnlineOrderSlotDataScriptableObject::Load(computer::OrderSaveData& orderSaveData) {
    OrderData = &orderSaveData;
    const auto& avatars = ContainerManager::Instance()->baseOnlineOrderAllDataScriptableObject->orderImageList;
    const auto index = static_cast<std::size_t>(orderSaveData.avatarIndex);
    avatarSprite = avatars.empty() ? "" : avatars[index < avatars.size() ? index : 0];
    CustomerOrderMessage =
        engine::Texts::Get("CustomerOrderMessageTable", engine::Text("Message", orderSaveData.orderTextID));
}

bool OnlineOrderSlotDataScriptableObject::IsOrderDayFineshed() const {
    const world::WorldManager* clock = world::WorldManager::Instance();
    return clock && OrderData && clock->totalDays >= OrderData->OrderEndDay;
}

}  // namespace core
