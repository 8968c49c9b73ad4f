#pragma once

#include "core/record/ProductSaveData.h"

#include <deque>

namespace core {

/// The prices of all products. The player record's data check sees to it that every product of the catalogue has some.
/// A record stays where it is until another game begins or is loaded: ask for it each time, or for as long as a screen
/// is open.
struct ProductsSaveDataHolder {
    std::deque<ProductSaveData> productsList;

    /// For a product that has none yet.
    void AddNewSaveData(int specialId, float marketPrice, bool isUnlocked, float profitMargin);
    ProductSaveData* GetProductBySpecialId(int specialId);  // null when there is none
    bool HasProduct(int specialId) { return GetProductBySpecialId(specialId); }
    bool IsUnlocked(int specialId);

    BOOST_DESCRIBE_CLASS(ProductsSaveDataHolder, (), (productsList), (), ())
};

}  // namespace core
