#include "survival/items/ItemSelectorUI.h"

#include "engine/data/describe.h"
#include "survival/items/InventoryInspectManager.h"

namespace survival {

REGISTER_COMPONENT(ItemSelectorUI)

void ItemSelectorUI::OnAttachment() {
    if (auto* inspector = GetModule<InventoryInspectManager>())
        inspector->onInspectStarted.Add(this, [this](InventoryInspectState) { SelectSlot(nullptr); });
}

void ItemSelectorUI::SelectSlot(ItemSlotUI* slot) {
    if (followed) followed->onChanged.RemoveAll(this);
    if (m_SelectedSlot) m_SelectedSlot->ShowFrame(false);
    m_SelectedSlot = slot;
    followed = slot ? slot->GetSlot() : nullptr;
    if (followed) followed->onChanged.Add(this, &ItemSelectorUI::Tell);
    Tell();
}

void ItemSelectorUI::Tell() {
    if (m_SelectedSlot) m_SelectedSlot->ShowFrame(m_SelectedSlot->HasItem());
    m_SelectedSlotChangedCallback.Raise(m_SelectedSlot);
}

}  // namespace survival
