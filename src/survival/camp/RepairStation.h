#pragma once

#include "core/saves/ISaveableComponent.h"
#include "engine/sound/AudioSource.h"
#include "engine/ui/Button.h"
#include "survival/items/Inventory.h"
#include "survival/items/ItemContainerUI.h"
#include "survival/items/StationUI.h"

namespace survival {

/// A bench that makes one worn thing new, for a part of what it was made of: the more it is worn, the more.
class RepairStation : public player::Interactable, public IExternalContainer, public core::ISaveableComponent {
public:
    ItemContainer* Contents() override;
    std::shared_ptr<Item> ItemToRepair() { return Contents()->Slots().front().GetItem(); }
    float RepairDuration() const { return m_RepairDuration; }

    std::vector<CraftRequirement> RepairRequirementsForCurrentItem();
    /// Whether something worn lies there that can be made at all.
    bool CanRepairItem();
    bool IsItemAsNew();
    /// False when the character lacks any of what it takes; nothing is taken then.
    bool RepairItem(player::ICharacter& character);
    /// Lets its stone turn.
    void Grind(bool on);

    SaveList SaveMembers() override { return Contents()->Saved(); }
    void LoadMembers(const SaveList& members) override;

private:
    float m_RepairDuration = 1;  // seconds
    ItemPropertyReference m_DurabilityProperty = 1;
    engine::SoundClip m_RepairAudio;
    engine::Ref<engine::AudioSource> stone;
    std::unique_ptr<ItemContainer> m_ItemContainer;  // made when it is first asked for

    BOOST_DESCRIBE_CLASS(RepairStation, (player::Interactable), (), (),
                         (m_RepairDuration, m_DurabilityProperty, m_RepairAudio, stone))
};

class RepairStationUI : public StationUI<RepairStation> {
public:
    void Repair();

private:
    void Opened() override;
    void Closed() override;
    void Refresh();

    engine::Ref<ItemContainerUI> m_ContainerUI;
    engine::Ref<engine::Button> m_RepairButton;
    engine::Ref<engine::Label> m_PlaceItemMsg;
    engine::TextEntry m_CanNotRepairItemText, m_PlaceItemText, asNewText;
    engine::Ref<engine::Transform> m_RequiredItemsRoot;
    engine::Ref<engine::Template> m_RequiredItemTemplate;

    BOOST_DESCRIBE_CLASS(RepairStationUI, (StationUI<RepairStation>), (Repair), (),
                         (m_ContainerUI, m_RepairButton, m_PlaceItemMsg, m_CanNotRepairItemText, m_PlaceItemText,
                          asNewText, m_RequiredItemsRoot, m_RequiredItemTemplate))
};

}  // namespace survival
