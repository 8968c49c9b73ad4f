#pragma once

#include "engine/object/Component.h"
#include "engine/time/Routine.h"

#include <array>

namespace world {

/// Somebody without a purpose: strolls from place to place and looks about for a while at each. Needs a NavAgent.
class Wanderer : public engine::Component {
protected:
    void WhenEnabled() override;

private:
    engine::Routine Wander();

    float range = 4;                   // metres from where it began
    std::array<float, 2> stays{2, 6};  // seconds at each place, at least and at most

    BOOST_DESCRIBE_CLASS(Wanderer, (engine::Component), (), (), (range, stays))
};

}  // namespace world
