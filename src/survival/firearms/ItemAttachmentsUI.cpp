/*
 * Shows the attachment places of the inspected item as slots, and writes what the player changes
 * in them back into its properties. Each place has a container of its own for one item.
 * UpdatePropertySlots fills these from the item, and a change in one of them goes through TakeOver
 * into the property.
 */
#include "survival/firearms/ItemAttachmentsUI.h"

#include "engine/data/describe.h"

namespace survival {

REGISTER_COMPONENT(ItemAttachmentsUI)

void ItemAttachmentsUI::OnAttachment() {
    for (PropertySlot& place : m_AttachmentSlots) {
        place.container = std::make_shared<ItemContainer>(ContainerGenerator{
            .m_MaxWeight = 100, .m_Flag = ItemContainerFlags::External, .m_Size = 1, .m_RequiredTag = place.Tag});
        // Holds a reference into m_AttachmentSlots, so that vector must not grow or shrink
        // afterwards.
        place.container->onContainerChanged.Add(this, [this, &place](auto...) { TakeOver(place); });
        place.SlotUI->AttachToContainer(place.container.get());
    }
    UpdatePropertySlots(nullptr);
}

void ItemAttachmentsUI::UpdatePropertySlots(ItemSlotUI* inspected) {
    const auto isOne = [&](const PropertySlot& place) { return inspected && inspected->Parent() == place.SlotUI; };
    if (std::ranges::any_of(m_AttachmentSlots, isOne)) return;  // what is on a thing has nothing on it itself
    // Set before the slots are filled, since a change there calls TakeOver, which writes to this
    // item.
    m_Inspected = inspected ? inspected->GetItem() : nullptr;
    bool any = false;
    for (const PropertySlot& place : m_AttachmentSlots) {
        const ItemProperty* property = m_Inspected ? m_Inspected->GetProperty(place.Property) : nullptr;
        place.SlotUI->Object().SetActive(property != nullptr);
        if (!property) continue;
        any = true;
        ItemSlot& slot = place.container->Slots().front();
        const ItemInfo& info = ItemDatabase::GetItemById(property->ItemId());
        // Leaves a slot alone that already shows the right thing, so its item isn't replaced by a
        // new one.
        if (slot.HasItem() ? slot.GetItem()->Id() == info.m_Id : &info == &ItemDatabase::NullItem) continue;
        slot.SetItem(&info == &ItemDatabase::NullItem ? nullptr : std::make_shared<Item>(info));
    }
    Object().SetActive(any);
}

/// The player has put something there, or taken it.
void ItemAttachmentsUI::TakeOver(const PropertySlot& place) {
    ItemProperty* property = m_Inspected ? m_Inspected->GetProperty(place.Property) : nullptr;
    const ItemSlot& slot = place.container->Slots().front();
    // An emptied slot writes the null item's id; the property itself stays.
    if (property) property->SetItemId(slot.HasItem() ? slot.GetItem()->Id() : ItemDatabase::NullItem.m_Id);
}

}  // namespace survival
