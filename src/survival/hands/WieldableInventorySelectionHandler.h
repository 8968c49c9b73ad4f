#pragma once

#include "core/saves/ISaveableComponent.h"
#include "engine/time/Routine.h"
#include "survival/hands/WieldablesController.h"
#include "survival/items/Inventory.h"

namespace survival {

/// Puts into the hands what lies in the selected slot of one container, the holster, and follows whatever happens
/// there: what is picked up is held, what is gone is held no longer.
class WieldableInventorySelectionHandler : public player::CharacterBehaviour, public core::ISaveableComponent {
public:
    engine::Event<int> onSelectedChanged;

    int SelectedIndex() const { return std::max(m_SelectedIndex, 0); }
    /// An empty slot empties the hands.
    void SelectAtIndex(int index, float holsterSpeed = 1);
    /// Whether what lies in this slot is in the hands already.
    bool IsHeld(int index) const;
    void Refresh() { SelectAtIndex(m_SelectedIndex); }

    SaveList SaveMembers() override { return {m_SelectedIndex}; }
    void LoadMembers(const SaveList& members) override { members.Read(m_SelectedIndex); }

protected:
    void OnInitialized() override;
    void WhenStarted() override { StartRoutine(TakeFirst()); }

private:
    engine::Routine TakeFirst();
    engine::Routine TryAgain();
    bool EquipItem(const std::shared_ptr<Item>& item, float holsterSpeed);
    void OnHolsterChanged(const ItemSlot* slot, ItemSlotChangeType change);

    std::string m_HolsterContainer = "Holster";
    int m_StartingSlot = 1;                                                 // counted from 1, for new games
    std::vector<engine::Ref<engine::Template>> m_InventoryBasedWieldables;  // with a WGTWieldableItemReference

    int m_SelectedIndex = -1, m_PrevIndex = -1;  // -1: none yet
    engine::Ref<ItemContainer> m_Holster;
    std::map<ItemReference, engine::Ref<Wieldable>> m_Wieldables;
    engine::RoutineRef waiting;  // to try again

    BOOST_DESCRIBE_CLASS(WieldableInventorySelectionHandler, (player::CharacterBehaviour),
                         (onSelectedChanged, SelectAtIndex, Refresh), (),
                         (m_HolsterContainer, m_StartingSlot, m_InventoryBasedWieldables))
};

/// Answers the key for dropping: what is in the hands, or else one of the things in the arms.
class WieldableDropHandler : public player::CharacterBehaviour, public player::IWieldableDropHandler {
public:
    void DropWieldable() override;

private:
    float m_WieldableDropDelay = 0.35f;  // seconds; the hands open first

    BOOST_DESCRIBE_CLASS(WieldableDropHandler, (player::CharacterBehaviour), (), (), (m_WieldableDropDelay))
};

}  // namespace survival
