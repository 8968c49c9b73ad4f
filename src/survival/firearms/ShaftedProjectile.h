#pragma once

#include "core/saves/ISaveableComponent.h"
#include "engine/graphics/Line.h"
#include "engine/physics/physics.h"
#include "engine/time/Curve.h"
#include "player/Character.h"
#include "world/sound/SurfaceManager.h"

#include <memory>

namespace survival {

class Item;

/// An arrow, or a spear: flies, sticks in what it hits, goes along when that moves, and can be pulled out again by the
/// ItemPickup beside it. It points to +z and is copied from a template with a Rigidbody and a Collider.
class ShaftedProjectile : public engine::Component, public core::ISaveableComponent {
public:
    float DamageMod = 1;

    /// Once. What stands between the eye, where `aim` begins, and the projectile is hit, too.
    void Launch(player::ICharacter& launcher, const engine::Ray& aim, engine::Vec3 velocity);
    /// What is in the hands of whoever pulls it out; else what its ItemPickup says.
    void AttachItem(std::shared_ptr<Item> item);

    SaveList SaveMembers() override { return {m_HasPenetratedSurface}; }
    void LoadMembers(const SaveList& members) override { members.Read(m_HasPenetratedSurface); }

protected:
    void EachStep() override;

private:
    struct TwangSettings {
        float Duration = 1;  // seconds
        float Range = 18;    // degrees; 0: none
        engine::SoundClip Audio;
        BOOST_DESCRIBE_CLASS(TwangSettings, (), (Duration, Range, Audio), (), ())
    };
    void CheckForSurfaces();
    void Hit(const engine::RayHit& hit, engine::Vec3 way);
    void StickIn(engine::Collider& surface);
    void Follow();
    void Fall();
    void SetUsable(bool on);

    engine::LayerMask m_DetectionMask;
    float m_MaxDamageSpeed = 50;  // metres a second
    float m_MaxDamage = 100;
    engine::Curve m_DamageCurve =
        engine::Curve::Smooth({{0, 1}, {0.8f, 0.5f}, {1, 0}});  // 0: at that speed; 1: at rest
    float m_ImpactForce = 15;                                   // newton seconds
    float m_PenetrationOffset = 0.2f;            // metres from the surface to its middle; below 0: in front of it
    engine::Ref<world::SurfaceInfo> m_SticksTo;  // falls off everything else; none: sticks to anything
    engine::Ref<engine::Trail> m_Trail;          // drawn while it flies
    engine::Ref<engine::Transform> m_Shaft;      // what quivers
    TwangSettings m_TwangSettings;
    world::SurfaceEffects m_PenetrationEffect = world::SurfaceEffects::Stab;

    engine::Ref<player::ICharacter> m_Launcher;
    bool m_Launched = false, isFlying = false, m_HasPenetratedSurface = false;
    engine::Ref<engine::Collider> m_PenetratedSurface;
    engine::Vec3 m_PenetrationPositionOffset{0};  // as that surface sees it
    engine::Quat m_PenetrationRotationOffset = engine::noTurn;
    unsigned surfaceVersion = 0;  // of its place, when this was last put there
    engine::Vec3 checkedUpTo{0};

    BOOST_DESCRIBE_CLASS(ShaftedProjectile, (engine::Component), (), (),
                         (m_DetectionMask, m_MaxDamageSpeed, m_MaxDamage, m_DamageCurve, m_ImpactForce,
                          m_PenetrationOffset, m_SticksTo, m_Trail, m_Shaft, m_TwangSettings, m_PenetrationEffect))
};

}  // namespace survival
