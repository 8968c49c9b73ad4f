#include "player/camera/PlayerLookHandler.h"

#include "engine/data/describe.h"
#include "engine/time/Smooth.h"
#include "player/PlayerPauseHandler.h"
#include "player/motion/CharacterControllerMotor.h"
#include "ui/KordavelRunner.h"

namespace player {

using namespace engine;

REGISTER_COMPONENT(PlayerLookHandler)

void PlayerLookHandler::OnInitialized() {
    if (!m_XTransform || !m_YTransform) throw std::logic_error("the look handler needs m_XTransform and m_YTransform");
    if (auto* motor = GetModule<CharacterControllerMotor>())
        motor->onTeleport.Add(this, &PlayerLookHandler::OnTeleport);
    m_ViewAngle.y = m_YTransform->LocalEulerAngles().y;
}

// Settings

void PlayerLookHandler::WhenCreated() {
    ui::KordavelRunner::onApplySettings.AddWhileEnabled(this, &PlayerLookHandler::UpdateSettings);
}

void PlayerLookHandler::WhenEnabled() { UpdateSettings(); }

void PlayerLookHandler::UpdateSettings() {
    const auto* settings = ui::KordavelRunner::Instance();
    if (!settings || !m_LookInput) return;
    m_LookInput->scale = 0.1f * (settings->appliedSettings.mouseSensivity + 0.5f);
    inverseYInput = settings->appliedSettings.inverseYaxis;
}

// Looking

void PlayerLookHandler::LateFrame() {
    const auto* pause = GetModule<PlayerPauseHandler>();
    if (!IsInitialized() || !m_XTransform || !m_YTransform || Time::realDelta <= 0) return;
    if (StopLookHandler || (pause && pause->StopPauseHandler)) {
        m_CurrentInput = m_Behind = Vec2(0);
        return;
    }
    const Vec2 pointer = m_LookInput ? m_LookInput->Value2() : Vec2(0);
    const Vec2 input{inverseYInput ? -pointer.y : pointer.y, pointer.x};
    m_CurrentInput = input / (60 * Time::realDelta);
    const float closeness = m_FOVCamera ? m_FOVCamera->fieldOfView / m_UsualFOV : 1;
    m_CurrentSensitivity = Lerp(m_CurrentSensitivity, sensitivityMod * closeness, Share(8, Time::realDelta));
    MoveView(m_Raw ? input : Smoothed(input));

    m_CurrentAdditiveLook =
        Smooth(m_CurrentAdditiveLook, Vec2(0), m_CurrentAdditiveMovementVelocity, m_AdditiveLookDuration);
    m_ViewAngle += m_CurrentAdditiveLook * (60 * Time::delta);
    onPostViewUpdate.Raise();
}

void PlayerLookHandler::AddAdditiveLookOverTime(Vec2 amount, float duration) {
    m_CurrentAdditiveLook = amount;
    m_AdditiveLookDuration = duration;
}

void PlayerLookHandler::MoveView(Vec2 input) {
    m_ViewAngle.x = std::clamp(m_ViewAngle.x - input.x * m_CurrentSensitivity, m_LookLimits.x, m_LookLimits.y);
    m_ViewAngle.y += input.y * m_CurrentSensitivity;
    m_YTransform->SetLocalEulerAngles({0, m_ViewAngle.y, 0});
    m_XTransform->SetLocalEulerAngles({m_ViewAngle.x, 0, 0});
}

/// The view follows the hand a moment later and loses nothing of its way. A hand that moves evenly turns it evenly,
/// even when frames take unequally long.
Vec2 PlayerLookHandler::Smoothed(Vec2 input) {
    const float weight = std::clamp(m_SmoothWeight, 0.0f, 0.9f);
    if (weight == 0) return input;
    const float lag = weight / (1 - weight) / 60;
    const Vec2 before = m_Behind, steady = input * (lag / Time::realDelta);
    m_Behind = glm::mix(before, steady, Share(1 / lag, Time::realDelta));
    return input + before - m_Behind;
}

void PlayerLookHandler::OnTeleport(Vec3 euler, bool setRotation) {
    if (!setRotation) return;
    m_Behind = Vec2(0);
    if (euler == Vec3(0)) m_ViewAngle.y = m_YTransform->LocalEulerAngles().y;
    else m_ViewAngle = {euler.x > 180 ? euler.x - 360 : euler.x, euler.y};
}

}  // namespace player
