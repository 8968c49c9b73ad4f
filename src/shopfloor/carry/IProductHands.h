#pragma once

namespace shopfloor {

class ProductsInfoBase;

/// The player's hands, for those who put a loose product into them.
struct IProductHands {
    virtual ~IProductHands() = default;
    virtual void MoveProduct(ProductsInfoBase& product) = 0;
};

}  // namespace shopfloor
