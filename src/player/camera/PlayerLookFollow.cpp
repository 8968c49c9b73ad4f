#include "player/camera/PlayerLookFollow.h"

#include "engine/base/log.h"
#include "engine/data/describe.h"
#include "player/camera/PlayerLookHandler.h"

namespace player {

using namespace engine;

REGISTER_COMPONENT(PlayerLookFollow)

void PlayerLookFollow::OnInitialized() {
    if (!m_Parent) return LogError(Object().Path(), ": No parent!");
    if (!m_CustomOffset) {
        m_PositionOffset = m_Parent->PointToLocal(GetTransform().Position());
        m_RotationOffset = ToEuler(glm::inverse(m_Parent->Rotation()) * GetTransform().Rotation());
    }
    if (auto* look = GetModule<PlayerLookHandler>()) look->onPostViewUpdate.Add(this, &PlayerLookFollow::Follow);
}

void PlayerLookFollow::Follow() {
    GetTransform().SetPositionAndRotation(m_Parent->PointToWorld(m_PositionOffset),
                                          m_Parent->Rotation() * FromEuler(m_RotationOffset));
}

}  // namespace player
