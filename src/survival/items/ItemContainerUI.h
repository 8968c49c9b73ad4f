#pragma once

#include "player/ContainerUI.h"
#include "survival/items/ItemSlotUI.h"

namespace survival {

enum class SlotLinkMethod { GenerateAndLinkSlots, LinkChildSlots };  // copies of a template, or those that stand there
BOOST_DESCRIBE_ENUM(SlotLinkMethod, GenerateAndLinkSlots, LinkChildSlots)

/// Shows a container, slot by slot. One of the player's own is found by its name whenever the backpack opens:
///
///     "ItemContainerUI": { "m_ContainerName": "Holster", "m_SlotTemplate": "ui/camp/holster_slot" }
///
/// The screen of a station has "m_IsPlayerContainer": false, and attaches what was used; see StationUI.h.
class ItemContainerUI : public player::ContainerUI<ItemSlotUI> {
public:
    /// What is shown now; null when there is none.
    engine::Ref<ItemContainer> Container() const { return m_ItemContainer; }
    void AttachToContainer(ItemContainer* container);
    void DetachFromContainer();

    void OnAttachment() override;

private:
    void AttachToPlayer();

    bool m_IsPlayerContainer = true;
    std::string m_ContainerName;
    SlotLinkMethod m_SlotLinkMethod = SlotLinkMethod::GenerateAndLinkSlots;
    engine::Ref<ItemContainer> m_ItemContainer;

    BOOST_DESCRIBE_CLASS(ItemContainerUI, (player::ContainerUI<ItemSlotUI>), (), (),
                         (m_IsPlayerContainer, m_ContainerName, m_SlotLinkMethod))
};

/// How heavy one of the player's containers is.
class ContainerWeightUI : public player::PlayerUIBehaviour {
public:
    void OnAttachment() override;

private:
    void Follow();
    void Refresh();

    std::string m_ContainerName;
    int m_Decimals = 1;
    engine::Ref<engine::Label> m_WeightText;
    ui::FillBarUI m_WeightBar;
    engine::Ref<ItemContainer> m_Container;

    BOOST_DESCRIBE_CLASS(ContainerWeightUI, (player::PlayerUIBehaviour), (), (),
                         (m_ContainerName, m_Decimals, m_WeightText, m_WeightBar))
};

}  // namespace survival
