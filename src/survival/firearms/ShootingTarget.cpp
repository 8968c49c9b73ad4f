#include "survival/firearms/ShootingTarget.h"

#include "engine/data/describe.h"
#include "engine/physics/physics.h"
#include "engine/sound/Sound.h"
#include "engine/time/Random.h"
#include "engine/time/Tween.h"

namespace survival {

using namespace engine;

REGISTER_COMPONENT(ShootingTarget)
REGISTER_COMPONENT(TargetDummy)

player::DamageResult ShootingTarget::HandleDamage(player::DamageInfo /*hit*/) {
    if (down.IsRunning()) return player::DamageResult::Ignored;
    down = StartRoutine(FallOver());
    return player::DamageResult::Default;
}

Routine ShootingTarget::FallOver() {
    if (!m_HitSound.Empty()) Sound::PlayAt(m_HitSound, GetTransform().Position());
    const Quat upright = GetTransform().LocalRotation();
    co_await Tween::TurnLocal(GetTransform(), upright * FromEuler(m_Fallen), m_FallTime);
    co_await Seconds{m_DownTime};
    co_await Tween::TurnLocal(GetTransform(), upright, 2 * m_FallTime);
}

void TargetDummy::OnInitialized() {
    auto* health = GetModule<player::IHealthManager>();
    if (!health) return;
    health->onDeath.Add(this, [this] { StartRoutine(FallApart()); });
    health->onDamageTaken.Add(this, [this, health](const player::DamageInfo&) {
        if (!health->IsAlive()) return;
        for (const auto& part : m_Parts) {
            Tweens::Finish(*part);
            Tween::PunchRotation(*part, {-8, 0, 0}, 0.5f, 5);
        }
    });
}

Routine TargetDummy::FallApart() {
    struct Pose {
        Vec3 position;
        Quat rotation;
    };
    std::vector<Pose> poses;
    for (const auto& part : m_Parts) {
        Tweens::Finish(*part);
        poses.push_back({part->LocalPosition(), part->LocalRotation()});
        auto& body = part->Need<Rigidbody>();
        body.SetKinematic(false);
        body.SetVelocity(Random::InSphere() * 1.5f);
        body.SetAngularVelocity(Random::InSphere() * 3.0f);
    }
    co_await Seconds{m_DownTime};
    for (std::size_t i = 0; i < m_Parts.size(); ++i) {
        m_Parts[i]->Need<Rigidbody>().SetKinematic(true);
        Tween::MoveLocal(*m_Parts[i], poses[i].position, m_GetUpTime).SetEase(Ease::InOutQuad);
        Tween::TurnLocal(*m_Parts[i], poses[i].rotation, m_GetUpTime).SetEase(Ease::InOutQuad);
    }
    if (!m_GetUpSound.Empty()) Sound::PlayAt(m_GetUpSound, GetTransform().Position());
    co_await Seconds{m_GetUpTime};
    auto* health = GetModule<player::IHealthManager>();
    if (health) health->RestoreHealth(health->MaxHealth());
}

}  // namespace survival
