#pragma once

#include "engine/base/math.h"

namespace engine {

/// An upright box that walkers can't enter, or strangers only unwillingly, turned by `yaw` degrees.
struct NavCut {
    Vec3 center{0}, half{0};
    float yaw = 0;
    bool isPrivate = false;

    Bounds Reach(float margin) const;
    bool operator==(const NavCut&) const = default;
};

}  // namespace engine
