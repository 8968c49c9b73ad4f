#include "survival/gathering/GatheringMeleeSwing.h"

#include "engine/data/describe.h"
#include "world/sound/SurfaceManager.h"

#include <algorithm>

namespace survival {

using namespace engine;

REGISTER_COMPONENT(GatheringMeleeSwing)

std::optional<GatheringMeleeSwing::Target> GatheringMeleeSwing::InReach(const player::ICharacter& user,
                                                                        const Ray& ray) const {
    const auto hit = Sweep(user, ray);
    auto* thing = hit ? hit->collider->GetComponent<Gatherable>() : nullptr;
    const auto isThis = [&](const Ref<GatherableDefinition>& one) { return one.Get() == thing->Definition(); };
    if (!thing || std::none_of(m_ValidGatherables.begin(), m_ValidGatherables.end(), isThis)) return {};
    const float tooHigh = ray.origin.y + ray.direction.y - thing->GatherPoint().y;
    if (std::abs(tooHigh) >= m_MaxGatherDistance) return {};
    return Target{thing, *hit};
}

bool GatheringMeleeSwing::CanSwing() const {
    const player::ICharacter* user = m_Wieldable->Character();
    return user && InReach(*user, UseRay(*user, 0));
}

void GatheringMeleeSwing::CheckHit(player::ICharacter& user, const Ray& ray) {
    const auto target = InReach(user, ray);
    if (!target) return;
    // A blade comes from the right.
    const Vec3 point = ray.origin + ray.direction * 0.5f + glm::cross(up, ray.direction) * 0.25f;
    target->thing->Damage(
        {.Damage = m_Damage, .HitPoint = point, .HitDirection = ray.direction, .HitImpulse = m_ImpactForce});
    world::SurfaceManager::SpawnEffect(target->hit, world::SurfaceEffects::Stab);
    Conclude();
}

}  // namespace survival
