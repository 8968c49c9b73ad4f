/*
 * Declares the component that gives the player's body its sounds, together with the settings it
 * works from. These are grouped by what sets them off: damage, exhaustion and the states of
 * motion. Beside them it keeps only a little state between events, so that a heartbeat or heavy
 * breath already under way isn't started again.
 */
#pragma once

#include "player/characterModules.h"
#include "player/motion/PlayerMotionController.h"
#include "world/sound/AudioPlayer.h"

namespace world {

/// What the player's body lets hear: jumping, pain, a heart that races, heavy breath.
class HumanSoundsManager : public player::CharacterBehaviour {
protected:
    void OnInitialized() override;

private:
    struct DamageAudio {
        float DamageAmountThreshold = 5;     // whoever loses no more than this keeps quiet
        // Counts only together with a loss of health.
        float FallDamageSpeedThreshold = 8;  // metres a second
        // A loss that ends below this starts the heartbeat, and recovering above it ends it; at
        // exactly this value nothing changes.
        float HeartbeatHealthThreshold = 30;
        StandardSound GenericDamageAudio, FallDamageAudio, DeathAudio, HeartbeatAudio;
        BOOST_DESCRIBE_CLASS(DamageAudio, (),
                             (DamageAmountThreshold, FallDamageSpeedThreshold, HeartbeatHealthThreshold,
                              GenericDamageAudio, FallDamageAudio, DeathAudio, HeartbeatAudio),
                             (), ())
    };
    struct StaminaAudio {
        // Both the length of the loop and the shortest time before it may start again.
        float BreathingHeavyDuration = 5;  // seconds
        StandardSound BreathingHeavyAudio;
        BOOST_DESCRIBE_CLASS(StaminaAudio, (), (BreathingHeavyDuration, BreathingHeavyAudio), (), ())
    };
    // Several entries may name the same state; the sounds of all of them are then played.
    struct MotionStateAudio {
        player::MotionStateType StateType = player::MotionStateType::Idle;
        StandardSound EnterAudio, ExitAudio, LoopAudio;  // each may be missing
        BOOST_DESCRIBE_CLASS(MotionStateAudio, (), (StateType, EnterAudio, ExitAudio, LoopAudio), (), ())
    };

    void OnStateEntered(player::MotionStateType type);
    void OnStateLeft(player::MotionStateType type);
    void OnFallImpact(float speed);
    void OnHealthChanged(float health);
    void OnStaminaChanged(float stamina);

    DamageAudio m_Damage;
    StaminaAudio m_Stamina;
    std::vector<MotionStateAudio> m_Motions;

    engine::Ref<AudioPlayer> m_AudioPlayer;
    bool m_HeartbeatActive = false;
    // So far back that the first exhaustion is heard even while Time::now is still near 0.
    double m_LastHeavyBreathTime = -1000;

    BOOST_DESCRIBE_CLASS(HumanSoundsManager, (player::CharacterBehaviour), (), (), (m_Damage, m_Stamina, m_Motions))
};

}  // namespace world
