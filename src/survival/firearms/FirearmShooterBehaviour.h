#pragma once

#include "engine/data/Template.h"
#include "engine/physics/physics.h"
#include "engine/time/Curve.h"
#include "survival/firearms/Firearm.h"
#include "survival/hands/WieldableObjectSpawnEffect.h"

namespace survival {

/// Does what is called a shot, once there is something to shoot.
class FirearmShooterBehaviour : public FirearmAttachmentBehaviour {
public:
    virtual int AmmoPerShot() const { return 1; }
    virtual void Shoot(float strength) = 0;

protected:
    void WhenEnabled() override;

    BOOST_DESCRIBE_CLASS(FirearmShooterBehaviour, (FirearmAttachmentBehaviour), (), (), ())
};

/// Hits in the same moment, the weaker the further it is.
class FirearmHitscanShooter : public FirearmShooterBehaviour {
public:
    int AmmoPerShot() const override { return m_AmmoPerShot; }
    void Shoot(float strength) override;

private:
    struct RayImpact {
        float m_MaxDamage = 15;
        float m_MaxImpulse = 15;                                                                // newton seconds
        engine::Curve m_DistanceCurve = engine::Curve::Smooth({{0, 1}, {0.8f, 0.5f}, {1, 0}});  // of 0..1 of the way
        BOOST_DESCRIBE_CLASS(RayImpact, (), (m_MaxDamage, m_MaxImpulse, m_DistanceCurve), (), ())
    };
    /// Where it ended.
    engine::Vec3 Hit(const engine::Ray& ray) const;
    void LeaveBehind(engine::Vec3 place) const;

    int m_AmmoPerShot = 1;
    engine::LayerMask m_RayMask;
    player::DamageType m_DamageType = player::DamageType::Bullet;
    int m_RayCount = 1;
    float m_RaySpread = 1;
    float m_MaxDistance = 100;  // metres
    RayImpact m_RayImpact;
    engine::Ref<engine::Template> m_Spent;  // lies there afterwards: a dart to be picked up again
    std::vector<engine::Ref<WieldableObjectSpawnEffect>> m_Effects;  // what is seen of the shot
    std::vector<world::StandardSound> m_ShootAudio;

    BOOST_DESCRIBE_CLASS(FirearmHitscanShooter, (FirearmShooterBehaviour), (), (),
                         (m_AmmoPerShot, m_RayMask, m_DamageType, m_RayCount, m_RaySpread, m_MaxDistance, m_RayImpact,
                          m_Spent, m_Effects, m_ShootAudio))
};

/// Sends off something that flies by itself, see ShaftedProjectile.
class FirearmProjectileShooter : public FirearmShooterBehaviour {
public:
    int AmmoPerShot() const override { return m_AmmoPerShot; }
    void Shoot(float strength) override;

private:
    void SpawnProjectile(float strength) const;

    engine::Ref<engine::Template> m_Projectile;
    int m_AmmoPerShot = 1, m_ProjectilesCount = 1;
    float m_ShootSpread = 1;
    float m_DamageMod = 1;
    engine::Vec3 m_SpawnPositionOffset{0};  // as the holder sees it
    engine::Vec3 m_SpawnRotationOffset{0};  // degrees
    float m_SpawnVelocity = 50;             // metres a second, at full strength
    float m_SpawnTorque = 0;                // radians a second
    float m_DurabilityRemove = 2;           // with each shot
    std::vector<world::StandardSound> m_ShootAudio;

    BOOST_DESCRIBE_CLASS(FirearmProjectileShooter, (FirearmShooterBehaviour), (), (),
                         (m_Projectile, m_AmmoPerShot, m_ProjectilesCount, m_ShootSpread, m_DamageMod,
                          m_SpawnPositionOffset, m_SpawnRotationOffset, m_SpawnVelocity, m_SpawnTorque,
                          m_DurabilityRemove, m_ShootAudio))
};

}  // namespace survival
