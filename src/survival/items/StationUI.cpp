#include "survival/items/StationUI.h"

#include "engine/data/describe.h"
#include "player/InteractionHandler.h"

namespace survival {

REGISTER_COMPONENT(ObjectInspectControllerUI)

void ObjectInspectControllerUI::OnAttachment() {
    auto* hands = GetModule<player::InteractionHandler>();
    auto* inspector = GetModule<InventoryInspectManager>();
    if (!hands || !inspector) return;
    hands->onInteract.Add(this, &ObjectInspectControllerUI::Inspect);
    inspector->onInspectEnded.Add(this, &ObjectInspectControllerUI::EndInspection);
}

void ObjectInspectControllerUI::OnDetachment() {
    if (auto* hands = GetModule<player::InteractionHandler>()) hands->onInteract.RemoveAll(this);
    if (auto* inspector = GetModule<InventoryInspectManager>()) inspector->onInspectEnded.RemoveAll(this);
}

void ObjectInspectControllerUI::Inspect(player::Interactable* thing) {
    if (!thing) return;
    const auto all = GetComponentsInChildren<IObjectInspector>(true);
    const auto found =
        std::ranges::find(all, std::type_index(typeid(*thing)), [](const auto* one) { return one->InspectableType(); });
    auto* inspector = GetModule<InventoryInspectManager>();
    if (found == all.end() || !inspector ||
        !inspector->TryInspect(InventoryInspectState::External, dynamic_cast<IExternalContainer*>(thing)))
        return;
    m_ActiveInspector = *found;
    m_ActiveInspector->Inspect(*thing);
}

void ObjectInspectControllerUI::EndInspection() {
    if (m_ActiveInspector) m_ActiveInspector->EndInspection();
    m_ActiveInspector = nullptr;
}

}  // namespace survival
