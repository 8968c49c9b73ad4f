#pragma once

#include "survival/firearms/Firearm.h"

namespace survival {

/// What is seen of one round in a firearm: the dart in its clip, the arrow on the string.
class FPFirearmCartridge : public engine::Component {
public:
    void ChangeState(bool isLoaded);

private:
    engine::Ref<engine::SceneObject> m_RendererToDisable,
        m_RendererToEnable;  // seen while it is there; when it is gone

    BOOST_DESCRIBE_CLASS(FPFirearmCartridge, (engine::Component), (), (), (m_RendererToDisable, m_RendererToEnable))
};

/// Shows as many of the cartridges below it as there are rounds in the firearm above it.
class FPFirearmCartridgeCorrector : public engine::Component {
protected:
    void WhenCreated() override;
    void LateFrame() override;

private:
    float m_ReloadUpdateDelay = 0.5f;  // seconds of a reload until the new ones are seen

    std::vector<engine::Ref<FPFirearmCartridge>> m_FPCartridges;
    double seenFrom = 0;
    int shown = -1;

    BOOST_DESCRIBE_CLASS(FPFirearmCartridgeCorrector, (engine::Component), (), (), (m_ReloadUpdateDelay))
};

/// Moves parts, such as a slide, while the firearm above it is empty.
class FPFirearmPartsCorrector : public engine::Component {
protected:
    void LateFrame() override;

private:
    struct MovingPart {
        engine::Ref<engine::Transform> Transform;
        engine::Vec3 PositionOffset{0}, RotationOffset{0};  // metres, degrees
        BOOST_DESCRIBE_CLASS(MovingPart, (), (Transform, PositionOffset, RotationOffset), (), ())
    };

    float m_MoveDelay = 0.1f;  // seconds
    std::vector<MovingPart> m_MovingParts;

    double m_CanUpdateMovingPartsTime = 0;
    bool areMoved = false;

    BOOST_DESCRIBE_CLASS(FPFirearmPartsCorrector, (engine::Component), (), (), (m_MoveDelay, m_MovingParts))
};

/// Bends a bow, and takes the hand on its string along, as far as it is drawn.
class FPBowCorrector : public engine::Component {
protected:
    void LateFrame() override;

private:
    engine::Ref<engine::Transform> m_Bow;                 // with the Morph "drawn"
    std::vector<engine::Ref<engine::Transform>> m_Moved;  // what the string takes along
    float m_DrawLength = 0.25f;                           // metres
    float m_ReleaseTime = 0.06f;                          // seconds

    float drawn = 0;  // 0..1

    BOOST_DESCRIBE_CLASS(FPBowCorrector, (engine::Component), (), (), (m_Bow, m_Moved, m_DrawLength, m_ReleaseTime))
};

}  // namespace survival
