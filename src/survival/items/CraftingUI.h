#pragma once

#include "engine/ui/Toggle.h"
#include "survival/items/CraftingManager.h"
#include "survival/items/Inventory.h"
#include "survival/items/RequirementUI.h"
#include "survival/items/StationUI.h"
#include "ui/SlotUI.h"

namespace survival {

/// One thing that can be made, and what it takes. The template ui/camp/craft_row is one; a click makes it.
class CraftingSlotUI : public ui::SlotUI {
public:
    engine::Event<const ItemInfo*> onClick;

    const ItemInfo* GetItemInfo() const { return m_Item; }
    void DisplayItem(const ItemInfo& item);
    void UpdateRequirementsUI(Inventory& inventory);

    void PointerClicked(const engine::PointerEvent& e) override;

protected:
    void Submit() override { onClick.Raise(m_Item); }

private:
    engine::Ref<engine::Label> m_ItemName, m_ItemDescription, m_Duration;
    engine::Ref<engine::UiImage> m_ItemIcon;
    engine::Ref<engine::Transform> m_RequirementsParent;
    engine::Ref<engine::Template> m_RequirementTemplate;
    std::vector<engine::Ref<RequirementUI>> m_Requirements;
    const ItemInfo* m_Item = nullptr;

    BOOST_DESCRIBE_CLASS(CraftingSlotUI, (ui::SlotUI), (), (),
                         (m_ItemName, m_ItemDescription, m_Duration, m_ItemIcon, m_RequirementsParent,
                          m_RequirementTemplate))
};

/// What the player can make, by levels: the first by hand, the others at a crafting table.
class CraftingUI : public player::PlayerUIBehaviour {
public:
    void OnAttachment() override;
    /// Shows the tabs of these levels, and chooses the highest.
    void SetAvailableCraftingLevels(const std::vector<int>& levels);
    void ResetCraftingLevel() { SetAvailableCraftingLevels({0}); }
    void UpdateCraftingLevel(int level);

private:
    void ListRecipes();
    void UpdateRequirements();

    engine::Ref<engine::ToggleGroup> m_CraftingLevelsGroup;
    std::vector<engine::Ref<engine::Toggle>> m_CraftingLevels;  // the tab of each level
    engine::Ref<engine::Template> m_Template;
    engine::Ref<engine::Transform> m_TemplateSpawnRect;
    std::vector<engine::Ref<CraftingSlotUI>> m_CachedSlots;  // of everything that can be made

    BOOST_DESCRIBE_CLASS(CraftingUI, (player::PlayerUIBehaviour), (UpdateCraftingLevel), (),
                         (m_CraftingLevelsGroup, m_CraftingLevels, m_Template, m_TemplateSpawnRect))
};

/// A table at which more can be made than by hand.
class CraftStation : public player::Interactable {
public:
    const std::vector<int>& CraftableLevels() const { return m_CraftableLevels; }

private:
    std::vector<int> m_CraftableLevels;

    BOOST_DESCRIBE_CLASS(CraftStation, (player::Interactable), (), (), (m_CraftableLevels))
};

/// Beside the CraftingUI: opens it with the levels of the table that is used.
class CraftingStationUI : public StationUI<CraftStation> {
private:
    void Opened() override;
    void Closed() override {}

    BOOST_DESCRIBE_CLASS(CraftingStationUI, (StationUI<CraftStation>), (), (), ())
};

}  // namespace survival
