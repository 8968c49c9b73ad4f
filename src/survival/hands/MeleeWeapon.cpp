#include "survival/hands/MeleeWeapon.h"

#include "engine/data/describe.h"
#include "survival/hands/CharacterRayGenerator.h"
#include "world/sound/SurfaceManager.h"

namespace survival {

using namespace engine;

REGISTER_COMPONENT(BasicMeleeSwing)
REGISTER_COMPONENT(MeleeWeapon)

// The swing

void BasicMeleeSwing::DoSwing(player::ICharacter& user) {
    StartRoutine(HitCheck(&user));
    m_Wieldable->Play(m_SwingAudio);
    m_Wieldable->Announce(m_SwingEvent);
}

Routine BasicMeleeSwing::HitCheck(Ref<player::ICharacter> user) {
    co_await Seconds{m_AttackDelay};
    if (user) CheckHit(*user, UseRay(*user, 1));
}

Ray BasicMeleeSwing::UseRay(const player::ICharacter& user, float spread) const {
    const auto* view = user.GetModule<CharacterRayGenerator>();
    if (!view) throw std::logic_error("whoever swings something needs a CharacterRayGenerator");
    return view->GenerateRay(spread, m_HitOffset);
}

std::optional<RayHit> BasicMeleeSwing::Sweep(const player::ICharacter& user, const Ray& ray) const {
    for (const RayHit& hit : Physics::SphereCastAll(ray, m_HitRadius, m_HitDistance, m_HitMask, Triggers::Without))
        if (!user.HasCollider(*hit.collider)) return hit;
    return {};
}

void BasicMeleeSwing::CheckHit(player::ICharacter& user, const Ray& ray) {
    const auto hit = Sweep(user, ray);
    if (!hit) return;
    auto* body = hit->collider->Body();
    if (body) body->AddForceAt(ray.direction * m_ImpactForce, hit->point, ForceMode::Impulse);
    if (auto* receiver = hit->collider->GetComponent<player::IDamageReceiver>())
        receiver->HandleDamage({.Damage = m_Damage,
                                .Source = &user,
                                .Type = m_DamageType,
                                .HitPoint = hit->point,
                                .HitDirection = ray.direction,
                                .HitImpulse = m_ImpactForce});
    world::SurfaceManager::SpawnEffect(*hit, world::SurfaceEffects::Slash, 1, body != nullptr);
    Conclude();
}

void BasicMeleeSwing::Conclude() {
    m_Wieldable->Play(m_HitAudio);
    m_Wieldable->Wear(m_DurabilityRemove);
    m_Wieldable->Announce(m_SwingEvent + " Hit");
}

// The weapon

bool MeleeWeapon::CanUse(player::UsePhase phase) const {
    return phase != player::UsePhase::End && !useBlockers.Any() && !IsSwinging() && IsReady() &&
           (phase != player::UsePhase::Hold || m_SwingContinuosly) && !IsWornOut();
}

void MeleeWeapon::Use(player::UsePhase phase) {
    if (phase == player::UsePhase::Start && IsWornOut()) SayWornOut();
    if (!CanUse(phase) || m_Swings.empty()) return;
    const auto useful = std::find_if(m_Swings.begin(), m_Swings.end(),
                                     [](const SwingCombo& group) { return group.Swings.front()->CanSwing(); });
    SwingCombo& group = useful == m_Swings.end() ? m_Swings.front() : *useful;
    MeleeSwingBehaviour& swing = *core::ItemSelection::Select(group.Swings, group.LastSelected, group.SelectionType);
    swing.DoSwing(*Character());
    m_NextPossibleSwingTime = Time::now + swing.SwingDuration();
    onUse.Raise();
    onDepleteStamina.Raise(swing.AttackEffort());
}

}  // namespace survival
