#pragma once

#include "engine/input/InputAction.h"
#include "player/Character.h"
#include "player/input/PlayerMotionInput.h"

namespace player {

/// Hands buttons on to what is held in the hands, as far as it can be used, aimed or reloaded.
class PlayerWieldablesInput : public CharacterBehaviour {
protected:
    void OnInitialized() override;
    void EachFrame() override;

private:
    engine::Ref<engine::InputAction> m_UseInput, m_AimInput, m_ReloadInput, m_DropInput;
    PlayerInputType m_AimType = PlayerInputType::Hold;
    engine::Ref<engine::Component> wieldable;
    bool usesThing = false;  // what the button for using it does now is meant for something else
    double canDropFrom = 0;  // game time

    BOOST_DESCRIBE_CLASS(PlayerWieldablesInput, (CharacterBehaviour), (), (),
                         (m_UseInput, m_AimInput, m_ReloadInput, m_DropInput, m_AimType))
};

}  // namespace player
