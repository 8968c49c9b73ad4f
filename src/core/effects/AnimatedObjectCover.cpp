/*
 * Keeps the closed pose from creation and tweens the cover to that pose plus an offset, so a
 * movement broken off halfway doesn't shift later ones.
 */
#include "core/effects/AnimatedObjectCover.h"

#include "engine/data/describe.h"
#include "engine/time/Tween.h"

namespace core {

using engine::Tween;
using engine::Vec3;

REGISTER_COMPONENT(AnimatedObjectCover)

void AnimatedObjectCover::WhenCreated() {
    m_ClosedPosition = m_Cover->LocalPosition();
    m_ClosedRotation = m_Cover->LocalEulerAngles();
}

void AnimatedObjectCover::MoveBy(Vec3 position, Vec3 turn) {
    // Back and elastic curves run beyond 0..1; the cut keeps the cover from passing its ends.
    const auto style = [function = m_AnimationStyle](float time) {
        return engine::Clamp01(Easings::Interpolate(time, function));
    };
    engine::Tweens::Stop(*m_Cover);
    Tween::MoveLocal(*m_Cover, m_ClosedPosition + position, m_AnimationDuration).SetEase(style);
    Tween::TurnLocal(*m_Cover, m_ClosedRotation + turn, m_AnimationDuration).SetEase(style);
}

}  // namespace core
