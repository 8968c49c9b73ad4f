#pragma once

#include "engine/physics/physics.h"
#include "survival/characterModules.h"

namespace survival {

/// Lets the view fall to the ground with a head that rolls away, and puts it back.
class RigidbodyDeathModule : public player::CharacterBehaviour, public IDeathModule {
public:
    void DoDeathEffects() override;
    void DoRespawnEffects() override;

private:
    engine::Ref<engine::Transform> m_CameraView;
    engine::Ref<engine::Rigidbody> m_HeadRigidbody;  // with its collider; switched off until it is needed

    engine::Ref<engine::Transform> m_CameraStartParent;
    engine::Vec3 m_CameraStartPosition{0};
    engine::Quat m_CameraStartRotation{1, 0, 0, 0};

    BOOST_DESCRIBE_CLASS(RigidbodyDeathModule, (player::CharacterBehaviour), (), (), (m_CameraView, m_HeadRigidbody))
};

}  // namespace survival
