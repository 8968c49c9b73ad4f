#pragma once

#include "core/saves/ISaveableComponent.h"
#include "player/characterModules.h"

namespace survival {

/// How well a character is: hurt, healed, dead and back again. A game that was saved while they were dead brings them
/// back like this, without the events; see PlayerDeathHandler.
class HealthManager : public player::CharacterBehaviour,
                      public player::IHealthManager,
                      public core::ISaveableComponent {
public:
    bool isImmortal = false;  // blows are still felt, but cost nothing

    bool IsAlive() const override { return !m_IsDead; }
    float Health() const override { return m_CurrentHealth; }
    float PrevHealth() const override { return m_PrevHealth; }
    float MaxHealth() const override { return m_MaxHealth; }
    void SetMaxHealth(float value) override;
    void RestoreHealth(float amount) override;
    void ReceiveDamage(const player::DamageInfo& hit) override;
    void ReceiveDamage(float amount) override;

    SaveList SaveMembers() override { return {m_CurrentHealth, m_MaxHealth, m_IsDead}; }
    void LoadMembers(const SaveList& members) override { members.Read(m_CurrentHealth, m_MaxHealth, m_IsDead); }

protected:
    void OnInitialized() override;

private:
    void SetHealth(float value);

    float m_StartingHealth = 100, m_StartingMaxHealth = 100;
    float m_CurrentHealth = 0, m_PrevHealth = 0, m_MaxHealth = 0;
    bool m_IsDead = false;

    BOOST_DESCRIBE_CLASS(HealthManager, (player::CharacterBehaviour),
                         (isImmortal, RestoreHealth, onDamageTaken, onDeath, onRespawn), (),
                         (m_StartingHealth, m_StartingMaxHealth))
};

}  // namespace survival
