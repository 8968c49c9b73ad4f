#include "core/catalogue/BaseOnlineOrderAllDataScriptableObject.h"
#include "core/catalogue/BasePropertyScriptableObjects.h"
#include "core/catalogue/ContainerManager.h"
#include "core/catalogue/NewsDataScriptableObject.h"
#include "core/catalogue/ProductPaintSettingsScriptableObject.h"
#include "core/catalogue/ProductsLocalizationUtility.h"
#include "core/record/ScriptableSaver.h"
#include "engine/data/values.h"
#include "support/TestWorld.h"

#include <gmock/gmock.h>

#include <set>

using testing::ElementsAre;
using testing::IsEmpty;
using testing::IsSupersetOf;
using testing::Not;
using testing::SizeIs;
using testing::UnorderedElementsAreArray;

namespace core {
namespace {

using engine::Assets;

/// The game's own catalogue, as the shop scene opens it.
struct CatalogueTest : TestWorld {
    CatalogueTest() { OpenShop(); }

    ContainerManager& OpenShop() {
        engine::World::Get().ClearScene();
        engine::Scenes::Add("shop/catalogue");
        return Catalogue();
    }
    static PlayerDatabase& BeginGame() {
        engine::CreateObject("Player record").AddComponent<ScriptableSaver>();
        return *PlayerDatabase::Instance();
    }
    static ContainerManager& Catalogue() { return *ContainerManager::Instance(); }
    static BaseProductsScriptableObjects& Products() { return *Catalogue().baseProductsScriptableObjects; }
};

TEST_F(CatalogueTest, WhatIsMissingIsReplacedByTheFirst) {
    const ProductScriptableObjects* first = Products().allProductsDataList.front();
    EXPECT_EQ(Products().GetProductDataBySpecialId(303)->Name(), "Cliffhopper");
    EXPECT_EQ(Products().GetCarProductByCarDataSpecialID(303)->specialId, 303);
    EXPECT_EQ(Products().GetProductScriptableObjectBySpecialId(-5), first);

    engine::ShowLogOnTerminal(false);
    EXPECT_EQ(Products().GetProductDataBySpecialId(-5), &first->productData);
    EXPECT_TRUE(Complained("There is no product -5"));
    engine::ShowLogOnTerminal(false);
    EXPECT_EQ(Products().GetCarProductByCarDataSpecialID(-5), &first->productData);
    EXPECT_TRUE(Complained("No product sells the car -5"));

    const auto& furniture = *Catalogue().baseFurnituresScriptableObjects;
    EXPECT_EQ(furniture.GetFurnitureDataById(-1), &furniture.allFurnitureDataList.front()->furnitureData);
    EXPECT_EQ(Catalogue().baseCarDataSO->GetCarData(-1), Catalogue().baseCarDataSO->allCarDataSOList.front());
    EXPECT_EQ(Catalogue().basePaintScriptableObject->GetPaintData("No such paint"), nullptr);

    const BaseProductsScriptableObjects empty;
    EXPECT_EQ(empty.GetProductDataBySpecialId(303), nullptr);
    EXPECT_EQ(empty.GetProductsDataRandom(), nullptr);
}

TEST_F(CatalogueTest, EntriesSayOnlyWhatDoesntFollowFromTheirName) {
    const ProductData& tin = *Products().GetProductDataBySpecialId(1601);
    EXPECT_EQ(tin.Name(), "Pocket Polish");
    EXPECT_EQ(tin.productPrefab->Id(), "goods/polish_tin");
    EXPECT_EQ(tin.marketIcon, "shape:goods/polish_tin");

    const ProductData& card = *Products().GetProductDataBySpecialId(2011);
    EXPECT_EQ(card.Name(), "Boost");
    EXPECT_EQ(card.skillDataSO->SkillIcon, card.marketIcon);

    const FurnitureData& table = *Catalogue().baseFurnituresScriptableObjects->GetFurnitureDataById(3051);
    EXPECT_EQ(table.prefab->Id(), "race/table");
    EXPECT_EQ(table.marketIcon, "shape:race/offered_table") << "its own picture, with a track on it";
}

TEST_F(CatalogueTest, MaterialsOfBrandsSkipTheirGaps) {
    engine::Material red;
    BrandsPropertyScriptableObjects brands;
    brands.materials = {nullptr, &red};
    engine::ShowLogOnTerminal(false);
    EXPECT_EQ(brands.GetBrandMaterialByBrandName(red.Name()), &red);
    EXPECT_TRUE(Complained("BRAND MATERIAL NULL"));
    engine::ShowLogOnTerminal(false);
    brands.materials = {&red};
    EXPECT_EQ(brands.GetBrandMaterialByBrandName("green"), &red);
    EXPECT_TRUE(Complained("BRAND MATERIAL BULUNAMADI"));
}

TEST_F(CatalogueTest, EachSceneCountsAndSortsAfresh) {
    const std::size_t ultra = Products().GetCarList(QualityType::Ultra).size();
    EXPECT_GT(ultra, 1u);
    EXPECT_THAT(Products().GetAllCarList(), SizeIs(Assets::All<CarDataSO>().size()));
    EXPECT_THAT(Products().GetCarList(QualityType::None), IsEmpty());
    const auto isPaintable = [](const auto& car) { return car->productData.carDataSO->isPaintable; };
    EXPECT_THAT(Products().GetPaintableCarsList(), Not(IsEmpty()));
    EXPECT_THAT(Products().GetPaintableCarsList(),
                SizeIs(std::ranges::count_if(Products().GetAllCarList(), isPaintable)));
    std::vector<RarityValue> combined;
    for (const auto& box : Products().GetCombinedBoxesProductList()) combined.push_back(box->productData.rarityValue);
    EXPECT_THAT(combined, ElementsAre(RarityValue::COMMON, RarityValue::UNCOMMON, RarityValue::RARE, RarityValue::EPIC,
                                      RarityValue::LEGENDARY, RarityValue::MYTHICAL, RarityValue::SPECIAL));

    ProductData& car = *Products().GetProductDataBySpecialId(303);
    car.ShelfStock = 4;
    car.carDataSO->carType = QualityType::None;
    EXPECT_THAT(Products().GetCarList(QualityType::Ultra), SizeIs(ultra));
    OpenShop();
    EXPECT_EQ(car.ShelfStock, 0);
    EXPECT_THAT(Products().GetCarList(QualityType::Ultra), SizeIs(ultra - 1));
    car.carDataSO->carType = QualityType::Ultra;

    const ContainerManager* first = &Catalogue();
    engine::CreateObject("Another").AddComponent<ContainerManager>();
    EXPECT_EQ(ContainerManager::Instance(), first);
}

TEST_F(CatalogueTest, PacksHoldWhatFitsOnAShelf) {
    using Type = ProductType;
    using Place = ProductPlacePointType;
    const struct {
        Type type;
        Place place;
        bool isBigBox, askedForLarge;
        int count;
    } cases[] = {
        {Type::CarSupriseBox, Place::Normal, false, false, 20},
        {Type::CarSupriseBox, Place::Normal, true, false, 20},
        {Type::CarSupriseBox, Place::Normal, false, true, 40},
        {Type::SkillSupriseBox, Place::shelf_8x, false, true, 40},
        {Type::RaceTrackBox, Place::shelf_16x, true, true, 4},
        {Type::MegaSupriseBox, Place::shelf_16x, false, false, 4},
        {Type::MegaSupriseBox, Place::Normal, false, true, 8},
        {Type::Misc, Place::MegaSupriseBox, false, true, 6},
        {Type::Misc, Place::MegaSupriseBox, true, false, 8},
        {Type::Default, Place::MegaSupriseBox, true, false, 20},
        {Type::Default, Place::shelf_16x, false, true, 12},
        {Type::Default, Place::shelf_16x, true, false, 16},
    };
    for (const auto& c : cases) {
        ProductData product;
        product.productType = c.type;
        product.placePointType = c.place;
        product.isBigBox = c.isBigBox;
        product.unitPrice = 3;
        EXPECT_EQ(product.GetPackCount(c.askedForLarge), c.count) << static_cast<int>(c.type);
        EXPECT_FLOAT_EQ(product.GetPackPrice(c.askedForLarge), 3.0f * static_cast<float>(c.count));
    }
}

TEST_F(CatalogueTest, PacksCostWhatTheirGoodsCostToday) {
    BeginGame();
    const ProductData& box = *Products().GetProductDataBySpecialId(1101);
    EXPECT_FLOAT_EQ(box.GetPackPrice(false), 200);
    box.productSaveData()->marketPriceStart = 9.5f;
    EXPECT_FLOAT_EQ(box.GetPackPrice(true), 380);
}

TEST_F(CatalogueTest, TheSmallerTheNumberTheRarerTheCar) {
    using R = RarityValue;
    const std::pair<double, R> rolls[] = {{100, R::COMMON},     {20.01, R::COMMON},  {20, R::UNCOMMON},
                                          {9.01, R::UNCOMMON},  {9, R::RARE},        {4.99, R::EPIC},
                                          {0.99, R::LEGENDARY}, {0.05, R::MYTHICAL}, {0.049, R::SPECIAL},
                                          {0, R::SPECIAL},      {-1, R::COMMON}};
    for (const auto& [roll, rarity] : rolls)
        EXPECT_EQ(BaseProductsScriptableObjects::SetRarityValue(roll), rarity) << roll;
}

TEST_F(CatalogueTest, ThingsAreCalledAsPlayersKnowThem) {
    EXPECT_EQ(Products().GetProductDataBySpecialId(203)->LocalizedProductSeriesName(), "FASTER SERIES");
    EXPECT_EQ(Products().GetProductDataBySpecialId(2101)->Name(), "Time Rewind");
    const ProductData& box = *Products().GetProductDataBySpecialId(1101);
    EXPECT_EQ(box.LocalizedProductSeriesName(), "");
    EXPECT_EQ(box.Name(), "Basic Box");
    ASSERT_TRUE(engine::Texts::SetLanguage("tr"));
    EXPECT_EQ(box.Name(), "Basic Kutusu");
    EXPECT_EQ(Products().GetProductDataBySpecialId(101)->LocalizedProductSeriesName(), "BASIC SERİSİ");
    EXPECT_THAT(ProductsLocalizationUtility::GetPersonTypeDropdownValues(),
                ElementsAre("Tümü", "Erkek", "Kadın", "Erkek Çocuk", "Kız Çocuk"));
    engine::Texts::SetLanguage("en");
}

TEST_F(CatalogueTest, ThereIsSomethingOfEverythingToBeginWith) {
    std::set products{ProductType::None};
    for (const auto& product : Products().allProductsDataList) products.insert(product->productData.productType);
    EXPECT_THAT(products, UnorderedElementsAreArray(engine::AllValues<ProductType>()));

    const auto& makers = Catalogue().baseBrandsScriptableObjects->allBrandsDataList;
    const auto& skillMakers = Catalogue().skillBrandsSciprtableObjects->allBrandsDataList;
    ASSERT_THAT(makers, Not(IsEmpty()));
    EXPECT_THAT(skillMakers, Not(IsEmpty()));
    EXPECT_TRUE(makers.front()->unlockInStart);

    std::set<FurnitureTypes> furniture;
    for (const auto& one : Catalogue().baseFurnituresScriptableObjects->allFurnitureDataList)
        furniture.insert(one->furnitureData.furnitureType);
    EXPECT_THAT(furniture, IsSupersetOf({FurnitureTypes::Shelf, FurnitureTypes::CashierStand, FurnitureTypes::Storage,
                                         FurnitureTypes::DecorationFurnitures, FurnitureTypes::Mirror}));

    std::set<PaintAreaType> paints;
    for (const auto& paint : Catalogue().basePaintScriptableObject->allPaintDataList)
        paints.insert(paint->paintData.paintAreaType);
    EXPECT_THAT(paints, IsSupersetOf({PaintAreaType::Ground, PaintAreaType::Wall}));
    const auto& stickers = Assets::All<ProductPaintSettingsScriptableObject>().front()->stickersData;
    EXPECT_THAT(stickers.defaultStickersList, Not(IsEmpty()));
    EXPECT_THAT(stickers.unlockableStickersList, Not(IsEmpty()));
    EXPECT_THAT(Assets::All<NewsDataScriptableObject>().front()->middleNewsList, Not(IsEmpty()));
}

TEST_F(CatalogueTest, ACarefulPlayerBuysTheNextMakerOnTheSecondDay) {
    PlayerDatabase& player = BeginGame();
    player.money = engine::Money(500);

    // The first day as docs/economy.md tells it.
    const ProductData& box = *Products().GetProductDataBySpecialId(1101);
    const float earned = box.productSaveData()->currentMarketPrice * 1.14f - box.unitPrice;
    for (int customer = 0; customer < 50; customer++) {
        player.UpdatePocketMoneyCount(engine::Money(2 * earned), true);
        PlayerDatabase::AddNewSkillPoint(10, {}, true);
    }
    const BrandsData& next = Catalogue().baseBrandsScriptableObjects->allBrandsDataList[1]->brandsData;
    EXPECT_FALSE(next.brandSaveData()->isUnlocked);
    EXPECT_GE(player.level, next.unlockLevel);
    EXPECT_TRUE(player.TryBuy(engine::Money(next.unlockPrice), true));
    const ProductData& firstOfIt = next.productsOwnedBrand->productsOwnedBrandList.front()->productData;
    EXPECT_GE(player.money, engine::Money(firstOfIt.GetPackPrice(false))) << "and has something to sell";
}

}  // namespace
}  // namespace core
