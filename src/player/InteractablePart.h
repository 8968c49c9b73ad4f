#pragma once

#include "engine/object/Component.h"

namespace player {

/// Whoever aims at this aims at the Interactable above it: the chair of a table.
class InteractablePart : public engine::Component {
    BOOST_DESCRIBE_CLASS(InteractablePart, (engine::Component), (), (), ())
};

}  // namespace player
