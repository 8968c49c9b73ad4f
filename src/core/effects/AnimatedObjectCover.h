#pragma once

#include "core/effects/Easer.h"
#include "engine/object/object.h"

namespace core {

/// Opens and closes the lid of a box or the door of a cupboard.
class AnimatedObjectCover : public engine::Component {
public:
    void DoOpenAnimation() { MoveBy(m_OpenPositionOffset, m_OpenRotationOffset); }
    void DoCloseAnimation() { MoveBy({}, {}); }

protected:
    void WhenCreated() override;

private:
    void MoveBy(engine::Vec3 position, engine::Vec3 turn);

    engine::Ref<engine::Transform> m_Cover;
    float m_AnimationDuration = 1;  // seconds
    Easings::Function m_AnimationStyle = Easings::Function::QuadraticEaseInOut;
    engine::Vec3 m_OpenRotationOffset{0}, m_OpenPositionOffset{0};  // degrees and metres from closed to open

    engine::Vec3 m_ClosedPosition{0}, m_ClosedRotation{0};  // as it was created

    BOOST_DESCRIBE_CLASS(AnimatedObjectCover, (engine::Component), (DoOpenAnimation, DoCloseAnimation), (),
                         (m_Cover, m_AnimationDuration, m_AnimationStyle, m_OpenRotationOffset, m_OpenPositionOffset))
};

}  // namespace core
