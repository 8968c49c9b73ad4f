#pragma once

#include "engine/object/object.h"

#include <vector>

namespace player {

/// Something that moves the camera, or the hands: walking, shaking, recoil.
struct IMixedMotion {
    virtual ~IMixedMotion() = default;
    virtual engine::Vec3 MotionPosition() const = 0;
    virtual engine::Quat MotionRotation() const = 0;
    virtual void FixedUpdateTransform(float delta) = 0;
    virtual void UpdateTransform(float delta) = 0;
};

/// Adds up what several of them do to one transform; each turns within the one before it.
class MotionMixer : public engine::Component {
public:
    void AddMixedMotion(IMixedMotion* motion);
    void RemoveMixedMotion(const IMixedMotion* motion);

protected:
    void EachStep() override;
    void LateFrame() override;

private:
    engine::Vec3 m_PivotPosition{0};  // in its parent; turns go about this point
    std::vector<engine::Ref<IMixedMotion>> m_MixedMotions;

    BOOST_DESCRIBE_CLASS(MotionMixer, (engine::Component), (), (), (m_PivotPosition))
};

}  // namespace player
