#include "survival/hands/WieldableObjectSpawnEffect.h"

#include "core/effects/PoolingManager.h"
#include "engine/data/describe.h"
#include "engine/time/Random.h"
#include "engine/time/Time.h"
#include "player/motion/CharacterControllerMotor.h"

namespace survival {

using namespace engine;

REGISTER_COMPONENT(WieldableObjectSpawnEffect)
REGISTER_COMPONENT(WieldableRigidbodyEffect)

void WieldableObjectSpawnEffect::DoEffect(player::ICharacter& character) {
    if (!IsEnabled() || !m_Prefab) return;
    m_Character = &character;
    m_EffectsToSpawn.push_back(Time::now + m_SpawnDelay);
}

void WieldableObjectSpawnEffect::LateFrame() {
    for (std::size_t due = std::erase_if(m_EffectsToSpawn, [](double when) { return Time::Reached(when); }); due > 0;
         --due)
        Spawn();
}

SceneObject* WieldableObjectSpawnEffect::Spawn() {
    m_OnSpawn.Raise();
    auto* pools = core::PoolingManager::Instance();
    if (!pools || !m_Character) return nullptr;
    pools->CreatePool(m_Prefab->Original(), m_MinPoolSize, m_MaxPoolSize, m_Prefab->Id(), m_RecycleDelay);
    const Quat turn = m_RotationMode == RotationMode::Random ? AngleAxis(Random::Float(0, 360), Random::OnSphere())
                      : m_RotationMode == RotationMode::View ? m_Character->ViewTransform()->Rotation()
                                                             : GetTransform().Rotation();
    Transform* parent = m_RootFollowMode == RootFollowMode::Continuously ? &GetTransform() : nullptr;
    core::PoolableObject* made = pools->GetObject(m_Prefab->Id(), GetTransform().Position(), turn, parent);
    return made ? &made->Object() : nullptr;
}

SceneObject* WieldableRigidbodyEffect::Spawn() {
    SceneObject* made = WieldableObjectSpawnEffect::Spawn();
    auto* body = made ? made->GetComponent<Rigidbody>() : nullptr;
    if (!body) return made;
    const Transform& from =
        m_VelocityAlignment == VelocityAlignment::Local ? GetTransform() : *m_Character->ViewTransform();
    Vec3 velocity(0, 0, m_Speed);
    for (int i = 0; i < 3; ++i) velocity[i] += Random::Float(-m_VelocityJitter[i], m_VelocityJitter[i]);
    const auto* motor = m_Character->GetModule<player::CharacterControllerMotor>();
    body->SetVelocity(from.DirectionToWorld(velocity) + (motor ? motor->Velocity() * 0.1f : Vec3(0)));
    body->maxAngularSpeed = std::max(body->maxAngularSpeed, 2 * m_Spin);
    body->SetAngularVelocity(Vec3(m_Spin * Random::Float(0.7f, 1.3f) * (Random::Int(0, 2) ? 1.0f : -1.0f)));
    return made;
}

}  // namespace survival
