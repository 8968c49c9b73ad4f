#pragma once

#include "engine/sound/SoundClip.h"
#include "engine/ui/Button.h"
#include "player/PlayerUIBehaviour.h"
#include "survival/items/ItemSlotUI.h"

namespace survival {

/// Something that can be done with the picked item. It sits on its button, which is there whenever the item allows it.
class ItemActionUI : public player::PlayerUIBehaviour {
public:
    virtual bool IsViableForItem(const ItemSlotUI& slot) const = 0;
    void StartAction(ItemSlotUI& slot);
    bool IsWhatItIsFor() const { return isWhatItIsFor; }

    void OnAttachment() override;

protected:
    /// The item is still in the slot.
    virtual void PerformAction(ItemSlotUI& slot) = 0;
    virtual float GetDuration(const Item& /*item*/) const { return m_Duration; }

private:
    engine::TextEntry m_ActionVerb;  // while it lasts: "Eating..."
    float m_Duration = 0;            // seconds
    bool isWhatItIsFor = false;      // of those the first that suits an item has the yellow button
    engine::SoundClip m_ActionStartSound, m_ActionEndSound, m_ActionCanceledSound;

    BOOST_DESCRIBE_CLASS(ItemActionUI, (player::PlayerUIBehaviour), (), (),
                         (m_ActionVerb, m_Duration, isWhatItIsFor, m_ActionStartSound, m_ActionEndSound,
                          m_ActionCanceledSound))
};

/// Above the buttons of all actions: shows those that suit the picked item. None of them is yellow while a station
/// beside the backpack may have its own.
class ItemActionsUI : public player::PlayerUIBehaviour {
public:
    void OnAttachment() override;
    void UpdateEnabledActions(const ItemSlotUI* slot);

private:
    BOOST_DESCRIBE_CLASS(ItemActionsUI, (player::PlayerUIBehaviour), (), (), ())
};

/// Also for drinks.
class EatActionUI : public ItemActionUI {
public:
    bool IsViableForItem(const ItemSlotUI& slot) const override;

private:
    void PerformAction(ItemSlotUI& slot) override;

    ItemPropertyReference m_HungerRestoreProperty = 2, m_ThirstRestoreProperty = 3;
    bool isDrink = false;  // for what stills no hunger; the other button is for everything else

    BOOST_DESCRIBE_CLASS(EatActionUI, (ItemActionUI), (), (),
                         (m_HungerRestoreProperty, m_ThirstRestoreProperty, isDrink))
};

class HealActionUI : public ItemActionUI {
public:
    bool IsViableForItem(const ItemSlotUI& slot) const override;

private:
    void PerformAction(ItemSlotUI& slot) override;

    ItemPropertyReference m_HealthRestoreProperty = 4;

    BOOST_DESCRIBE_CLASS(HealActionUI, (ItemActionUI), (), (), (m_HealthRestoreProperty))
};

/// Tools are taken into the holster and so into the hands, clothes are put on.
class EquipActionUI : public ItemActionUI {
public:
    bool IsViableForItem(const ItemSlotUI& slot) const override;

private:
    void PerformAction(ItemSlotUI& slot) override;

    std::vector<ItemTagReference> m_ValidTags;
    ItemContainerFlags place = ItemContainerFlags::Holster;

    BOOST_DESCRIBE_CLASS(EquipActionUI, (ItemActionUI), (), (), (m_ValidTags, place))
};

class DropActionUI : public ItemActionUI {
public:
    bool IsViableForItem(const ItemSlotUI& slot) const override;

private:
    void PerformAction(ItemSlotUI& slot) override;

    BOOST_DESCRIBE_CLASS(DropActionUI, (ItemActionUI), (), (), ())
};

/// Gives back a part of what the item is made of; less when it is worn.
class DismantleActionUI : public ItemActionUI {
public:
    bool IsViableForItem(const ItemSlotUI& slot) const override;

private:
    void PerformAction(ItemSlotUI& slot) override;
    float GetDuration(const Item& item) const override;

    float m_DurationPerBlueprintItem = 2;  // seconds
    ItemPropertyReference m_DurabilityProperty = 1;

    BOOST_DESCRIBE_CLASS(DismantleActionUI, (ItemActionUI), (), (), (m_DurationPerBlueprintItem, m_DurabilityProperty))
};

}  // namespace survival
