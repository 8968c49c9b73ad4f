#include "computer/orders/OnlineOrderSlotDataScriptableObject.h"

#include "computer/orders/OrderSaveData.h"
#include "core/catalogue/BaseOnlineOrderAllDataScriptableObject.h"
#include "core/catalogue/ContainerManager.h"
#include "engine/base/log.h"

namespace computer {

void OnlineOrderSlotDataScriptableObject::Load(computer::OrderSaveData& orderSaveData) {
    OrderData = &orderSaveData;
    const auto& avatars = core::ContainerManager::Instance()->baseOnlineOrderAllDataScriptableObject->orderImageList;
    const auto index = static_cast<std::size_t>(orderSaveData.avatarIndex);
    avatarSprite = avatars.empty() ? "" : avatars[index < avatars.size() ? index : 0];
    CustomerOrderMessage =
        engine::Phrase::Entry(engine::Text("CustomerOrderMessageTable/Message", orderSaveData.orderTextID));
}

}  // namespace computer
