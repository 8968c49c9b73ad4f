/*
 * Plays a death as a falling head that the camera follows. RigidbodyDeathModule puts the head
 * where the view is, switches it on and pushes it; RagdollDeathModule remembers the camera's place
 * and runs a routine that trails the head until the return.
 */
#include "survival/body/RigidbodyDeathModule.h"

#include "engine/data/describe.h"
#include "engine/time/Random.h"
#include "engine/time/Smooth.h"
#include "player/motion/CharacterControllerMotor.h"

namespace survival {

using namespace engine;

REGISTER_COMPONENT(RigidbodyDeathModule)
REGISTER_COMPONENT(RagdollDeathModule)

void RigidbodyDeathModule::DoDeathEffects() {
    // An active head means that the effects already run, so a second call would throw it back to
    // the view.
    if (m_HeadRigidbody->Object().IsActive()) return;
    Transform& head = m_HeadRigidbody->GetTransform();
    head.SetPositionAndRotation(m_CameraView->Position(), m_CameraView->Rotation());
    m_HeadRigidbody->Object().SetActive(true);
    if (auto* view = GetComponent<RagdollDeathModule>()) view->DoDisableEffects();

    const auto* motor = GetModule<player::CharacterControllerMotor>();
    const Vec3 push = motor ? motor->Velocity() * 0.5f : Vec3(0);
    // Half the velocity is used, but never an impulse longer than 1: a speed of 6 gives 3 and is
    // cut to 1, a speed of 1 gives 0.5 and stays.
    m_HeadRigidbody->AddForce(push / std::max(glm::length(push), 1.0f), ForceMode::Impulse);
    const auto twist = [] { return Random::Float(-0.5f, 0.5f) * 35; };
    // Up to 17.5 either way on each axis, turned from the head's own axes into the world's.
    m_HeadRigidbody->AddTorque(head.Rotation() * Vec3(twist(), twist(), twist()), ForceMode::Impulse);
}

void RigidbodyDeathModule::DoRespawnEffects() {
    m_HeadRigidbody->Object().SetActive(false);
    if (auto* view = GetComponent<RagdollDeathModule>()) view->DoEnableEffects();
}

// The view

void RagdollDeathModule::DoDisableEffects() {
    // Starting again would store a camera that has already moved as the place to return to.
    if (following.IsRunning()) return;
    m_CameraStartPosition = m_Camera->LocalPosition();
    m_CameraStartRotation = m_Camera->LocalRotation();
    following = StartRoutine(Follow());
}

void RagdollDeathModule::DoEnableEffects() {
    // Without a running routine no start was stored for this death, so the camera is left alone.
    if (!following.IsRunning()) return;
    following.Stop();
    m_Camera->SetLocalPosition(m_CameraStartPosition);
    m_Camera->SetLocalRotation(m_CameraStartRotation);
}

Routine RagdollDeathModule::Follow() {
    while (true) {
        const float share = Share(m_HeadLerpSpeed);
        // The offset is multiplied on the right, so it turns about the head's own axes.
        const Quat turn = m_HeadTransform->Rotation() * FromEuler(m_HeadRotOffset);
        m_Camera->SetPositionAndRotation(glm::mix(m_Camera->Position(), m_HeadTransform->Position(), share),
                                         glm::slerp(m_Camera->Rotation(), turn, share));
        co_await NextFrame{};
    }
}

}  // namespace survival
