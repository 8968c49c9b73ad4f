#include "survival/hands/CharacterRayGenerator.h"

#include "engine/data/describe.h"
#include "engine/time/Random.h"

namespace survival {

using namespace engine;

REGISTER_COMPONENT(CharacterRayGenerator)

float CharacterRayGenerator::GetRaySpread() const {
    const auto* motion = GetModule<player::PlayerMotionController>();
    for (const SpreadModifier& modifier : m_SpreadModifiers)
        if (motion && modifier.StateType == motion->ActiveStateType()) return modifier.SpreadMod;
    return 1;
}

Ray CharacterRayGenerator::GenerateRay(float spreadMod, Vec3 localOffset) const {
    const Transform& view = m_Anchor ? *m_Anchor : GetTransform();
    const float spread = GetRaySpread() * spreadMod;
    const Vec3 angles(Random::Float(-spread, spread), Random::Float(-spread, spread), 0);
    return {view.Position() + view.DirectionToWorld(localOffset), view.Rotation() * FromEuler(angles) * forward};
}

}  // namespace survival
