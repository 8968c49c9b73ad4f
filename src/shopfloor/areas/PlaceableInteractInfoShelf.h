#pragma once

#include "shopfloor/areas/PlaceableInteractInfoBase.h"

namespace shopfloor {

/// A shelf board.
class PlaceableInteractInfoShelf : public PlaceableInteractInfoBase {
public:
    void AddProduct(ProductsInfoBase& product) override;
    void RemoveProduct(ProductsInfoBase& product) override;
    void MoveProductsToPlaceableArea(ProductsInfoBase& product, bool isPlayer) override;
    void OnGameLoad() override;

private:
    BOOST_DESCRIBE_CLASS(PlaceableInteractInfoShelf, (PlaceableInteractInfoBase), (), (), ())
};

}  // namespace shopfloor
