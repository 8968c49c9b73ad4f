/*
 * Turns a held button into calls of Firearm::Shoot, with a different rhythm for each trigger.
 * HoldTrigger comes in each frame; the base class makes a TapTrigger of the first one and keeps
 * the held flag until LetGo. The triggers keep the time from which they may act again, and a press
 * before it is dropped, not saved up. The charging trigger instead shoots on release, with a
 * strength taken from how long it was held.
 */
#include "survival/firearms/FirearmTriggerBehaviour.h"

#include "engine/data/describe.h"
#include "engine/time/Time.h"
#include "survival/firearms/FirearmReloaderBehaviour.h"

namespace survival {

using namespace engine;

REGISTER_COMPONENT(FirearmBasicTrigger)
REGISTER_COMPONENT(FirearmHoldTrigger)
REGISTER_COMPONENT(FirearmAdvancedTrigger)
REGISTER_COMPONENT(FirearmChargingTrigger)

void FirearmTriggerBehaviour::WhenEnabled() { GetFirearm().Trigger.Set(this); }

void FirearmTriggerBehaviour::HoldTrigger() {
    // The flag is set after the tap, so TapTrigger still sees the button as not held.
    if (!m_IsTriggerHeld) TapTrigger();
    m_IsTriggerHeld = true;
}

// Basic

void FirearmBasicTrigger::TapTrigger() {
    if (!Time::Reached(m_NextTimeCanPress)) return;
    Shoot(1);
    m_NextTimeCanPress = Time::now + m_PressCooldown;
}

// Hold

bool FirearmHoldTrigger::TryShoot() {
    if (!Time::Reached(m_NextTimeCanPress)) return false;
    Shoot(1);
    m_NextTimeCanPress = Time::now + m_PressCooldown;
    return true;
}

void FirearmHoldTrigger::TapTrigger() {
    m_TriggerHoldTime = 0;
    m_CanHoldTrigger = true;
    TryShoot();
}

void FirearmHoldTrigger::HoldTrigger() {
    FirearmTriggerBehaviour::HoldTrigger();
    if (!m_CanHoldTrigger) return;
    m_TriggerHoldTime += Time::delta;
    // The extra shot also has to wait for the cooldown, and the flag stays up until it succeeds.
    // By default that is the first frame at least 0.22 seconds after the first shot; then nothing
    // more until the next press.
    if (m_TriggerHoldTime > m_PressTime && TryShoot()) m_CanHoldTrigger = false;
    GetFirearm().Announce("On Trigger Press Hold Start");
}

// Advanced

float FirearmAdvancedTrigger::ShootThreshold() const {
    // By default 0.3 + 0.35 = 0.65 seconds from the start of one burst to the next; 450 rounds a
    // minute give 60 / 450, about 0.13 seconds.
    if (m_Firemode == FireMode::Burst) return m_BurstDuration + m_BurstPause;
    if (m_Firemode == FireMode::SemiAuto) return m_PressCooldown;
    return 60.0f / static_cast<float>(m_RoundsPerMinute);
}

void FirearmAdvancedTrigger::TapTrigger() {
    if (!Time::Reached(m_NextTimeCanShoot)) return;
    const auto& reloader = GetFirearm().Reloader;
    const bool isDry = reloader->IsReloading() || reloader->IsMagazineEmpty();
    // While reloading or empty, a tap calls Shoot in every mode, even Safety, and leaves it to the
    // Firearm what comes of it.
    if (isDry || m_Firemode == FireMode::SemiAuto) Shoot(1);
    else if (m_Firemode == FireMode::Burst) StartRoutine(Burst());
    m_NextTimeCanShoot = Time::now + ShootThreshold();
}

void FirearmAdvancedTrigger::HoldTrigger() {
    FirearmTriggerBehaviour::HoldTrigger();
    if (m_Firemode != FireMode::FullAuto || !Time::Reached(m_NextTimeCanShoot)) return;
    Shoot(1);
    m_NextTimeCanShoot = Time::now + ShootThreshold();
}

Routine FirearmAdvancedTrigger::Burst() {
    // Once begun, a burst doesn't look at the button; it ends early only when the Firearm isn't
    // ready. By default the shots are 0.3 / 3 = 0.1 seconds apart.
    for (int i = 0; i < m_BurstLength && GetFirearm().IsReady(); ++i) {
        Shoot(1);
        co_await Seconds{m_BurstDuration / static_cast<float>(m_BurstLength)};
    }
}

// Charging

void FirearmChargingTrigger::WhenEnabled() {
    FirearmTriggerBehaviour::WhenEnabled();
    BlockAimer(true);
}

void FirearmChargingTrigger::WhenDisabled() {
    // The base lets go, which may register the aim blocker again. So the blocker has to be removed
    // after it, or it would outlast this trigger.
    FirearmTriggerBehaviour::WhenDisabled();
    BlockAimer(false);
}

void FirearmChargingTrigger::BlockAimer(bool on) {
    if (on && BlockAimWhenUncharged) GetFirearm().aimBlockers.Register(this);
    else GetFirearm().aimBlockers.Unregister(this);
}

float FirearmChargingTrigger::GetNormalizedCharge() const {
    if (!IsTriggerHeld()) return 0;
    // Half a second of a 1 second draw is 0.5. The lower bound keeps a draw that has just begun
    // apart from 0, which means not held.
    return std::clamp(static_cast<float>(Time::now - m_TriggerChargeStartTime) / m_MaxChargeTime, 0.05f, 1.0f);
}

void FirearmChargingTrigger::HoldTrigger() {
    if (!Time::Reached(m_NextTimeCanHold)) return;
    Firearm& firearm = GetFirearm();
    // Returns before the button counts as held, so no draw begins.
    if (firearm.IsReloading() || firearm.Reloader->IsMagazineEmpty()) return Shoot(0);
    if (!IsTriggerHeld()) {
        FirearmTriggerBehaviour::HoldTrigger();
        // Needed before the charge is read below, in this same frame.
        m_TriggerChargeStartTime = Time::now;
        m_ChargeMaxed = false;
        firearm.Play(m_ChargeStartSound);
        firearm.Announce("On Trigger Charge Start");
        BlockAimer(false);
    }
    if (m_ChargeMaxed || GetNormalizedCharge() < 0.99f) return;
    firearm.Announce("On Trigger Max Charge");
    m_ChargeMaxed = true;
}

void FirearmChargingTrigger::ReleaseTrigger() {
    // Read before LetGo, after which it would be 0. A charge of 0.5 where the curve gives 0.8
    // shoots with 0.4.
    const float charge = GetNormalizedCharge();
    if (IsTriggerHeld() && charge >= m_MinChargeTime) {
        const float strength = charge * m_ChargeCurve(charge);
        Shoot(strength);
        GetFirearm().Play(m_ChargeEndSound);
        GetFirearm().Announce("On Trigger Charge End", strength);
    }
    LetGo();
}

void FirearmChargingTrigger::LetGo() {
    // Without this, letting go with nothing drawn would start the cooldown anew.
    if (!IsTriggerHeld()) return;
    FirearmTriggerBehaviour::LetGo();
    m_NextTimeCanHold = Time::now + m_PressCooldown;
    BlockAimer(true);
}

}  // namespace survival
