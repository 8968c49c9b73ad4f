#pragma once

#include "core/saves/ISaveableComponent.h"
#include "player/Character.h"
#include "survival/items/ItemContainer.h"

namespace survival {

/// The pockets of a character. Everything that gives, takes or needs items goes through here, and says by flags which
/// containers it means:
///
///     if (auto* pockets = character.GetModule<Inventory>()) pockets->AddItems(plank, 3, ItemContainerFlags::Storage);
class Inventory : public player::CharacterBehaviour, public core::ISaveableComponent {
public:
    using ContainerList = std::vector<std::shared_ptr<ItemContainer>>;

    /// Of every slot in every container, also when a value within an item changes.
    engine::Event<ItemSlot*, ItemSlotChangeType> onInventoryChanged;

    const ContainerList& Containers();
    void AddContainer(std::shared_ptr<ItemContainer> container);
    ItemContainer* GetContainerWithName(std::string_view name);
    ItemContainer* GetContainerWithFlags(ItemContainerFlags flags);

    // These tell how many it were.

    /// Into as many containers as it takes; what found no place stays in `item`.
    int AddItem(const std::shared_ptr<Item>& item, ItemContainerFlags flags);
    /// All or none, in the first such container.
    int AddItems(ItemReference itemId, int amountToAdd, ItemContainerFlags flags);
    /// From the first such container.
    int RemoveItems(ItemReference itemId, int amountToRemove, ItemContainerFlags flags);
    int GetItemCount(ItemReference itemId, ItemContainerFlags flags);
    bool HasItems(const std::vector<CraftRequirement>& needed, ItemContainerFlags flags);
    /// All of them, from as many containers as it takes; none when something is missing.
    bool TakeItems(const std::vector<CraftRequirement>& needed, ItemContainerFlags flags);

    /// ItemContainer::AddOrSwap with the first container that agrees.
    bool AddOrSwap(const ItemContainer& slotParent, ItemSlot& slot, ItemContainerFlags flags);
    bool RemoveItem(const Item& item, ItemContainerFlags flags);
    bool ContainsItem(const Item& item, ItemContainerFlags flags);
    bool RemoveOnePetFoodItem();

    SaveList SaveMembers() override;
    void LoadMembers(const SaveList& members) override;

private:
    void ListenTo(ItemContainer& container);
    ContainerList With(ItemContainerFlags flags);

    std::vector<ContainerGenerator> m_StartupContainers;
    ContainerList m_Containers;  // made at the first question
    bool areMade = false;

    BOOST_DESCRIBE_CLASS(Inventory, (player::CharacterBehaviour), (), (), (m_StartupContainers))
};

}  // namespace survival
