/*
 * Plays the sounds of taking up and putting away a held thing, raises the matching event and notes
 * the time, from which IsReady is worked out.
 */
#include "survival/Wieldable.h"

#include "engine/data/describe.h"
#include "engine/time/Time.h"
#include "player/WGTEventHandler.h"

namespace survival {

using engine::Time;

REGISTER_COMPONENT(Wieldable)

player::Character* Wieldable::Character() const {
    // The wielder that was set comes first; otherwise the parents are searched on each call.
    return m_Character ? m_Character.Get() : GetComponentInParent<player::Character>(true);
}

// With a holster duration of 0.5, this turns true once more than 0.6 seconds have passed since the
// last change.
bool Wieldable::IsReady() const { return Time::now > LastEquipOrHolsterTime + HolsterDuration() + 0.1f; }

void Wieldable::OnEquip() {
    if (auto* voice = Character() ? Character()->GetModule<world::AudioPlayer>() : nullptr)
        voice->PlaySounds(m_Equipping.Sounds);
    onEquippingStarted.Raise();
    Announce("On Equip");
}

void Wieldable::OnHolster(float holsterSpeed) {
    if (auto* voice = Character() ? Character()->GetModule<world::AudioPlayer>() : nullptr) {
        // Equip sounds still waiting in the queue would otherwise play on while the thing is put
        // away.
        voice->ClearAllQueuedSounds();
        voice->PlaySounds(m_Holstering.Sounds);
    }
    onHolsteringStarted.Raise(holsterSpeed);
    Announce("On Holster");
}

void Wieldable::Announce(const char* event) {
    if (auto* events = GetComponent<player::WGTEventHandler>()) events->TriggerAction(event, 1);
    LastEquipOrHolsterTime = Time::now;
}

}  // namespace survival
