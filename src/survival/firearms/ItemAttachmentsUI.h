#pragma once

#include "survival/items/ItemContainerUI.h"

namespace survival {

/// Shows what is on the picked thing, such as a telescope on a blaster, and lets the player exchange it like anything
/// else in the backpack. It listens to the ItemSelectorUI.
class ItemAttachmentsUI : public player::PlayerUIBehaviour {
public:
    void OnAttachment() override;

    /// Of the picked slot; null: none.
    void UpdatePropertySlots(ItemSlotUI* inspected);

private:
    struct PropertySlot {
        engine::Ref<ItemContainerUI> SlotUI;  // with one slot
        ItemPropertyReference Property = 0;   // what the picked item has there, an Attachment
        ItemTagReference Tag;                 // of what fits
        std::shared_ptr<ItemContainer> container;
        BOOST_DESCRIBE_CLASS(PropertySlot, (), (SlotUI, Property, Tag), (), ())
    };
    void TakeOver(const PropertySlot& place);

    std::vector<PropertySlot> m_AttachmentSlots;
    std::shared_ptr<Item> m_Inspected;

    BOOST_DESCRIBE_CLASS(ItemAttachmentsUI, (player::PlayerUIBehaviour), (UpdatePropertySlots), (), (m_AttachmentSlots))
};

}  // namespace survival
