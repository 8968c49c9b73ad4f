#pragma once

#include "survival/hands/Wieldable.h"

namespace survival {

class Firearm;
class FirearmAimerBehaviour;
class FirearmAmmoBehaviour;
class FirearmReloaderBehaviour;
class FirearmShooterBehaviour;
class FirearmTriggerBehaviour;

/// Base of the parts that make a firearm what it is: trigger, aimer, reloader and so on, on it or below it. One that is
/// switched on takes its place there, and the one before it goes off. So what fits on a blaster, or another way to
/// shoot, is nothing but another part:
///
///     telescope.Attach();
class FirearmAttachmentBehaviour : public engine::Component {
public:
    void Attach() { Switch(true); }
    void Detach() { Switch(false); }

protected:
    Firearm& GetFirearm() const;

private:
    enum class EnableMode { Component, Gameobject };
    void Switch(bool on);

    EnableMode m_EnableMode =
        EnableMode::Component;  // what is switched: it alone, or its object with all that it shows

    BOOST_DESCRIBE_CLASS(FirearmAttachmentBehaviour, (engine::Component), (Attach), (), (m_EnableMode))
    BOOST_DESCRIBE_NESTED_ENUM(EnableMode, Component, Gameobject)
};

/// The part of one kind that a firearm works with now.
template <class T>
class FirearmSlot {
public:
    engine::Event<T*> onChanged;

    T* Get() const { return current; }
    T* operator->() const { return &*current; }
    explicit operator bool() const { return current != nullptr; }
    /// Null: the one that was there first.
    void Set(T* next) {
        if (!usual) usual = next;
        if (!next) next = usual;
        const engine::Ref<T> last = current;
        if (next == last) return;
        current = next;
        onChanged.Raise(next);
        if (last) last->Detach();
        if (next) next->Attach();
    }

private:
    engine::Ref<T> usual, current;
};

/// How hard it kicks.
class FirearmRecoilBehaviour : public FirearmAttachmentBehaviour {
public:
    virtual float RecoilForce() const = 0;

protected:
    void WhenEnabled() override;

    BOOST_DESCRIBE_CLASS(FirearmRecoilBehaviour, (FirearmAttachmentBehaviour), (), (), ())
};

class FirearmBasicRecoil : public FirearmRecoilBehaviour {
public:
    float RecoilForce() const override { return m_RecoilForce; }

private:
    float m_RecoilForce = 1;

    BOOST_DESCRIBE_CLASS(FirearmBasicRecoil, (FirearmRecoilBehaviour), (), (), (m_RecoilForce))
};

/// Something that shoots: a toy blaster, a bow. It decides whether it may, and leaves the rest to its parts.
class Firearm : public Wieldable,
                public player::IUseHandler,
                public player::IAimHandler,
                public player::IReloadHandler {
public:
    FirearmSlot<FirearmAimerBehaviour> Aimer;
    FirearmSlot<FirearmTriggerBehaviour> Trigger;
    FirearmSlot<FirearmShooterBehaviour> Shooter;
    FirearmSlot<FirearmAmmoBehaviour> Ammo;
    FirearmSlot<FirearmReloaderBehaviour> Reloader;
    FirearmSlot<FirearmRecoilBehaviour> Recoil;

    void Use(player::UsePhase phase) override;
    bool IsAiming() const override;
    void StartAiming() override;
    void EndAiming() override;
    bool IsReloading() const;
    void StartReloading() override;
    void CancelReloading();

    /// For the trigger: one shot, if there is something to shoot. `strength` is that of a bow, 0..1.
    void Shoot(float strength);
    /// Where the next one goes; somewhere else each time.
    engine::Ray GetShootRay(float spreadMod) const;
    float GetCrosshairAccuracy() const override;

    /// What is loaded. It belongs to the item, wherever that goes.
    int Rounds() const;
    void SetRounds(int count);

    void OnHolster(float holsterSpeed) override;

protected:
    void EachFrame() override;
    void DetachItem() override;

private:
    ItemProperty* LoadedProperty() const;
    float AimSpread() const;

    bool m_CancelAimOnShoot = false;
    bool m_CanAimWhileReloading = false, m_CanAimWhileDry = true;
    ItemPropertyReference m_AmmoProperty = 0;  // what is loaded, an Integer
    std::vector<world::StandardSound> m_DryFireSound;
    bool m_CancelReloadOnShoot = false;
    bool m_ReloadOnDryFire = false;

    int m_Rounds = 0;  // while no item says it

    BOOST_DESCRIBE_CLASS(Firearm, (Wieldable), (), (),
                         (m_CancelAimOnShoot, m_CanAimWhileReloading, m_CanAimWhileDry, m_AmmoProperty, m_DryFireSound,
                          m_CancelReloadOnShoot, m_ReloadOnDryFire))
};

}  // namespace survival
