#include "survival/items/CraftingUI.h"

#include "engine/data/describe.h"
#include "engine/sound/Sound.h"
#include "engine/text/Format.h"

#include <algorithm>

namespace survival {

using engine::Phrase;

REGISTER_COMPONENT(CraftingSlotUI)
REGISTER_COMPONENT(CraftingUI)
REGISTER_COMPONENT(CraftStation)
REGISTER_COMPONENT(CraftingStationUI)

void CraftingSlotUI::DisplayItem(const ItemInfo& item) {
    m_Item = &item;
    m_ItemName->SetText(item.Title());
    m_ItemDescription->SetText(item.Description());
    m_ItemIcon->SetPicture(item.m_Icon);
    const std::string seconds = engine::FormatNumber(item.m_Crafting.m_CraftDuration, "0.#");
    m_Duration->SetText(Phrase::Entry("Camp/seconds", {{"seconds", seconds}}));
    for (std::size_t i = 0; i < item.m_Crafting.m_Blueprint.size(); ++i)
        m_Requirements.emplace_back(
            Instantiate(*m_RequirementTemplate, m_RequirementsParent).GetComponent<RequirementUI>());
}

void CraftingSlotUI::UpdateRequirementsUI(Inventory& inventory) {
    for (std::size_t i = 0; i < m_Requirements.size(); ++i) {
        const CraftRequirement& need = m_Item->m_Crafting.m_Blueprint[i];
        const bool hasEnough = inventory.HasItems({need}, ItemContainerFlags::Storage);
        m_Requirements[i]->Display(ItemDatabase::GetItemById(need.Item).m_Icon, "x" + std::to_string(need.Amount),
                                   RequirementUI::ColorOf(hasEnough));
    }
}

void CraftingSlotUI::PointerClicked(const engine::PointerEvent& e) {
    if (e.button == 0) Submit();
}

void CraftingUI::OnAttachment() {
    auto* inspector = GetModule<InventoryInspectManager>();
    auto* pockets = GetModule<Inventory>();
    if (!inspector || !pockets) return;
    inspector->onInspectStarted.Add(this, [this](InventoryInspectState) {
        if (m_CachedSlots.empty()) ListRecipes();
        ResetCraftingLevel();
        UpdateRequirements();
    });
    pockets->onInventoryChanged.Add(this, [this, inspector](ItemSlot*, ItemSlotChangeType type) {
        if (type != ItemSlotChangeType::PropertyChanged && inspector->IsInspecting()) UpdateRequirements();
    });
    m_CraftingLevelsGroup->onChange.Add(this, &CraftingUI::UpdateCraftingLevel);
}

void CraftingUI::ListRecipes() {
    for (const ItemInfo* item : ItemDatabase::GetAllItems()) {
        if (!item->m_Crafting.IsCraftable()) continue;
        auto& row = Instantiate(*m_Template, m_TemplateSpawnRect).Need<CraftingSlotUI>();
        row.DisplayItem(*item);
        row.onClick.Add(this, [this](const ItemInfo* wanted) {
            auto* maker = GetModule<CraftingManager>();
            if (maker && maker->IsCrafting()) return;  // the second half of a double click
            if (!maker || !maker->Craft(*wanted)) engine::Sound::Play("craft/refuse");
        });
        m_CachedSlots.emplace_back(&row);
    }
}

void CraftingUI::SetAvailableCraftingLevels(const std::vector<int>& levels) {
    for (std::size_t i = 0; i < m_CraftingLevels.size(); ++i)
        m_CraftingLevels[i]->Object().SetActive(std::ranges::find(levels, static_cast<int>(i)) != levels.end());
    const int highest = levels.empty() ? 0 : std::ranges::max(levels);
    m_CraftingLevelsGroup->ChooseQuietly(highest);
    UpdateCraftingLevel(highest);
}

void CraftingUI::UpdateCraftingLevel(int level) {
    for (const auto& row : m_CachedSlots) row->Object().SetActive(row->GetItemInfo()->m_Crafting.m_CraftLevel == level);
}

void CraftingUI::UpdateRequirements() {
    if (auto* pockets = GetModule<Inventory>())
        for (const auto& row : m_CachedSlots) row->UpdateRequirementsUI(*pockets);
}

void CraftingStationUI::Opened() { Need<CraftingUI>().SetAvailableCraftingLevels(Station()->CraftableLevels()); }

}  // namespace survival
