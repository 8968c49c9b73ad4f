#pragma once

#include "core/catalogue/productEnums.h"
#include "engine/data/Template.h"
#include "engine/graphics/Material.h"

namespace core {

/// A garment that the player may paint.
struct PaintableProductData {
    std::string specialId;
    std::string icon;  // a picture
    PersonType personType = PersonType::None;
    ProductsType productsType = ProductsType::None;
    int unlockLevel = 0;                // of the player
    bool unlockByClothingPass = false;  // a reward of the season pass
    engine::Ref<engine::Material> baseMaterial;

    BOOST_DESCRIBE_CLASS(PaintableProductData, (),
                         (specialId, icon, personType, productsType, unlockLevel, unlockByClothingPass, baseMaterial),
                         (), ())
};

struct PaintableShoppingBagData {
    int ID = 0;
    int prefabIndex = 0;
    engine::Ref<engine::Template> prefab;
    std::string icon;  // a picture

    BOOST_DESCRIBE_CLASS(PaintableShoppingBagData, (), (ID, prefabIndex, prefab, icon), (), ())
};

/// A pattern for things that the player paints.
struct DesignTextureData {
    std::string specialId;
    int index = 0;
    float smoothness = 0, metallic = 0;  // 0..1
    std::string texture, icon;           // pictures
    bool unlockByClothingPass = false;   // a reward of the season pass

    BOOST_DESCRIBE_CLASS(DesignTextureData, (),
                         (specialId, index, smoothness, metallic, texture, icon, unlockByClothingPass), (), ())
};

struct UnlockableStickersData {
    std::string specialId;
    std::string stickerSprite;  // a picture

    BOOST_DESCRIBE_CLASS(UnlockableStickersData, (), (specialId, stickerSprite), (), ())
};

class UnlockableStickerScriptableObject : public engine::Asset {
public:
    UnlockableStickersData unlockableStickerData;

    BOOST_DESCRIBE_CLASS(UnlockableStickerScriptableObject, (engine::Asset), (unlockableStickerData), (), ())
};

struct StickersData {
    std::vector<std::string> defaultStickersList;  // pictures
    std::vector<engine::Ref<UnlockableStickerScriptableObject>> unlockableStickersList;

    BOOST_DESCRIBE_CLASS(StickersData, (), (defaultStickersList, unlockableStickersList), (), ())
};

/// What the player can paint, and with what.
class ProductPaintSettingsScriptableObject : public engine::Asset {
public:
    engine::Ref<engine::Material> maleWorkerTshirtMaterial, femaleWorkerTshirtMaterial;
    StickersData stickersData;
    std::vector<PaintableProductData> paintableProductsTypeList;
    std::vector<PaintableShoppingBagData> paintableShoppingBagDataList;
    std::vector<engine::Ref<engine::Material>> shoppingBagColorMaterialList;  // white, black
    std::vector<DesignTextureData> designTexturesList;

    /// The first bag when there is none of this id; null when there are none at all.
    const PaintableShoppingBagData* GetShoppingBagByID(int ID) const;

    BOOST_DESCRIBE_CLASS(ProductPaintSettingsScriptableObject, (engine::Asset),
                         (maleWorkerTshirtMaterial, femaleWorkerTshirtMaterial, stickersData, paintableProductsTypeList,
                          paintableShoppingBagDataList, shoppingBagColorMaterialList, designTexturesList),
                         (), ())
};

}  // namespace core
