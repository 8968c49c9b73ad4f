/*
 * Carries out a single shot, either with rays that hit at once or with projectiles that are
 * launched. Enabling a shooter puts it in the Firearm's Shooter place. Both kinds get their rays
 * from the Firearm, then play the sound and announce the shot. Neither takes ammunition from the
 * magazine here; they only tell through AmmoPerShot how much a shot costs.
 */
#include "survival/firearms/FirearmShooterBehaviour.h"

#include "engine/data/describe.h"
#include "engine/time/Random.h"
#include "player/ComesBack.h"
#include "player/motion/CharacterControllerMotor.h"
#include "survival/firearms/FirearmAimerBehaviour.h"
#include "survival/firearms/FirearmAmmoBehaviour.h"
#include "survival/firearms/ShaftedProjectile.h"
#include "world/sound/SurfaceManager.h"

namespace survival {

using namespace engine;

REGISTER_COMPONENT(FirearmHitscanShooter)
REGISTER_COMPONENT(FirearmProjectileShooter)

void FirearmShooterBehaviour::WhenEnabled() { GetFirearm().Shooter.Set(this); }

// At once

void FirearmHitscanShooter::Shoot(float /*strength*/) {
    const Firearm& firearm = GetFirearm();
    for (int i = 0; i < m_RayCount; ++i) {
        const Vec3 end = Hit(firearm.GetShootRay(m_RaySpread));
        // Only as many rays leave something as rounds were spent: 8 rays for 1 round leave one.
        // Endless ammunition leaves none, or picking it up again would make more and more.
        const bool leavesDart = m_Spent && i < m_AmmoPerShot && !(firearm.Ammo && firearm.Ammo->IsEndless());
        if (leavesDart) LeaveBehind(end);
    }
    firearm.Play(m_ShootAudio);
    for (const auto& effect : m_Effects)
        if (effect && firearm.Character()) effect->DoEffect(*firearm.Character());
    firearm.Announce("On Shoot");
}

Vec3 FirearmHitscanShooter::Hit(const Ray& ray) const {
    player::Character* holder = GetFirearm().Character();
    const auto hits = Physics::RaycastAll(ray, m_MaxDistance, m_RayMask, Triggers::Without);
    // Skips the holder's own colliders, which the ray may pass on its way out. The first one left
    // counts, so this relies on the hits being ordered from near to far.
    const auto hit = std::find_if(hits.begin(), hits.end(),
                                  [&](const RayHit& one) { return !holder || !holder->HasCollider(*one.collider); });
    // A miss still needs a place for what is left behind, so it ends on the ray at 15 metres or
    // less.
    if (hit == hits.end()) return ray.origin + ray.direction * std::min(m_MaxDistance, 15.0f);

    // Distance as a part of the range scales damage and impulse alike. By default, a hit at 80 of
    // 100 metres is at 0.8, where the curve gives 0.5: 7.5 damage and 7.5 newton seconds.
    const float share = m_RayImpact.m_DistanceCurve(hit->distance / m_MaxDistance);
    const float impulse = m_RayImpact.m_MaxImpulse * share;
    Rigidbody* body = hit->collider->Body();
    if (body) body->AddForceAt(ray.direction * impulse, hit->point, ForceMode::Impulse);
    if (auto* receiver = hit->collider->GetComponent<player::IDamageReceiver>())
        receiver->HandleDamage({.Damage = m_RayImpact.m_MaxDamage * share,
                                .Source = holder,
                                .Type = m_DamageType,
                                .HitPoint = hit->point,
                                .HitDirection = ray.direction,
                                .HitImpulse = impulse});
    world::SurfaceManager::SpawnEffect(*hit, world::SurfaceEffects::BulletHit, 1, body != nullptr);
    // A little off the surface, so that what is left there doesn't start inside it.
    return hit->point + hit->normal * 0.05f;
}

void FirearmHitscanShooter::LeaveBehind(Vec3 place) const {
    // A random turn and a small random velocity keep several of them from lying alike.
    SceneObject& spent = Instantiate(*m_Spent, place, AngleAxis(Random::Float(0, 360), Random::OnSphere()));
    if (auto* body = spent.GetComponent<Rigidbody>()) body->SetVelocity(Random::InSphere());
    if (const auto* holder = GetFirearm().Character())
        player::ComesBack::LetGo(spent, holder->GetTransform().Position());
}

// On its way

void FirearmProjectileShooter::Shoot(float strength) {
    Firearm& firearm = GetFirearm();
    for (int i = 0; i < m_ProjectilesCount; ++i) SpawnProjectile(strength);
    // Once for each shot, however many projectiles it sends off.
    firearm.Wear(m_DurabilityRemove);
    firearm.Play(m_ShootAudio);
    firearm.Announce(firearm.IsAiming() ? "On Aim Shoot" : "On Shoot");
}

void FirearmProjectileShooter::SpawnProjectile(float strength) const {
    const Firearm& firearm = GetFirearm();
    player::Character* holder = firearm.Character();
    if (!m_Projectile || !holder) return;
    const Ray ray = firearm.GetShootRay(m_ShootSpread);
    // The offset turns within the frame of the ray. The launch velocity below uses the same turn,
    // so the offset changes the direction of flight as well as the look.
    const Quat turn = LookRotation(ray.direction) * FromEuler(m_SpawnRotationOffset);
    const Vec3 place = ray.origin + holder->ViewTransform()->DirectionToWorld(m_SpawnPositionOffset);
    SceneObject& made = Instantiate(*m_Projectile, place, turn);
    auto& projectile = made.Need<ShaftedProjectile>();
    // Set before Launch, so that it is in place when the flight begins.
    projectile.DamageMod = m_DamageMod;
    const auto* motor = holder->GetModule<player::CharacterControllerMotor>();
    made.Need<Rigidbody>().SetAngularVelocity(Random::OnSphere() * m_SpawnTorque);
    // At the default 50 metres a second, a strength of 0.5 gives 25. A tenth of the holder's own
    // velocity is added when there is a motor.
    projectile.Launch(*holder, ray,
                      turn * forward * (m_SpawnVelocity * strength) + (motor ? motor->Velocity() * 0.1f : Vec3(0)));
}

}  // namespace survival
