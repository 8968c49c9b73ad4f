#pragma once

#include "player/camera/MotionMixer.h"
#include "player/camera/Spring.h"

namespace player {

/// A mixed motion that two springs make. Whoever derives from it pulls at them.
class SpringMotion : public IMixedMotion {
public:
    engine::Vec3 MotionPosition() const override { return m_PositionSpring.Position(); }
    engine::Quat MotionRotation() const override { return m_RotationSpring.Rotation(); }
    void UpdateTransform(float delta) override {
        m_PositionSpring.Update(delta);
        m_RotationSpring.Update(delta);
    }

protected:
    Spring m_PositionSpring, m_RotationSpring;
};

}  // namespace player
