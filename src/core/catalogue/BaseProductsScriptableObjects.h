#pragma once

#include "core/catalogue/ProductData.h"
#include "core/catalogue/catalogue.h"

#include <map>
#include <optional>

namespace core {

/// The catalogue of products. A look-up that finds nothing gives the first product, so that a game goes on whatever its
/// save asks for.
///
///     ContainerManager::Instance()->baseProductsScriptableObjects->GetProductDataBySpecialId(303)
class BaseProductsScriptableObjects : public engine::Asset {
public:
    using Products = std::vector<engine::Ref<ProductScriptableObjects>>;

    Products allProductsDataList;

    ProductScriptableObjects* GetProductScriptableObjectBySpecialId(int specialId) const;
    ProductData* GetProductDataBySpecialId(int specialId) const;
    ProductData* GetCarProductByCarDataSpecialID(int cardataSOspecialId) const;
    ProductScriptableObjects* GetProductsDataRandom() const;  // null when there are no products

    // In the catalogue's order, worked out once in each scene.
    const Products& GetCarList(QualityType qualityType);
    const Products& GetAllCarList();
    const Products& GetCombinedBoxesProductList();  // from common to special
    const Products& GetPaintableCarsList();

    /// Which rarity a number drawn from 0..100 stands for: the smaller, the rarer.
    static RarityValue SetRarityValue(double value);

    /// A new game begins: forgets the lists and what was in stock.
    void StartUp();

protected:
    void WhenLoaded() override { FillFromFolder(allProductsDataList, *this); }

private:
    template <class Fits>
    Products Select(Fits fits) const;

    std::map<QualityType, Products> carsListDictionary;
    std::optional<Products> AllCarList, AllCombinedProductsList, paintableCarsList;

    BOOST_DESCRIBE_CLASS(BaseProductsScriptableObjects, (engine::Asset), (allProductsDataList), (), ())
};

}  // namespace core
