#pragma once

#include "engine/sound/SoundClip.h"
#include "player/Character.h"
#include "survival/items/ItemDatabase.h"

namespace survival {

/// Makes one thing after the other out of what the player carries. That is taken only when the thing is ready, and all
/// of it or nothing.
class CraftingManager : public player::CharacterBehaviour {
public:
    engine::Event<const ItemInfo*> onCraftingStart;
    engine::Event<> onCraftingEnd;  // made, or given up

    bool IsCrafting() const { return m_CurrentItemToCraft; }
    /// False when something is missing, or another thing is being made.
    bool Craft(const ItemInfo& itemInfo);
    void CancelCrafting();

private:
    void Finish();
    void End();

    engine::SoundClip m_CraftSound;
    const ItemInfo* m_CurrentItemToCraft = nullptr;

    BOOST_DESCRIBE_CLASS(CraftingManager, (player::CharacterBehaviour), (CancelCrafting), (), (m_CraftSound))
};

}  // namespace survival
