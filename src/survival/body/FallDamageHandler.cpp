/*
 * Turns the impact speed that the motor reports into damage for the health module of the same
 * character.
 */
#include "survival/body/FallDamageHandler.h"

#include "engine/data/describe.h"
#include "player/characterModules.h"
#include "player/motion/CharacterControllerMotor.h"

namespace survival {

REGISTER_COMPONENT(FallDamageHandler)

void FallDamageHandler::OnInitialized() {
    if (auto* motor = GetModule<player::CharacterControllerMotor>())
        motor->onFallImpact.Add(this, &FallDamageHandler::Land);
}

void FallDamageHandler::Land(float speed) {
    auto* health = GetModule<player::IHealthManager>();
    // With the defaults a landing at 12 costs 40, at 15 it costs 50, and at 11.9 nothing.
    if (health && m_EnableDamage && speed >= m_MinFallSpeed)
        health->ReceiveDamage(player::DamageInfo{.Damage = 100 * speed / m_FatalFallSpeed});
}

}  // namespace survival
