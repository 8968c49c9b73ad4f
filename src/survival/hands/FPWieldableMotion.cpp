#include "survival/hands/FPWieldableMotion.h"

#include "engine/data/describe.h"
#include "engine/time/Noise.h"
#include "engine/time/Random.h"
#include "player/camera/PlayerLookHandler.h"

namespace survival {

using namespace engine;
using player::CharacterControllerMotor;
using player::PlayerMotionController;

REGISTER_COMPONENT(FPWieldableMotion)
REGISTER_COMPONENT(FPWieldableRecoil)

namespace {
template <class V>
V AtMost(V v, float length) {
    return glm::length(v) > length ? v * (length / glm::length(v)) : v;
}
constexpr float positionStrength = 0.01f, rotationStrength = 0.2f;
}  // namespace

void FPWieldableMotion::WhenCreated() {
    WGTWieldableEventsListener::WhenCreated();
    m_PositionSpring = m_RotationSpring = player::Spring({}, m_SpringLerpSpeed);
    if (auto* mixer = GetComponent<player::MotionMixer>()) mixer->AddMixedMotion(this);
    for (const MotionStateEvent& event : m_MotionStateSettings)
        OnEvents(event.EventNames, [this, &event](float) { m_CustomState = &event.State; });
    OnEvents(m_MotionStateResetSettings, [this](float) { m_CustomState = nullptr; });
}

void FPWieldableMotion::OnInitialized(player::ICharacter& character) {
    if (auto* motion = character.GetModule<PlayerMotionController>())
        motion->onStepCycleEnded.Add(this, &FPWieldableMotion::OnStep);
    if (auto* motor = character.GetModule<CharacterControllerMotor>())
        motor->onFallImpact.Add(this, &FPWieldableMotion::OnFallImpact);
}

void FPWieldableMotion::OnWieldableEquipped() {
    WGTWieldableEventsListener::OnWieldableEquipped();
    m_PositionSpring.Reset();
    m_RotationSpring.Reset();
    current = m_CustomState = nullptr;
}

void FPWieldableMotion::FixedUpdateTransform(float delta) {
    if (!Character() || m_States.empty()) return;
    ChangeState();
    const Pose& held = current->Offset;
    Push(held.Position * positionStrength, held.Rotation * 2.0f);
    AddBob();
    AddNoise();
    AddSway();
    const auto* motor = Module<CharacterControllerMotor>();
    if (motor && motor->IsGrounded()) {
        AddViewOffset();
        AddRetraction();
    }
    m_PositionSpring.FixedUpdate(delta);
    m_RotationSpring.FixedUpdate(delta);
}

void FPWieldableMotion::Push(Vec3 position, Vec3 rotation) {
    m_PositionSpring.AddForce(position);
    m_RotationSpring.AddForce(rotation);
}

void FPWieldableMotion::ChangeState() {
    const State* next = m_CustomState ? m_CustomState : &m_States.front();
    if (const auto* motion = m_CustomState ? nullptr : Module<PlayerMotionController>()) {
        const auto found = std::find_if(m_States.begin(), m_States.end(), [&](const State& state) {
            return state.StateType == motion->ActiveStateType();
        });
        if (found != m_States.end()) next = &*found;
    }
    if (next == current) return;
    constexpr float farApart = 5;  // smaller changes of how it is held don't need a push
    const auto heldAt = [](const State* state) {
        return state ? state->Offset.Position + state->Offset.Rotation : Vec3(0);
    };
    if (current) m_RotationSpring.AddForce(current->ExitForce * 10);
    m_PositionSpring.Adjust(next->PositionSpring);
    m_RotationSpring.Adjust(next->RotationSpring);
    if (glm::distance(heldAt(current), heldAt(next)) > farApart) m_RotationSpring.AddForce(next->EnterForce * 10);
    current = next;
}

void FPWieldableMotion::AddBob() {
    const auto* motor = Module<CharacterControllerMotor>();
    const auto* motion = Module<PlayerMotionController>();
    if (!motor || !motion || glm::length(motor->Velocity()) < 0.3f) return;
    const float phase = motion->StepCycle() * pi + (isRightFootDown ? pi : 0);
    const float side = std::cos(phase), height = std::cos(2 * phase);
    constexpr float later = 0.5f;  // it turns a little after it has moved
    const float turnSide = std::cos(phase + later), turnHeight = std::cos(2 * phase + later);
    const Pose& bob = current->Bob;
    Push(Vec3(-side, height, side) * bob.Position * positionStrength,
         Vec3(turnHeight, turnSide, turnSide) * bob.Rotation * rotationStrength);
}

void FPWieldableMotion::AddNoise() {
    const player::NoiseMotionModule& noise = current->Noise;
    if (!noise.Enabled) return;
    const float jitter = Random::Float(0, noise.MaxJitter), time = static_cast<float>(Time::now) * noise.NoiseSpeed;
    const Vec3 unrest = Vec3(Noise(jitter, time), Noise(jitter + 1, time), Noise(jitter + 2, time)) - 0.5f;
    Push(unrest * noise.PositionAmplitude * positionStrength, unrest * noise.RotationAmplitude * 3.0f);
}

void FPWieldableMotion::AddSway() {
    const float strength = current->OutsideForcesStrength;
    if (const auto* looking = Module<player::PlayerLookHandler>()) {
        const Vec2 input = looking->CurrentInput();  // up and down, to the side
        const Vec2 look = AtMost(Vec2(-input.y, input.x) * 0.5f, m_Sway.MaxLookSway);
        Push(Vec3(look.x, -look.y, -look.y) * m_Sway.LookPositionSway * positionStrength * strength,
             Vec3(look.y, -look.x, -look.x) * m_Sway.LookRotationSway * strength);
    }
    const auto* motor = Module<CharacterControllerMotor>();
    if (!motor) return;
    Vec3 way = GetTransform().DirectionToLocal(motor->Velocity());
    if (std::abs(way.y) < 1.5f) way.y = 0;
    way = AtMost(way, m_Sway.MaxStrafeSway);
    const Vec3 strafe = m_Sway.StrafePositionSway;
    Push(Vec3(strafe.x * way.x, -std::abs(strafe.y * way.x), -strafe.z * way.z) * positionStrength * strength,
         Vec3(way.z, -way.x, way.x) * m_Sway.StrafeRotationSway * rotationStrength * strength);
    if (!motor->IsGrounded())
        Push(Vec3(0), Vec3(AtMost(m_Sway.FallSway * motor->Velocity().y, m_Sway.MaxFallSway), 0) * strength);
}

void FPWieldableMotion::AddViewOffset() {
    const auto* looking = Module<player::PlayerLookHandler>();
    const float pitch = looking ? std::abs(looking->LookAngle().x) : 0;
    if (m_CustomState || pitch <= 30) return;
    const float share = (pitch - 30) / 40 * current->OutsideForcesStrength;
    Push(m_ViewOffset.PositionForce.Force * positionStrength * share, m_ViewOffset.RotationForce.Force * share);
}

void FPWieldableMotion::AddRetraction() {
    const auto* aiming = Module<player::InteractionHandler>();
    if (!aiming || !aiming->Hovered() || aiming->HoveredObjectDistance() >= m_RetractionDistance) return;
    const float strength = current->OutsideForcesStrength;
    Push(m_RetractionOffset.PositionForce.Force * positionStrength * strength,
         m_RetractionOffset.RotationForce.Force * strength);
}

void FPWieldableMotion::OnStep() {
    isRightFootDown = !isRightFootDown;
    const auto* motor = Module<CharacterControllerMotor>();
    const auto* motion = Module<PlayerMotionController>();
    if (!IsActiveAndEnabled() || !current || m_CustomState || !motor || glm::length(motor->Velocity()) < 0.7f) return;
    const float strength = current->OutsideForcesStrength;
    for (const Step& step : m_Steps) {
        if (step.StateType != motion->ActiveStateType()) continue;
        m_PositionSpring.AddForce(step.PositionForce * (strength * 0.2f));
        m_RotationSpring.AddForce(step.RotationForce * strength);
        return;
    }
}

void FPWieldableMotion::OnFallImpact(float speed) {
    if (!IsActiveAndEnabled()) return;
    m_PositionSpring.AddForce(m_FallImpactForce.PositionForce * (speed * positionStrength));
    m_RotationSpring.AddForce(m_FallImpactForce.RotationForce * speed);
}

// Recoil

void FPWieldableRecoil::WhenCreated() {
    WGTWieldableEventsListener::WhenCreated();
    m_PositionSpring = player::Spring(m_PositionSpringSettings, m_SpringLerpSpeed);
    m_RotationSpring = player::Spring(m_RotationSpringSettings, m_SpringLerpSpeed);
    if (auto* mixer = GetComponent<player::MotionMixer>()) mixer->AddMixedMotion(this);
    for (const RecoilEvent& event : m_RecoilSettings)
        OnEvents(event.EventNames, [this, &event](float strength) {
            m_PositionSpring.AddForce(event.Force.GetPositionForce(strength));
            m_RotationSpring.AddForce(event.Force.GetRotationForce(strength));
            m_Shakes.emplace_back(event.Shake, strength);
        });
}

void FPWieldableRecoil::FixedUpdateTransform(float delta) {
    std::erase_if(m_Shakes, [](const player::SpringShake& shake) { return shake.IsDone(); });
    for (const player::SpringShake& shake : m_Shakes) shake.Update(m_PositionSpring, m_RotationSpring);
    m_PositionSpring.FixedUpdate(delta);
    m_RotationSpring.FixedUpdate(delta);
}

}  // namespace survival
