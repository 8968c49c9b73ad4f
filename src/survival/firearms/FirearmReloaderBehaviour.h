#pragma once

#include "engine/time/Routine.h"
#include "survival/firearms/Firearm.h"
#include "survival/hands/WieldableObjectSpawnEffect.h"

namespace survival {

/// Knows how much a firearm holds, and fills it up. Nothing leaves the pockets before it is in the magazine, so one
/// that is interrupted loses nothing.
class FirearmReloaderBehaviour : public FirearmAttachmentBehaviour {
public:
    engine::Event<int, int> onAmmoInMagazineChanged;  // before, now
    engine::Event<> onReloadStart, onReloadFinish;    // the second also when it was interrupted

    int MagazineSize() const { return m_MagazineSize; }
    int AmmoInMagazine() const { return GetFirearm().Rounds(); }
    bool IsMagazineEmpty() const { return AmmoInMagazine() <= 0; }
    bool IsMagazineFull() const { return AmmoInMagazine() >= m_MagazineSize; }
    bool IsReloading() const { return m_IsReloading; }
    /// What the end of this reload brings in at once.
    int AmmoToLoad() const { return m_AmmoToLoad; }

    /// False while it is at it, or when there is nothing to do.
    bool CanStartReload() const { return !m_IsReloading && !IsMagazineFull() && CanReload(); }
    bool TryStartReload();
    virtual void CancelReload();
    /// False, and all of it stays, when there is less.
    bool TryUseAmmo(int amount);
    /// A smaller magazine was put in: what it can't hold goes back into the pockets.
    void UnloadExcess();

protected:
    void WhenEnabled() override;
    void WhenDisabled() override { CancelReload(); }

    virtual bool CanReload() const { return Loadable() > 0; }
    virtual engine::Routine Reload() = 0;
    /// How much of what is in the pockets finds room.
    int Loadable() const;
    /// Moves so much from there into the magazine, as far as it can.
    void Load(int amount);
    /// A movement of the hand.
    void Act(const std::vector<world::StandardSound>& sounds, const char* event) const;

    /// For those that have more to do when nothing is left in it.
    engine::Routine EmptyOut();

    int m_AmmoToLoad = 0;

private:
    engine::Routine Run();
    void SetAmmoInMagazine(int count);
    void SetReloading(bool on);

    int m_MagazineSize = 0;
    float m_EmptyReloadDuration = 3;  // seconds
    std::vector<world::StandardSound> m_EmptyReloadSounds;
    engine::Ref<WieldableObjectSpawnEffect> m_EmptyReloadEffect;  // a clip that falls out
    bool m_IsReloading = false;
    engine::RoutineRef running;

    BOOST_DESCRIBE_CLASS(FirearmReloaderBehaviour, (FirearmAttachmentBehaviour), (), (),
                         (m_MagazineSize, m_EmptyReloadDuration, m_EmptyReloadSounds, m_EmptyReloadEffect))
};

/// All at once, at the end.
class FirearmBasicReloader : public FirearmReloaderBehaviour {
protected:
    engine::Routine Reload() override;

private:
    float m_ReloadDuration = 0;  // seconds
    std::vector<world::StandardSound> m_ReloadSounds;

    BOOST_DESCRIBE_CLASS(FirearmBasicReloader, (FirearmReloaderBehaviour), (), (), (m_ReloadDuration, m_ReloadSounds))
};

/// The same, but it takes longer when nothing is left in it, and then the hands go through it even with empty pockets.
class FirearmStandardReloader : public FirearmBasicReloader {
protected:
    bool CanReload() const override;
    engine::Routine Reload() override;

    BOOST_DESCRIBE_CLASS(FirearmStandardReloader, (FirearmBasicReloader), (), (), ())
};

enum class ReloadType { Standard, Progressive };
BOOST_DESCRIBE_ENUM(ReloadType, Standard, Progressive)

/// One by one. What was loaded before an interruption stays.
class FirearmProgressiveReloader : public FirearmReloaderBehaviour {
public:
    void CancelReload() override;

protected:
    engine::Routine Reload() override;

private:
    float m_ReloadStartDuration = 0, m_ReloadLoopDuration = 0;  // seconds until the first one, and between them
    std::vector<world::StandardSound> m_ReloadStartSounds, m_ReloadLoopSounds, m_ReloadEndSounds;
    ReloadType m_EmptyReloadType = ReloadType::Standard;  // Standard: an empty one is filled at once

    BOOST_DESCRIBE_CLASS(FirearmProgressiveReloader, (FirearmReloaderBehaviour), (), (),
                         (m_ReloadStartDuration, m_ReloadLoopDuration, m_ReloadStartSounds, m_ReloadLoopSounds,
                          m_ReloadEndSounds, m_EmptyReloadType))
};

}  // namespace survival
