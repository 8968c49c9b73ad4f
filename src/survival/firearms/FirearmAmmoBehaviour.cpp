/*
 * Finds a firearm's ammunition in its holder's inventory. Counting, taking and adding look that
 * inventory up anew through the firearm's character, and give 0 when there is none. Enabling the
 * part fills the firearm's Ammo slot and passes inventory changes on as a fresh count.
 */
#include "survival/firearms/FirearmAmmoBehaviour.h"

#include "engine/data/describe.h"
#include "survival/items/Inventory.h"
#include "survival/items/ItemDropHandler.h"

namespace survival {

REGISTER_COMPONENT(FirearmInfiniteAmmo)
REGISTER_COMPONENT(FirearmInventoryAmmo)

void FirearmAmmoBehaviour::WhenEnabled() { GetFirearm().Ammo.Set(this); }

Inventory* FirearmInventoryAmmo::Pockets() const {
    const player::Character* holder = GetFirearm().Character();
    return holder ? holder->GetModule<Inventory>() : nullptr;
}

void FirearmInventoryAmmo::WhenEnabled() {
    FirearmAmmoBehaviour::WhenEnabled();
    if (Inventory* pockets = Pockets())
        pockets->onInventoryChanged.Add(this, [this](ItemSlot*, ItemSlotChangeType change) {
            // A changed property leaves the number of items as it was, so it needs no recount.
            if (change != ItemSlotChangeType::PropertyChanged) onAmmoInStorageChanged.Raise(GetAmmoCount());
        });
}

void FirearmInventoryAmmo::WhenDisabled() {
    if (Inventory* pockets = Pockets()) pockets->onInventoryChanged.RemoveAll(this);
}

int FirearmInventoryAmmo::GetAmmoCount() const {
    Inventory* pockets = Pockets();
    return pockets ? pockets->GetItemCount(m_AmmoItem, ItemContainerFlags::Storage) : 0;
}

int FirearmInventoryAmmo::RemoveAmmo(int amount) {
    Inventory* pockets = Pockets();
    return pockets ? pockets->RemoveItems(m_AmmoItem, amount, ItemContainerFlags::Storage) : 0;
}

int FirearmInventoryAmmo::AddAmmo(int amount) {
    Inventory* pockets = Pockets();
    const ItemInfo& info = ItemDatabase::GetItemById(m_AmmoItem);
    auto* dropping = pockets ? pockets->GetModule<ItemDropHandler>() : nullptr;
    // Refused as a whole before any item is made, so 0 means that nothing was handed over.
    if (!dropping || amount <= 0 || &info == &ItemDatabase::NullItem) return 0;
    for (int left = amount; left > 0;) {
        const auto item = std::make_shared<Item>(info, left);
        // Read before the item is handed over, as its stack may be merged into others there. If a
        // stack holds 20, an amount of 50 goes as 20, 20 and 10.
        left -= item->CurrentStackSize();
        dropping->AddOrDrop(item);
    }
    return amount;
}

}  // namespace survival
