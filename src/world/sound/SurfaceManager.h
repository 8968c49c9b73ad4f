#pragma once

#include "core/Singletons.h"
#include "engine/data/Asset.h"
#include "engine/sound/SoundClip.h"

namespace engine {
class Material;
class Template;
struct RayHit;
}  // namespace engine

namespace world {

/// What can happen to a surface. The last makes no sound or dust anywhere.
enum class SurfaceEffects { SoftFootstep, HardFootstep, FallImpact, BulletHit, Slash, Stab, Hit };
BOOST_DESCRIBE_ENUM(SurfaceEffects, SoftFootstep, HardFootstep, FallImpact, BulletHit, Slash, Stab, Hit)

/// How one kind of ground or wall answers steps and blows: wood, pavement, grass.
///
///     { "SurfaceInfo": { "grass": { "RegisteredMaterials": ["lawn"],
///                                   "SoftFootstepEffect": { "AudioEffect": "step/grass_soft" } } } }
class SurfaceInfo : public engine::Asset {
public:
    struct EffectPair {
        engine::SoundClip AudioEffect;
        engine::Ref<engine::Template> VisualEffect;  // stands on the surface, for three seconds
        BOOST_DESCRIBE_CLASS(EffectPair, (), (AudioEffect, VisualEffect), (), ())
    };

    std::vector<engine::Ref<engine::Material>> RegisteredMaterials;  // whatever wears one of these is of this kind
    EffectPair SoftFootstepEffect, HardFootstepEffect, FallImpactEffect, BulletHitEffect, SlashEffect, StabEffect;

    const EffectPair* Effect(SurfaceEffects type) const;  // null when there is none
    bool HasMaterial(const engine::Material& material) const;

    BOOST_DESCRIBE_CLASS(SurfaceInfo, (engine::Asset),
                         (RegisteredMaterials, SoftFootstepEffect, HardFootstepEffect, FallImpactEffect,
                          BulletHitEffect, SlashEffect, StabEffect),
                         (), ())
};

/// Says of which kind the colliders of its object are, whatever they wear. For floors that can be painted.
class SurfaceIdentity : public engine::Component {
public:
    engine::Ref<SurfaceInfo> Surface;  // none: the usual one

    BOOST_DESCRIBE_CLASS(SurfaceIdentity, (engine::Component), (Surface), (), ())
};

/// Knows what everything is made of, and lets it sound accordingly. In a scene without one surfaces are silent.
///
///     if (const auto hit = Physics::Raycast(...)) SurfaceManager::SpawnEffect(*hit, SurfaceEffects::Slash);
class SurfaceManager : public core::wyrmgate::Singleton<SurfaceManager> {
public:
    /// Sound and dust where something was hit. With `parentEffect` the dust stays on what was hit when that moves.
    static void SpawnEffect(const engine::RayHit& hit, SurfaceEffects type, float audioVolume = 1,
                            bool parentEffect = false);

    /// Null when it shows nothing, such as an invisible wall.
    static SurfaceInfo* GetSurfaceInfo(const engine::RayHit& hit);
    static SurfaceInfo* GetSurfaceInfo(const engine::Material* material);

private:
    engine::Ref<SurfaceInfo> m_DefaultSurface;  // of what isn't known
    std::vector<engine::Ref<SurfaceInfo>> m_Surfaces;

    BOOST_DESCRIBE_CLASS(SurfaceManager, (engine::Component), (), (), (m_DefaultSurface, m_Surfaces))
};

}  // namespace world
