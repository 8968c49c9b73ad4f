#pragma once

#include "engine/input/InputAction.h"
#include "ui/PlayerUIBehaviour.h"

namespace player {

/// Sits beside an item wheel: shows it while a key is held, and chooses by where the mouse goes.
class PlayerUIItemWheelInput : public ui::PlayerUIBehaviour {
public:
    void OnInterfaceUpdate() override;

private:
    engine::Ref<engine::InputAction> m_ItemWheelInput, m_CursorDeltaInput;

    BOOST_DESCRIBE_CLASS(PlayerUIItemWheelInput, (ui::PlayerUIBehaviour), (), (),
                         (m_ItemWheelInput, m_CursorDeltaInput))
};

}  // namespace player
