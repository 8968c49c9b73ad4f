#include "survival/hands/WieldableObjectCarryHandler.h"

#include "engine/data/describe.h"
#include "survival/hands/WieldableInventorySelectionHandler.h"

namespace survival {

using namespace engine;

REGISTER_COMPONENT(VisualCarriablesHandler)
REGISTER_COMPONENT(WieldableObjectCarryHandler)

void VisualCarriablesHandler::UpdateVisuals(int count) {
    for (SceneObject* one : Object().ChildObjects()) one->SetActive(count-- > 0);
}

void WieldableObjectCarryHandler::OnInitialized() {
    auto* arms = GetModule<ObjectCarryController>();
    auto* hands = GetModule<WieldablesController>();
    if (!arms || !hands) return;
    arms->onObjectCarryStart.Add(this, &WieldableObjectCarryHandler::Begin);
    arms->onCarriedCountChanged.Add(this, &WieldableObjectCarryHandler::Show);
    arms->onObjectCarryEnd.Add(this, &WieldableObjectCarryHandler::End);
    hands->onWieldableEquipped.Add(this, &WieldableObjectCarryHandler::Follow);
}

void WieldableObjectCarryHandler::Begin() {
    const CarriableDefinition& definition = *GetModule<ObjectCarryController>()->CarriedObject();
    Ref<Wieldable>& made = m_Carriables[definition.m_Id];
    if (!made && definition.m_Wieldable)
        made = GetModule<WieldablesController>()->SpawnWieldable(*definition.m_Wieldable);
    current = made;
    isHeld = false;
    if (current) StartRoutine(TakeUp());
}

Routine WieldableObjectCarryHandler::TakeUp() {
    const Ref<Wieldable> mine = current;
    auto* hands = GetModule<WieldablesController>();
    while (hands->IsEquipping()) co_await NextFrame{};
    if (current == mine) hands->TryEquipWieldable(mine, 1.3f);
}

void WieldableObjectCarryHandler::Show(int count) {
    if (!current) return;
    if (auto* visuals = current->GetComponentInChildren<VisualCarriablesHandler>(true)) visuals->UpdateVisuals(count);
}

void WieldableObjectCarryHandler::Follow(const Component* held) {
    if (!current) return;
    if (held == current) isHeld = true;
    else if (isHeld) {
        current = nullptr;
        auto* arms = GetModule<ObjectCarryController>();
        arms->DropCarriedObjects(arms->CarriedObjectsCount());
    }
}

void WieldableObjectCarryHandler::End() {
    const bool emptiesHands = current != nullptr;
    current = nullptr;
    auto* selection = GetModule<WieldableInventorySelectionHandler>();
    if (emptiesHands && selection) selection->Refresh();
}

}  // namespace survival
