#pragma once

#include "engine/sound/SoundClip.h"
#include "engine/time/Routine.h"
#include "player/characterModules.h"

namespace survival {

/// Something to shoot at that answers, such as a tin duck: it falls over when it is hit, and comes up again.
class ShootingTarget : public engine::Component, public player::IDamageReceiver {
public:
    player::DamageResult HandleDamage(player::DamageInfo hit) override;

private:
    engine::Routine FallOver();

    engine::Vec3 m_Fallen{-90, 0, 0};          // degrees
    float m_FallTime = 0.15f, m_DownTime = 3;  // seconds
    engine::SoundClip m_HitSound;
    engine::RoutineRef down;

    BOOST_DESCRIBE_CLASS(ShootingTarget, (engine::Component), (), (), (m_Fallen, m_FallTime, m_DownTime, m_HitSound))
};

/// A straw figure on a post. Its parts, each with a Rigidbody and a Hitbox, fall apart once it has had enough, and put
/// themselves together again.
class TargetDummy : public player::CharacterBehaviour {
protected:
    void OnInitialized() override;

private:
    engine::Routine FallApart();

    std::vector<engine::Ref<engine::Transform>> m_Parts;
    float m_DownTime = 4, m_GetUpTime = 0.6f;  // seconds
    engine::SoundClip m_GetUpSound;

    BOOST_DESCRIBE_CLASS(TargetDummy, (player::CharacterBehaviour), (), (),
                         (m_Parts, m_DownTime, m_GetUpTime, m_GetUpSound))
};

}  // namespace survival
