/*
 * Runs a reload as a routine and moves ammunition from the firearm's ammo source into its
 * magazine. TryStartReload starts Run, which notes how much fits, raises the start event, waits
 * for the subclass's Reload and raises the finish event. The subclasses differ in when they call
 * Load. The count itself lives in the Firearm, and changes made here go through SetAmmoInMagazine,
 * so that listeners hear of them.
 */
#include "survival/firearms/FirearmReloaderBehaviour.h"

#include "engine/data/describe.h"
#include "survival/firearms/FirearmAmmoBehaviour.h"

namespace survival {

using namespace engine;

REGISTER_COMPONENT(FirearmBasicReloader)
REGISTER_COMPONENT(FirearmStandardReloader)
REGISTER_COMPONENT(FirearmProgressiveReloader)

void FirearmReloaderBehaviour::WhenEnabled() { GetFirearm().Reloader.Set(this); }

// The magazine

void FirearmReloaderBehaviour::SetAmmoInMagazine(int count) {
    const int before = AmmoInMagazine();
    if (count == before) return;
    GetFirearm().SetRounds(count);
    onAmmoInMagazineChanged.Raise(before, count);
}

bool FirearmReloaderBehaviour::TryUseAmmo(int amount) {
    // The test for an empty magazine makes even an amount of 0 fail there.
    if (IsMagazineEmpty() || AmmoInMagazine() < amount) return false;
    SetAmmoInMagazine(AmmoInMagazine() - amount);
    return true;
}

int FirearmReloaderBehaviour::Loadable() const {
    const auto& source = GetFirearm().Ammo;
    // With a size of 30, 12 in the magazine and 10 in the pockets this is min(18, 10) = 10. It is
    // negative while the magazine is overfull, which Load takes as nothing to do.
    return source ? std::min(m_MagazineSize - AmmoInMagazine(), source->GetAmmoCount()) : 0;
}

void FirearmReloaderBehaviour::Load(int amount) {
    amount = std::min(amount, Loadable());
    // Adds what the source says it gave up, not what was asked for.
    if (amount > 0) SetAmmoInMagazine(AmmoInMagazine() + GetFirearm().Ammo->RemoveAmmo(amount));
}

void FirearmReloaderBehaviour::UnloadExcess() {
    const int excess = AmmoInMagazine() - m_MagazineSize;
    const auto& source = GetFirearm().Ammo;
    // Only what the source took leaves the magazine; the rest stays in it, above the size.
    if (excess > 0 && source) SetAmmoInMagazine(AmmoInMagazine() - source->AddAmmo(excess));
}

// Reloading

bool FirearmReloaderBehaviour::TryStartReload() {
    if (!CanStartReload()) return false;
    running = StartRoutine(Run());
    return true;
}

Routine FirearmReloaderBehaviour::Run() {
    // Noted before the wait. Load limits it again at the end, in case the pockets or the magazine
    // have changed by then.
    m_AmmoToLoad = Loadable();
    SetReloading(true);
    co_await Reload();
    SetReloading(false);
}

void FirearmReloaderBehaviour::CancelReload() {
    if (!m_IsReloading) return;
    // A stopped Run doesn't reach its own SetReloading(false), so the call below has to raise the
    // finish event instead.
    running.Stop();
    if (const auto* holder = GetFirearm().Character())
        if (auto* voice = holder->GetModule<world::AudioPlayer>()) voice->ClearAllQueuedSounds();
    SetReloading(false);
}

void FirearmReloaderBehaviour::SetReloading(bool on) {
    // The flag changes before the event, so listeners already see the new state.
    m_IsReloading = on;
    (on ? onReloadStart : onReloadFinish).Raise();
    if (!on) GetFirearm().Announce("On Reload Finish");
}

void FirearmReloaderBehaviour::Act(const std::vector<world::StandardSound>& sounds, const char* event) const {
    GetFirearm().Play(sounds);
    GetFirearm().Announce(event);
}

Routine FirearmReloaderBehaviour::EmptyOut() {
    Act(m_EmptyReloadSounds, "On Empty Reload");
    player::Character* holder = GetFirearm().Character();
    if (m_EmptyReloadEffect && holder) m_EmptyReloadEffect->DoEffect(*holder);
    co_await Seconds{m_EmptyReloadDuration};
}

Routine FirearmBasicReloader::Reload() {
    Act(m_ReloadSounds, "On Reload");
    co_await Seconds{m_ReloadDuration};
    Load(m_AmmoToLoad);
}

bool FirearmStandardReloader::CanReload() const { return IsMagazineEmpty() || FirearmBasicReloader::CanReload(); }

Routine FirearmStandardReloader::Reload() {
    if (!IsMagazineEmpty()) {
        co_await FirearmBasicReloader::Reload();
        co_return;
    }
    co_await EmptyOut();
    Load(m_AmmoToLoad);
}

Routine FirearmProgressiveReloader::Reload() {
    // With a size of 5 and enough in the pockets, an empty Standard one gets 5 at once; an empty
    // Progressive one gets 1 after EmptyOut and 4 in the loop.
    if (!IsMagazineEmpty() || m_EmptyReloadType != ReloadType::Standard) m_AmmoToLoad = 0;  // each as it comes
    if (IsMagazineEmpty()) {
        co_await EmptyOut();
        if (m_EmptyReloadType == ReloadType::Standard) {
            Load(m_AmmoToLoad);
            co_return;
        }
        Load(1);
    }
    Act(m_ReloadStartSounds, "On Reload Start");
    co_await Seconds{m_ReloadStartDuration};
    // Asked again after each round, so it ends when the magazine is full or the pockets are empty.
    while (Loadable() > 0) {
        Load(1);
        Act(m_ReloadLoopSounds, "On Reload Loop");
        co_await Seconds{m_ReloadLoopDuration};
    }
    Act(m_ReloadEndSounds, "On Reload End");
}

void FirearmProgressiveReloader::CancelReload() {
    // Disabling also comes through here; without this check the end sound would play with no
    // reload under way. It must come first, as the base clears the flag.
    if (!IsReloading()) return;
    FirearmReloaderBehaviour::CancelReload();
    Act(m_ReloadEndSounds, "On Reload End");
}

}  // namespace survival
