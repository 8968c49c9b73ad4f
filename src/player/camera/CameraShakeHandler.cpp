#include "player/camera/CameraShakeHandler.h"

#include "engine/data/describe.h"
#include "engine/time/Random.h"
#include "engine/time/Time.h"
#include "player/characterModules.h"

#include <cmath>

namespace player {

using namespace engine;

REGISTER_ASSET(CameraShakeInfo)
REGISTER_COMPONENT(CameraShakeHandler)

SpringShake::SpringShake(ShakeSettings settings, float scale)
    : settings(std::move(settings)), scale(scale), end(Time::now + this->settings.Duration) {
    for (int i = 0; i < 3; ++i) sign[i] = Random::Int(0, 2) ? 1.0f : -1.0f;
}

bool SpringShake::IsDone() const { return Time::Reached(end); }

void SpringShake::Update(Spring& position, Spring& rotation) const {
    const float left = static_cast<float>(end - Time::now), phase = left * settings.Speed;
    const Vec3 swing = Vec3(std::sin(phase), std::cos(phase), std::sin(phase)) * sign *
                       (scale * settings.Decay.At(1 - left / settings.Duration));
    position.AddForce(settings.PositionAmplitude * swing);
    rotation.AddForce(settings.RotationAmplitude * swing);
}

void CameraShakeHandler::DoShake(const ShakeSettings& settings, float scale) {
    if (instance && settings.Duration >= 0.01f) instance->m_Shakes.emplace_back(settings, scale);
}

void CameraShakeHandler::DoShake(const CameraShakeInfo& shake, Vec3 place, float scale) {
    if (!instance) return;
    const float distance = glm::distance(instance->GetTransform().Position(), place) / shake.m_ShakeRadius;
    if (distance < 1) DoShake(shake.m_ShakeSettings, scale * (1 - distance * distance));
}

void CameraShakeHandler::WhenEnabled() {
    instance = this;
    m_PositionSpring = m_RotationSpring = Spring(m_SpringSettings, m_LerpSpeed);
    if (m_MotionMixer) m_MotionMixer->AddMixedMotion(this);
}

void CameraShakeHandler::WhenDisabled() {
    if (instance == this) instance = nullptr;
    m_Shakes.clear();
    if (m_MotionMixer) m_MotionMixer->RemoveMixedMotion(this);
}

void CameraShakeHandler::OnInitialized() {
    auto* health = GetModule<IHealthManager>();
    if (!health) return;
    health->onDamageTaken.Add(this, [this, health = Ref(health)](const DamageInfo& hit) {
        if (hit.Damage < 5) return;
        const float left = health->PrevHealth() - hit.Damage;
        DoShake(m_GetHitShake, left > 0 ? std::min(health->MaxHealth() / (left * 2), 1.0f) : 1);
    });
}

void CameraShakeHandler::FixedUpdateTransform(float delta) {
    std::erase_if(m_Shakes, [](const SpringShake& shake) { return shake.IsDone(); });
    for (const SpringShake& shake : m_Shakes) shake.Update(m_PositionSpring, m_RotationSpring);
    m_PositionSpring.FixedUpdate(delta);
    m_RotationSpring.FixedUpdate(delta);
}

}  // namespace player
