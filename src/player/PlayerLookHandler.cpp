#include "player/PlayerLookHandler.h"

#include "engine/data/describe.h"
#include "engine/time/Smooth.h"
#include "player/CharacterControllerMotor.h"
#include "player/PlayerPauseHandler.h"

namespace player {

using namespace engine;

REGISTER_COMPONENT(PlayerLookHandler)

void PlayerLookHandler::OnInitialized() {
    if (!m_XTransform || !m_YTransform) throw std::logic_error("the look handler needs m_XTransform and m_YTransform");
    if (auto* motor = GetModule<CharacterControllerMotor>())
        motor->onTeleport.Add(this, &PlayerLookHandler::OnTeleport);
    m_ViewAngle.y = m_YTransform->LocalEulerAngles().y;
}

void PlayerLookHandler::OnTeleport(Vec3 euler, bool setRotation) {
    if (!setRotation) return;
    if (euler == Vec3(0)) m_ViewAngle.y = m_YTransform->LocalEulerAngles().y;
    else m_ViewAngle = {euler.x, euler.y};
}

void PlayerLookHandler::LateFrame() {
    if (!IsInitialized() || !m_XTransform || !m_YTransform || StopLookHandler) return;
    if (const auto* pause = GetModule<PlayerPauseHandler>(); pause && pause->StopPauseHandler) return;
    const Vec2 pointer = m_LookInput ? m_LookInput->Value2() : Vec2(0);
    m_CurrentInput = {inverseYInput ? -pointer.y : pointer.y, pointer.x};
    m_CurrentSensitivity = Lerp(m_CurrentSensitivity, m_Sensitivity * sensitivityMod, Clamp01(8 * Time::realDelta));
    MoveView(m_CurrentInput);

    m_CurrentAdditiveLook = Smooth(m_CurrentAdditiveLook, Vec2(0), m_CurrentAdditiveMovementVelocity,
                                   std::max(m_AdditiveLookDuration, 0.0001f));
    if (glm::dot(m_CurrentAdditiveLook, m_CurrentAdditiveLook) >= 1e-10f) m_ViewAngle += m_CurrentAdditiveLook;
    onPostViewUpdate.Raise();
}

void PlayerLookHandler::AddAdditiveLookOverTime(Vec2 amount, float duration) {
    m_CurrentAdditiveLook = amount;
    m_AdditiveLookDuration = duration;
}

void PlayerLookHandler::MoveView(Vec2 input) {
    if (!m_Raw) input = Smoothed(input);
    m_ViewAngle.x = std::clamp(m_ViewAngle.x - input.x * m_CurrentSensitivity, m_LookLimits.x, m_LookLimits.y);
    m_ViewAngle.y += input.y * m_CurrentSensitivity;
    m_YTransform->SetLocalEulerAngles({0, m_ViewAngle.y, 0});
    m_XTransform->SetLocalEulerAngles({m_ViewAngle.x, 0, 0});
}

Vec2 PlayerLookHandler::Smoothed(Vec2 input) {
    if (Time::realDelta <= 0) return m_CurrentMouseLook;
    while (m_SmoothBuffer.size() > static_cast<std::size_t>(std::clamp(m_SmoothSteps, 1, 20)))
        m_SmoothBuffer.pop_front();
    m_SmoothBuffer.push_back(input);
    // Above 150 frames a second the weights would grow with age, and the view would run after the hand.
    const float older = std::min(Clamp01(m_SmoothWeight) / (60 * Time::realDelta), 1.0f);
    Vec2 total{0};
    float weight = 1, sum = 0;
    for (std::size_t i = m_SmoothBuffer.size(); i-- > 1; weight *= older) {
        total += m_SmoothBuffer[i] * weight;
        sum += weight;
    }
    return m_CurrentMouseLook = total / std::max(sum, 1.0f);
}

}  // namespace player
