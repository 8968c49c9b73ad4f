#pragma once

#include "core/ItemSelection.h"
#include "engine/physics/physics.h"
#include "engine/time/Routine.h"
#include "engine/time/Time.h"
#include "survival/hands/Wieldable.h"

namespace survival {

/// One way to swing what is held. It sits on the thing or below it.
class MeleeSwingBehaviour : public engine::Component {
public:
    virtual float SwingDuration() const { return 1; }    // seconds until the next one
    virtual float AttackEffort() const { return 0.1f; }  // breath that it costs, 0..1
    virtual bool CanSwing() const { return true; }       // whether it would be of any use now
    virtual void DoSwing(player::ICharacter& user) = 0;

protected:
    void WhenCreated() override { m_Wieldable = GetComponentInParent<Wieldable>(true); }

    engine::Ref<Wieldable> m_Wieldable;

    BOOST_DESCRIBE_CLASS(MeleeSwingBehaviour, (engine::Component), (), (), ())
};

/// What it meets a moment later gets a push, a blow, or just dusted.
class BasicMeleeSwing : public MeleeSwingBehaviour {
public:
    float SwingDuration() const override { return m_AttackThreeshold; }
    float AttackEffort() const override { return m_AttackEffort; }
    void DoSwing(player::ICharacter& user) override;

protected:
    virtual void CheckHit(player::ICharacter& user, const engine::Ray& ray);

    engine::Ray UseRay(const player::ICharacter& user, float spread) const;
    /// The nearest thing in reach that isn't the user.
    std::optional<engine::RayHit> Sweep(const player::ICharacter& user, const engine::Ray& ray) const;
    void Conclude();  // a hit that counted

    float m_Damage = 15;
    float m_ImpactForce = 30;  // newton seconds

private:
    engine::Routine HitCheck(engine::Ref<player::ICharacter> user);

    player::DamageType m_DamageType = player::DamageType::Hit;
    float m_AttackThreeshold = 0.3f;  // seconds until the next swing
    float m_AttackDelay = 0.2f;       // seconds until it hits
    float m_AttackEffort = 0.05f;
    engine::LayerMask m_HitMask;
    engine::Vec3 m_HitOffset{0};
    float m_HitRadius = 0.1f, m_HitDistance = 0.5f;  // metres
    float m_DurabilityRemove = 2;                    // with each hit
    std::vector<world::StandardSound> m_SwingAudio, m_HitAudio;
    std::string m_SwingEvent = "On Swing";  // of the thing; a hit is the same with " Hit"

    BOOST_DESCRIBE_CLASS(BasicMeleeSwing, (MeleeSwingBehaviour), (), (),
                         (m_DamageType, m_AttackThreeshold, m_AttackDelay, m_AttackEffort, m_HitMask, m_HitOffset,
                          m_HitRadius, m_HitDistance, m_Damage, m_ImpactForce, m_DurabilityRemove, m_SwingAudio,
                          m_HitAudio, m_SwingEvent))
};

/// Something that is swung when it is used. One that is worn out isn't.
class MeleeWeapon : public Wieldable, public player::IUseHandler, public player::IStaminaDepleter {
public:
    void Use(player::UsePhase phase) override;

protected:
    virtual bool CanUse(player::UsePhase phase) const;
    bool IsSwinging() const { return !engine::Time::Reached(m_NextPossibleSwingTime); }

private:
    struct SwingCombo {
        core::SelectionType SelectionType = core::SelectionType::Sequence;
        std::vector<engine::Ref<MeleeSwingBehaviour>> Swings;
        int LastSelected = -1;  // none yet
        BOOST_DESCRIBE_CLASS(SwingCombo, (), (SelectionType, Swings), (), ())
    };

    bool m_SwingContinuosly = true;  // again and again while the button is held
    /// The first group whose first swing is of any use now has its turn; when none is, the first of all.
    std::vector<SwingCombo> m_Swings;
    double m_NextPossibleSwingTime = 0;

    BOOST_DESCRIBE_CLASS(MeleeWeapon, (Wieldable), (), (), (m_SwingContinuosly, m_Swings))
};

}  // namespace survival
