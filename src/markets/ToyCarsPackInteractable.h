#pragma once

#include "engine/base/Money.h"
#include "player/Interactable.h"
#include "shopfloor/areas/ToyCarsCardProduct.h"

namespace markets {

class PackSeller;

/// A toy car on its card, for sale in the hunt house or from the black market's cart. The player can take it and look
/// at it; what the keys do then is up to the seller.
class ToyCarsPackInteractable : public player::Interactable {
public:
    engine::Ref<PackSeller> seller;
    engine::Ref<engine::Transform> home;  // where the seller has laid it

    void Show(core::ProductScriptableObjects& car);
    const core::ProductData& Car() const { return Need<shopfloor::ToyCarsCardProduct>().localProductData->productData; }
    engine::Money MarketPrice() const;  // in whole cents, as it is shown
    bool IsMissing() const;             // the player has none of these cars

    void OnHoverStart(player::ICharacter& character) override;
    void OnInteract(player::ICharacter& character) override;

    /// Before the player's eyes: `place` is metres to the right, up and ahead. It can't be taken from there.
    void ComeToHand(engine::Vec3 place, engine::Vec3 euler);
    void GoTo(engine::Transform& place);  // back, or into a visitor's hand
    void Throw();                         // from the hand; it can be taken again a second later
    void Vanish();

private:
    engine::Ref<engine::SceneObject> handLight;  // and what its car can do

    BOOST_DESCRIBE_CLASS(ToyCarsPackInteractable, (player::Interactable), (), (), (handLight))
};

}  // namespace markets
