#pragma once

#include "engine/input/InputAction.h"
#include "player/Character.h"

namespace player {

/// Opens and closes the player's pockets by a key, unless a screen freezes the player.
class PlayerInventoryInput : public CharacterBehaviour {
protected:
    void EachFrame() override;

private:
    engine::Ref<engine::InputAction> m_InventoryToggleInput;

    BOOST_DESCRIBE_CLASS(PlayerInventoryInput, (CharacterBehaviour), (), (), (m_InventoryToggleInput))
};

}  // namespace player
