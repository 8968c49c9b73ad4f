#pragma once

#include <boost/describe/class.hpp>

#include <string>
#include <vector>

namespace computer {

/// One of the products that an online order asks for.
struct OnlineOrderProductsData {
    int ProductsSpecialId = 0;
    int ProductsCount = 0;
    int completedProductsCount = 0;  // handed over

    bool IsComplete() const { return completedProductsCount >= ProductsCount; }

    BOOST_DESCRIBE_CLASS(OnlineOrderProductsData, (), (ProductsSpecialId, ProductsCount, completedProductsCount), (),
                         ())
};

/// What a customer orders from afar.
struct OrderSaveData {
    std::string OrderId;  // no other order has it
    int orderTextID = 0;  // of the customer's message
    int avatarIndex = 0;  // in the catalogue's pictures of customers
    std::vector<OnlineOrderProductsData> productsDataList;
    int OrderPrice = 0;                      // dollars
    float CountDownTime = 0;                 // seconds for the player once it is accepted
    int OrderStartDay = 0, OrderEndDay = 0;  // of the world clock; gone from the end day on

    /// Asks for a few products that the player can have in the shop.
    void GenerateRandomNewOrder();
    bool IsOrderDayFineshed(int today) const { return today >= OrderEndDay; }

    BOOST_DESCRIBE_CLASS(OrderSaveData, (),
                         (OrderId, orderTextID, avatarIndex, productsDataList, OrderPrice, CountDownTime, OrderStartDay,
                          OrderEndDay),
                         (), ())
};

}  // namespace computer
