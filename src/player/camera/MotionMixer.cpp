#include "player/camera/MotionMixer.h"

#include "engine/data/describe.h"
#include "engine/time/Time.h"

#include <algorithm>

namespace player {

using namespace engine;

REGISTER_COMPONENT(MotionMixer, 50)  // behind the look handler, so that it knows this frame's view

void MotionMixer::AddMixedMotion(IMixedMotion* motion) {
    const auto isThis = [&](const Ref<IMixedMotion>& one) { return one.Get() == motion; };
    if (motion && std::none_of(m_MixedMotions.begin(), m_MixedMotions.end(), isThis))
        m_MixedMotions.emplace_back(motion);
}

void MotionMixer::RemoveMixedMotion(const IMixedMotion* motion) {
    std::erase_if(m_MixedMotions, [&](const auto& one) { return !one || one.Get() == motion; });
}

void MotionMixer::EachStep() {
    for (const auto& motion : m_MixedMotions)
        if (motion) motion->FixedUpdateTransform(Time::delta);
}

void MotionMixer::LateFrame() {
    Quat turn = noTurn;
    Vec3 place = m_PivotPosition;
    for (const auto& motion : m_MixedMotions) {
        if (!motion) continue;
        motion->UpdateTransform(Time::delta);
        place += turn * motion->MotionPosition();
        turn = turn * motion->MotionRotation();
    }
    GetTransform().SetLocalPosition(place - turn * m_PivotPosition);
    GetTransform().SetLocalRotation(turn);
}

}  // namespace player
