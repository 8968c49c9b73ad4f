#pragma once

#include "engine/physics/physics.h"
#include "player/characterModules.h"

namespace player {

/// A part of a character's body that can be hit; sits beside its collider.
class Hitbox : public player::CharacterBehaviour, public IDamageReceiver {
public:
    DamageResult HandleDamage(DamageInfo hit) override;

protected:
    void OnInitialized() override;

private:
    bool m_IsCritical = false;     // the head, for instance
    float m_DamageMultiplier = 1;  // how much a blow counts here

    BOOST_DESCRIBE_CLASS(Hitbox, (player::CharacterBehaviour), (), (), (m_IsCritical, m_DamageMultiplier))
};

/// A thing that hurts: a trap, or broken glass.
class DamageCharacterBehaviour : public engine::Component {
public:
    void DamageCharacter(player::Character* character);
    void DamageCollider(engine::Collider* collider);

private:
    engine::Vec2 m_Damage{0};  // at least, at most
    float m_HitImpulse = 5;

    BOOST_DESCRIBE_CLASS(DamageCharacterBehaviour, (engine::Component), (DamageCharacter, DamageCollider), (),
                         (m_Damage, m_HitImpulse))
};

}  // namespace player
