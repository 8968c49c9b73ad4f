#include "player/Hitbox.h"

#include "engine/base/log.h"
#include "engine/data/describe.h"
#include "engine/time/Random.h"

namespace player {

using namespace engine;

REGISTER_COMPONENT(Hitbox)
REGISTER_COMPONENT(DamageCharacterBehaviour)

void Hitbox::OnInitialized() {
    if (GetModule<IHealthManager>()) return;
    LogError(Object().Path(), ": this hitbox belongs to nobody who has health");
    SetEnabled(false);
}

DamageResult Hitbox::HandleDamage(DamageInfo hit) {
    auto* health = GetModule<IHealthManager>();
    if (!IsEnabled() || !health || !health->IsAlive() || (hit.Source && hit.Source == GetCharacter()))
        return DamageResult::Ignored;
    hit.Damage *= m_DamageMultiplier;
    health->ReceiveDamage(hit);
    if (auto* body = GetComponent<Rigidbody>(); body && !health->IsAlive())
        body->AddForceAt(hit.HitDirection * hit.HitImpulse, hit.HitPoint, ForceMode::Impulse);
    return m_IsCritical ? DamageResult::Critical : DamageResult::Default;
}

void DamageCharacterBehaviour::DamageCharacter(player::Character* character) {
    auto* health = character ? character->GetModule<IHealthManager>() : nullptr;
    if (!health) return;
    const Vec3 place = GetTransform().Position();
    health->ReceiveDamage(DamageInfo{.Damage = Random::Float(m_Damage.x, m_Damage.y),
                                     .Type = DamageType::Cut,
                                     .HitPoint = place,
                                     .HitDirection = place - character->GetTransform().Position(),
                                     .HitImpulse = m_HitImpulse});
}

void DamageCharacterBehaviour::DamageCollider(Collider* collider) {
    if (collider) DamageCharacter(collider->GetComponent<player::Character>());
}

}  // namespace player
