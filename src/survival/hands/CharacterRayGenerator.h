#pragma once

#include "player/motion/PlayerMotionController.h"

namespace survival {

/// The rays along which things in the hands hit, throw and shoot: along the view, less exactly in quick movement.
class CharacterRayGenerator : public player::CharacterBehaviour {
public:
    /// `localOffset` moves its beginning, within the view.
    engine::Ray GenerateRay(float spreadMod, engine::Vec3 localOffset = engine::Vec3(0)) const;
    /// Degrees to each side, as the character moves now.
    float GetRaySpread() const;

private:
    struct SpreadModifier {
        player::MotionStateType StateType = player::MotionStateType::Idle;
        float SpreadMod = 1;  // degrees
        BOOST_DESCRIBE_CLASS(SpreadModifier, (), (StateType, SpreadMod), (), ())
    };

    engine::Ref<engine::Transform> m_Anchor;
    std::vector<SpreadModifier> m_SpreadModifiers;  // states that aren't listed: 1 degree

    BOOST_DESCRIBE_CLASS(CharacterRayGenerator, (player::CharacterBehaviour), (), (), (m_Anchor, m_SpreadModifiers))
};

}  // namespace survival
