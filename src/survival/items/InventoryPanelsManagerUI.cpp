#include "survival/items/InventoryPanelsManagerUI.h"

#include "engine/data/describe.h"
#include "player/CustomActionManager.h"
#include "player/KeyboardUI.h"

namespace survival {

REGISTER_COMPONENT(InventoryPanelsManagerUI)

void InventoryPanelsManagerUI::OnAttachment() {
    auto* inspector = GetModule<InventoryInspectManager>();
    if (!inspector) return;
    inspector->onInspectStarted.Add(this, &InventoryPanelsManagerUI::Show);
    inspector->onInspectEnded.Add(this, &InventoryPanelsManagerUI::Hide);
    auto* actions = GetModule<player::CustomActionManager>();
    if (!actions) return;
    actions->onActionStart.Add(this, [this](const player::CustomActionParams&) { keys->Close(); });
    actions->onActionEnd.Add(this, [this, inspector] { keys->Show(inspector->IsInspecting()); });
}

void InventoryPanelsManagerUI::OnDetachment() {
    if (auto* actions = GetModule<player::CustomActionManager>()) {
        actions->onActionStart.RemoveAll(this);
        actions->onActionEnd.RemoveAll(this);
    }
    auto* inspector = GetModule<InventoryInspectManager>();
    if (!inspector) return;
    inspector->onInspectStarted.RemoveAll(this);
    inspector->onInspectEnded.RemoveAll(this);
}

void InventoryPanelsManagerUI::Show(InventoryInspectState state) {
    const auto isShownIn = [&](InventoryInspectState states) {
        return (static_cast<int>(states) & static_cast<int>(state)) != 0;
    };
    for (const PanelActivator& one : m_PanelsToShowOnInspection)
        if (isShownIn(one.ActivationStates)) one.Panel->Open();
    player::KeyboardUI::ShowAll(false);  // nothing that the hands hold hears its keys now
}

void InventoryPanelsManagerUI::Hide() {
    // What was being made or eaten there ends with it.
    if (auto* actions = GetModule<player::CustomActionManager>()) actions->TryCancelAction();
    for (const PanelActivator& one : m_PanelsToShowOnInspection) one.Panel->Close();
    player::KeyboardUI::ShowAll(true);
}

}  // namespace survival
