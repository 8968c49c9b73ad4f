/*
 * Keeps the health of a character and tells others when it changes. Damage, healing and a new
 * maximum all pass through SetHealth, which clamps the value and alone decides on death and return
 * during play.
 */
#include "survival/body/HealthManager.h"

#include "engine/data/describe.h"
#include "world/day/WorldManager.h"

#include <algorithm>
#include <cmath>

namespace survival {

REGISTER_COMPONENT(HealthManager)

void HealthManager::OnInitialized() {
    m_MaxHealth = m_StartingMaxHealth;
    m_CurrentHealth = std::clamp(m_StartingHealth, 0.0f, m_MaxHealth);
    world::WorldManager::OnNextDayStarted.AddWhileEnabled(this, [this] {
        // The dead are left out, because healing them would bring them back.
        if (IsAlive()) RestoreHealth(m_MaxHealth);  // sleep heals
    });
}

void HealthManager::SetHealth(float value) {
    value = std::clamp(value, 0.0f, m_MaxHealth);
    if (isImmortal || value == m_CurrentHealth) return;
    // The old value is stored before any event, so listeners can work out the loss: 100 to 70
    // leaves 30.
    m_PrevHealth = std::exchange(m_CurrentHealth, value);
    onHealthChanged.Raise(m_CurrentHealth);
    if (m_IsDead && m_CurrentHealth > m_PrevHealth) {
        m_IsDead = false;
        onRespawn.Raise();
    } else if (!m_IsDead && m_CurrentHealth < 0.01f) {
        // The flag changes before the event, so listeners see the new state and one death is
        // raised once.
        m_IsDead = true;
        onDeath.Raise();
    }
}

void HealthManager::SetMaxHealth(float value) {
    value = std::max(value, 0.0f);
    if (value == m_MaxHealth) return;
    m_MaxHealth = value;
    onMaxHealthChanged.Raise(value);
    SetHealth(m_CurrentHealth);
}

void HealthManager::RestoreHealth(float amount) {
    const float target = std::min(m_CurrentHealth + std::abs(amount), m_MaxHealth);
    if (m_CurrentHealth >= target) return;
    SetHealth(target);
    onHealthRestored.Raise(amount);
}

void HealthManager::ReceiveDamage(const player::DamageInfo& hit) {
    player::DamageInfo felt = hit;
    felt.Damage = std::abs(hit.Damage);
    if (felt.Damage <= 0 || m_CurrentHealth <= 0) return;
    SetHealth(m_CurrentHealth - felt.Damage);
    onDamageTaken.Raise(felt);
}

// Unlike the other overload this raises no onDamageTaken, so DamageUI shows nothing, and negative
// amounts are ignored.
void HealthManager::ReceiveDamage(float amount) {
    if (amount > 0) SetHealth(m_CurrentHealth - amount);
}

}  // namespace survival
