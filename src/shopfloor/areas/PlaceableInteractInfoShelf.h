#pragma once

#include "shopfloor/areas/PlaceableInteractInfoBase.h"

namespace shopfloor {

/// A shelf board.
class PlaceableInteractInfoShelf : public PlaceableInteractInfoBase {
public:
    void MoveProductsToPlaceableArea(ProductsInfoBase& product, bool isPlayer) override;

protected:
    int* Stock(core::ProductData& product) const override { return &product.ShelfStock; }
    bool ShowsPacks() const override { return true; }

private:
    BOOST_DESCRIBE_CLASS(PlaceableInteractInfoShelf, (PlaceableInteractInfoBase), (), (), ())
};

}  // namespace shopfloor
