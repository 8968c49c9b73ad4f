/*
 * Translates events of the character's modules into calls to its AudioPlayer. OnInitialized hooks
 * up handlers for those modules that exist, and none at all without an AudioPlayer, which is why
 * the handlers use m_AudioPlayer without asking. They only choose the sound and weigh the
 * thresholds; delays, loops and fading are left to the AudioPlayer.
 */
#include "world/sound/HumanSoundsManager.h"

#include "engine/data/describe.h"
#include "engine/time/Time.h"

namespace world {

using namespace engine;
using player::MotionStateType;

REGISTER_COMPONENT(HumanSoundsManager)

void HumanSoundsManager::OnInitialized() {
    m_AudioPlayer = GetModule<AudioPlayer>();
    if (!m_AudioPlayer) return;
    if (auto* motion = GetModule<player::PlayerMotionController>()) {
        motion->onStateEntered.Add(this, &HumanSoundsManager::OnStateEntered);
        motion->onStateLeft.Add(this, &HumanSoundsManager::OnStateLeft);
    }
    if (auto* motor = GetModule<player::CharacterControllerMotor>())
        motor->onFallImpact.Add(this, &HumanSoundsManager::OnFallImpact);
    if (auto* health = GetModule<player::IHealthManager>()) {
        health->onHealthChanged.Add(this, &HumanSoundsManager::OnHealthChanged);
        health->onDeath.Add(this, [this] { m_AudioPlayer->PlaySound(m_Damage.DeathAudio); });
    }
    if (auto* stamina = GetModule<player::IStaminaController>())
        stamina->onStaminaChanged.Add(this, &HumanSoundsManager::OnStaminaChanged);
}

void HumanSoundsManager::OnStateEntered(MotionStateType type) {
    for (const MotionStateAudio& motion : m_Motions) {
        if (motion.StateType != type) continue;
        m_AudioPlayer->PlaySound(motion.EnterAudio);
        // A duration of 0 keeps the loop going until OnStateLeft stops it. LoopSound ignores an
        // entry without a clip.
        m_AudioPlayer->LoopSound(motion.LoopAudio, 0);
    }
}

void HumanSoundsManager::OnStateLeft(MotionStateType type) {
    for (const MotionStateAudio& motion : m_Motions) {
        if (motion.StateType != type) continue;
        m_AudioPlayer->PlaySound(motion.ExitAudio);
        m_AudioPlayer->StopLoopingSound(motion.LoopAudio, 0.1f);
    }
}

void HumanSoundsManager::OnFallImpact(float speed) {
    const auto* health = GetModule<player::IHealthManager>();
    // A fast landing alone isn't enough for a cry: Health must also lie below PrevHealth.
    const bool hurt = health && health->Health() < health->PrevHealth();
    if (hurt && speed >= m_Damage.FallDamageSpeedThreshold) m_AudioPlayer->PlaySound(m_Damage.FallDamageAudio);
}

void HumanSoundsManager::OnHealthChanged(float health) {
    const float lost = GetModule<player::IHealthManager>()->PrevHealth() - health;
    if (lost > m_Damage.DamageAmountThreshold) m_AudioPlayer->PlaySound(m_Damage.GenericDamageAudio);
    // The heartbeat needs a loss to begin and a change without loss to end. With the threshold 30,
    // falling from 35 to 25 starts it, healing to 28 leaves it on, and healing to 40 stops it. The
    // flag keeps further losses from asking for the loop again.
    if (lost > 0 && !m_HeartbeatActive && health < m_Damage.HeartbeatHealthThreshold) {
        m_HeartbeatActive = true;
        m_AudioPlayer->LoopSound(m_Damage.HeartbeatAudio, 1000);
    } else if (lost <= 0 && m_HeartbeatActive && health > m_Damage.HeartbeatHealthThreshold) {
        m_HeartbeatActive = false;
        m_AudioPlayer->StopLoopingSound(m_Damage.HeartbeatAudio, 0.5f);
    }
}

void HumanSoundsManager::OnStaminaChanged(float stamina) {
    // Begins only when stamina is all but used up, and not again until more than the length of the
    // last breathing has passed, 5 s by default.
    if (stamina >= 0.01f || Time::now - m_LastHeavyBreathTime <= m_Stamina.BreathingHeavyDuration) return;
    m_LastHeavyBreathTime = Time::now;
    m_AudioPlayer->LoopSound(m_Stamina.BreathingHeavyAudio, m_Stamina.BreathingHeavyDuration);
}

}  // namespace world
