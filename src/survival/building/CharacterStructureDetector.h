#pragma once

#include "survival/building/BuildablePreview.h"

namespace survival {

/// Knows which of the things that are planned the character stands before.
class CharacterStructureDetector : public player::CharacterBehaviour, public player::IStructureDetector {
public:
    BuildablePreview* StructureInView() const override;
    /// Takes it back, with what was built into it.
    void CancelStructureInView() override;

protected:
    void LateFrame() override;

private:
    BuildablePreview* Detect() const;

    float m_MaxDetectionDistance = 5;  // metres from the character to its middle
    float m_MaxDetectionAngle = 60;    // degrees to each side

    engine::Ref<BuildablePreview> m_StructureInView;

    BOOST_DESCRIBE_CLASS(CharacterStructureDetector, (player::CharacterBehaviour), (), (),
                         (m_MaxDetectionDistance, m_MaxDetectionAngle))
};

}  // namespace survival
