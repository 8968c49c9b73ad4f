#pragma once

#include "core/catalogue/ProductData.h"
#include "shopfloor/areas/ProductsInfoBase.h"

namespace shopfloor {
class PlaceableInteractInfoBase;
}

namespace customers {

/// Something that a customer came for.
struct CustomerBuyItemList {
    core::ProductData* productData = nullptr;
    int buyCount = 0;  // still wanted
};

/// Where something stood before a customer took it.
struct TakenFrom {
    engine::Ref<shopfloor::PlaceableInteractInfoBase> area;
    int index = 0;  // among what stands there
};

/// One kind of goods in a basket.
struct CustomerCart {
    core::ProductData* productData = nullptr;
    int itemCount = 0;
    double price = 0;  // dollars apiece, as when the first was taken
    std::vector<engine::Ref<shopfloor::ProductsInfoBase>> productInfoList;  // in the order in which they were taken
    std::vector<TakenFrom> takenFrom;                                       // in the same order
};

/// A customer's basket.
struct CustomerCartHolder {
    std::vector<CustomerCart> cart;

    /// Gives the price that counts: more of the same cost what the first did.
    double AddItemToCart(core::ProductData& product, double price, shopfloor::ProductsInfoBase& thing,
                         TakenFrom takenFrom = {});
    double GetTotalPrice() const;  // dollars; what is charged, shown and given change for
    int GetTotalProductCount() const;
};

/// Why a customer found no place at a till.
struct CustomerGetCashierPointInfo {
    bool showPointNotWalkableMessage = false;  // there is a free place, but no way to it
    bool hasCashierInScene = false;
    bool hasCustomerInAllCashierPoints = false;
};

}  // namespace customers
