#pragma once

#include "core/saves/SaveableObject.h"

namespace core {

/// A place that came into the game when others had saved theirs already, beside a static SaveableObject. What lies
/// there is new to such a game, which would else take it for something that was carried off.
class LaterPlace : public engine::Component {
public:
    bool Has(engine::Vec3 point) const;

private:
    engine::Vec3 size{1};  // metres, about its middle

    BOOST_DESCRIBE_CLASS(LaterPlace, (engine::Component), (), (), (size))
};

}  // namespace core
