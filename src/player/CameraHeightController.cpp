#include "player/CameraHeightController.h"

#include "engine/data/describe.h"
#include "engine/time/Time.h"
#include "player/CharacterControllerMotor.h"
#include "player/PlayerLookHandler.h"

namespace player {

using namespace engine;

REGISTER_COMPONENT(CameraHeightController)

void CameraHeightController::OnInitialized() {
    m_InitialPosition = GetTransform().LocalPosition();
    m_LastWorldSpaceYPos = GetTransform().Position().y;
    if (auto* motor = GetModule<CharacterControllerMotor>())
        motor->onHeightChanged.Add(this, [this, body = Ref(motor)](float height) {
            moving.Stop();
            moving = StartRoutine(ChangeHeight(height - body->DefaultHeight()));
        });
    if (auto* look = GetModule<PlayerLookHandler>())
        look->onPostViewUpdate.Add(this, &CameraHeightController::FollowBody);
}

Routine CameraHeightController::ChangeHeight(float offset) {
    const float start = m_CurrentOffsetOnY;
    for (float time = 0; time < 1;) {
        const float share = core::Easings::Interpolate(time, m_Duration, Time::delta, false, m_Easing);
        m_CurrentOffsetOnY = start + (offset - start) * Clamp01(share);
        GetTransform().SetLocalPosition(m_InitialPosition + up * m_CurrentOffsetOnY);
        co_await NextFrame();
    }
    m_LastWorldSpaceYPos = GoalHeight();
}

float CameraHeightController::GoalHeight() const {
    const Vec3 body = GetCharacter()->GetTransform().Position();
    return body.y + m_InitialPosition.y + m_CurrentOffsetOnY;
}

void CameraHeightController::FollowBody() {
    if (moving.IsRunning()) return;
    const auto* motor = GetModule<CharacterControllerMotor>();
    const float rate = !motor || motor->IsGrounded() ? m_YLerpSpeed : 30;
    m_LastWorldSpaceYPos = Lerp(m_LastWorldSpaceYPos, GoalHeight(), Clamp01(Time::delta * rate));
    Vec3 place = GetTransform().Position();
    place.y = m_LastWorldSpaceYPos;
    GetTransform().SetPosition(place);
}

void CameraHeightController::LoadMembers(const SaveList& members) {
    members.Read(m_CurrentOffsetOnY);
    moving.Stop();
}

}  // namespace player
