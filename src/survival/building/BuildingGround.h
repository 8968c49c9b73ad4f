#pragma once

#include "survival/building/Buildable.h"

namespace survival {

/// A piece of ground on which the player may build. There is none where others have to pass.
class BuildingGround : public engine::Component {
public:
    /// Whether such ground is within a few steps.
    static bool IsNear(engine::Vec3 place);
    /// Whether all of it stands on such ground.
    static bool Holds(const Buildable& thing);

protected:
    void WhenEnabled() override;
    void WhenDisabled() override;

private:
    bool Has(engine::Vec3 place, float around = 0) const;  // metres

    engine::Vec2 m_Size{1};       // metres to the sides and ahead, about its middle
    bool m_ForStructures = true;  // false: only for single things

    BOOST_DESCRIBE_CLASS(BuildingGround, (engine::Component), (), (), (m_Size, m_ForStructures))
};

}  // namespace survival
