/*
 * Forbids using, aiming or reloading while the character's state rules it out. Watch polls
 * IsActionValid of the derived class and calls BlockAction or UnblockAction only when the answer
 * changes, so each registration of this blocker is matched by one removal. The handler concerned
 * is looked up on the same object, and without one nothing happens.
 */
#include "survival/body/CharacterActionBlocker.h"

#include "engine/data/describe.h"
#include "engine/time/Time.h"

namespace survival {

using namespace engine;
using player::MotionStateType;

REGISTER_COMPONENT(CharacterUseBlocker)
REGISTER_COMPONENT(CharacterAimBlocker)
REGISTER_COMPONENT(CharacterReloadBlocker)

bool CharacterActionBlocker::IsGrounded() const {
    const auto* motor = GetModule<player::CharacterControllerMotor>();
    // Without a motor the character counts as grounded, and in IsIn a missing motion controller
    // means no state matches, so a missing module never blocks an action.
    return !motor || motor->IsGrounded();
}

bool CharacterActionBlocker::IsIn(MotionStateType state) const {
    const auto* motion = GetModule<player::PlayerMotionController>();
    return motion && motion->ActiveStateType() == state;
}

Routine CharacterActionBlocker::Watch() {
    while (true) {
        while (m_IsBlocked && !Time::Reached(m_NextTimeCanDoAction)) co_await NextFrame{};
        co_await Seconds{m_TickRate};
        if (!IsActionValid()) {
            // Each failed look moves the end of the cooldown. With the defaults, a last failure at
            // 10.0 means waiting until 10.35 and then one more tick, so the action returns at
            // about 10.5.
            m_NextTimeCanDoAction = Time::now + m_Cooldown;
            if (!m_IsBlocked) BlockAction();
            m_IsBlocked = true;
        } else if (m_IsBlocked) {
            m_IsBlocked = false;
            UnblockAction();
        }
    }
}

// Use

bool CharacterUseBlocker::IsActionValid() const {
    const auto* body = GetModule<player::IStaminaController>();
    // Each flag lifts one condition. Stamina counts only when the flag is off and the character
    // has a stamina controller, and then 0.01 or less is too little.
    return (m_UseWhileAirborne || IsGrounded()) && (m_UseWhileCrouched || !IsIn(MotionStateType::Crouch)) &&
           (m_UseWhileRunning || !IsIn(MotionStateType::Run)) &&
           (m_UseWithoutStamina || !body || body->Stamina() > 0.01f);
}
void CharacterUseBlocker::BlockAction() {
    if (auto* use = GetComponent<player::IUseHandler>()) use->useBlockers.Register(this);
}
void CharacterUseBlocker::UnblockAction() {
    if (auto* use = GetComponent<player::IUseHandler>()) use->useBlockers.Unregister(this);
}

// Aim

bool CharacterAimBlocker::IsActionValid() const {
    return (m_AimWhileAirborne || IsGrounded()) && (m_AimWhileRunning || !IsIn(MotionStateType::Run));
}
void CharacterAimBlocker::BlockAction() {
    auto* aim = GetComponent<player::IAimHandler>();
    if (!aim) return;
    aim->aimBlockers.Register(this);
    // Registering comes first, then an aim already under way is ended.
    if (aim->IsAiming()) aim->EndAiming();
}
void CharacterAimBlocker::UnblockAction() {
    if (auto* aim = GetComponent<player::IAimHandler>()) aim->aimBlockers.Unregister(this);
}

// Reload

bool CharacterReloadBlocker::IsActionValid() const { return m_ReloadWhileRunning || !IsIn(MotionStateType::Run); }
void CharacterReloadBlocker::BlockAction() {
    if (auto* reload = GetComponent<player::IReloadHandler>()) reload->reloadBlockers.Register(this);
}
void CharacterReloadBlocker::UnblockAction() {
    if (auto* reload = GetComponent<player::IReloadHandler>()) reload->reloadBlockers.Unregister(this);
}

}  // namespace survival
