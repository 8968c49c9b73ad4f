#pragma once

#include "player/PlayerUIBehaviour.h"
#include "survival/items/ItemDatabase.h"

namespace survival {

class ItemSlotUI;

/// Above all slots of the open backpack: moves an item at once to where it fits best. That is the other side while a
/// station is open; otherwise tools go into the holster and clothes are put on, and both come back in the same way.
class ItemAutoMover : public player::PlayerUIBehaviour {
public:
    void TryAutoMove(const ItemSlotUI& slot);

private:
    std::vector<ItemTagReference> m_WieldableTags, m_ClothingTags;

    BOOST_DESCRIBE_CLASS(ItemAutoMover, (player::PlayerUIBehaviour), (), (), (m_WieldableTags, m_ClothingTags))
};

}  // namespace survival
