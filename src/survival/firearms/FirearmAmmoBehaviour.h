#pragma once

#include "survival/firearms/Firearm.h"

namespace survival {

/// Where a firearm's reloader finds more to shoot.
class FirearmAmmoBehaviour : public FirearmAttachmentBehaviour {
public:
    engine::Event<int> onAmmoInStorageChanged;  // with how much there is now

    /// Such shots leave nothing behind that could be gathered.
    virtual bool IsEndless() const { return false; }
    virtual int GetAmmoCount() const = 0;
    // Both tell how much it was.
    virtual int RemoveAmmo(int amount) = 0;
    virtual int AddAmmo(int amount) = 0;

protected:
    void WhenEnabled() override;

    BOOST_DESCRIBE_CLASS(FirearmAmmoBehaviour, (FirearmAttachmentBehaviour), (), (), ())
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
    ItemReference AmmoItem() const { return m_AmmoItem; }
    int GetAmmoCount() const override;
    int RemoveAmmo(int amount) override;
    /// What finds no place falls to the ground.
    int AddAmmo(int amount) override;

protected:
    void WhenEnabled() override;
    void WhenDisabled() override;

private:
    class Inventory* Pockets() const;

    ItemReference m_AmmoItem = 0;

    BOOST_DESCRIBE_CLASS(FirearmInventoryAmmo, (FirearmAmmoBehaviour), (), (), (m_AmmoItem))
};

}  // namespace survival
