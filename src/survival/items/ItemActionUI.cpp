/*
 * Runs what a player can do with the selected item, one button for each action. A change of
 * selection makes ItemActionsUI ask each action whether it suits the item and show or hide its
 * button. A click leads to StartAction, which performs the action at once or hands it to
 * CustomActionManager as a timed one, and PerformAction then changes the slot. The item is left
 * alone until that last step, so a cancelled action has nothing to undo.
 */
#include "survival/items/ItemActionUI.h"

#include "engine/data/describe.h"
#include "engine/sound/Sound.h"
#include "player/CustomActionManager.h"
#include "player/characterModules.h"
#include "survival/items/Inventory.h"
#include "survival/items/InventoryInspectManager.h"
#include "survival/items/ItemContainerUI.h"
#include "survival/items/ItemDropHandler.h"
#include "survival/items/ItemSelectorUI.h"

#include <algorithm>
#include <cmath>

namespace survival {

using engine::Ref;
using engine::Sound;

// ItemActionUI isn't listed, since it is abstract and can't be created by itself.
REGISTER_COMPONENT(ItemActionsUI)
REGISTER_COMPONENT(EatActionUI)
REGISTER_COMPONENT(HealActionUI)
REGISTER_COMPONENT(EquipActionUI)
REGISTER_COMPONENT(DropActionUI)
REGISTER_COMPONENT(DismantleActionUI)

void ItemActionUI::OnAttachment() {
    Need<engine::Button>().onClick.Add(this, [this] {
        // Looked up at each click, so the action goes to the slot that is selected then.
        const auto* selector = GetComponentInParent<ItemSelectorUI>();
        if (ItemSlotUI* slot = selector ? selector->SelectedSlot() : nullptr) StartAction(*slot);
    });
}

void ItemActionUI::StartAction(ItemSlotUI& slot) {
    const std::shared_ptr<Item> item = slot.GetItem();
    // The test for an item has to come first, because the IsViableForItem methods read the item
    // without asking whether there is one.
    if (!item || !IsViableForItem(slot)) return;
    // Holding the item keeps it alive while the action lasts, so that comparing pointers is
    // reliable: no new item can turn up at its address.
    const auto perform = [this, item, place = Ref<ItemSlotUI>(&slot)] {
        if (!place || place->GetItem() != item) return;  // it has gone elsewhere meanwhile
        Sound::Play(m_ActionEndSound);
        PerformAction(*place);
    };
    const float duration = GetDuration(*item);
    auto* actions = GetModule<player::CustomActionManager>();
    // An action of 0.01 seconds or less needs no progress display. It isn't held up by a running
    // action either, since the next test is for timed ones only.
    const bool isAtOnce = !actions || duration <= 0.01f;
    if (!isAtOnce && actions->CustomActionActive()) return;  // a second click doesn't begin anew
    Sound::Play(m_ActionStartSound);
    if (isAtOnce) return perform();
    // The button may be gone when the time is up. `perform` uses `this` directly, so it may run
    // only after `me` has been tested.
    const Ref<ItemActionUI> me = this;
    actions->StartAction({.Name = Name(),
                          .Description = engine::Phrase(m_ActionVerb).Now(),
                          .duration = duration,
                          .canCancel = true,
                          .OnCompleteCallbacks =
                              [me, perform] {
                                  if (me) perform();
                              },
                          .OnCanceledCallbacks =
                              [me] {
                                  if (me) Sound::Play(me->m_ActionCanceledSound);
                              }});
}

void ItemActionsUI::OnAttachment() {
    if (auto* selector = GetComponentInParent<ItemSelectorUI>(true))
        selector->m_SelectedSlotChangedCallback.Add(this, &ItemActionsUI::UpdateEnabledActions);
}

void ItemActionsUI::UpdateEnabledActions(const ItemSlotUI* slot) {
    // With nothing selected the buttons stay as they were.
    if (!slot || !slot->HasItem()) return;
    const auto* inspector = GetModule<InventoryInspectManager>();
    bool isYellow = inspector && !inspector->ExternalContainer();
    // Hidden buttons must be among these, as this loop is also what shows them again. Their order
    // matters: when two that suit the item are both marked as what it is for, the first becomes
    // yellow and the second stays milk.
    for (ItemActionUI* action : GetComponentsInChildren<ItemActionUI>(true)) {
        const bool isViable = action->IsViableForItem(*slot);
        action->Object().SetActive(isViable);
        if (!isViable) continue;
        const bool isMain = isYellow && action->IsWhatItIsFor();
        action->Need<engine::Button>().SetLacquer(isMain ? "sun" : "milk");
        if (isMain) isYellow = false;
    }
}

// Eating and healing

namespace {

// A missing property counts as 0, so food that says nothing of thirst leaves thirst as it is.
float ValueOf(Item& item, ItemPropertyReference property) {
    const ItemProperty* found = item.GetProperty(property);
    return found ? found->Float() : 0;
}

}  // namespace

// Having the property decides, whatever its value. Soup with both properties gets the button for
// food alone; water, which only stills thirst, gets the one with `isDrink` set.
bool EatActionUI::IsViableForItem(const ItemSlotUI& slot) const {
    Item& item = *slot.GetItem();
    const bool isFood = item.GetProperty(m_HungerRestoreProperty);
    return isDrink ? !isFood && item.GetProperty(m_ThirstRestoreProperty) : isFood;
}

void EatActionUI::PerformAction(ItemSlotUI& slot) {
    Item& item = *slot.GetItem();
    if (auto* hunger = GetModule<player::IHungerManager>())
        hunger->SetHunger(hunger->Hunger() + ValueOf(item, m_HungerRestoreProperty));
    if (auto* thirst = GetModule<player::IThirstManager>())
        thirst->SetThirst(thirst->Thirst() + ValueOf(item, m_ThirstRestoreProperty));
    // Comes last, because the slot lets go of the item when this was the last one, and its values
    // are read above.
    slot.GetSlot()->RemoveFromStack(1);
}

bool HealActionUI::IsViableForItem(const ItemSlotUI& slot) const {
    return slot.GetItem()->GetProperty(m_HealthRestoreProperty);
}

void HealActionUI::PerformAction(ItemSlotUI& slot) {
    if (auto* health = GetModule<player::IHealthManager>())
        health->RestoreHealth(ValueOf(*slot.GetItem(), m_HealthRestoreProperty));
    slot.GetSlot()->RemoveFromStack(1);
}

// Wearing and dropping

bool EquipActionUI::IsViableForItem(const ItemSlotUI& slot) const {
    const auto parent = slot.Parent() ? slot.Parent()->Container() : nullptr;
    // No button for what already lies where it would be taken.
    return parent && parent->Flag() != place &&
           std::ranges::find(m_ValidTags, slot.GetItem()->Info().m_Tag) != m_ValidTags.end();
}

void EquipActionUI::PerformAction(ItemSlotUI& slot) {
    if (auto* pockets = GetModule<Inventory>()) pockets->AddOrSwap(*slot.Parent()->Container(), *slot.GetSlot(), place);
}

bool DropActionUI::IsViableForItem(const ItemSlotUI& slot) const {
    return !slot.GetItem()->Info().cannotBeThrownGround;
}

void DropActionUI::PerformAction(ItemSlotUI& slot) {
    if (auto* drops = GetModule<ItemDropHandler>()) drops->DropItem(*slot.GetSlot());
}

// Taking apart

bool DismantleActionUI::IsViableForItem(const ItemSlotUI& slot) const {
    const CraftingSettings& crafting = slot.GetItem()->Info().m_Crafting;
    return crafting.AllowDismantle() && !crafting.m_Blueprint.empty();
}

// Counts the entries of the blueprint, not their amounts: three entries at 2 seconds each take 6
// seconds, even if one of them asks for ten pieces.
float DismantleActionUI::GetDuration(const Item& item) const {
    return m_DurationPerBlueprintItem * static_cast<float>(item.Info().m_Crafting.m_Blueprint.size());
}

void DismantleActionUI::PerformAction(ItemSlotUI& slot) {
    // A copy of the pointer, since the slot may let go of the item below while it is still being
    // read.
    const std::shared_ptr<Item> item = slot.GetItem();
    auto* drops = GetModule<ItemDropHandler>();
    // Leaves before anything is removed; otherwise the item would be lost with nobody to hand out
    // its parts.
    if (!drops) return;
    slot.GetSlot()->RemoveFromStack(1);  // first: its place may be needed
    for (const auto& part : item->TakeOff()) drops->AddOrDrop(part);
    const CraftingSettings& crafting = item->Info().m_Crafting;
    const ItemProperty* durability = item->GetProperty(m_DurabilityProperty);
    // An efficiency of 0.5 and a durability of 50 give 0.25. An item without durability counts as
    // unworn.
    const float share = crafting.m_DismantleEfficiency * (durability ? durability->Float() / 100 : 1);
    for (const CraftRequirement& part : crafting.m_Blueprint) {
        // Rounds up: a share of 0.25 of 5 pieces is 1.25 and gives 2. The small deduction keeps a
        // product like 3.0000002 from becoming 4, and makes a share of 0 give nothing.
        const int amount = static_cast<int>(std::ceil(share * static_cast<float>(part.Amount) - 0.001f));
        if (amount > 0) drops->AddOrDrop(std::make_shared<Item>(ItemDatabase::GetItemById(part.Item), amount));
    }
}

}  // namespace survival
