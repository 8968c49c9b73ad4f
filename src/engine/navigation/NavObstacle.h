#pragma once

#include "engine/navigation/NavCut.h"
#include "engine/object/Component.h"

namespace engine {

/// Cuts an upright box out of the walkable ground while it is switched on: furniture, closed doors, closed areas. Moved
/// or switched off, it gives the ground back. Each change takes up to a millisecond, so switch it off while the thing
/// is carried about. What is flat, like a rug, is walked over.
class NavObstacle final : public Component {
private:
    friend class Navigation;
    friend class NavGround;
    void WhenEnabled() override;
    void WhenDisabled() override;
    NavCut MakeCut() const;

    Vec3 center{0};
    Vec3 size{0};  // metres, in the object's own space; zero takes in the colliders of its object and of those below

    bool isPrivate = false;  // nothing is cut out, but strangers go round it while there is another way

    NavCut cut;  // as it is in the ground now
    unsigned seen = 0;

    BOOST_DESCRIBE_CLASS(NavObstacle, (Component), (), (), (center, size, isPrivate))
};

}  // namespace engine
