#pragma once

#include "engine/object/Component.h"

namespace player {

/// Beside an Interactable that is used from afar, as a billboard from where one reads it. All others are used from as
/// far as the hands reach.
class Reach : public engine::Component {
public:
    static constexpr float furthest = 6;

    float metres = furthest;

private:
    BOOST_DESCRIBE_CLASS(Reach, (engine::Component), (metres), (), ())
};

}  // namespace player
