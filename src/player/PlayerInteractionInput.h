#pragma once

#include "engine/input/InputAction.h"
#include "player/Character.h"

namespace player {

/// Hands the interact action on to the interaction handler.
class PlayerInteractionInput : public CharacterBehaviour {
protected:
    void WhenEnabled() override;
    void WhenDisabled() override;

private:
    engine::Ref<engine::InputAction> m_InteractInput;

    BOOST_DESCRIBE_CLASS(PlayerInteractionInput, (CharacterBehaviour), (), (), (m_InteractInput))
};

}  // namespace player
