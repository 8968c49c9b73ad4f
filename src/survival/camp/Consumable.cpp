#include "survival/camp/Consumable.h"

#include "core/GAFerrow.h"
#include "engine/data/describe.h"
#include "engine/sound/Sound.h"
#include "engine/text/Texts.h"
#include "engine/time/Random.h"
#include "player/characterModules.h"
#include "ui/MessageDisplayerUI.h"

namespace survival {

using namespace engine;

REGISTER_COMPONENT(Consumable)
REGISTER_COMPONENT(ConsumableManager)

void Consumable::OnInteract(player::ICharacter& character) {
    Interactable::OnInteract(character);
    auto* hunger = character.GetModule<player::IHungerManager>();
    auto* thirst = character.GetModule<player::IThirstManager>();
    const bool isHungry = hunger && hunger->MaxHunger() - hunger->Hunger() > 1;
    const bool isThirsty = thirst && thirst->MaxThirst() - thirst->Thirst() > 1;
    if (isHungry) {
        hunger->SetHunger(hunger->Hunger() + static_cast<float>(Random::Int(m_HungerRestore.x, m_HungerRestore.y)));
        core::GAFerrow::SendEvent("InventoryEat");
    }
    if (isThirsty) {
        thirst->SetThirst(thirst->Thirst() + static_cast<float>(Random::Int(m_ThirstRestore.x, m_ThirstRestore.y)));
        core::GAFerrow::SendEvent("InventoryDrinkWater");
    }
    if (!isHungry && !isThirsty)
        return ui::MessageDisplayerUI::ShowMessage_Center(Texts::Get("Camp", "full"), false,
                                                          ui::MessageDisplayerColorType::Orange, true);
    if (!m_ConsumeAudio.Empty()) Sound::Play(m_ConsumeAudio);
    Object().SetActive(false);
    onConsumed.Raise(this);
}

void ConsumableManager::WhenCreated() {
    for (Consumable* one : GetComponentsInChildren<Consumable>()) {
        one->onConsumed.Add(this, [this, index = static_cast<int>(m_Consumables.size())](Consumable*) {
            m_RespawnDatas.push_back({index, static_cast<float>(Random::Int(m_RespawnTime.x, m_RespawnTime.y))});
        });
        m_Consumables.emplace_back(one);
    }
}

void ConsumableManager::EachFrame() {
    std::erase_if(m_RespawnDatas, [this](RespawnData& data) {
        data.RespawnTime -= Time::delta;
        if (data.RespawnTime > 0) return false;
        m_Consumables[static_cast<std::size_t>(data.ConsumableIndex)]->Object().SetActive(true);
        return true;
    });
}

void ConsumableManager::LoadMembers(const SaveList& members) {
    members.Read(m_RespawnDatas);
    std::erase_if(m_RespawnDatas, [this](const RespawnData& data) {
        return data.ConsumableIndex < 0 || data.ConsumableIndex >= static_cast<int>(m_Consumables.size());
    });
    for (const RespawnData& data : m_RespawnDatas)
        m_Consumables[static_cast<std::size_t>(data.ConsumableIndex)]->Object().SetActive(false);
}

}  // namespace survival
