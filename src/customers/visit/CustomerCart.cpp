#include "customers/visit/CustomerCart.h"

#include "shopfloor/areas/PlaceableInteractInfoBase.h"

#include <algorithm>

namespace customers {

double CustomerCartHolder::AddItemToCart(core::ProductData& product, double price, shopfloor::ProductsInfoBase& thing,
                                         TakenFrom takenFrom) {
    auto line = std::find_if(cart.begin(), cart.end(),
                             [&](const CustomerCart& l) { return l.productData->specialId == product.specialId; });
    if (line == cart.end()) line = cart.insert(line, {.productData = &product, .price = price});
    ++line->itemCount;
    line->productInfoList.emplace_back(&thing);
    line->takenFrom.push_back(takenFrom);
    return line->price;
}

double CustomerCartHolder::GetTotalPrice() const {
    double total = 0;
    for (const CustomerCart& line : cart) total += line.price * line.itemCount;
    return total;
}

int CustomerCartHolder::GetTotalProductCount() const {
    int count = 0;
    for (const CustomerCart& line : cart) count += line.itemCount;
    return count;
}

}  // namespace customers
