/*
 * Decides whether a firearm may shoot, reload or aim, and hands the doing to the parts in its
 * slots. Use turns the player's input into calls on the trigger; Shoot, meant for the trigger,
 * takes rounds from the reloader before the shooter fires. Slots can be empty, so they are checked
 * before use. The number of loaded rounds lives in a property of the attached item, or in the
 * firearm when there is none.
 */
#include "survival/firearms/Firearm.h"

#include "engine/data/describe.h"
#include "engine/time/Time.h"
#include "survival/firearms/FirearmAimerBehaviour.h"
#include "survival/firearms/FirearmReloaderBehaviour.h"
#include "survival/firearms/FirearmShooterBehaviour.h"
#include "survival/firearms/FirearmTriggerBehaviour.h"
#include "survival/hands/CharacterRayGenerator.h"

namespace survival {

using namespace engine;
using player::UsePhase;

REGISTER_COMPONENT(Firearm)
REGISTER_COMPONENT(FirearmBasicRecoil)

// Parts

Firearm& FirearmAttachmentBehaviour::GetFirearm() const {
    // Throws instead of giving null, so the parts can use the reference unchecked.
    if (auto* firearm = GetComponentInParent<Firearm>(true)) return *firearm;
    throw std::logic_error(Object().Path() + " belongs to no firearm");
}

void FirearmAttachmentBehaviour::Switch(bool on) {
    if (m_EnableMode == EnableMode::Component) SetEnabled(on);
    else Object().SetActive(on);
}

// Being enabled is what brings a part into its slot. Set stores the part before it calls Attach,
// so a call nested in that finds it in place and returns.
void FirearmRecoilBehaviour::WhenEnabled() { GetFirearm().Recoil.Set(this); }

// The magazine

ItemProperty* Firearm::LoadedProperty() const {
    return AttachedItem() ? AttachedItem()->GetProperty(m_AmmoProperty) : nullptr;
}

int Firearm::Rounds() const {
    const ItemProperty* loaded = LoadedProperty();
    return loaded ? loaded->Integer() : m_Rounds;
}

void Firearm::SetRounds(int count) {
    if (ItemProperty* loaded = LoadedProperty()) loaded->SetInteger(count);
    else m_Rounds = count;
}

void Firearm::DetachItem() {
    // Has to come before the base call: Rounds must still read the item's property here, as later
    // m_Rounds answers in its stead.
    m_Rounds = Rounds();  // it looks the same until it is out of sight
    Wieldable::DetachItem();
}

void Firearm::OnHolster(float holsterSpeed) {
    if (Trigger) Trigger->LetGo();
    EndAiming();
    CancelReloading();
    Wieldable::OnHolster(holsterSpeed);
}

// Shooting

void Firearm::EachFrame() {
    // Looked at on each frame, so a blocker that arrives in the middle ends what is under way and
    // doesn't just prevent the next start.
    if (aimBlockers.Any()) EndAiming();
    if (reloadBlockers.Any()) CancelReloading();
    if (Reloader && IsReady()) Reloader->UnloadExcess();
}

void Firearm::Use(UsePhase phase) {
    if (!Trigger || !Reloader) return;
    if (phase == UsePhase::Start && IsWornOut()) SayWornOut();
    const bool canShoot = !useBlockers.Any() && IsReady() && !IsWornOut();
    // Comes before the other cases: a pull on an empty magazine clicks and leaves the trigger
    // alone. Later phases can still hold it, and so reach Shoot with nothing loaded.
    if (phase == UsePhase::Start && Reloader->IsMagazineEmpty()) Play(m_DryFireSound);
    else if (!canShoot) Trigger->LetGo();
    else if (phase == UsePhase::End) Trigger->ReleaseTrigger();
    else Trigger->HoldTrigger();
}

// One call does one thing: it starts a reload, meets one under way, or fires. A shot that breaks
// off a reload fires nothing itself.
void Firearm::Shoot(float strength) {
    if (m_ReloadOnDryFire && Reloader->IsMagazineEmpty()) {
        StartReloading();
    } else if (IsReloading()) {
        if (m_CancelReloadOnShoot) CancelReloading();
        LastEquipOrHolsterTime = Time::now;
    } else if (Shooter && Reloader->TryUseAmmo(Shooter->AmmoPerShot())) {
        if (m_CancelAimOnShoot) EndAiming();
        // No recoil part counts as 1. A force of 2 with a bow's strength of 0.5 gives 1.
        Shooter->Shoot((Recoil ? Recoil->RecoilForce() : 1) * strength);
        onUse.Raise();
    }
}

float Firearm::AimSpread() const {
    if (!Aimer) return 1;
    return IsAiming() ? Aimer->AimShootSpread() : Aimer->HipShootSpread();
}

// An aimer's 0.5 and a spreadMod of 2 make a factor of 1. Without a character that has a ray
// generator, the ray goes straight ahead from the firearm, with no spread.
Ray Firearm::GetShootRay(float spreadMod) const {
    const auto* view = Character() ? Character()->GetModule<CharacterRayGenerator>() : nullptr;
    if (view) return view->GenerateRay(AimSpread() * spreadMod);
    return {GetTransform().Position(), GetTransform().Forward()};
}

float Firearm::GetCrosshairAccuracy() const { return AimSpread() * Wieldable::GetCrosshairAccuracy(); }

// Reloading and aiming

bool Firearm::IsReloading() const { return Reloader && Reloader->IsReloading(); }

void Firearm::StartReloading() {
    // All checks come before aiming ends, so a refused reload doesn't disturb the aim.
    if (reloadBlockers.Any() || !IsReady() || !Reloader || !Reloader->CanStartReload()) return;
    if (!m_CanAimWhileReloading) EndAiming();
    Reloader->TryStartReload();
}

void Firearm::CancelReloading() {
    if (Reloader) Reloader->CancelReload();
}

bool Firearm::IsAiming() const { return Aimer && Aimer->IsAiming(); }

void Firearm::StartAiming() {
    // Without a reloader it counts as dry, which matters only when m_CanAimWhileDry is off.
    const bool isLoaded = Reloader && !Reloader->IsMagazineEmpty();
    if (Aimer && !aimBlockers.Any() && IsReady() && (m_CanAimWhileReloading || !IsReloading()) &&
        (m_CanAimWhileDry || isLoaded))
        Aimer->TryStartAim();
}

void Firearm::EndAiming() {
    if (Aimer) Aimer->TryEndAim();
}

}  // namespace survival
