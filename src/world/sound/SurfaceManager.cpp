#include "world/sound/SurfaceManager.h"

#include "core/effects/PoolingManager.h"
#include "engine/data/Template.h"
#include "engine/data/describe.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Model.h"
#include "engine/physics/physics.h"
#include "engine/sound/Sound.h"

#include <algorithm>

namespace world {

using namespace engine;

REGISTER_ASSET(SurfaceInfo)
REGISTER_COMPONENT(SurfaceIdentity)
REGISTER_COMPONENT(SurfaceManager)

namespace {

constexpr float effectSeconds = 3;
constexpr int mostEffects = 10;  // of one kind at a time

/// What the model wears where it was hit. Only mesh colliders know the triangle; of others it is the first material.
const Material* MaterialAt(const RayHit& hit) {
    const auto* model = hit.collider->GetComponent<Model>();
    if (!model || model->SlotCount() == 0) return nullptr;
    const auto* exact = dynamic_cast<const MeshCollider*>(hit.collider.Get());
    const auto mesh = model->GetMesh();
    if (exact && exact->GetMesh() == mesh && hit.triangle >= 0) {
        const auto corner = 3 * static_cast<std::uint32_t>(hit.triangle);
        for (const MeshPart& part : mesh->parts)
            if (corner >= part.first && corner < part.first + part.count)
                return &model->GetMaterial(model->FindSlot(part.material));
    }
    return &model->GetMaterial(0);
}

}  // namespace

const SurfaceInfo::EffectPair* SurfaceInfo::Effect(SurfaceEffects type) const {
    const EffectPair* const effects[] = {&SoftFootstepEffect, &HardFootstepEffect, &FallImpactEffect,
                                         &BulletHitEffect,    &SlashEffect,        &StabEffect};
    const auto index = static_cast<std::size_t>(type);
    return index < std::size(effects) ? effects[index] : nullptr;
}

bool SurfaceInfo::HasMaterial(const Material& material) const {
    return std::any_of(RegisteredMaterials.begin(), RegisteredMaterials.end(),
                       [&](const auto& other) { return other.Get() == &material; });
}

SurfaceInfo* SurfaceManager::GetSurfaceInfo(const RayHit& hit) {
    if (const auto* tag = hit.collider->GetComponent<SurfaceIdentity>()) {
        if (tag->Surface) return tag->Surface;
        return Instance() ? Instance()->m_DefaultSurface.Get() : nullptr;
    }
    return GetSurfaceInfo(MaterialAt(hit));
}

SurfaceInfo* SurfaceManager::GetSurfaceInfo(const Material* material) {
    const SurfaceManager* manager = Instance();
    if (!manager || !material) return nullptr;
    for (const Ref<SurfaceInfo>& surface : manager->m_Surfaces)
        if (surface && surface->HasMaterial(*material)) return surface;
    return manager->m_DefaultSurface;
}

void SurfaceManager::SpawnEffect(const RayHit& hit, SurfaceEffects type, float audioVolume, bool parentEffect) {
    if (!Instance() || !Instance()->IsActiveAndEnabled()) return;
    const SurfaceInfo* surface = GetSurfaceInfo(hit);
    const SurfaceInfo::EffectPair* effect = surface ? surface->Effect(type) : nullptr;
    if (!effect) return;
    const bool isStep = type <= SurfaceEffects::FallImpact;
    if (audioVolume > 0) Sound::PlayAt(effect->AudioEffect, hit.point, audioVolume, isStep ? "Steps" : "Effects");
    core::PoolingManager* pools = core::PoolingManager::Instance();
    if (!effect->VisualEffect || !pools) return;
    Transform* parent = parentEffect ? &hit.collider->GetTransform() : nullptr;
    core::PoolableObject* dust =
        pools->GetObject(*effect->VisualEffect, hit.point, FromToRotation(up, hit.normal), parent, 1, mostEffects);
    if (dust) pools->QueueObjectRelease(*dust, effectSeconds);
}

}  // namespace world
