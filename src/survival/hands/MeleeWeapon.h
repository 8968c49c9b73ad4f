#pragma once

#include "engine/physics/physics.h"
#include "engine/time/Routine.h"
#include "survival/hands/Wieldable.h"

namespace survival {

/// A swing of what is held: what it meets a moment later gets a push, a blow, or just dusted.
class BasicMeleeSwing : public engine::Component {
public:
    float SwingDuration() const { return m_AttackThreeshold; }
    float AttackEffort() const { return m_AttackEffort; }
    void DoSwing();

protected:
    void WhenCreated() override;

private:
    engine::Routine HitCheck();

    player::DamageType m_DamageType = player::DamageType::Hit;
    float m_AttackThreeshold = 0.3f;  // seconds until the next swing
    float m_AttackDelay = 0.2f;       // seconds until it hits
    float m_AttackEffort = 0.05f;     // breath that it costs, 0..1
    engine::LayerMask m_HitMask;
    engine::Vec3 m_HitOffset{0};
    float m_HitRadius = 0.1f, m_HitDistance = 0.5f;  // metres
    float m_Damage = 15;
    float m_ImpactForce = 30;      // newton seconds
    float m_DurabilityRemove = 2;  // with each hit
    std::vector<world::StandardSound> m_SwingAudio, m_HitAudio;

    engine::Ref<Wieldable> m_Wieldable;

    BOOST_DESCRIBE_CLASS(BasicMeleeSwing, (engine::Component), (), (),
                         (m_DamageType, m_AttackThreeshold, m_AttackDelay, m_AttackEffort, m_HitMask, m_HitOffset,
                          m_HitRadius, m_HitDistance, m_Damage, m_ImpactForce, m_DurabilityRemove, m_SwingAudio,
                          m_HitAudio))
};

/// Something that is swung when it is used, by the BasicMeleeSwing beside it. One that is worn out isn't.
class MeleeWeapon : public Wieldable, public player::IUseHandler, public player::IStaminaDepleter {
public:
    void Use(player::UsePhase phase) override;

private:
    bool CanUse(player::UsePhase phase) const;

    bool m_SwingContinuosly = true;  // again and again while the button is held
    double m_NextPossibleSwingTime = 0;

    BOOST_DESCRIBE_CLASS(MeleeWeapon, (Wieldable), (), (), (m_SwingContinuosly))
};

}  // namespace survival
