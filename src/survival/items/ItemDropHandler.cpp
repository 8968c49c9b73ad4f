/*
 * Takes items out of the inventory and places them in the world, at once or after a delay. Delayed
 * items wait in the queue `leaving`, which a timer empties one by one and the gathering of a saved
 * game empties in one go.
 */
#include "survival/items/ItemDropHandler.h"

#include "core/saves/LevelManager.h"
#include "engine/data/describe.h"
#include "engine/text/Texts.h"
#include "engine/time/Tween.h"
#include "survival/items/Inventory.h"
#include "survival/items/ItemPickup.h"
#include "ui/MessageDisplayerUI.h"

namespace survival {

REGISTER_COMPONENT(ItemDropHandler)

void ItemDropHandler::WhenCreated() {
    core::LevelManager::onGameGather.AddWhileEnabled(this, [this] {
        while (!leaving.empty()) DropNext();
    });
}

void ItemDropHandler::DropItem(std::shared_ptr<Item> item, float dropDelay) {
    if (!item) return;
    if (auto* inventory = GetModule<Inventory>()) inventory->RemoveItem(*item, ItemContainerFlags::Everything);
    // Delays up to a hundredth of a second skip both queue and timer.
    if (dropDelay <= 0.01f) return Drop(item);
    leaving.push_back(std::move(item));
    engine::Tween::Call(*this, dropDelay, [this] { DropNext(); });
}

void ItemDropHandler::DropNext() {
    // A save may have emptied the queue before the timer fires, so finding nothing here is normal.
    if (leaving.empty()) return;
    const std::shared_ptr<Item> item = leaving.front();
    leaving.pop_front();
    Drop(item);
}

void ItemDropHandler::DropItem(ItemSlot& slot, float dropDelay) {
    const std::shared_ptr<Item> item = slot.GetItem();
    // The local pointer keeps the item alive once the slot lets go of it. An empty slot passes
    // null on, which the other overload ignores.
    slot.SetItem(nullptr);
    DropItem(item, dropDelay);
}

void ItemDropHandler::AddOrDrop(const std::shared_ptr<Item>& item, ItemContainerFlags flags) {
    const int stack = item->CurrentStackSize();
    auto* inventory = GetModule<Inventory>();
    // Only a full fit ends here: if 6 of a stack of 10 are taken in, the message and the drop
    // follow.
    if (inventory && inventory->AddItem(item, flags) >= stack) return;
    ui::MessageDisplayerUI::ShowMessage_Center(
        engine::Texts::Get("Camp", "laidDown", {{"name", item->Info().Title().Now()}}), false,
        ui::MessageDisplayerColorType::Orange, true);
    DropItem(item);
}

void ItemDropHandler::Drop(const std::shared_ptr<Item>& item) {
    const ItemInfo& itemInfo = item->Info();
    // A single item appears as its own pickup, five of a kind that doesn't lie loose as a sack.
    // Without a pickup of its own, even one comes in a sack.
    const bool isItself = itemInfo.m_Pickup && (item->CurrentStackSize() == 1 || itemInfo.liesLoose);
    engine::SceneObject& dropped =
        DropObject(m_ItemDropSettings, (isItself ? itemInfo.m_Pickup : m_SackPrefab)->Original(), DropHeight());
    if (auto* pickup = dropped.GetComponent<ItemPickup>()) pickup->LinkWithItem(item);
}

}  // namespace survival
