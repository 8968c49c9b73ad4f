/*
 * Changes stamina when the motion state changes and when the wieldable in the hands asks for it.
 * Both ways go through Adjust, which keeps the result between 0 and 1 before SetStamina tells the
 * listeners.
 */
#include "survival/body/StaminaController.h"

#include "engine/data/describe.h"

#include <algorithm>

namespace survival {

using namespace engine;

REGISTER_COMPONENT(StaminaController)

void StaminaController::OnInitialized() {
    m_CurrentState = m_DefaultState;
    if (auto* motion = GetModule<player::PlayerMotionController>())
        motion->onStateChanged.Add(this, &StaminaController::TakeState);
    if (auto* hands = GetModule<player::IWieldablesController>())
        hands->onWieldableEquipped.Add(this, &StaminaController::TakeWieldable);
}

void StaminaController::SetStamina(float value) {
    // Rest at full breath raises no event, since 1 plus a gain is clamped back to 1.
    if (value == m_Stamina) return;
    m_Stamina = value;
    onStaminaChanged.Raise(value);
}

void StaminaController::TakeState() {
    // The old state's exit change must be applied before m_CurrentState is replaced.
    Adjust(m_CurrentState.ExitChange);
    const auto type = GetModule<player::PlayerMotionController>()->ActiveStateType();
    const auto found = std::find_if(m_StaminaStates.begin(), m_StaminaStates.end(),
                                    [&](const StaminaState& state) { return state.StateType == type; });
    m_CurrentState = found == m_StaminaStates.end() ? m_DefaultState : *found;
    Adjust(m_CurrentState.EnterChange);
}

void StaminaController::TakeWieldable(Component* wieldable) {
    // Without this the wieldable that was put away could go on draining stamina.
    if (m_Depleter) m_Depleter->onDepleteStamina.RemoveAll(this);
    m_Depleter = wieldable ? wieldable->GetComponent<player::IStaminaDepleter>() : nullptr;
    if (m_Depleter) m_Depleter->onDepleteStamina.Add(this, [this](float amount) { Adjust(-amount); });
}

}  // namespace survival
