#pragma once

#include "player/Interactable.h"
#include "shopfloor/areas/PlaceableInteractInfoBase.h"

namespace shopfloor {

class ShelfSaleControl;
struct HeldThings;

/// Base of the places on furniture as the player uses them: what goes there is put down and taken with the first two
/// buttons, and the third moves the furniture.
class PlaceableInteractBase : public player::Interactable {
public:
    engine::Ref<PlaceableInteractInfoBase> placeableInteractInfo;  // what it serves

    void OnHoverStart(player::ICharacter& character) override;
    void OnHoverEnd(player::ICharacter& character) override;
    void OnInteractThirdButton(player::ICharacter& character) override;

protected:
    void WhenCreated() override;
    /// What each button does now.
    virtual void UpdateHoverStatus(player::ICharacter& character) = 0;
    void Offer(int button, bool on, const char* table = nullptr, const char* key = nullptr);
    /// What can be done with free hands: to move the furniture, and to take the place off sale.
    void OfferFurniture(const HeldThings& held);
    /// Goods are moved: the line round them is gone until they have come to rest.
    void HideOutline();

private:
    void Refresh();

    engine::Ref<player::ICharacter> user;  // who aims at it, or did last
    engine::Ref<Placeable> placeable;
    engine::Ref<ShelfSaleControl> shelfSaleControl;
    bool carryOnInteract = false;  // the furniture is lifted into the arms instead of being moved about

    BOOST_DESCRIBE_CLASS(PlaceableInteractBase, (player::Interactable), (placeableInteractInfo), (), (carryOnInteract))
};

}  // namespace shopfloor
