#pragma once

#include "player/characterModules.h"
#include "player/motion/PlayerMotionController.h"

namespace survival {

/// Breath: what movement and hard work take from it, and rest gives back.
class StaminaController : public player::CharacterBehaviour, public player::IStaminaController {
public:
    float Stamina() const override { return m_Stamina; }
    void SetStamina(float value) override;

protected:
    void OnInitialized() override;

private:
    struct StaminaState {
        player::MotionStateType StateType = player::MotionStateType::Idle;
        float EnterChange = 0, ExitChange = 0;  // added on entering and on leaving the state
        BOOST_DESCRIBE_CLASS(StaminaState, (), (StateType, EnterChange, ExitChange), (), ())
    };
    void Adjust(float change) { SetStamina(engine::Clamp01(m_Stamina + change)); }
    void TakeState();
    void TakeWieldable(engine::Component* wieldable);

    StaminaState m_DefaultState;  // for those that the list lacks
    std::vector<StaminaState> m_StaminaStates;

    float m_Stamina = 1;
    StaminaState m_CurrentState;
    engine::Ref<player::IStaminaDepleter> m_Depleter;  // in the hands

    BOOST_DESCRIBE_CLASS(StaminaController, (player::CharacterBehaviour), (SetStamina), (),
                         (m_DefaultState, m_StaminaStates))
};

}  // namespace survival
