#include "survival/items/ItemDropHandler.h"

#include "engine/data/describe.h"
#include "survival/items/Inventory.h"
#include "survival/items/ItemPickup.h"

namespace survival {

REGISTER_COMPONENT(ItemDropHandler)

void ItemDropHandler::DropItem(std::shared_ptr<Item> item, float dropDelay) {
    if (!item) return;
    if (auto* inventory = GetModule<Inventory>()) inventory->RemoveItem(*item, ItemContainerFlags::Everything);
    if (dropDelay > 0.01f) StartRoutine(DropLater(std::move(item), dropDelay));
    else Drop(item);
}

void ItemDropHandler::DropItem(ItemSlot& slot, float dropDelay) {
    const std::shared_ptr<Item> item = slot.GetItem();
    slot.SetItem(nullptr);
    DropItem(item, dropDelay);
}

void ItemDropHandler::AddOrDrop(const std::shared_ptr<Item>& item, ItemContainerFlags flags) {
    const int stack = item->CurrentStackSize();
    auto* inventory = GetModule<Inventory>();
    if (!inventory || inventory->AddItem(item, flags) < stack) DropItem(item);
}

engine::Routine ItemDropHandler::DropLater(std::shared_ptr<Item> item, float dropDelay) {
    co_await engine::Seconds(dropDelay);
    Drop(item);
}

void ItemDropHandler::Drop(const std::shared_ptr<Item>& item) {
    const ItemInfo& itemInfo = item->Info();
    const bool isOne = item->CurrentStackSize() == 1 && itemInfo.m_Pickup;
    engine::SceneObject& dropped =
        DropObject(m_ItemDropSettings, (isOne ? itemInfo.m_Pickup : m_SackPrefab)->Original(), DropHeight());
    if (auto* pickup = dropped.GetComponent<ItemPickup>()) pickup->LinkWithItem(item);
}

}  // namespace survival
