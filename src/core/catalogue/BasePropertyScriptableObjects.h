#pragma once

#include "engine/graphics/Material.h"

namespace core {

/// Materials that are looked up by their names: one for each brand.
class BrandsPropertyScriptableObjects : public engine::Asset {
public:
    std::vector<engine::Ref<engine::Material>> materials;

    /// The first one, and an error in the log, when there is none of this name; null when there are none at all.
    engine::Material* GetBrandMaterialByBrandName(std::string_view brandName) const;

    BOOST_DESCRIBE_CLASS(BrandsPropertyScriptableObjects, (engine::Asset), (materials), (), ())
};

/// The same for products, where not every product needs one.
class ProductsPropertyScriptableObjects : public engine::Asset {
public:
    std::vector<engine::Ref<engine::Material>> materials;

    engine::Material* GetProductPropertyMaterialByProductName(std::string_view productName) const;  // null: none

    BOOST_DESCRIBE_CLASS(ProductsPropertyScriptableObjects, (engine::Asset), (materials), (), ())
};

/// Materials that many things share.
class BasePropertyScriptableObjects : public engine::Asset {
public:
    engine::Ref<BrandsPropertyScriptableObjects> brandPropertScriptableObject;
    engine::Ref<ProductsPropertyScriptableObjects> productsPropertScriptableObjects;
    engine::Ref<ProductsPropertyScriptableObjects> storageBoxProductsPropertScriptableObjects;
    engine::Ref<engine::Material> packetPlasticMat, transparentMat;

    BOOST_DESCRIBE_CLASS(BasePropertyScriptableObjects, (engine::Asset),
                         (brandPropertScriptableObject, productsPropertScriptableObjects,
                          storageBoxProductsPropertScriptableObjects, packetPlasticMat, transparentMat),
                         (), ())
};

}  // namespace core
