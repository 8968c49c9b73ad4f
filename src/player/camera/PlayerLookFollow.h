#pragma once

#include "player/Character.h"

namespace player {

/// Keeps its object where it stands to another one, such as the hands to the eye, right after the view has moved.
class PlayerLookFollow : public CharacterBehaviour {
protected:
    void OnInitialized() override;

private:
    void Follow();

    engine::Ref<engine::Transform> m_Parent;
    bool m_CustomOffset = false;  // else the offsets are taken from where it stands at the start
    engine::Vec3 m_PositionOffset{0}, m_RotationOffset{0};  // in the other's space; metres, degrees

    BOOST_DESCRIBE_CLASS(PlayerLookFollow, (CharacterBehaviour), (), (),
                         (m_Parent, m_CustomOffset, m_PositionOffset, m_RotationOffset))
};

}  // namespace player
