/*
 * Holds a lock on one movement state while stamina is low, driven by stamina changes.
 */
#include "player/motion/StaminaBlocker.h"

#include "engine/data/describe.h"
#include "player/characterModules.h"

namespace player {

REGISTER_COMPONENT(StaminaBlocker)

void StaminaBlocker::OnInitialized() {
    if (auto* body = GetModule<IStaminaController>()) body->onStaminaChanged.Add(this, &StaminaBlocker::TakeStamina);
}

void StaminaBlocker::TakeStamina(float stamina) {
    auto* motion = GetModule<PlayerMotionController>();
    // With the defaults 0.09 locks, 0.2 changes nothing and 0.31 unlocks; isTired keeps adding and
    // removing paired.
    if (!motion || (isTired ? stamina <= m_EnableOnStaminaValue : stamina >= m_DisableOnStaminaValue)) return;
    isTired = !isTired;
    if (isTired) motion->AddStateLocker(this, m_StateType);
    else motion->RemoveStateLocker(this, m_StateType);
}

}  // namespace player
