#pragma once

#include "engine/object/Component.h"

#include <vector>

namespace world {

/// A way through the town, as a list of places. People appear at the first and vanish at the last.
class Point : public engine::Component {
public:
    std::vector<engine::Vec3> points;

    BOOST_DESCRIBE_CLASS(Point, (engine::Component), (points), (), ())
};

}  // namespace world
