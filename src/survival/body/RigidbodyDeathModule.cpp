#include "survival/body/RigidbodyDeathModule.h"

#include "engine/data/describe.h"
#include "engine/time/Random.h"
#include "engine/time/Time.h"
#include "player/motion/CharacterControllerMotor.h"

namespace survival {

using namespace engine;

REGISTER_COMPONENT(RigidbodyDeathModule)
REGISTER_COMPONENT(RagdollDeathModule)

void RigidbodyDeathModule::DoDeathEffects() {
    if (m_CameraStartParent) return;
    m_CameraStartParent = m_CameraView->Parent();
    m_CameraStartPosition = m_CameraView->LocalPosition();
    m_CameraStartRotation = m_CameraView->LocalRotation();

    Transform& head = m_HeadRigidbody->GetTransform();
    head.SetPositionAndRotation(m_CameraView->Position(), m_CameraView->Rotation());
    m_HeadRigidbody->Object().SetActive(true);
    m_CameraView->SetParent(&head);

    const auto* motor = GetModule<player::CharacterControllerMotor>();
    const Vec3 push = motor ? motor->Velocity() * 0.5f : Vec3(0);
    m_HeadRigidbody->AddForce(push / std::max(glm::length(push), 1.0f), ForceMode::Impulse);
    const auto twist = [] { return Random::Float(-0.5f, 0.5f) * 35; };
    m_HeadRigidbody->AddTorque(head.Rotation() * Vec3(twist(), twist(), twist()), ForceMode::Impulse);
}

void RigidbodyDeathModule::DoRespawnEffects() {
    if (!m_CameraStartParent) return;
    m_CameraView->SetParent(m_CameraStartParent);
    m_CameraView->SetLocalPosition(m_CameraStartPosition);
    m_CameraView->SetLocalRotation(m_CameraStartRotation);
    m_HeadRigidbody->Object().SetActive(false);
    m_CameraStartParent = nullptr;
}

void RagdollDeathModule::DoDisableEffects() {
    following.Stop();
    following = StartRoutine(Follow());
}

Routine RagdollDeathModule::Follow() {
    while (true) {
        const Vec3 way = m_HeadTransform->Position() - m_Camera->Position();
        m_Camera->SetPositionAndRotation(m_Camera->Position() + way * Clamp01(Time::delta * m_HeadLerpSpeed),
                                         m_HeadTransform->Rotation() * FromEuler(m_HeadRotOffset));
        co_await NextFrame{};
    }
}

}  // namespace survival
