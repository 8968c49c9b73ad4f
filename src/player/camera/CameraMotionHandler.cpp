#include "player/camera/CameraMotionHandler.h"

#include "engine/data/describe.h"
#include "engine/time/Noise.h"
#include "engine/time/Random.h"
#include "engine/time/Smooth.h"
#include "player/camera/PlayerLookHandler.h"
#include "ui/HeadbobSettingsToggle.h"

namespace player {

using namespace engine;

REGISTER_COMPONENT(CameraMotionHandler)

namespace {
Vec2 AtMost(Vec2 v, float length) { return glm::length(v) > length ? v * (length / glm::length(v)) : v; }
}  // namespace

void CameraMotionHandler::OnInitialized() {
    m_PositionSpring = m_RotationSpring = Spring({}, m_SpringLerpSpeed);
    m_CustomForceSpring = Spring(m_ForceSpringSettings, m_SpringLerpSpeed);
    if (auto* motion = GetModule<PlayerMotionController>())
        motion->onStepCycleEnded.Add(this, [this] { isRightFootDown = !isRightFootDown; });
    if (auto* motor = GetModule<CharacterControllerMotor>()) {
        motor->onFallImpact.Add(this, &CameraMotionHandler::OnFallImpact);
        motor->onTeleport.Add(this, [this](Vec3, bool) {
            m_PositionSpring.Reset();
            m_RotationSpring.Reset();
        });
    }
    if (m_MotionMixer) m_MotionMixer->AddMixedMotion(this);
    using ui::HeadbobSettingsToggle;
    UpdateHeadbobStatus(HeadbobSettingsToggle::IsOn());
    HeadbobSettingsToggle::headBobSettingsToggleOnChanged.Add(this, &CameraMotionHandler::UpdateHeadbobStatus);
}

void CameraMotionHandler::SetCustomHeadbob(std::optional<CameraBob> bob) {
    const float speed = m_CustomHeadbob.m_BobSpeed;  // it fades out at its own pace
    m_CustomHeadbob = bob.value_or(CameraBob{speed});
}

void CameraMotionHandler::SetCustomState(const CameraMotionState& state) {
    m_CustomState = state;
    if (current == custom) current = none;
}

// States

int CameraMotionHandler::WantedState() const {
    if (m_CustomState) return custom;
    if (m_States.empty()) return none;
    const auto* motion = GetModule<PlayerMotionController>();
    for (std::size_t i = 0; motion && i < m_States.size(); ++i)
        if (m_States[i].StateType == motion->ActiveStateType()) return static_cast<int>(i);
    return 0;
}

void CameraMotionHandler::ChangeState(int next) {
    if (next == current) return;
    if (current != none) m_RotationSpring.AddForce(m_CurrentState.ExitForce * 10);
    current = next;
    if (next == none) return;
    m_CurrentState = next == custom ? *m_CustomState : m_States[static_cast<std::size_t>(next)];
    m_PositionSpring.Adjust(m_CurrentState.PositionSpring);
    m_RotationSpring.Adjust(m_CurrentState.RotationSpring);
    m_RotationSpring.AddForce(m_CurrentState.EnterForce * 10);
}

// Forces, in each fixed step

void CameraMotionHandler::FixedUpdateTransform(float delta) {
    if (!IsInitialized()) return;
    ChangeState(WantedState());
    if (current != none && headBobEnabled)
        for (const Deltas& deltas : {Noise(), Sway()}) {
            m_PositionSpring.AddForce(deltas.position);
            m_RotationSpring.AddForce(deltas.rotation);
        }
    for (Spring* spring : {&m_PositionSpring, &m_RotationSpring, &m_CustomForceSpring}) spring->FixedUpdate(delta);
}

CameraMotionHandler::Deltas CameraMotionHandler::Noise() const {
    const NoiseMotionModule& noise = m_CurrentState.Noise;
    if (!noise.Enabled) return {};
    const float jitter = noise.MaxJitter > 0 ? Random::Float(0, noise.MaxJitter) : 0;
    const float time = static_cast<float>(Time::now) * noise.NoiseSpeed;
    const Vec3 unrest =
        Vec3(engine::Noise(jitter, time), engine::Noise(jitter + 1, time), engine::Noise(jitter + 2, time)) - 0.5f;
    return {unrest * noise.PositionAmplitude, unrest * noise.RotationAmplitude * 3.0f};
}

CameraMotionHandler::Deltas CameraMotionHandler::Sway() {
    Deltas deltas;
    if (const auto* looking = GetModule<PlayerLookHandler>()) {
        const Vec2 look = AtMost(looking->CurrentInput(), m_Sway.MaxLookSway);  // up and down, to the side
        deltas.position += Vec3(look.x * m_Sway.LookPositionSway.x, -look.y * m_Sway.LookPositionSway.z, 0) / 8.0f;
        deltas.rotation += Vec3(look.x, -look.y, -look.y) * m_Sway.LookRotationSway;
    }
    if (const auto* motor = GetModule<CharacterControllerMotor>()) {
        const Vec3 way = GetTransform().DirectionToLocal(motor->SimulatedVelocity());
        deltas.position += Vec3(way.x, -std::abs(way.x), -way.z) * m_Sway.StrafePositionSway / 8.0f;
        deltas.rotation += Vec3(way.z, -way.x, way.x) * m_Sway.StrafeRotationSway;
        if (!motor->IsGrounded() && std::abs(way.y) >= 1.5f) deltas.rotation += Vec3(m_Sway.FallSway, 0) * way.y;
    }
    return deltas;
}

void CameraMotionHandler::OnFallImpact(float speed) {
    const auto [least, most] = std::pair(m_FallImpact.FallImpactRange.x, m_FallImpact.FallImpactRange.y);
    if (!headBobEnabled || speed <= least) return;
    const float strength = Clamp01(speed / most);
    m_PositionSpring.AddForce(m_FallImpact.PositionForce * strength);
    m_RotationSpring.AddForce(m_FallImpact.RotationForce * strength);
}

// The pose, in each frame

void CameraMotionHandler::Amplitudes::Follow(const CameraBob& bob, float delta) {
    position = glm::mix(position, bob.m_PositionAmplitude, Share(2, delta));
    rotation = glm::mix(rotation, bob.m_RotationAmplitude, Share(2, delta));
}

void CameraMotionHandler::UpdateTransform(float delta) {
    if (!IsInitialized()) return;
    Vec3 place{0}, angles{0};
    if (current != none && headBobEnabled) {
        const auto bob = [&](const Amplitudes& amplitudes, float phase) {
            const float side = std::cos(phase), height = std::cos(2 * phase);
            place += Vec3(side, height, side) * amplitudes.position;
            angles += Vec3(height, side, height) * amplitudes.rotation;
        };
        const auto* motion = GetModule<PlayerMotionController>();
        const float step = motion ? motion->StepCycle() * pi : 0;
        const auto* motor = GetModule<CharacterControllerMotor>();
        const bool stands = motor && glm::length(motor->Velocity()) < 0.1f;
        stepBob.Follow(stands ? CameraBob() : m_CurrentState.Headbob, delta);
        bob(stepBob, isRightFootDown ? pi - step : step);
        customBob.Follow(m_CustomHeadbob, delta);
        bob(customBob, static_cast<float>(Time::now) * m_CustomHeadbob.m_BobSpeed);
    }
    for (Spring* spring : {&m_PositionSpring, &m_RotationSpring, &m_CustomForceSpring}) spring->Update(delta);
    position = place + m_PositionSpring.Position();
    rotation = FromEuler(angles) * m_RotationSpring.Rotation() * m_CustomForceSpring.Rotation();
}

}  // namespace player
