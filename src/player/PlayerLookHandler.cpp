#include "player/PlayerLookHandler.h"

#include "engine/data/describe.h"
#include "engine/time/Smooth.h"
#include "player/CharacterControllerMotor.h"
#include "player/PlayerPauseHandler.h"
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

void PlayerLookHandler::WhenEnabled() {
    if (auto* settings = ui::KordavelRunner::Instance())
        settings->onApplySettings.Add(this, &PlayerLookHandler::UpdateSettings);
    UpdateSettings();
}

void PlayerLookHandler::WhenDisabled() {
    if (auto* settings = ui::KordavelRunner::Instance()) settings->onApplySettings.RemoveAll(this);
}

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
        m_CurrentInput = Vec2(0);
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

/// The mean of the last inputs. The older one is, the less it counts, by the same curve at any frame rate.
Vec2 PlayerLookHandler::Smoothed(Vec2 input) {
    const auto steps = static_cast<std::size_t>(std::clamp(m_SmoothSteps, 1, 20));
    const float older = std::pow(Clamp01(m_SmoothWeight), 60 * Time::realDelta);
    m_SmoothBuffer.push_front(input);
    m_SmoothBuffer.resize(steps, Vec2(0));
    Vec2 total{0};
    float weight = 1, sum = 0;
    for (const Vec2& one : m_SmoothBuffer) {
        total += one * weight;
        sum += weight;
        weight *= older;
    }
    return total / sum;
}

void PlayerLookHandler::OnTeleport(Vec3 euler, bool setRotation) {
    if (!setRotation) return;
    if (euler == Vec3(0)) m_ViewAngle.y = m_YTransform->LocalEulerAngles().y;
    else m_ViewAngle = {euler.x > 180 ? euler.x - 360 : euler.x, euler.y};
}

}  // namespace player
