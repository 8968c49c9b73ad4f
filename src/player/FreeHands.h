#pragma once

#include "engine/object/Component.h"

namespace player {

/// Beside an Interactable that takes both hands: who comes with a carton is told to put it down first.
class FreeHands : public engine::Component {
    BOOST_DESCRIBE_CLASS(FreeHands, (engine::Component), (), (), ())
};

}  // namespace player
