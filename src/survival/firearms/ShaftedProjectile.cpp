#include "survival/firearms/ShaftedProjectile.h"

#include "engine/base/log.h"
#include "engine/data/describe.h"
#include "engine/sound/Sound.h"
#include "engine/time/Tween.h"
#include "player/ComesBack.h"
#include "player/characterModules.h"
#include "survival/items/ItemPickup.h"

namespace survival {

using namespace engine;

REGISTER_COMPONENT(ShaftedProjectile)

namespace {
constexpr float halfLength = 0.4f;  // metres; its head is ahead of its place
}

void ShaftedProjectile::AttachItem(std::shared_ptr<Item> item) {
    if (auto* pickup = GetComponent<ItemPickup>()) pickup->LinkWithItem(std::move(item));
}

void ShaftedProjectile::SetUsable(bool on) {
    Need<Collider>().SetEnabled(on);
    auto* pickup = GetComponent<ItemPickup>();
    if (!pickup) return;
    pickup->SetInteractionText(Phrase::Entry(m_HasPenetratedSurface ? "Camp/pullOut" : "General1/PickUp"));
    pickup->SetInteractionEnabled(on);
}

void ShaftedProjectile::Launch(player::ICharacter& launcher, const Ray& aim, Vec3 velocity) {
    if (m_Launched) {
        LogWarning("Already launched this projectile!");
        return;
    }
    m_Launcher = &launcher;
    player::ComesBack::LetGo(Object(), launcher.GetTransform().Position());
    m_Launched = isFlying = true;
    if (m_Trail) m_Trail->drawing = true;
    SetUsable(false);
    Need<Rigidbody>().SetVelocity(velocity);
    checkedUpTo = aim.origin;
    CheckForSurfaces();
}

void ShaftedProjectile::EachStep() {
    if (isFlying) {
        const Vec3 velocity = Need<Rigidbody>().Velocity();
        if (velocity != Vec3(0)) GetTransform().SetRotation(LookRotation(velocity));
        CheckForSurfaces();
    } else if (m_HasPenetratedSurface) {
        Follow();
    }
}

/// On the way that it has come since the last time.
void ShaftedProjectile::CheckForSurfaces() {
    const Vec3 head = GetTransform().Position() + GetTransform().Forward() * halfLength;
    const float distance = glm::distance(checkedUpTo, head);
    if (distance < 0.01f) return;
    const Ray ray{checkedUpTo, (head - checkedUpTo) / distance};
    checkedUpTo = head;
    const auto hits = Physics::RaycastAll(ray, distance, m_DetectionMask, Triggers::Without);
    const auto isOther = [&](const RayHit& hit) { return !m_Launcher || !m_Launcher->HasCollider(*hit.collider); };
    const auto hit = std::find_if(hits.begin(), hits.end(), isOther);
    if (hit != hits.end()) Hit(*hit, ray.direction);
}

void ShaftedProjectile::Hit(const RayHit& hit, Vec3 way) {
    auto& body = Need<Rigidbody>();
    if (auto* receiver = hit.collider->GetComponent<player::IDamageReceiver>()) {
        const float speed = glm::length(body.Velocity());
        receiver->HandleDamage({.Damage = m_MaxDamage * m_DamageCurve(1 - speed / m_MaxDamageSpeed) * DamageMod,
                                .Source = m_Launcher,
                                .Type = player::DamageType::Stab,
                                .HitPoint = hit.point,
                                .HitDirection = way,
                                .HitImpulse = m_ImpactForce});
    }
    if (Rigidbody* pushed = hit.collider->Body())
        pushed->AddForceAt(way * m_ImpactForce, hit.point, ForceMode::Impulse);
    world::SurfaceManager::SpawnEffect(hit, m_PenetrationEffect);
    isFlying = false;
    if (m_Trail) m_Trail->drawing = false;
    GetTransform().SetPosition(hit.point + way * m_PenetrationOffset);
    if (!m_SticksTo || world::SurfaceManager::GetSurfaceInfo(hit) == m_SticksTo) {
        StickIn(*hit.collider);
        if (m_Shaft && m_TwangSettings.Range > 0)
            Tween::ShakeRotation(*m_Shaft, {m_TwangSettings.Range, m_TwangSettings.Range, 0}, m_TwangSettings.Duration);
        if (!m_TwangSettings.Audio.Empty()) Sound::PlayAt(m_TwangSettings.Audio, hit.point);
    } else {
        body.SetVelocity(way * -1.0f);
        Fall();
    }
}

void ShaftedProjectile::StickIn(Collider& surface) {
    const Transform& there = surface.GetTransform();
    m_HasPenetratedSurface = m_Launched = true;
    m_PenetratedSurface = &surface;
    m_PenetrationPositionOffset = there.PointToLocal(GetTransform().Position());
    m_PenetrationRotationOffset = glm::inverse(there.Rotation()) * GetTransform().Rotation();
    Need<Rigidbody>().SetKinematic(true);
    SetUsable(true);
    Physics::IgnoreCollision(Need<Collider>(), surface);
}

void ShaftedProjectile::Fall() {
    m_HasPenetratedSurface = false;
    m_PenetratedSurface = nullptr;
    Need<Rigidbody>().SetKinematic(false);
    SetUsable(true);
}

/// Goes along with what it sticks in. After a load it first looks for that.
void ShaftedProjectile::Follow() {
    if (!m_Launched) {
        const Transform& place = GetTransform();
        const Ray ray{place.Position() - place.Forward() * halfLength, place.Forward()};
        const auto hits = Physics::RaycastAll(ray, 3 * halfLength, m_DetectionMask, Triggers::Without);
        const auto hit = std::find_if(hits.begin(), hits.end(),
                                      [&](const RayHit& one) { return &one.collider->Object() != &Object(); });
        if (hit != hits.end()) StickIn(*hit->collider);
    }
    if (!m_PenetratedSurface || !m_PenetratedSurface->IsActiveAndEnabled()) return Fall();
    const Transform& there = m_PenetratedSurface->GetTransform();
    const Vec3 position = there.PointToWorld(m_PenetrationPositionOffset);
    if (there.Version() != std::exchange(surfaceVersion, there.Version()))
        GetTransform().SetPositionAndRotation(position, there.Rotation() * m_PenetrationRotationOffset);
}

}  // namespace survival
