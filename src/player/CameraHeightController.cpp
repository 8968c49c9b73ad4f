/*
 * Sets the camera's world height each time the view has been updated. Two movements are kept
 * apart: the change of body height is eased over m_Duration, while steps in the body's own
 * position are smoothed by a rate. Teleports and loads set isElsewhere, which skips the smoothing
 * once.
 */
#include "player/CameraHeightController.h"

#include "engine/data/describe.h"
#include "engine/time/Smooth.h"
#include "player/CharacterControllerMotor.h"
#include "player/PlayerLookHandler.h"
#include "survival/characterModules.h"

namespace player {

using namespace engine;

REGISTER_COMPONENT(CameraHeightController)

void CameraHeightController::OnInitialized() {
    m_InitialPosition = GetTransform().LocalPosition();
    if (auto* motor = GetModule<CharacterControllerMotor>()) {
        // The offset is relative to the standing height: 1.2 with a default of 1.8 gives -0.6.
        motor->onHeightChanged.Add(
            this, [this, body = Ref(motor)](float height) { ChangeHeight(height - body->DefaultHeight()); });
        motor->onTeleport.Add(this, [this](Vec3, bool) { isElsewhere = true; });
    }
    if (auto* look = GetModule<PlayerLookHandler>())
        look->onPostViewUpdate.Add(this, &CameraHeightController::FollowBody);
}

void CameraHeightController::ChangeHeight(float offset) {
    // Starting from the present offset keeps the camera from jumping when the height changes again
    // midway.
    from = m_CurrentOffsetOnY;
    to = offset;
    time = 0;
}

void CameraHeightController::FollowBody() {
    if (const auto* health = GetModule<survival::IHealthManager>(); health && !health->IsAlive()) return;
    const float before = m_CurrentOffsetOnY;
    if (time < 1)
        m_CurrentOffsetOnY = Lerp(from, to, core::Easings::Interpolate(time, m_Duration, Time::delta, false, m_Easing));
    // The eased step is added straight away, so the smoothing below doesn't delay it a second
    // time.
    m_LastWorldSpaceYPos += m_CurrentOffsetOnY - before;

    const float goal = GetCharacter()->GetTransform().Position().y + m_InitialPosition.y + m_CurrentOffsetOnY;
    const auto* motor = GetModule<CharacterControllerMotor>();
    const float rate = !motor || motor->IsGrounded() ? m_YLerpSpeed : 30;
    m_LastWorldSpaceYPos = std::exchange(isElsewhere, false) ? goal : Lerp(m_LastWorldSpaceYPos, goal, Share(rate));
    Vec3 place = GetTransform().Position();
    place.y = m_LastWorldSpaceYPos;
    GetTransform().SetPosition(place);
}

void CameraHeightController::LoadMembers(const SaveList& members) {
    members.Read(m_CurrentOffsetOnY);
    // Marks the easing as finished, so the loaded offset isn't overwritten.
    time = 1;
    isElsewhere = true;
}

}  // namespace player
