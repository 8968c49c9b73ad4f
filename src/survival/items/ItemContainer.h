#pragma once

#include "survival/items/Item.h"

namespace engine {
class SaveList;
}

namespace survival {

enum class ItemSlotChangeType { ItemChanged, StackChanged, PropertyChanged };

/// What a container is for; a search names the kinds that it looks into.
enum class ItemContainerFlags { Nothing = 0, Storage = 1, Equipment = 2, Holster = 4, External = 8, Everything = 15 };
BOOST_DESCRIBE_ENUM(ItemContainerFlags, Nothing, Storage, Equipment, Holster, External, Everything)

/// Whether a search for `searched` looks into a container of kind `kind`. Those for Nothing or Everything are found by
/// every search.
bool Has(ItemContainerFlags searched, ItemContainerFlags kind);

/// Holds one item, or none. It hears of all changes of that item.
class ItemSlot : public engine::Referable {
public:
    engine::Event<ItemSlot*, ItemSlotChangeType> onChanged;

    bool HasItem() const { return m_Item != nullptr; }
    const std::shared_ptr<Item>& GetItem() const { return m_Item; }
    void SetItem(std::shared_ptr<Item> item);  // null: empties it
    // Both tell how many it were.
    int AddToStack(int amount);
    int RemoveFromStack(int amount);

private:
    std::shared_ptr<Item> m_Item;
};

/// How a container is made, as data says it.
struct ContainerGenerator {
    std::string m_Name;
    int m_MaxWeight = 0;  // kilograms
    ItemContainerFlags m_Flag = ItemContainerFlags::Storage;
    int m_Size = 0;  // slots
    // What may be put in; those left empty allow everything.
    std::vector<ItemCategoryReference> m_ValidCategories;     // any of them
    std::vector<ItemPropertyReference> m_RequiredProperties;  // all of them
    ItemTagReference m_RequiredTag;
};
BOOST_DESCRIBE_STRUCT(ContainerGenerator, (),
                      (m_Name, m_MaxWeight, m_Flag, m_Size, m_ValidCategories, m_RequiredProperties, m_RequiredTag))

/// A row of slots with a limit of weight and rules for what may be put in: a pocket, a crate, a campfire's grill.
class ItemContainer : public engine::Referable {
public:
    bool CanAddItems = true;     // nothing is added otherwise
    bool CanRemoveItems = true;  // for screens, which ask before they let somebody take things out
    /// Of an item or its stack; what changes within an item is heard at its slot alone.
    engine::Event<ItemSlot*, ItemSlotChangeType> onContainerChanged;

    explicit ItemContainer(ContainerGenerator recipe);
    /// From what Saved gave.
    explicit ItemContainer(const engine::SaveList& saved);
    engine::SaveList Saved() const;

    const std::string& Name() const { return recipe.m_Name; }
    int MaxWeight() const { return recipe.m_MaxWeight; }
    ItemContainerFlags Flag() const { return recipe.m_Flag; }
    std::deque<ItemSlot>& Slots() { return m_Slots; }
    float GetContainerWeight() const;

    /// Whether at least one of the stack may come in; there may be no room all the same.
    bool AllowsItem(const Item& item, bool ignoreWeight = false) const;

    // These tell how many it were.

    /// One that can be stacked spreads over stacks and empty slots, and keeps what found no place. Any other moves in
    /// as it is, whatever it weighs.
    int AddItem(const std::shared_ptr<Item>& item);
    /// None of them when not all of them are allowed.
    int AddItem(ItemReference id, int amount, const ItemProperties* customProperties = nullptr);
    int RemoveItem(ItemReference id, int amount);
    int GetItemCount(ItemReference id) const;

    /// Takes the item out of `slot` of `slotParent`: into the first empty slot, or else in exchange for the first item.
    bool AddOrSwap(const ItemContainer& slotParent, ItemSlot& slot);
    bool RemoveItem(const Item& item);
    bool ContainsItem(const Item& item) const;
    bool RemovePetFood(int amount);

private:
    void ListenToSlots();
    /// How many of `count` may come in by weight and rules.
    int AllowItem(const ItemInfo& itemInfo, int count, bool ignoreWeight) const;
    int AddItemWithInfo(const ItemInfo& itemInfo, int amount, const ItemProperties* customProperties);

    ContainerGenerator recipe;
    std::deque<ItemSlot> m_Slots;
};

/// Lays `amount` of what is in `from` down in `to`, as a hand would: on its like, as many as fit there; into an empty
/// slot; or, when it is all of it, in exchange for what lies there. Everything else stays where it is. The containers'
/// rules hold, but not their limits of weight. False: nothing has moved.
bool MoveItem(const ItemContainer& source, ItemSlot& from, int amount, const ItemContainer& target, ItemSlot& to);

}  // namespace survival
