#include "player/camera/CameraHeightController.h"

#include "engine/data/describe.h"
#include "engine/time/Smooth.h"
#include "player/camera/PlayerLookHandler.h"
#include "player/characterModules.h"
#include "player/motion/CharacterControllerMotor.h"

namespace player {

using namespace engine;

REGISTER_COMPONENT(CameraHeightController)

void CameraHeightController::OnInitialized() {
    m_InitialPosition = GetTransform().LocalPosition();
    if (auto* motor = GetModule<CharacterControllerMotor>()) {
        motor->onHeightChanged.Add(
            this, [this, body = Ref(motor)](float height) { ChangeHeight(height - body->DefaultHeight()); });
        motor->onTeleport.Add(this, [this](Vec3, bool) { isElsewhere = true; });
    }
    if (auto* look = GetModule<PlayerLookHandler>())
        look->onPostViewUpdate.Add(this, &CameraHeightController::FollowBody);
}

void CameraHeightController::ChangeHeight(float offset) {
    from = m_CurrentOffsetOnY;
    to = offset;
    time = 0;
}

void CameraHeightController::FollowBody() {
    if (const auto* health = GetModule<IHealthManager>(); health && !health->IsAlive()) return;
    if (time < 1)
        m_CurrentOffsetOnY = Lerp(from, to, core::Easings::Interpolate(time, m_Duration, Time::delta, false, m_Easing));

    // What the ground does to the body reaches the eye softly; jumps and falls do at once.
    const float body = GetCharacter()->GetTransform().Position().y;
    const auto* motor = GetModule<CharacterControllerMotor>();
    const bool isOnGround = !motor || motor->IsGrounded();
    if (isElsewhere) lag = 0;
    else if (isOnGround && wasOnGround) lag += bodyBefore - body;
    lag *= 1 - Share(m_YLerpSpeed);
    isElsewhere = false;
    wasOnGround = isOnGround;
    bodyBefore = body;

    Vec3 place = GetTransform().Position();
    place.y = body + m_InitialPosition.y + m_CurrentOffsetOnY + lag;
    GetTransform().SetPosition(place);
}

void CameraHeightController::LoadMembers(const SaveList& members) {
    members.Read(m_CurrentOffsetOnY);
    // It may have been saved on its way; the body has its height by now.
    if (const auto* motor = GetModule<CharacterControllerMotor>())
        ChangeHeight(motor->Height() - motor->DefaultHeight());
    isElsewhere = true;
}

}  // namespace player
