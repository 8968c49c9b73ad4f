#pragma once

#include "player/PlayerUIBehaviour.h"
#include "survival/items/ItemSlotUI.h"

namespace survival {

/// Remembers which slot the player has picked. It lies above all slots of the open backpack, also those of stations.
class ItemSelectorUI : public player::PlayerUIBehaviour {
public:
    /// With the picked slot, or null; also whenever something changes in there.
    engine::Event<ItemSlotUI*> m_SelectedSlotChangedCallback;

    ItemSlotUI* SelectedSlot() const { return m_SelectedSlot; }
    void SelectSlot(ItemSlotUI* slot);  // null: none

    void OnAttachment() override;

private:
    void Tell();

    engine::Ref<ItemSlotUI> m_SelectedSlot;
    engine::Ref<ItemSlot> followed;  // what that view shows

    BOOST_DESCRIBE_CLASS(ItemSelectorUI, (player::PlayerUIBehaviour), (m_SelectedSlotChangedCallback), (), ())
};

}  // namespace survival
