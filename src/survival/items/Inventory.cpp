#include "survival/items/Inventory.h"

#include "engine/data/describe.h"

#include <algorithm>
#include <map>

namespace survival {

REGISTER_COMPONENT(Inventory)

const Inventory::ContainerList& Inventory::Containers() {
    if (!areMade) {
        areMade = true;
        for (const ContainerGenerator& recipe : m_StartupContainers)
            AddContainer(std::make_shared<ItemContainer>(recipe));
    }
    return m_Containers;
}

void Inventory::ListenTo(ItemContainer& container) {
    for (ItemSlot& slot : container.Slots())
        slot.onChanged.Add(
            this, [this](ItemSlot* changed, ItemSlotChangeType type) { onInventoryChanged.Raise(changed, type); });
}

void Inventory::AddContainer(std::shared_ptr<ItemContainer> container) {
    Containers();
    if (std::ranges::find(m_Containers, container) != m_Containers.end()) return;
    ListenTo(*container);
    m_Containers.push_back(std::move(container));
}

Inventory::ContainerList Inventory::With(ItemContainerFlags flags) {
    ContainerList found;
    for (const auto& container : Containers())
        if (Has(flags, container->Flag())) found.push_back(container);
    return found;
}

ItemContainer* Inventory::GetContainerWithName(std::string_view name) {
    for (const auto& container : Containers())
        if (container->Name() == name) return container.get();
    return nullptr;
}

ItemContainer* Inventory::GetContainerWithFlags(ItemContainerFlags flags) {
    const ContainerList found = With(flags);
    return found.empty() ? nullptr : found.front().get();
}

int Inventory::AddItem(const std::shared_ptr<Item>& item, ItemContainerFlags flags) {
    if (!item) return 0;
    const int amount = item->CurrentStackSize();
    int added = 0;
    for (const auto& container : With(flags))
        if (added < amount) added += container->AddItem(item);
    return added;
}

int Inventory::AddItems(ItemReference itemId, int amountToAdd, ItemContainerFlags flags) {
    ItemContainer* container = amountToAdd > 0 ? GetContainerWithFlags(flags) : nullptr;
    return container ? container->AddItem(itemId, amountToAdd) : 0;
}

int Inventory::RemoveItems(ItemReference itemId, int amountToRemove, ItemContainerFlags flags) {
    ItemContainer* container = amountToRemove > 0 ? GetContainerWithFlags(flags) : nullptr;
    return container ? container->RemoveItem(itemId, amountToRemove) : 0;
}

int Inventory::GetItemCount(ItemReference itemId, ItemContainerFlags flags) {
    int count = 0;
    for (const auto& container : With(flags)) count += container->GetItemCount(itemId);
    return count;
}

bool Inventory::HasItems(const std::vector<CraftRequirement>& needed, ItemContainerFlags flags) {
    std::map<ItemReference, int> amounts;
    for (const CraftRequirement& need : needed) amounts[need.Item] += need.Amount;
    return std::ranges::all_of(amounts,
                               [&](const auto& need) { return GetItemCount(need.first, flags) >= need.second; });
}

bool Inventory::TakeItems(const std::vector<CraftRequirement>& needed, ItemContainerFlags flags) {
    if (!HasItems(needed, flags)) return false;
    for (const CraftRequirement& need : needed) {
        int missing = need.Amount;
        for (const auto& container : With(flags)) missing -= container->RemoveItem(need.Item, missing);
    }
    return true;
}

bool Inventory::AddOrSwap(const ItemContainer& slotParent, ItemSlot& slot, ItemContainerFlags flags) {
    return std::ranges::any_of(With(flags),
                               [&](const auto& container) { return container->AddOrSwap(slotParent, slot); });
}

bool Inventory::RemoveItem(const Item& item, ItemContainerFlags flags) {
    return std::ranges::any_of(With(flags), [&](const auto& container) { return container->RemoveItem(item); });
}

bool Inventory::ContainsItem(const Item& item, ItemContainerFlags flags) {
    return std::ranges::any_of(With(flags), [&](const auto& container) { return container->ContainsItem(item); });
}

bool Inventory::RemoveOnePetFoodItem() {
    return std::ranges::any_of(With(ItemContainerFlags::Storage),
                               [](const auto& container) { return container->RemovePetFood(1); });
}

Inventory::SaveList Inventory::SaveMembers() {
    std::vector<SaveList> containers;
    for (const auto& container : Containers()) containers.push_back(container->Saved());
    return {containers};
}

void Inventory::LoadMembers(const SaveList& members) {
    std::vector<SaveList> saved;
    members.Read(saved);
    ContainerList loaded;
    for (const SaveList& container : saved) loaded.push_back(std::make_shared<ItemContainer>(container));
    m_Containers = std::move(loaded);
    areMade = true;
    for (const auto& container : m_Containers) ListenTo(*container);
}

}  // namespace survival
