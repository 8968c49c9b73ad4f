#pragma once

#include "player/motion/PlayerMotionController.h"

namespace player {

/// Keeps a tired player from running, or from jumping: from the lower value on, until there is more than the higher.
class StaminaBlocker : public CharacterBehaviour {
protected:
    void OnInitialized() override;

private:
    void TakeStamina(float stamina);

    MotionStateType m_StateType = MotionStateType::Run;
    float m_DisableOnStaminaValue = 0.1f, m_EnableOnStaminaValue = 0.3f;  // 0..1
    bool isTired = false;

    BOOST_DESCRIBE_CLASS(StaminaBlocker, (CharacterBehaviour), (), (),
                         (m_StateType, m_DisableOnStaminaValue, m_EnableOnStaminaValue))
};

}  // namespace player
