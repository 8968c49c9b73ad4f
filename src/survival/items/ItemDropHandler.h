#pragma once

#include "player/ObjectDropHandler.h"
#include "survival/items/ItemContainer.h"

#include <deque>

namespace survival {

/// Throws items out of a character's pockets into the world, where they can be picked up again: one by itself as what
/// it is, a handful in a sack.
class ItemDropHandler : public player::ObjectDropHandler {
public:
    /// The item leaves the pockets at once, and appears after `dropDelay` seconds, or before the game is saved.
    void DropItem(std::shared_ptr<Item> item, float dropDelay = 0);
    void DropItem(ItemSlot& slot, float dropDelay = 0);
    /// Into the pockets, and what finds no room there onto the ground. The player is told so.
    void AddOrDrop(const std::shared_ptr<Item>& item, ItemContainerFlags flags = ItemContainerFlags::Storage);

protected:
    void WhenCreated() override;

private:
    void DropNext();
    void Drop(const std::shared_ptr<Item>& item);

    player::ObjectDropSettings m_ItemDropSettings;
    engine::Ref<engine::Template> m_SackPrefab;

    std::deque<std::shared_ptr<Item>> leaving;  // neither in the pockets nor in the world

    BOOST_DESCRIBE_CLASS(ItemDropHandler, (player::ObjectDropHandler), (), (), (m_ItemDropSettings, m_SackPrefab))
};

}  // namespace survival
