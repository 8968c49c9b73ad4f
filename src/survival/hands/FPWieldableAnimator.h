#pragma once

#include "core/effects/AnimatorParameterTrigger.h"
#include "player/camera/MotionMixer.h"
#include "survival/hands/WGTWieldableEventsListener.h"

namespace survival {

/// Brings a thing in the hands up from below as it is taken up, and down again as it is put away, or as long as the
/// player does something else: carries a box, watches television. It sits beside a MotionMixer. What else the hands do
/// with it, such as striking, are movements of an Animator that follow from the thing's named events.
class FPWieldableAnimator : public WGTWieldableEventsListener<FPWieldableAnimator>, public player::IMixedMotion {
public:
    engine::Vec3 MotionPosition() const override { return m_LoweredPosition * Lowered(); }
    engine::Quat MotionRotation() const override { return engine::FromEuler(m_LoweredRotation * Lowered()); }
    void FixedUpdateTransform(float /*delta*/) override {}
    void UpdateTransform(float delta) override;

protected:
    void WhenCreated() override;
    void OnWieldableEquipped() override;
    void OnWieldableHolstered(float holsterSpeed) override;

private:
    struct AnimatorParameterEvent {
        std::vector<std::string> EventNames;
        std::vector<core::AnimatorParameterTrigger> m_Parameters;
        BOOST_DESCRIBE_CLASS(AnimatorParameterEvent, (), (EventNames, m_Parameters), (), ())
    };
    float Lowered() const;  // 0: in view, 1: below it
    void Go(float lowered, float seconds);
    bool AreHandsFree() const;

    engine::Vec3 m_LoweredPosition{0, -0.5f, -0.1f}, m_LoweredRotation{25, 0, 0};  // metres, degrees
    engine::Ref<engine::Animator> m_Animator;
    std::vector<AnimatorParameterEvent> m_AnimationSettings;

    bool isHeld = false;
    float from = 1, to = 1, progress = 1, duration = 0;  // of the way up or down, in seconds

    BOOST_DESCRIBE_CLASS(FPWieldableAnimator, (engine::Component), (), (),
                         (m_LoweredPosition, m_LoweredRotation, m_Animator, m_AnimationSettings))
};

}  // namespace survival
