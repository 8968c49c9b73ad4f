#pragma once

#include "core/catalogue/ProductData.h"
#include "core/catalogue/catalogue.h"

namespace core {

struct BrandSaveData;

/// The products of a brand in the order in which the shop lists them.
class ProductsOwnedBrandScriptableObjects : public engine::Asset {
public:
    std::vector<engine::Ref<ProductScriptableObjects>> productsOwnedBrandList;

    BOOST_DESCRIBE_CLASS(ProductsOwnedBrandScriptableObjects, (engine::Asset), (productsOwnedBrandList), (), ())
};

/// A maker of toy cars or of skill cards. The player buys the right to order from it once.
struct BrandsData {
    std::string name;       // no other brand has it
    int unlockLevel = 0;    // of the player
    int unlockPrice = 0;    // dollars
    std::string brandIcon;  // a picture
    engine::Ref<ProductsOwnedBrandScriptableObjects> productsOwnedBrand;
    std::vector<int> childProductsUnlockLevels{0, 0, 0, 0};  // of the player, for each product; the first needs none

    /// Whether the player has bought it; null when there is no game.
    BrandSaveData* brandSaveData() const;

    BOOST_DESCRIBE_CLASS(BrandsData, (),
                         (name, unlockLevel, unlockPrice, brandIcon, productsOwnedBrand, childProductsUnlockLevels), (),
                         ())
};

class BrandsScriptableObjects : public engine::Asset {
public:
    bool unlockInStart = false;  // belongs to the player from the start of a game
    BrandsData brandsData;

    BOOST_DESCRIBE_CLASS(BrandsScriptableObjects, (engine::Asset), (unlockInStart, brandsData), (), ())
};

/// A catalogue of brands; there is one for products and one for skill cards.
class BaseBrandsScriptableObjects : public engine::Asset {
public:
    std::vector<engine::Ref<BrandsScriptableObjects>> allBrandsDataList;

    BOOST_DESCRIBE_CLASS(BaseBrandsScriptableObjects, (engine::Asset), (allBrandsDataList), (), ())

protected:
    void WhenLoaded() override { FillFromFolder(allBrandsDataList, *this); }
};

}  // namespace core
