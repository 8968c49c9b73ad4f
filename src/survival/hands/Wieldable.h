#pragma once

#include "player/characterModules.h"
#include "survival/items/Item.h"
#include "world/sound/AudioPlayer.h"

#include <optional>

namespace survival {

/// Base of everything that is held in the hands: at the root of its own template, together with what follows it, such
/// as FPWieldableMotion. WieldablesController creates it, shows it and puts it away. What can be used, aimed or
/// reloaded implements IUseHandler, IAimHandler or IReloadHandler besides.
class Wieldable : public engine::Component,
                  public player::IWieldable,
                  public player::ICrosshairHandler,
                  public player::IWeightHandler {
public:
    player::Character* Character() const override;
    void SetWielder(player::Character* character) { m_Character = character; }
    float EquipDuration() const override { return m_Equipping.Duration; }
    float HolsterDuration() const override { return m_Holstering.Duration; }
    float TotalWeight() const override { return m_BaseWeight; }
    /// Neither being taken up nor put away.
    bool IsReady() const;

    /// What it is in the pockets, from soon after it is taken up until it is put away; null: nothing from there.
    const std::shared_ptr<Item>& AttachedItem() const { return m_AttachedItem; }
    virtual void AttachItem(std::shared_ptr<Item> item);
    /// How much it still stands, 0 to 100, of the last item; null when it doesn't wear out.
    ItemProperty* ItemDurability() const;
    void Wear(float amount);
    bool IsWornOut() const;
    void SayWornOut() const;  // to a player who tries to use it all the same

    int CrosshairIndex() const override { return m_CurrentCrosshairIndex.value_or(m_BaseCrosshair); }
    void SetCrosshairIndex(int index) override;
    void ResetCrosshair() override { SetCrosshairIndex(m_BaseCrosshair); }
    float GetCrosshairAccuracy() const override;

    virtual void OnEquip();
    virtual void OnHolster(float holsterSpeed);

    // For its parts.
    void Play(const std::vector<world::StandardSound>& sounds) const;
    void Announce(const std::string& event, float value = 1) const;  // on the WGTEventHandler beside it

protected:
    virtual void DetachItem() { m_AttachedItem = nullptr; }

    double LastEquipOrHolsterTime = -1000;  // it isn't ready for a while after that

private:
    struct VisibilityChangeSettings {
        float Duration = 0.5f;  // seconds
        std::vector<world::StandardSound> Sounds;
        engine::Event<> event;  // as it begins
        BOOST_DESCRIBE_CLASS(VisibilityChangeSettings, (), (Duration, Sounds, event), (), ())
    };

    float m_BaseWeight = 0;  // kilograms
    int m_BaseCrosshair = 0;
    VisibilityChangeSettings m_Equipping, m_Holstering;

    engine::Ref<player::Character> m_Character;
    std::shared_ptr<Item> m_AttachedItem, lastItem;
    std::optional<int> m_CurrentCrosshairIndex;  // none: the usual one

    BOOST_DESCRIBE_CLASS(Wieldable, (engine::Component), (SayWornOut), (),
                         (m_BaseWeight, m_BaseCrosshair, m_Equipping, m_Holstering))
};

/// Says on a Wieldable's template which item it is in the hands.
class WGTWieldableItemReference : public engine::Component {
public:
    ItemReference GetItemId() const { return m_ItemReference; }

private:
    ItemReference m_ItemReference = 0;

    BOOST_DESCRIBE_CLASS(WGTWieldableItemReference, (engine::Component), (), (), (m_ItemReference))
};

}  // namespace survival
