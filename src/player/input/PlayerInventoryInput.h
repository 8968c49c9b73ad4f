#pragma once

#include "player/Character.h"

namespace player {

/// Opens and closes the player's backpack by a key, unless a screen freezes the player.
class PlayerInventoryInput : public CharacterBehaviour {
protected:
    void EachFrame() override;

    BOOST_DESCRIBE_CLASS(PlayerInventoryInput, (CharacterBehaviour), (), (), ())
};

}  // namespace player
