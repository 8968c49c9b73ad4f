#pragma once

#include "survival/gathering/Gatherable.h"
#include "survival/hands/MeleeWeapon.h"

namespace survival {

/// A swing at what its tool is made to gather, and at nothing else: a hatchet at a tree.
class GatheringMeleeSwing : public BasicMeleeSwing {
public:
    bool CanSwing() const override;

protected:
    void CheckHit(player::ICharacter& user, const engine::Ray& ray) override;

private:
    struct Target {
        Gatherable* thing;
        engine::RayHit hit;
    };
    std::optional<Target> InReach(const player::ICharacter& user, const engine::Ray& ray) const;

    std::vector<engine::Ref<GatherableDefinition>> m_ValidGatherables;
    float m_MaxGatherDistance = 0.35f;  // metres above or below its gather point that one may look, a metre ahead

    BOOST_DESCRIBE_CLASS(GatheringMeleeSwing, (BasicMeleeSwing), (), (), (m_ValidGatherables, m_MaxGatherDistance))
};

}  // namespace survival
