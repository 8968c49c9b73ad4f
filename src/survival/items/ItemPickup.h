#pragma once

#include "core/saves/ISaveableComponent.h"
#include "engine/sound/SoundClip.h"
#include "player/Interactable.h"
#include "survival/items/ItemContainer.h"

namespace survival {

/// An item, or a whole stack, that lies about and can be picked up.
class ItemPickup : public player::Interactable, public core::ISaveableComponent {
public:
    const std::shared_ptr<Item>& GetItem() const { return m_ItemInstance; }
    /// From now on it stands for this item; before its first frame in place of the one that data gave it.
    virtual void LinkWithItem(std::shared_ptr<Item> item);

    void OnInteract(player::ICharacter& character) override;

    /// "Picked up Apple x 3", in the middle of the screen; without the number for what was single.
    static void SayPickedUp(const ItemInfo& item, int count, bool wasSingle);

    SaveList SaveMembers() override;
    void LoadMembers(const SaveList& members) override;

protected:
    void WhenStarted() override;

private:
    ItemReference m_Item = ItemDatabase::NullItem.m_Id;  // what it begins with
    int m_ItemCount = 1;
    ItemContainerFlags m_PrimaryFlags = ItemContainerFlags::Storage;  // where it goes, as long as there is room
    engine::SoundClip m_PickUpSound;
    std::string takenEvent;  // noted when all of it has been taken; see GAFerrow
    std::shared_ptr<Item> m_ItemInstance;
    double m_NextTimeCanInteract = 0;  // game time

    BOOST_DESCRIBE_CLASS(ItemPickup, (player::Interactable), (), (),
                         (m_Item, m_ItemCount, m_PrimaryFlags, m_PickUpSound, takenEvent))
};

}  // namespace survival
