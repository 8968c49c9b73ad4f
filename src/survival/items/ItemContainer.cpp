/*
 * Keeps items in slots and decides what may come in, how stacks spread and how items change
 * places. Changes climb from the item to its slot and from there to the container, which passes on
 * all but changes of properties. Most ways in go through AllowItem, which applies the container's
 * rules and, unless told otherwise, its limit of weight. Moving a whole item hands over the same
 * object, while spreading or splitting a stack creates new ones.
 */
#include "survival/items/ItemContainer.h"

#include "engine/storage/SaveList.h"

#include <algorithm>
#include <cmath>

namespace survival {

// A search for Storage and Holster is 1 + 4 = 5: it finds Holster, as 5 & 4 is 4, but not
// Equipment, as 5 & 2 is 0. Nothing has no bits and so passes the comparison every time;
// Everything needs its own test, since its 15 would only match a search for all kinds.
bool Has(ItemContainerFlags searched, ItemContainerFlags kind) {
    const int bits = static_cast<int>(kind);
    return kind == ItemContainerFlags::Everything || (static_cast<int>(searched) & bits) == bits;
}

void ItemSlot::SetItem(std::shared_ptr<Item> item) {
    if (item == m_Item) return;
    // Only this slot's handlers are taken off. During an exchange an item is in two slots for a
    // moment, and the other slot must go on hearing it.
    if (m_Item) {
        m_Item->onPropertyChanged.RemoveAll(this);
        m_Item->onStackChanged.RemoveAll(this);
    }
    m_Item = std::move(item);
    if (m_Item) {
        m_Item->onPropertyChanged.Add(
            this, [this](ItemProperty*) { onChanged.Raise(this, ItemSlotChangeType::PropertyChanged); });
        m_Item->onStackChanged.Add(this, [this] { onChanged.Raise(this, ItemSlotChangeType::StackChanged); });
    }
    // Raised last, when the new item is in place and already being listened to.
    onChanged.Raise(this, ItemSlotChangeType::ItemChanged);
}

int ItemSlot::AddToStack(int amount) {
    if (!m_Item || m_Item->Info().m_StackSize < 2) return 0;
    const int before = m_Item->CurrentStackSize();
    // A stack of 3 with a limit of 5 takes 2 of 4. One that is above its limit takes none, and a
    // negative amount counts as 0.
    const int added = std::clamp(amount, 0, std::max(0, m_Item->Info().m_StackSize - before));
    m_Item->SetCurrentStackSize(before + added);
    return added;
}

int ItemSlot::RemoveFromStack(int amount) {
    if (!m_Item || amount <= 0) return 0;
    const int before = m_Item->CurrentStackSize();
    // Taking 5 from a stack of 3 empties the slot and returns 3. The item keeps its own count of
    // 3, which matters to those who still hold it.
    if (amount >= before) {
        SetItem(nullptr);
        return before;
    }
    m_Item->SetCurrentStackSize(before - amount);
    return amount;
}

// The slots are counted from `recipe`, not from `how`, which has been moved from by then. This
// relies on `recipe` being declared before `m_Slots`.
ItemContainer::ItemContainer(ContainerGenerator how)
    : recipe(std::move(how)), m_Slots(static_cast<std::size_t>(std::max(0, recipe.m_Size))) {
    ListenToSlots();
}

ItemContainer::ItemContainer(const engine::SaveList& saved) {
    std::vector<std::shared_ptr<Item>> items;
    // The same four values in the same order as in Saved; change both together.
    saved.Read(recipe, CanAddItems, CanRemoveItems, items);
    // Empty slots were saved as null items, so the list has the full number of slots and each item
    // returns to its old place.
    m_Slots.resize(items.size());
    for (std::size_t i = 0; i < items.size(); ++i) m_Slots[i].SetItem(items[i]);
    // Only after filling, so that loading raises no onContainerChanged.
    ListenToSlots();
}

engine::SaveList ItemContainer::Saved() const {
    std::vector<std::shared_ptr<Item>> items;
    for (const ItemSlot& slot : m_Slots) items.push_back(slot.GetItem());
    return {recipe, CanAddItems, CanRemoveItems, items};
}

void ItemContainer::ListenToSlots() {
    for (ItemSlot& slot : m_Slots)
        slot.onChanged.Add(this, [this](ItemSlot* changed, ItemSlotChangeType type) {
            if (type != ItemSlotChangeType::PropertyChanged) onContainerChanged.Raise(changed, type);
        });
}

float ItemContainer::GetContainerWeight() const {
    float weight = 0;
    for (const ItemSlot& slot : m_Slots)
        if (slot.HasItem()) weight += slot.GetItem()->TotalWeight();
    return weight;
}

int ItemContainer::AllowItem(const ItemInfo& itemInfo, int count, bool ignoreWeight) const {
    if (!CanAddItems) return 0;
    const auto& categories = recipe.m_ValidCategories;
    if (!categories.empty() && std::ranges::find(categories, itemInfo.m_Category) == categories.end()) return 0;
    // Looks at what the database lists for this kind, not at the properties of the single item.
    for (const ItemPropertyReference required : recipe.m_RequiredProperties)
        if (std::ranges::find(itemInfo.m_Properties, required, &ItemPropertyInfo::m_Id) == itemInfo.m_Properties.end())
            return 0;
    if (!recipe.m_RequiredTag.empty() && itemInfo.m_Tag != recipe.m_RequiredTag) return 0;
    if (ignoreWeight || itemInfo.m_Weight <= 0) return count;

    constexpr float rounding = 0.001f;  // sums of tenths of a kilogram are never quite right
    // With a limit of 10, contents of 9.1 and items of 0.3, the float division gives just under 3
    // and would be cut to 2; the allowance makes it 3. An overloaded container has negative room,
    // which the clamp turns into 0.
    const float room = static_cast<float>(recipe.m_MaxWeight) - GetContainerWeight() + rounding;
    return std::clamp(static_cast<int>(room / itemInfo.m_Weight), 0, std::max(0, count));
}

bool ItemContainer::AllowsItem(const Item& item, bool ignoreWeight) const {
    return AllowItem(item.Info(), item.CurrentStackSize(), ignoreWeight) > 0;
}

int ItemContainer::AddItemWithInfo(const ItemInfo& itemInfo, int amount, const ItemProperties* customProperties) {
    const int allowed = AllowItem(itemInfo, amount, false);
    int added = 0;
    // One pass from the front, where an empty slot is as good as a stack begun earlier. Twelve
    // items that stack to 5 fill three empty slots with 5, 5 and 2, because the constructor of
    // Item cuts each stack to its limit.
    for (ItemSlot& slot : m_Slots) {
        // Must come before an item is made, since a new one holds at least 1 even when nothing is
        // allowed.
        if (added >= allowed) break;
        if (!slot.HasItem()) {
            auto item = std::make_shared<Item>(itemInfo, allowed - added, customProperties);
            added += item->CurrentStackSize();
            slot.SetItem(std::move(item));
        } else if (slot.GetItem()->Name() == itemInfo.m_Name) added += slot.AddToStack(allowed - added);
    }
    return added;
}

int ItemContainer::AddItem(ItemReference id, int amount, const ItemProperties* customProperties) {
    const ItemInfo& itemInfo = ItemDatabase::GetItemById(id);
    // Only weight and rules are all or nothing. If 10 are allowed but the slots have room for 6,
    // then 6 are added and returned.
    if (&itemInfo == &ItemDatabase::NullItem || AllowItem(itemInfo, amount, false) < amount) return 0;
    return AddItemWithInfo(itemInfo, amount, customProperties);
}

int ItemContainer::AddItem(const std::shared_ptr<Item>& item) {
    // Asks for the rules only; AddItemWithInfo weighs the stackable ones afterwards.
    if (!item || !AllowsItem(*item, true)) return 0;
    if (item->Info().m_StackSize > 1) {
        const int added = AddItemWithInfo(item->Info(), item->CurrentStackSize(), &item->Properties());
        item->SetCurrentStackSize(item->CurrentStackSize() - added);
        return added;
    }
    const auto empty = std::ranges::find(m_Slots, false, &ItemSlot::HasItem);
    if (empty == m_Slots.end()) return 0;
    empty->SetItem(item);
    return item->CurrentStackSize();
}

// Takes from the front: 7 out of two stacks of 5 empties the first and leaves 3 in the second. The
// result is smaller than `amount` when there aren't enough.
int ItemContainer::RemoveItem(ItemReference id, int amount) {
    int removed = 0;
    for (ItemSlot& slot : m_Slots) {
        if (removed >= amount) break;
        if (slot.HasItem() && slot.GetItem()->Id() == id) removed += slot.RemoveFromStack(amount - removed);
    }
    return removed;
}

int ItemContainer::GetItemCount(ItemReference id) const {
    int count = 0;
    for (const ItemSlot& slot : m_Slots)
        if (slot.HasItem() && slot.GetItem()->Id() == id) count += slot.GetItem()->CurrentStackSize();
    return count;
}

bool ItemContainer::AddOrSwap(const ItemContainer& slotParent, ItemSlot& slot) {
    // Both items are held here, because SetItem drops the slot's own pointer before the item has
    // reached its new place.
    const std::shared_ptr<Item> moved = slot.GetItem();
    if (!moved || m_Slots.empty() || !AllowsItem(*moved)) return false;
    const auto empty = std::ranges::find(m_Slots, false, &ItemSlot::HasItem);
    ItemSlot& target = empty == m_Slots.end() ? m_Slots.front() : *empty;
    const std::shared_ptr<Item> inExchange = target.GetItem();
    if (inExchange && !slotParent.AllowsItem(*inExchange)) return false;
    slot.SetItem(inExchange);
    target.SetItem(moved);
    return true;
}

// Looks for this very object; another item of the same kind doesn't count.
bool ItemContainer::RemoveItem(const Item& item) {
    for (ItemSlot& slot : m_Slots)
        if (slot.GetItem().get() == &item) {
            slot.SetItem(nullptr);
            return true;
        }
    return false;
}

bool ItemContainer::ContainsItem(const Item& item) const {
    return std::ranges::any_of(m_Slots, [&](const ItemSlot& slot) { return slot.GetItem().get() == &item; });
}

// Uses the first suitable stack alone. True says that food was found, not that the whole amount
// was there.
bool ItemContainer::RemovePetFood(int amount) {
    for (ItemSlot& slot : m_Slots)
        if (slot.HasItem() && slot.GetItem()->Info().petCanEat) {
            slot.RemoveFromStack(amount);
            return true;
        }
    return false;
}

bool MoveItem(const ItemContainer& source, ItemSlot& from, int amount, const ItemContainer& target, ItemSlot& to) {
    const std::shared_ptr<Item> moved = from.GetItem(), there = to.GetItem();
    if (!moved || amount <= 0 || &from == &to || !source.CanRemoveItems || !target.AllowsItem(*moved, true))
        return false;
    const bool isAll = amount >= moved->CurrentStackSize();
    // Moving 4 onto a stack of 3 with a limit of 5 lays down 2 and leaves 2 behind. If nothing
    // fits, the code goes on, and a whole stack may still change places with its like.
    if (there && there->Name() == moved->Name())
        if (const int added = to.AddToStack(std::min(amount, moved->CurrentStackSize())); added > 0)
            return from.RemoveFromStack(added) > 0;
    // A part can't be exchanged, as its old slot is still taken by the rest. For a whole one, both
    // containers have to agree to what goes the other way.
    if (there && (!isAll || !target.CanRemoveItems || !source.AllowsItem(*there, true))) return false;
    if (isAll) {
        from.SetItem(there);
        to.SetItem(moved);
    } else {
        // The rest keeps the old object, so the part needs one of its own, with the same
        // properties. The slot is empty at this point; the test above has seen to that.
        to.SetItem(std::make_shared<Item>(moved->Info(), amount, &moved->Properties()));
        from.RemoveFromStack(amount);
    }
    return true;
}

}  // namespace survival
