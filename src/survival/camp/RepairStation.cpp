#include "survival/camp/RepairStation.h"

#include "engine/data/describe.h"
#include "engine/sound/Sound.h"
#include "player/CustomActionManager.h"
#include "survival/items/RequirementUI.h"

#include <cmath>

namespace survival {

using engine::Ref;

REGISTER_COMPONENT(RepairStation)
REGISTER_COMPONENT(RepairStationUI)

ItemContainer* RepairStation::Contents() {
    if (!m_ItemContainer)
        m_ItemContainer = std::make_unique<ItemContainer>(ContainerGenerator{
            .m_Name = "Workspace", .m_MaxWeight = 100, .m_Flag = ItemContainerFlags::External, .m_Size = 1});
    return m_ItemContainer.get();
}

std::vector<CraftRequirement> RepairStation::RepairRequirementsForCurrentItem() {
    const std::shared_ptr<Item> item = ItemToRepair();
    const ItemProperty* durability = item ? item->GetProperty(m_DurabilityProperty) : nullptr;
    if (!durability) return {};
    const float missing = engine::Clamp01((100 - durability->Float()) / 100);
    std::vector<CraftRequirement> needed = item->Info().m_Crafting.m_Blueprint;
    for (CraftRequirement& one : needed)
        one.Amount = std::max(1, static_cast<int>(std::nearbyint(missing * static_cast<float>(one.Amount))));
    return needed;
}

bool RepairStation::CanRepairItem() {
    const std::shared_ptr<Item> item = ItemToRepair();
    const ItemProperty* durability = item ? item->GetProperty(m_DurabilityProperty) : nullptr;
    return durability && durability->Float() < 100 && !item->Info().m_Crafting.m_Blueprint.empty();
}

bool RepairStation::IsItemAsNew() {
    const std::shared_ptr<Item> item = ItemToRepair();
    const ItemProperty* durability = item ? item->GetProperty(m_DurabilityProperty) : nullptr;
    return durability && durability->Float() >= 100;
}

bool RepairStation::RepairItem(player::ICharacter& character) {
    auto* pockets = character.GetModule<Inventory>();
    if (!pockets || !CanRepairItem() ||
        !pockets->TakeItems(RepairRequirementsForCurrentItem(), ItemContainerFlags::Storage))
        return false;
    ItemToRepair()->GetProperty(m_DurabilityProperty)->SetFloat(100);
    engine::Sound::PlayAt(m_RepairAudio, GetTransform().Position());
    return true;
}

void RepairStation::Grind(bool on) {
    if (stone) on ? stone->Play() : stone->Stop();
}

void RepairStation::LoadMembers(const SaveList& members) { m_ItemContainer = std::make_unique<ItemContainer>(members); }

// Its screen

void RepairStationUI::Opened() {
    ItemContainer& workspace = *Station()->Contents();
    m_ContainerUI->AttachToContainer(&workspace);
    workspace.onContainerChanged.Add(this, [this](ItemSlot*, ItemSlotChangeType) { Refresh(); });
    if (auto* pockets = GetModule<Inventory>())
        pockets->onInventoryChanged.Add(this, [this](ItemSlot*, ItemSlotChangeType type) {
            if (type != ItemSlotChangeType::PropertyChanged) Refresh();
        });
    Refresh();
}

void RepairStationUI::Closed() {
    m_ContainerUI->DetachFromContainer();
    if (Station()) Station()->Contents()->onContainerChanged.RemoveAll(this);
    if (auto* pockets = GetModule<Inventory>()) pockets->onInventoryChanged.RemoveAll(this);
}

void RepairStationUI::Refresh() {
    const bool canRepair = Station()->CanRepairItem();
    m_PlaceItemMsg->Object().SetActive(!canRepair);
    m_PlaceItemMsg->SetText(!Station()->ItemToRepair() ? m_PlaceItemText
                            : Station()->IsItemAsNew() ? asNewText
                                                       : m_CanNotRepairItemText);
    m_RequiredItemsRoot->Object().SetActive(canRepair);
    for (const RequirementUI* row : m_RequiredItemsRoot->GetComponentsInChildren<RequirementUI>(true))
        engine::World::Get().DestroyNow(&row->Object());

    auto* pockets = GetModule<Inventory>();
    const auto needed = Station()->RepairRequirementsForCurrentItem();
    for (const CraftRequirement& need : needed) {
        const ItemInfo& item = ItemDatabase::GetItemById(need.Item);
        Instantiate(*m_RequiredItemTemplate, m_RequiredItemsRoot)
            .Need<RequirementUI>()
            .Display(item.m_Icon, {"{name} x" + std::to_string(need.Amount), {{"name", item.Title()}}},
                     RequirementUI::ColorOf(pockets && pockets->HasItems({need}, ItemContainerFlags::Storage)));
    }
    m_RepairButton->SetInteractable(canRepair && pockets && pockets->HasItems(needed, ItemContainerFlags::Storage));
}

void RepairStationUI::Repair() {
    if (!Station()) return;
    const auto repair = [me = Ref(this)] {
        if (!me || !me->Station()) return;
        me->Station()->RepairItem(*me->LocalPlayer());
        me->Refresh();
    };
    auto* actions = GetModule<player::CustomActionManager>();
    if (!actions || Station()->RepairDuration() <= 0.01f) return repair();
    const Ref<RepairStation> bench = Station();
    const auto rest = [bench] {
        if (bench) bench->Grind(false);
    };
    actions->StartAction({.Name = "Item Repair",
                          .Description = engine::Phrase::Entry("Camp/repairingItem").Now(),
                          .duration = bench->RepairDuration(),
                          .canCancel = true,
                          .OnCompleteCallbacks =
                              [rest, repair] {
                                  rest();
                                  repair();
                              },
                          .OnCanceledCallbacks = rest});
    bench->Grind(true);
}

}  // namespace survival
