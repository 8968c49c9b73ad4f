#pragma once

#include "engine/data/Template.h"
#include "survival/hands/MeleeWeapon.h"

namespace survival {

/// Something long that is thrown once one has aimed with it, and only thrust before: a spear.
class Polearm : public MeleeWeapon, public player::IAimHandler {
public:
    bool IsAiming() const override { return m_IsAiming; }
    void StartAiming() override;
    void EndAiming() override;
    void OnHolster(float holsterSpeed) override;

protected:
    bool CanUse(player::UsePhase phase) const override;

private:
    void SetAiming(bool on);

    float m_AimThreshold = 0.3f;  // seconds before it can be aimed anew
    std::vector<world::StandardSound> m_AimSounds;
    int m_AimCrosshairIndex = 0;

    bool m_IsAiming = false;
    double m_LastAimToggleTime = -10, m_NextPossibleAimTime = 0;

    BOOST_DESCRIBE_CLASS(Polearm, (MeleeWeapon), (), (), (m_AimThreshold, m_AimSounds, m_AimCrosshairIndex))
};

/// Throws the thing itself, which a ShaftedProjectile then stands for, and takes it out of the pockets. Sits beside
/// what is aimed.
class ThrowMeleeSwing : public MeleeSwingBehaviour {
public:
    bool CanSwing() const override;
    void DoSwing(player::ICharacter& user) override;

protected:
    void WhenCreated() override;

private:
    engine::Routine Throw(engine::Ref<player::ICharacter> user);

    engine::Ref<engine::Template> m_Projectile;
    float m_SpawnDirectionSpread = 1;
    float m_SpawnDelay = 1;                                     // seconds until it leaves the hand
    engine::Vec3 m_SpawnPositionOffset{0};                      // as the user sees it
    float m_ThrowVelocity = 50;                                 // metres a second
    float m_DurabilityRemove = 2;                               // with each throw
    engine::Ref<engine::SceneObject> m_ObjectToDisableOnThrow;  // in the hands, until it is taken up again
    std::vector<world::StandardSound> m_ThrowAudio;

    BOOST_DESCRIBE_CLASS(ThrowMeleeSwing, (MeleeSwingBehaviour), (), (),
                         (m_Projectile, m_SpawnDirectionSpread, m_SpawnDelay, m_SpawnPositionOffset, m_ThrowVelocity,
                          m_DurabilityRemove, m_ObjectToDisableOnThrow, m_ThrowAudio))
};

}  // namespace survival
