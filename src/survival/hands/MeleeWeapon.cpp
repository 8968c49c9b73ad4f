#include "survival/hands/MeleeWeapon.h"

#include "engine/data/describe.h"
#include "engine/time/Time.h"
#include "survival/hands/CharacterRayGenerator.h"
#include "world/sound/SurfaceManager.h"

namespace survival {

using namespace engine;

REGISTER_COMPONENT(BasicMeleeSwing)
REGISTER_COMPONENT(MeleeWeapon)

void BasicMeleeSwing::WhenCreated() { m_Wieldable = GetComponent<Wieldable>(); }

void BasicMeleeSwing::DoSwing() {
    StartRoutine(HitCheck());
    m_Wieldable->Play(m_SwingAudio);
    m_Wieldable->Announce("On Swing");
}

Routine BasicMeleeSwing::HitCheck() {
    co_await Seconds{m_AttackDelay};
    player::Character* user = m_Wieldable->Character();
    const auto* view = user ? user->GetModule<CharacterRayGenerator>() : nullptr;
    if (!view) co_return;
    const Ray ray = view->GenerateRay(1, m_HitOffset);
    const auto hits = Physics::SphereCastAll(ray, m_HitRadius, m_HitDistance, m_HitMask);
    const auto hit =
        std::find_if(hits.begin(), hits.end(), [&](const RayHit& one) { return !user->HasCollider(*one.collider); });
    if (hit == hits.end()) co_return;

    auto* body = hit->collider->GetComponentInParent<Rigidbody>();
    if (body) body->AddForceAt(ray.direction * m_ImpactForce, hit->point, ForceMode::Impulse);
    if (auto* receiver = hit->collider->GetComponent<player::IDamageReceiver>())
        receiver->HandleDamage({.Damage = m_Damage,
                                .Source = user,
                                .Type = m_DamageType,
                                .HitPoint = hit->point,
                                .HitDirection = ray.direction,
                                .HitImpulse = m_ImpactForce});
    world::SurfaceManager::SpawnEffect(*hit, world::SurfaceEffects::Slash, 1, body != nullptr);
    m_Wieldable->Play(m_HitAudio);
    m_Wieldable->Wear(m_DurabilityRemove);
    m_Wieldable->Announce("On Swing Hit");
}

bool MeleeWeapon::CanUse(player::UsePhase phase) const {
    return phase != player::UsePhase::End && !useBlockers.Any() && Time::Reached(m_NextPossibleSwingTime) &&
           IsReady() && (phase != player::UsePhase::Hold || m_SwingContinuosly) && !IsWornOut();
}

void MeleeWeapon::Use(player::UsePhase phase) {
    auto* swing = GetComponent<BasicMeleeSwing>();
    if (!swing || !CanUse(phase)) return;
    swing->DoSwing();
    m_NextPossibleSwingTime = Time::now + swing->SwingDuration();
    onUse.Raise();
    onDepleteStamina.Raise(swing->AttackEffort());
}

}  // namespace survival
