#pragma once

#include "engine/input/InputAction.h"
#include "player/PlayerUIBehaviour.h"

namespace player {

/// Sits beside an item wheel: shows it while a key is held, and chooses by where the mouse goes.
class PlayerUIItemWheelInput : public PlayerUIBehaviour {
public:
    void OnInterfaceUpdate() override;

private:
    engine::Ref<engine::InputAction> m_CursorDeltaInput;

    BOOST_DESCRIBE_CLASS(PlayerUIItemWheelInput, (PlayerUIBehaviour), (), (), (m_CursorDeltaInput))
};

}  // namespace player
