#pragma once

#include <boost/describe/enum.hpp>

namespace engine {

// clang-format off
/// How a motion speeds up and slows down. "In" is soft at the start, "out" at the end. Back and elastic run past the
/// goal, bounce falls back from it. Flash goes to the goal and back again a number of times.
enum class Ease {
    Linear,
    InSine, OutSine, InOutSine,
    InQuad, OutQuad, InOutQuad,
    InCubic, OutCubic, InOutCubic,
    InQuart, OutQuart, InOutQuart,
    InQuint, OutQuint, InOutQuint,
    InExpo, OutExpo, InOutExpo,
    InBack, OutBack, InOutBack,
    InElastic, OutElastic, InOutElastic,
    InBounce, OutBounce, InOutBounce,
    Flash, InFlash, OutFlash, InOutFlash
};
// clang-format on
BOOST_DESCRIBE_ENUM(Ease, Linear, InSine, OutSine, InOutSine, InQuad, OutQuad, InOutQuad, InCubic, OutCubic, InOutCubic,
                    InQuart, OutQuart, InOutQuart, InQuint, OutQuint, InOutQuint, InExpo, OutExpo, InOutExpo, InBack,
                    OutBack, InOutBack, InElastic, OutElastic, InOutElastic, InBounce, OutBounce, InOutBounce, Flash,
                    InFlash, OutFlash, InOutFlash)

/// The share of the way that is done after a share of the time, 0 at 0 and 1 at 1. `flashes` counts the ways there and
/// back of the flash eases: an odd number ends at the goal, an even one at the start.
float Eased(Ease ease, float time, int flashes = 1);

}  // namespace engine
