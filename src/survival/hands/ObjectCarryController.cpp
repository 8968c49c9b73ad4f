#include "survival/hands/ObjectCarryController.h"

#include "engine/data/describe.h"
#include "engine/sound/Sound.h"
#include "ui/MessageDisplayerUI.h"

#include <algorithm>

namespace survival {

REGISTER_ASSET(CarriableDefinition)
REGISTER_COMPONENT(Carriable)
REGISTER_COMPONENT(ObjectCarryController)

CarriableDefinition* CarriableDefinition::GetCarriableWithId(int id) {
    for (CarriableDefinition* definition : engine::Assets::All<CarriableDefinition>())
        if (definition->m_Id == id) return definition;
    return nullptr;
}

void Carriable::OnInteract(player::ICharacter& character) {
    Interactable::OnInteract(character);
    auto* arms = character.GetModule<ObjectCarryController>();
    if (!InteractionEnabled() || !arms) return;
    if (arms->TryCarryObject(m_Definition)) engine::Destroy(&Object());
    else ui::MessageDisplayerUI::Refuse("Camp/armsFull");
}

void ObjectCarryController::SetCount(int count) {
    count = std::clamp(count, 0, most);
    if (count == m_CarriedObjectsCount) return;
    m_CarriedObjectsCount = count;
    onCarriedCountChanged.Raise(count);
}

bool ObjectCarryController::TryCarryObject(CarriableDefinition* definition) {
    if (!definition) return false;
    if (m_CarriedObjectsCount == 0) {
        m_CarriedObject = definition;
        onObjectCarryStart.Raise();
    } else if (definition != m_CarriedObject || m_CarriedObjectsCount >= std::min(definition->m_MaxCarryCount, most)) {
        return false;
    }
    SetCount(m_CarriedObjectsCount + 1);
    if (!definition->m_CarrySound.Empty()) engine::Sound::Play(definition->m_CarrySound);
    return true;
}

void ObjectCarryController::DropCarriedObjects(int amount) {
    amount = std::min(amount, m_CarriedObjectsCount);
    if (amount <= 0 || !m_CarriedObject) return;
    constexpr float apart = 0.25f;  // metres; they lie side by side
    player::ObjectDropSettings settings = m_CarriedObject->m_DropSettings;
    settings.PositionOffset.x -= apart * static_cast<float>(amount - 1) / 2;
    for (int i = 0; i < amount; ++i, settings.PositionOffset.x += apart) {
        DropObject(settings, m_CarriedObject->m_Carriable->Original(), DropHeight());
        settings.DropAudio = {};  // heard once: ten in one moment frighten whoever wears headphones
    }
    Remove(amount);
}

void ObjectCarryController::UseCarriedObject() {
    const auto* detector = GetModule<player::IStructureDetector>();
    auto* structure = dynamic_cast<player::IBuildablePreview*>(detector ? detector->StructureInView() : nullptr);
    if (m_CarriedObjectsCount == 0 || !m_CarriedObject || !structure) return;
    const auto* material = BuildMaterialsDatabase::GetBuildingMaterialById(m_CarriedObject->m_BuildMaterial);
    if (material && structure->TryAddBuildingMaterial(*material)) Remove(1);
}

void ObjectCarryController::Remove(int amount) {
    SetCount(m_CarriedObjectsCount - amount);
    if (m_CarriedObjectsCount == 0) onObjectCarryEnd.Raise();
}

ObjectCarryController::SaveList ObjectCarryController::SaveMembers() {
    return {m_CarriedObject ? m_CarriedObject->m_Id : -1, m_CarriedObjectsCount};
}

void ObjectCarryController::LoadMembers(const SaveList& members) {
    int id = -1, count = 0;
    members.Read(id, count);
    CarriableDefinition* definition = CarriableDefinition::GetCarriableWithId(id);
    for (int i = 0; i < std::min(count, most); ++i) TryCarryObject(definition);
}

}  // namespace survival
