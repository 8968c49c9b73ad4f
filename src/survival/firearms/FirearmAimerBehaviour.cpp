/*
 * Starts and ends aiming in layers: the base keeps the flag and raises onAim, the basic aimer adds
 * crosshair, sounds and a pause, the scoped one a telescope view and a hidden model. The calls
 * tell whether anything changed, and the scoped layer goes on only if so.
 */
#include "survival/firearms/FirearmAimerBehaviour.h"

#include "engine/data/describe.h"
#include "engine/time/Time.h"
#include "survival/firearms/ScopeUI.h"

namespace survival {

using namespace engine;

REGISTER_COMPONENT(FirearmBasicAimer)
REGISTER_COMPONENT(FirearmScopedAimer)

void FirearmAimerBehaviour::WhenEnabled() { GetFirearm().Aimer.Set(this); }

bool FirearmAimerBehaviour::SetAiming(bool on) {
    if (on == m_IsAiming) return false;
    // Set before the event, so that a listener asking IsAiming gets the new answer.
    m_IsAiming = on;
    onAim.Raise(on);
    return true;
}

bool FirearmBasicAimer::TryStartAim() {
    if (IsAiming() || !Time::Reached(m_NextPossibleAimTime)) return false;
    Firearm& firearm = GetFirearm();
    firearm.SetCrosshairIndex(m_AimCrosshairIndex);
    firearm.Play(m_AimAudio);
    firearm.Announce(m_AimEvent);
    return FirearmAimerBehaviour::TryStartAim();
}

bool FirearmBasicAimer::TryEndAim() {
    if (!IsAiming()) return false;
    Firearm& firearm = GetFirearm();
    // The pause counts from the end of an aim: ended at 10 with 0.3, the next can start from 10.3.
    m_NextPossibleAimTime = Time::now + m_AimThreshold;
    firearm.ResetCrosshair();
    firearm.Play(m_AimEndAudio);
    firearm.Announce(m_AimEndEvent);
    return FirearmAimerBehaviour::TryEndAim();
}

bool FirearmScopedAimer::TryStartAim() {
    if (!FirearmBasicAimer::TryStartAim()) return false;
    ScopeUI::EnableScope(m_ScopeIndex, m_ScopeEnableDelay, 10);
    // The model stays until the scope's delay is over; EachFrame then hides it.
    m_HideTime = Time::now + m_ScopeEnableDelay;
    return true;
}

bool FirearmScopedAimer::TryEndAim() {
    if (!FirearmBasicAimer::TryEndAim()) return false;
    ScopeUI::DisableScope(5);
    Hide(false);
    return true;
}

void FirearmScopedAimer::EachFrame() {
    if (IsAiming() && Time::Reached(m_HideTime)) Hide(true);
}

void FirearmScopedAimer::Hide(bool on) {
    // Returning when nothing changes also protects the saved scale: a second hide would save the
    // zero scale, and the model would never come back.
    if (on == isHidden || !m_ObjectToDisable) return;
    isHidden = on;
    if (on) m_DefaultGunModelScale = m_ObjectToDisable->LocalScale();
    m_ObjectToDisable->SetLocalScale(on ? Vec3(0) : m_DefaultGunModelScale);
}

}  // namespace survival
