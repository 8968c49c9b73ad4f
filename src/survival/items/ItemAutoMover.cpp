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
    if (!parent || !parent->CanRemoveItems || !pockets || !inspector) return;

    const auto isOneOf = [&](const std::vector<ItemTagReference>& tags) {
        return std::ranges::find(tags, item->Info().m_Tag) != tags.end();
    };
    const bool isWieldable = isOneOf(m_WieldableTags), isClothing = isOneOf(m_ClothingTags);
    const auto moveTo = [&](std::initializer_list<ItemContainerFlags> places) {
        return std::ranges::any_of(
            places, [&](ItemContainerFlags place) { return pockets->AddOrSwap(*parent, *slot.GetSlot(), place); });
    };
    bool hasMoved;
    if (auto* station = inspector->ExternalContainer(); station && station->Contents()) {
        hasMoved = parent->Flag() == External ? moveTo({Storage, isWieldable ? Holster : Nothing, Nothing})
                                              : station->Contents()->AddOrSwap(*parent, *slot.GetSlot());
    } else if (parent->Flag() == Storage) {
        hasMoved = isClothing    ? moveTo({Equipment, Holster, Nothing})
                   : isWieldable ? moveTo({Holster, Nothing})
                                 : moveTo({Nothing});
    } else if (parent->Flag() == Equipment || parent->Flag() == Holster)
        hasMoved = moveTo({Storage, External, Nothing});
    else hasMoved = moveTo({Nothing});
    engine::Sound::Play(hasMoved ? "goods/toy_place" : "craft/refuse");
}

}  // namespace survival
