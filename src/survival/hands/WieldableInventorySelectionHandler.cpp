#include "survival/hands/WieldableInventorySelectionHandler.h"

#include "engine/base/log.h"
#include "engine/data/describe.h"
#include "survival/hands/ObjectCarryController.h"
#include "survival/items/ItemDropHandler.h"

namespace survival {

using namespace engine;

REGISTER_COMPONENT(WieldableInventorySelectionHandler)
REGISTER_COMPONENT(WieldableDropHandler)

void WieldableInventorySelectionHandler::OnInitialized() {
    auto* hands = GetModule<WieldablesController>();
    for (const Ref<Template>& pattern : m_InventoryBasedWieldables) {
        const auto* reference = pattern ? pattern->Original().GetComponent<WGTWieldableItemReference>() : nullptr;
        if (!hands || !reference) continue;
        if (m_Wieldables.contains(reference->GetItemId()))
            LogError("You're trying to spawn a wieldable with an id that has already been spawned.");
        else m_Wieldables[reference->GetItemId()] = hands->SpawnWieldable(*pattern);
    }
}

Routine WieldableInventorySelectionHandler::TakeFirst() {
    co_await NextFrame{};
    co_await NextFrame{};  // a loaded game has filled the pockets by now
    auto* pockets = GetModule<Inventory>();
    m_Holster = pockets ? pockets->GetContainerWithName(m_HolsterContainer) : nullptr;
    if (!m_Holster || m_Holster->Slots().empty()) co_return;
    m_Holster->onContainerChanged.Add(this, &WieldableInventorySelectionHandler::OnHolsterChanged);
    const auto* hands = GetModule<WieldablesController>();
    if (!hands || hands->IsEquipping() || hands->ActiveWieldable()) co_return;
    SelectAtIndex(m_SelectedIndex < 0 ? m_StartingSlot - 1 : m_SelectedIndex);
}

void WieldableInventorySelectionHandler::SelectAtIndex(int index, float holsterSpeed) {
    if (!m_Holster) return;
    m_SelectedIndex = std::clamp(index, 0, static_cast<int>(m_Holster->Slots().size()) - 1);
    // Otherwise the hands would go on holding what may have left the pockets.
    if (!EquipItem(m_Holster->Slots()[m_SelectedIndex].GetItem(), holsterSpeed) && !waiting.IsRunning())
        waiting = StartRoutine(TryAgain());
    if (m_SelectedIndex != m_PrevIndex) onSelectedChanged.Raise(m_SelectedIndex);
    m_PrevIndex = m_SelectedIndex;
}

bool WieldableInventorySelectionHandler::IsHeld(int index) const {
    const auto* hands = GetModule<WieldablesController>();
    const auto* held = hands ? dynamic_cast<const Wieldable*>(hands->ActiveWieldable()) : nullptr;
    return held && held->AttachedItem() && m_Holster && index == m_SelectedIndex &&
           held->AttachedItem() == m_Holster->Slots()[index].GetItem();
}

Routine WieldableInventorySelectionHandler::TryAgain() {
    const Ref<WieldablesController> hands = GetModule<WieldablesController>();
    while (hands && hands->IsEquipping()) co_await NextFrame{};
    if (hands) EquipItem(m_Holster->Slots()[m_SelectedIndex].GetItem(), 1);
}

bool WieldableInventorySelectionHandler::EquipItem(const std::shared_ptr<Item>& item, float holsterSpeed) {
    auto* hands = GetModule<WieldablesController>();
    if (!hands) return true;
    const auto found = item ? m_Wieldables.find(item->Id()) : m_Wieldables.end();
    Wieldable* wieldable = found == m_Wieldables.end() ? nullptr : found->second.Get();
    if (!hands->TryEquipWieldable(wieldable, holsterSpeed)) return false;
    if (wieldable) wieldable->AttachItem(item);
    return true;
}

void WieldableInventorySelectionHandler::OnHolsterChanged(const ItemSlot* slot, ItemSlotChangeType change) {
    if (change == ItemSlotChangeType::PropertyChanged) return;
    const auto& slots = m_Holster->Slots();
    const auto found = std::find_if(slots.begin(), slots.end(), [&](const ItemSlot& one) { return &one == slot; });
    const int index = static_cast<int>(found - slots.begin());
    if (index == m_SelectedIndex) SelectAtIndex(index, 1.5f);
    else if (slot->HasItem()) SelectAtIndex(index);
}

void WieldableDropHandler::DropWieldable() {
    auto* hands = GetModule<WieldablesController>();
    if (!hands || hands->IsEquipping()) return;
    const auto* held = dynamic_cast<const Wieldable*>(hands->ActiveWieldable());
    auto* pockets = GetModule<ItemDropHandler>();
    auto* arms = GetModule<ObjectCarryController>();
    if (held && held->AttachedItem() && pockets) pockets->DropItem(held->AttachedItem(), m_WieldableDropDelay);
    else if (arms && arms->CarriedObjectsCount() > 0) arms->DropCarriedObjects(1);
}

}  // namespace survival
