#include "survival/items/InventoryPanelsManagerUI.h"

#include "engine/data/describe.h"
#include "player/CustomActionManager.h"
#include "player/KeyboardUI.h"
#include "survival/items/Inventory.h"

namespace survival {

REGISTER_COMPONENT(InventoryPanelsManagerUI)

void InventoryPanelsManagerUI::OnAttachment() {
    auto* inspector = GetModule<InventoryInspectManager>();
    if (!inspector) return;
    inspector->onInspectStarted.Add(this, &InventoryPanelsManagerUI::Show);
    inspector->onInspectEnded.Add(this, &InventoryPanelsManagerUI::Hide);
    if (auto* pockets = GetModule<Inventory>())
        pockets->onInventoryChanged.Add(this, &InventoryPanelsManagerUI::TellKey);
}

void InventoryPanelsManagerUI::OnDetachment() {
    auto* inspector = GetModule<InventoryInspectManager>();
    if (!inspector) return;
    inspector->onInspectStarted.RemoveAll(this);
    inspector->onInspectEnded.RemoveAll(this);
    if (auto* pockets = GetModule<Inventory>()) pockets->onInventoryChanged.RemoveAll(this);
    ForgetKey();
}

void InventoryPanelsManagerUI::TellKey(const ItemSlot* slot, ItemSlotChangeType change) {
    constexpr float shown = 8;  // seconds
    if (change == ItemSlotChangeType::PropertyChanged || !slot->HasItem() ||
        GetModule<InventoryInspectManager>()->IsInspecting())
        return;
    player::KeyboardUI::Show("openBackpack");
    CancelCalls("ForgetKey");
    CallLater("ForgetKey", shown);
}

void InventoryPanelsManagerUI::ForgetKey() { player::KeyboardUI::Hide("openBackpack"); }

void InventoryPanelsManagerUI::Show(InventoryInspectState state) {
    const auto isShownIn = [&](InventoryInspectState states) {
        return (static_cast<int>(states) & static_cast<int>(state)) != 0;
    };
    ForgetKey();
    for (const PanelActivator& one : m_PanelsToShowOnInspection)
        if (isShownIn(one.ActivationStates)) one.Panel->Open();
}

void InventoryPanelsManagerUI::Hide() {
    // What was being made or eaten there ends with it.
    if (auto* actions = GetModule<player::CustomActionManager>()) actions->TryCancelAction();
    for (const PanelActivator& one : m_PanelsToShowOnInspection) one.Panel->Close();
}

}  // namespace survival
