#pragma once

#include "engine/object/Component.h"
#include "shopfloor/placing/buildArea.h"

#include <vector>

namespace shopfloor {

/// A floor, a wall or a table that things can be put on. What has none of it is no place for furniture.
class BuildableGround : public engine::Component {
public:
    std::vector<buildArea> buildAreas;  // that it belongs to
    bool snapToThisPivot = false;       // a socket: what uses such stands exactly where this object is

    /// Whether something that may stand on `suitable` may stand here; none: on everything that isn't forbidden.
    bool Suits(const std::vector<buildArea>& suitable) const;
    bool IsWall() const;

private:
    BOOST_DESCRIBE_CLASS(BuildableGround, (engine::Component), (buildAreas, snapToThisPivot), (), ())
};

}  // namespace shopfloor
