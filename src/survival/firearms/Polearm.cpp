#include "survival/firearms/Polearm.h"

#include "engine/data/describe.h"
#include "player/motion/CharacterControllerMotor.h"
#include "survival/firearms/ShaftedProjectile.h"
#include "survival/hands/CharacterRayGenerator.h"
#include "survival/items/Inventory.h"

namespace survival {

using namespace engine;

REGISTER_COMPONENT(Polearm)
REGISTER_COMPONENT(ThrowMeleeSwing)

bool Polearm::CanUse(player::UsePhase phase) const {
    return Time::Reached(m_LastAimToggleTime + 0.3) && MeleeWeapon::CanUse(phase);
}

void Polearm::StartAiming() {
    const bool canAim = !aimBlockers.Any() && IsReady() && !IsSwinging() && !IsWornOut();
    if (m_IsAiming || !canAim || !Time::Reached(m_NextPossibleAimTime)) return;
    m_NextPossibleAimTime = Time::now + m_AimThreshold;
    SetAiming(true);
    SetCrosshairIndex(m_AimCrosshairIndex);
    Play(m_AimSounds);
    Announce("On Aim");
}

void Polearm::EndAiming() {
    if (!m_IsAiming) return;
    SetAiming(false);
    ResetCrosshair();
    Announce("On Aim End");
}

void Polearm::SetAiming(bool on) {
    m_IsAiming = on;
    m_LastAimToggleTime = Time::now;
}

void Polearm::OnHolster(float holsterSpeed) {
    EndAiming();
    MeleeWeapon::OnHolster(holsterSpeed);
}

// The throw

void ThrowMeleeSwing::WhenCreated() {
    MeleeSwingBehaviour::WhenCreated();
    m_Wieldable->onEquippingStarted.Add(this, [this] { m_ObjectToDisableOnThrow->SetActive(true); });
}

bool ThrowMeleeSwing::CanSwing() const { return Need<player::IAimHandler>().IsAiming(); }

void ThrowMeleeSwing::DoSwing(player::ICharacter& user) {
    Need<player::IAimHandler>().EndAiming();
    StartRoutine(Throw(&user));
    m_Wieldable->Play(m_ThrowAudio);
    m_Wieldable->Announce("On Throw Start");
}

Routine ThrowMeleeSwing::Throw(Ref<player::ICharacter> user) {
    co_await Seconds{m_SpawnDelay};
    const std::shared_ptr<Item> item = m_Wieldable->AttachedItem();
    const auto* view = user ? user->GetModule<CharacterRayGenerator>() : nullptr;
    if (!view || !item) co_return;
    const Ray ray = view->GenerateRay(m_SpawnDirectionSpread);
    const Vec3 place = ray.origin + user->ViewTransform()->DirectionToWorld(m_SpawnPositionOffset);
    auto& projectile = Instantiate(*m_Projectile, place, LookRotation(ray.direction)).Need<ShaftedProjectile>();
    m_Wieldable->Wear(m_DurabilityRemove);
    projectile.AttachItem(item);
    const auto* motor = user->GetModule<player::CharacterControllerMotor>();
    projectile.Launch(*user, ray, ray.direction * m_ThrowVelocity + (motor ? motor->Velocity() : Vec3(0)));
    m_ObjectToDisableOnThrow->SetActive(false);
    m_Wieldable->Announce("On Throw");
    if (auto* pockets = user->GetModule<Inventory>()) pockets->RemoveItem(*item, ItemContainerFlags::Everything);
}

}  // namespace survival
