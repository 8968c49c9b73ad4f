#pragma once

#include "engine/physics/physics.h"
#include "engine/time/Routine.h"
#include "player/characterModules.h"

namespace survival {

/// Lets a head fall to the ground from where the view is, and roll away. A RagdollDeathModule beside it takes the view
/// along.
class RigidbodyDeathModule : public player::CharacterBehaviour, public player::IDeathModule {
public:
    void DoDeathEffects() override;
    void DoRespawnEffects() override;

private:
    engine::Ref<engine::Transform> m_CameraView;
    engine::Ref<engine::Rigidbody> m_HeadRigidbody;  // with its collider; switched off until it is needed

    BOOST_DESCRIBE_CLASS(RigidbodyDeathModule, (player::CharacterBehaviour), (), (), (m_CameraView, m_HeadRigidbody))
};

/// Lets the view follow the head of a body that collapses, and puts it back. Data may attach its operations to the
/// events of a HealthManager.
class RagdollDeathModule : public engine::Component {
public:
    void DoDisableEffects();  // on death
    void DoEnableEffects();   // on coming back

private:
    engine::Routine Follow();

    engine::Ref<engine::Transform> m_Camera, m_HeadTransform;
    engine::Vec3 m_HeadRotOffset{0};  // degrees
    float m_HeadLerpSpeed = 5;        // see engine::Share

    engine::RoutineRef following;
    engine::Vec3 m_CameraStartPosition{0};
    engine::Quat m_CameraStartRotation{engine::noTurn};

    BOOST_DESCRIBE_CLASS(RagdollDeathModule, (engine::Component), (DoDisableEffects, DoEnableEffects), (),
                         (m_Camera, m_HeadTransform, m_HeadRotOffset, m_HeadLerpSpeed))
};

}  // namespace survival
