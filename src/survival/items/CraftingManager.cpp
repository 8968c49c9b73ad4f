#include "survival/items/CraftingManager.h"

#include "engine/data/describe.h"
#include "engine/sound/Sound.h"
#include "player/CustomActionManager.h"
#include "survival/items/Inventory.h"
#include "survival/items/ItemDropHandler.h"

namespace survival {

using engine::Phrase;

REGISTER_COMPONENT(CraftingManager)

bool CraftingManager::Craft(const ItemInfo& itemInfo) {
    auto* pockets = GetModule<Inventory>();
    auto* actions = GetModule<player::CustomActionManager>();
    if (!pockets || !actions || actions->CustomActionActive() || !itemInfo.m_Crafting.IsCraftable() ||
        !pockets->HasItems(itemInfo.m_Crafting.m_Blueprint, ItemContainerFlags::Storage))
        return false;
    m_CurrentItemToCraft = &itemInfo;
    actions->StartAction({.Name = "Crafting",
                          .Description = Phrase::Entry("Camp/making", {{"name", itemInfo.Title()}}).Now(),
                          .duration = itemInfo.m_Crafting.m_CraftDuration,
                          .canCancel = true,
                          .OnCompleteCallbacks = [this] { Finish(); },
                          .OnCanceledCallbacks = [this] { End(); }});
    engine::Sound::Play(m_CraftSound);
    onCraftingStart.Raise(&itemInfo);
    return true;
}

void CraftingManager::CancelCrafting() {
    if (auto* actions = GetModule<player::CustomActionManager>(); actions && m_CurrentItemToCraft)
        actions->TryCancelAction();
}

void CraftingManager::Finish() {
    const ItemInfo& made = *m_CurrentItemToCraft;
    auto* drops = GetModule<ItemDropHandler>();
    if (drops && GetModule<Inventory>()->TakeItems(made.m_Crafting.m_Blueprint, ItemContainerFlags::Storage))
        drops->AddOrDrop(std::make_shared<Item>(made));
    End();
}

void CraftingManager::End() {
    m_CurrentItemToCraft = nullptr;
    onCraftingEnd.Raise();
}

}  // namespace survival
