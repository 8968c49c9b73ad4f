#pragma once

#include "core/catalogue/productEnums.h"
#include "engine/data/Template.h"
#include "engine/graphics/Material.h"
#include "engine/text/Texts.h"

#include <string>
#include <vector>

namespace core {

class BaseSkillDataSO;
class CarDataSO;
class ProductScriptableObjects;
class TrackDataSO;
struct ProductSaveData;

/// Everything that the shop orders, stocks, sells or opens: a car in its pack, a box full of cars, a skill card, a race
/// track. The game names products by their specialId; what they cost at the moment stands in ProductSaveData.
struct ProductData {
    int specialId = 0;  // no other product and no furniture has it
    ProductType productType = ProductType::None;
    engine::TextEntry name;             // of what is neither a car nor a skill; for players see Name()
    float unitPrice = 2.5f;             // dollars that a single one costs the shop, before prices drift
    int unlockLevel = 0;                // of the player
    bool isBigBox = false;              // ordered in large packs
    bool useChart = false;              // its price drifts
    float clothingPassMarketPrice = 0;  // dollars that it is said to be worth as a reward of the season pass

    // On shelves and in the hand.
    ProductPlacePointType placePointType = ProductPlacePointType::Normal;
    SaleSpeedType saleSpeed = SaleSpeedType::Fast;
    float height = 0.1f;                          // metres of one in a stack
    engine::Ref<engine::Template> productPrefab;  // brings its own look

    // Pictures for screens.
    std::string marketIcon;        // none: the shape of its prefab. Of a car: as it looks in this game
    std::string bigBoxMarketIcon;  // of the large pack
    std::string cardMainTexture;   // on the card of a skill

    // A car.
    engine::Ref<CarDataSO> carDataSO;
    RarityValue rarityValue = RarityValue::COMMON;
    bool isSouvenir = false;
    bool showInSouvenirList = false;       // in the collection among the souvenirs instead of its series
    bool isEventActive = false;            // belongs to an event that is on
    bool carFeaturesPositionDown = false;  // its card tells what it can do below the car instead of above
    bool particelHave = false;
    engine::Ref<engine::Template> particelPrefab;  // sparkles round its card
    bool addToSteamStatOutOfTheBox = false;        // a statistic counts how often it came out of a box
    std::string statName;                          // that statistic

    // A skill card, a race track.
    engine::Ref<BaseSkillDataSO> skillDataSO;
    engine::Ref<TrackDataSO> trackDataSO;

    // A box, and what it may hold.
    QualityType supriseBoxType = QualityType::None;
    std::vector<engine::Ref<ProductScriptableObjects>> productsOwnedList;  // cars
    std::vector<engine::Ref<ProductScriptableObjects>> skillList;
    engine::Ref<ProductScriptableObjects> megaProductBoxProductBoxData;  // the boxes inside a mega box
    engine::Ref<engine::Template> openableProductPrefab;                 // the box of cars as it is opened
    engine::Ref<engine::Template> openableSkillBoxPrefab;                // the box of skills as it is opened

    // Something to wear.
    PersonType personType = PersonType::None;
    ProductsType productsType = ProductsType::None;
    ProductsCategoryType categoryType = ProductsCategoryType::None;
    ProductsLocation productsLocation = ProductsLocation::None;

    // How many stand on shelves and lie in storage; the shop counts.
    int ShelfStock = 0, StorageStock = 0;

    /// As players read it: a car may bear the name that they gave it.
    std::string Name() const;
    /// Shows the icon: for the label of the carton in which it is delivered.
    engine::Material& CargoBoxMaterial() const { return engine::Material::Get(marketIcon); }
    /// "FASTER SERIES"; empty for what isn't a car.
    std::string LocalizedProductSeriesName() const;
    /// Its prices in the running game; null when there is no game.
    ProductSaveData* productSaveData() const;

    /// How many come in one delivery. `isLargePack` asks for the large one, where there are two; what stands on shelves
    /// in eights or sixteens knows only its own.
    int GetPackCount(bool isLargePack) const;
    float GetPackPrice(bool isLargePack) const;  // dollars, today

    /// What the shop earns on it at first, as a share of what it paid.
    float GetStartingProfitValue() const;
    /// Lets the prices of this game drift one step.
    void UpdateNewMarketValue();

    BOOST_DESCRIBE_CLASS(ProductData, (),
                         (specialId, productType, name, unitPrice, unlockLevel, isBigBox, useChart,
                          clothingPassMarketPrice, placePointType, saleSpeed, height, productPrefab, marketIcon,
                          bigBoxMarketIcon, cardMainTexture, carDataSO, rarityValue, isSouvenir, showInSouvenirList,
                          isEventActive, carFeaturesPositionDown, particelHave, particelPrefab, skillDataSO,
                          trackDataSO, supriseBoxType, productsOwnedList, skillList, megaProductBoxProductBoxData,
                          openableProductPrefab, openableSkillBoxPrefab, addToSteamStatOutOfTheBox, statName,
                          personType, productsType, categoryType, productsLocation),
                         (), ())
};

/// A product as a data asset.
class ProductScriptableObjects : public engine::Asset {
public:
    ProductData productData;

    /// A new game begins: nothing is in stock yet.
    void StartUp() { productData.ShelfStock = productData.StorageStock = 0; }

protected:
    /// An asset that bears the number of a toy car or the name of a skill sells it: the catalogue only says what it
    /// costs. Others have their name in the texts "Goods" and their template in "goods", if they don't say otherwise. A
    /// mega box holds the cars of the boxes in it.
    void WhenLoaded() override;

    BOOST_DESCRIBE_CLASS(ProductScriptableObjects, (engine::Asset), (productData), (), ())
};

}  // namespace core
