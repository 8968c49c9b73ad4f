#include "survival/hands/Wieldable.h"

#include "engine/data/describe.h"
#include "engine/text/Texts.h"
#include "engine/time/Time.h"
#include "player/WGTEventHandler.h"
#include "survival/hands/CharacterRayGenerator.h"
#include "ui/MessageDisplayerUI.h"

namespace survival {

using engine::Time;

REGISTER_COMPONENT(Wieldable)
REGISTER_COMPONENT(WGTWieldableItemReference)

player::Character* Wieldable::Character() const {
    return m_Character ? m_Character.Get() : GetComponentInParent<player::Character>(true);
}

bool Wieldable::IsReady() const { return Time::now > LastEquipOrHolsterTime + HolsterDuration() + 0.1f; }

// The item

void Wieldable::AttachItem(std::shared_ptr<Item> item) {
    m_AttachedItem = std::move(item);
    if (m_AttachedItem) lastItem = m_AttachedItem;
}

ItemProperty* Wieldable::ItemDurability() const { return lastItem ? lastItem->GetProperty("Durability") : nullptr; }

void Wieldable::Wear(float amount) {
    if (ItemProperty* durability = ItemDurability()) durability->SetFloat(std::max(durability->Float() - amount, 0.0f));
}

bool Wieldable::IsWornOut() const {
    const ItemProperty* durability = ItemDurability();
    return durability && durability->Float() <= 0;
}

void Wieldable::SayWornOut() const {
    using ui::MessageDisplayerUI;
    if (lastItem)
        MessageDisplayerUI::ShowMessage_Center(
            engine::Texts::Get("Camp", "wornOut", {{"name", lastItem->Info().Title().Now()}}), true,
            ui::MessageDisplayerColorType::Orange, true);
}

// The crosshair

void Wieldable::SetCrosshairIndex(int index) {
    if (index == CrosshairIndex()) return;
    m_CurrentCrosshairIndex = index;
    onCrosshairIndexChanged.Raise(index);
}

float Wieldable::GetCrosshairAccuracy() const {
    const auto* rays = Character() ? Character()->GetModule<CharacterRayGenerator>() : nullptr;
    return rays ? rays->GetRaySpread() : 0;
}

// In and out of the hands

void Wieldable::OnEquip() {
    Play(m_Equipping.Sounds);
    onEquippingStarted.Raise();
    m_Equipping.event.Raise();
    Announce("On Equip");
    LastEquipOrHolsterTime = Time::now;
}

void Wieldable::OnHolster(float holsterSpeed) {
    DetachItem();
    if (auto* voice = Character() ? Character()->GetModule<world::AudioPlayer>() : nullptr)
        voice->ClearAllQueuedSounds();
    Play(m_Holstering.Sounds);
    onHolsteringStarted.Raise(holsterSpeed);
    m_Holstering.event.Raise();
    Announce("On Holster");
    LastEquipOrHolsterTime = Time::now;
}

void Wieldable::Play(const std::vector<world::StandardSound>& sounds) const {
    if (auto* voice = Character() ? Character()->GetModule<world::AudioPlayer>() : nullptr) voice->PlaySounds(sounds);
}

void Wieldable::Announce(const std::string& event, float value) const {
    if (auto* events = GetComponent<player::WGTEventHandler>()) events->TriggerAction(event, value);
}

}  // namespace survival
