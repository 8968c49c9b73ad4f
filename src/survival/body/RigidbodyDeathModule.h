#pragma once

#include "engine/physics/physics.h"
#include "engine/time/Routine.h"
#include "player/characterModules.h"

namespace survival {

/// Lets the view fall to the ground with a head that rolls away, and puts it back.
class RigidbodyDeathModule : public player::CharacterBehaviour, public player::IDeathModule {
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

/// Lets the view follow the head of a body that collapses by itself. Data attaches its operations to the events of a
/// HealthManager.
class RagdollDeathModule : public engine::Component {
public:
    void DoDisableEffects();  // on death
    void DoEnableEffects() { following.Stop(); }

private:
    engine::Routine Follow();

    engine::Ref<engine::Transform> m_Camera, m_HeadTransform;
    engine::Vec3 m_HeadRotOffset{0};  // degrees
    float m_HeadLerpSpeed = 5;        // share of the way to the head that a second covers, about
    engine::RoutineRef following;

    BOOST_DESCRIBE_CLASS(RagdollDeathModule, (engine::Component), (DoDisableEffects, DoEnableEffects), (),
                         (m_Camera, m_HeadTransform, m_HeadRotOffset, m_HeadLerpSpeed))
};

}  // namespace survival
