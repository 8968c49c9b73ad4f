/*
 * Sends an item to a suitable place in one step, chosen by where it lies, whether a station is
 * open, and its tag. Each case lists places in order of preference, and the first that takes the
 * item ends the search. A sound tells whether it moved.
 */
#include "survival/items/ItemAutoMover.h"

#include "engine/data/describe.h"
#include "engine/sound/Sound.h"
#include "survival/items/Inventory.h"
#include "survival/items/InventoryInspectManager.h"
#include "survival/items/ItemContainerUI.h"

namespace survival {

REGISTER_COMPONENT(ItemAutoMover)

void ItemAutoMover::TryAutoMove(const ItemSlotUI& slot) {
    using enum ItemContainerFlags;
    const std::shared_ptr<Item> item = slot.GetItem();
    const auto parent = item && slot.Parent() ? slot.Parent()->Container() : nullptr;
    auto* pockets = GetModule<Inventory>();
    const auto* inspector = GetModule<InventoryInspectManager>();
    // Leaves without a sound, unlike a move that was tried and refused.
    if (!parent || !parent->CanRemoveItems || !pockets || !inspector) return;

    const auto isOneOf = [&](const std::vector<ItemTagReference>& tags) {
        return std::ranges::find(tags, item->Info().m_Tag) != tags.end();
    };
    const bool isWieldable = isOneOf(m_WieldableTags), isClothing = isOneOf(m_ClothingTags);
    // Later places are tried only after AddOrSwap has failed for the earlier ones, so the order in
    // each list is the preference.
    const auto moveTo = [&](std::initializer_list<ItemContainerFlags> places) {
        return std::ranges::any_of(
            places, [&](ItemContainerFlags place) { return pockets->AddOrSwap(*parent, *slot.GetSlot(), place); });
    };
    auto* station = inspector->ExternalContainer();
    ItemContainer* opposite = station ? station->Contents() : nullptr;
    bool hasMoved;
    // Has to be asked before `opposite`: an item that comes out of the station must go to the
    // pockets, not into the station again.
    if (parent->Flag() == External) hasMoved = moveTo({Storage, isWieldable ? Holster : Nothing, Nothing});
    else if (opposite) hasMoved = opposite->AddOrSwap(*parent, *slot.GetSlot());
    else if (parent->Flag() != Storage) hasMoved = moveTo({Storage, Nothing});
    else if (isClothing) hasMoved = moveTo({Equipment, Holster, Nothing});
    else hasMoved = moveTo({isWieldable ? Holster : Nothing, Nothing});
    engine::Sound::Play(hasMoved ? "goods/toy_place" : "craft/refuse");
}

}  // namespace survival
