#pragma once

#include "shopfloor/areas/PlaceableInteractInfoBase.h"

namespace shopfloor {

/// A shelf board. While the player holds goods that fit there, a green line stays round it.
class PlaceableInteractInfoShelf : public PlaceableInteractInfoBase {
public:
    void MoveProductsToPlaceableArea(ProductsInfoBase& product, bool isPlayer) override;
    /// What the player holds next; null: nothing.
    void ShowRoomFor(const ProductsInfoBase* held);

protected:
    void WhenCreated() override;
    int* Stock(core::ProductData& product) const override { return &product.ShelfStock; }
    bool ShowsPacks() const override { return true; }

private:
    void ShowLines();

    bool showsRoom = false;
    engine::Ref<engine::SceneObject> emptyLine;  // in place of goods that could have one; made when first needed

    BOOST_DESCRIBE_CLASS(PlaceableInteractInfoShelf, (PlaceableInteractInfoBase), (), (), ())
};

}  // namespace shopfloor
