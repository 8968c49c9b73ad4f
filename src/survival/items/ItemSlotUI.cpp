#include "survival/items/ItemSlotUI.h"

#include "engine/data/describe.h"
#include "survival/items/ItemAutoMover.h"
#include "survival/items/ItemContainerUI.h"
#include "survival/items/ItemSelectorUI.h"

namespace survival {

REGISTER_COMPONENT(ItemSlotUI)

ItemContainerUI* ItemSlotUI::Parent() const { return GetComponentInParent<ItemContainerUI>(true); }

void ItemSlotUI::LinkToSlot(ItemSlot* slot) {
    UnlinkFromSlot();
    m_ItemSlot = slot;
    if (slot)
        slot->onChanged.Add(this, [this](ItemSlot*, ItemSlotChangeType type) {
            type == ItemSlotChangeType::PropertyChanged ? ShowDurability(GetItem()) : Refresh();
        });
    Refresh();
}

void ItemSlotUI::UnlinkFromSlot() {
    if (m_ItemSlot) m_ItemSlot->onChanged.RemoveAll(this);
    m_ItemSlot = nullptr;
}

void ItemSlotUI::Refresh() {
    const std::shared_ptr<Item> item = GetItem();
    const int stack = item ? item->CurrentStackSize() : 0;
    const bool isAllTaken = taken >= stack;
    Display(item, isAllTaken ? stack : stack - taken);
    m_Icon->SetAlpha(taken > 0 && isAllTaken ? 0.4f : 1);
}

void ItemSlotUI::Display(const std::shared_ptr<Item>& item, int count) {
    m_Icon->Object().SetActive(item != nullptr);
    if (item) m_Icon->SetPicture(item->Icon());
    if (m_BackgroundIcon) m_BackgroundIcon->Object().SetActive(!item && !m_BackgroundIcon->GetPicture().empty());
    m_StackObject->SetActive(count > 1);
    m_Stack->SetText("x" + std::to_string(count));
    ShowDurability(item);
}

void ItemSlotUI::ShowDurability(const std::shared_ptr<Item>& item) {
    const ItemProperty* durability = item ? item->GetProperty(m_DurabilityProperty) : nullptr;
    m_DurabilityBar.SetActive(durability);
    if (durability) m_DurabilityBar.SetFillAmount(durability->Float() / m_FullDurability);
}

void ItemSlotUI::ShowTaken(int amount) {
    taken = amount;
    Refresh();
}

void ItemSlotUI::Submit() {
    if (auto* selector = GetComponentInParent<ItemSelectorUI>()) selector->SelectSlot(this);
}

void ItemSlotUI::PointerClicked(const engine::PointerEvent& e) {
    if (e.button == 0) Submit();
    else if (auto* mover = GetComponentInParent<ItemAutoMover>(); mover && e.button == 1) mover->TryAutoMove(*this);
}

}  // namespace survival
