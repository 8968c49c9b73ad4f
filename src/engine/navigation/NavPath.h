#pragma once

#include "engine/base/math.h"

#include <vector>

namespace engine {

/// A way on foot.
struct NavPath {
    enum Status {
        Complete,  // leads to where it was asked to
        Partial,   // leads as near as one can get
        Invalid    // an end lies nowhere near walkable ground
    };

    std::vector<Vec3> corners;  // from the start to the end, both included
    Status status = Invalid;

    float Length() const;
};

}  // namespace engine
