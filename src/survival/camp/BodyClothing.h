#pragma once

#include "core/saves/ISaveableComponent.h"
#include "engine/sound/SoundClip.h"
#include "player/Interactable.h"
#include "survival/items/Inventory.h"

namespace survival {

enum class ClothingType { Torso, Head, Legs, Feet, Hands };
BOOST_DESCRIBE_ENUM(ClothingType, Torso, Head, Legs, Feet, Hands)

/// Dresses a body in pieces that are part of it and switched off while they aren't worn: one for each part of it.
class BodyClothing : public engine::Component {
public:
    struct ClothingItem {
        ItemReference Item = 0;  // what it is in the pockets
        ClothingType Type = ClothingType::Torso;
        engine::Ref<engine::SceneObject> Object;
        std::vector<engine::Ref<engine::SceneObject>> Hides;  // parts of the body that would show through
        std::vector<std::string> BlendshapesToEnable;         // weights of the Morphs of everything that is worn
        BOOST_DESCRIBE_CLASS(ClothingItem, (), (Item, Type, Object, Hides, BlendshapesToEnable), (), ())
    };

    /// In place of what was worn there. Nothing happens when no piece stands for this item.
    void ShowClothing(ItemReference item);
    void HideClothing(ItemReference item);
    void HideAllClothing();

    const ClothingItem* PieceFor(ItemReference item) const;  // null: none
    const std::vector<ClothingItem>& Clothing() const { return m_Clothing; }

private:
    void Update();

    std::vector<ClothingItem> m_Clothing;
    std::vector<const ClothingItem*> m_ActiveClothes;  // in the order in which they were put on

    BOOST_DESCRIBE_CLASS(BodyClothing, (engine::Component), (ShowClothing, HideClothing, HideAllClothing), (),
                         (m_Clothing))
};

/// Tries on the clothes that a character has with them, one after the other, and at last gives all of them back. Sits
/// beside a BodyClothing.
class Scarecrow : public player::Interactable, public core::ISaveableComponent {
public:
    void OnHoverStart(player::ICharacter& character) override;
    void OnInteract(player::ICharacter& character) override;

    SaveList SaveMembers() override { return {worn}; }
    void LoadMembers(const SaveList& members) override;

protected:
    void WhenCreated() override { m_Clothes = GetComponent<BodyClothing>(); }

private:
    std::shared_ptr<Item> Next(player::ICharacter& character) const;
    void GiveBack(Inventory& pockets, const std::function<bool(const Item&)>& which);
    void SayWhatComes(player::ICharacter& character);

    engine::SoundClip m_Sound;

    engine::Ref<BodyClothing> m_Clothes;
    std::vector<std::shared_ptr<Item>> worn;

    BOOST_DESCRIBE_CLASS(Scarecrow, (player::Interactable), (), (), (m_Sound))
};

}  // namespace survival
