#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/UiImage.h"
#include "survival/items/ItemContainer.h"
#include "ui/FillBarUI.h"
#include "ui/SlotUI.h"

namespace survival {

class ItemContainerUI;

/// Shows one slot of a container and follows whatever happens there. The template ui/camp/slot is one; a click selects
/// it, a right click moves its item to where it fits best, and it can be dragged; see ItemDragHandler.
class ItemSlotUI : public ui::SlotUI {
public:
    ItemContainerUI* Parent() const;  // the view that it is part of; null when it stands alone
    ItemSlot* GetSlot() const { return m_ItemSlot; }
    bool HasItem() const { return m_ItemSlot && m_ItemSlot->HasItem(); }
    std::shared_ptr<Item> GetItem() const { return HasItem() ? m_ItemSlot->GetItem() : nullptr; }

    void LinkToSlot(ItemSlot* slot);
    void UnlinkFromSlot();  // goes on showing what it showed last

    /// Shows this item without a slot. Null: nothing.
    void Display(const std::shared_ptr<Item>& item, int count);
    /// While some of it hangs at the pointer; 0: it is all here again.
    void ShowTaken(int amount);
    void ShowFrame(bool on) { m_SelectionFrame->SetActive(on); }
    bool IsFramed() const { return m_SelectionFrame->IsActive(); }

    void PointerClicked(const engine::PointerEvent& e) override;

protected:
    void Submit() override;

private:
    void Refresh();
    void ShowDurability(const std::shared_ptr<Item>& item);

    engine::Ref<engine::UiImage> m_Icon, m_BackgroundIcon;  // the second one: what belongs here, while it is empty
    engine::Ref<engine::Label> m_Stack;
    engine::Ref<engine::SceneObject> m_StackObject, m_SelectionFrame;
    ui::FillBarUI m_DurabilityBar;
    ItemPropertyReference m_DurabilityProperty = 1;
    float m_FullDurability = 100;

    engine::Ref<ItemSlot> m_ItemSlot;
    int taken = 0;

    BOOST_DESCRIBE_CLASS(ItemSlotUI, (ui::SlotUI), (), (),
                         (m_Icon, m_BackgroundIcon, m_Stack, m_StackObject, m_SelectionFrame, m_DurabilityBar,
                          m_DurabilityProperty, m_FullDurability))
};

}  // namespace survival
