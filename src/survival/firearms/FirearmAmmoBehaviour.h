#pragma once

#include "survival/firearms/Firearm.h"

namespace survival {

/// Where a firearm's reloader finds more to shoot.
class FirearmAmmoBehaviour : public FirearmAttachmentBehaviour {
public:
    engine::Event<int> onAmmoInStorageChanged;  // with how much there is now

    ItemReference AmmoItem() const { return m_AmmoItem; }
    /// Such shots leave nothing behind that could be gathered.
    virtual bool IsEndless() const { return false; }
    virtual int GetAmmoCount() const = 0;
    // Both tell how much it was.
    virtual int RemoveAmmo(int amount) = 0;
    virtual int AddAmmo(int amount) = 0;

protected:
    void WhenEnabled() override;

    ItemReference m_AmmoItem = 0;  // what is shot

    BOOST_DESCRIBE_CLASS(FirearmAmmoBehaviour, (FirearmAttachmentBehaviour), (), (m_AmmoItem), ())
};

/// Never runs out.
class FirearmInfiniteAmmo : public FirearmAmmoBehaviour {
public:
    bool IsEndless() const override { return true; }
    int GetAmmoCount() const override { return 1000; }
    int RemoveAmmo(int amount) override { return amount; }
    int AddAmmo(int amount) override { return amount; }

private:
    BOOST_DESCRIBE_CLASS(FirearmInfiniteAmmo, (FirearmAmmoBehaviour), (), (), ())
};

/// What its holder has in the pockets.
class FirearmInventoryAmmo : public FirearmAmmoBehaviour {
public:
    int GetAmmoCount() const override;
    int RemoveAmmo(int amount) override;
    /// What finds no place falls to the ground.
    int AddAmmo(int amount) override;

protected:
    void WhenEnabled() override;
    void WhenDisabled() override;

private:
    class Inventory* Pockets() const;

    BOOST_DESCRIBE_CLASS(FirearmInventoryAmmo, (FirearmAmmoBehaviour), (), (), ())
};

}  // namespace survival
