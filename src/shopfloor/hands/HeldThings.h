#pragma once

#include "shopfloor/carry/CarryController.h"
#include "shopfloor/hands/InteractProductsHandler.h"

namespace shopfloor {

/// What the player has in hand at this moment: loose products, or a whole thing in both arms.
struct HeldThings {
    explicit HeldThings(const player::ICharacter& character);

    CarryController* arms;              // null: can't carry
    InteractProductsHandler* products;  // null: can't hold any

    Carryable* Thing() const { return arms ? arms->currentCarryable.Get() : nullptr; }
    bool HasProducts() const { return products && products->HasProductInHand(); }
    bool IsFree() const { return !Thing() && !HasProducts(); }
    /// The inside of the box in the arms; null when it is something else.
    PlaceableInteractInfoBase* Box() const;
    bool IsBoxShut() const;
    /// One product, for as long as a button is held; a refusal is explained once.
    void Move(PlaceableInteractInfoBase& from, PlaceableInteractInfoBase& to) const;
    /// Where the loose products are.
    PlaceableInteractInfoBase& Hold() const {
        return products->GetPlaceableInteractInfoBase(products->CarryingProductType);
    }
    /// Of the player's hands, for this product.
    PlaceableInteractInfoBase& HoldFor(const ProductsInfoBase& product) const {
        return products->GetPlaceableInteractInfoBase(product.Data().productType);
    }
};

}  // namespace shopfloor
