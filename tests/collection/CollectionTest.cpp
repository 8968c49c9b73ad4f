#include "collection/BrandRarityProfileSO.h"
#include "collection/LdHelper.h"
#include "collection/PlayerCollectionsManager.h"
#include "core/SmallCatalogue.h"
#include "core/record/ScriptableSaver.h"
#include "engine/data/describe.h"
#include "support/TestWorld.h"

#include <gmock/gmock.h>

namespace collection {
namespace {

using core::ProductType;
using core::QualityType;
using core::RarityValue;
using testing::ElementsAre;
using SaveList = core::ISaveableComponent::SaveList;

/// Two cars and a skill card, at 4 and 10 dollars.
class CollectionTest : public TestWorld {
protected:
    CollectionTest() {
        for (const auto& [id, price] : {std::pair(1, 4.0f), std::pair(2, 10.0f)}) {
            core::CarDataSO& car = cars.emplace_back();
            car.specialId = 100 + id;
            catalogue.AddProduct(id, ProductType::Car, price).carDataSO = &car;
        }
        catalogue.AddProduct(3, ProductType::Skill, 2);
        catalogue.Open();
        engine::CreateObject("Saver").AddComponent<core::ScriptableSaver>();
        boards = &engine::CreateObject("Boards").AddComponent<LdHelper>();
        collection = &engine::CreateObject("Collection").AddComponent<PlayerCollectionsManager>();
        for (auto& prices : core::PlayerDatabase::Instance()->productsSaveDataHolder.productsList)
            prices.currentMarketPrice = prices.specialId == 1 ? 4 : 10;
    }
    CollectionSaveDataBase& Owned(int car) { return *CollectionSaveData(cars[std::size_t(car - 1)]); }
    float Score(std::string_view board) { return boards->lbData.GetScore(board); }

    std::deque<core::CarDataSO> cars;
    core::SmallCatalogue catalogue;
    engine::Ref<LdHelper> boards;
    engine::Ref<PlayerCollectionsManager> collection;
};

TEST_F(CollectionTest, BoardsFollowTheCarsThatComeAndGo) {
    Owned(1).AddCount(1);
    Owned(2).AddCount(2);
    EXPECT_EQ(Score("Top Collectors"), 3);
    EXPECT_EQ(Score("Most Valuable Collection"), 24);
    EXPECT_EQ(collection->GetAllCarCount(), 3);
    EXPECT_EQ(collection->GetCarCollectionMarketValue(), 24);

    CollectionSaveDataBase listOfSomebody{101};
    listOfSomebody.AddCount(5);
    EXPECT_EQ(listOfSomebody.count, 5);
    EXPECT_EQ(Score("Top Collectors"), 3) << "only what the player owns counts";

    Owned(2).RemoveCount(5);
    EXPECT_EQ(Owned(2).count, 0);
    EXPECT_EQ(Score("Top Collectors"), 0);
    EXPECT_EQ(Score("Most Valuable Collection"), 0);
}

TEST_F(CollectionTest, OlderGamesGetWhatTheyLack) {
    EXPECT_TRUE(Owned(1).isNew);
    collection->LoadMembers({CollectionSaveDataHolder{{{102, 3}, {999, 7}}}});
    EXPECT_EQ(Owned(1).count, 0);
    EXPECT_EQ(Owned(2).count, 3);
    EXPECT_FALSE(Owned(2).isNew);
    EXPECT_EQ(collection->skillsCollectionsSaveData.GetCollectionSaveData(3)->count, 0);

    boards->UpdateOldPlayerLeaderboard();
    EXPECT_EQ(Score("Top Collectors"), 10) << "a car that the catalogue has lost still counts";
    EXPECT_EQ(Score("Most Valuable Collection"), 30);
    boards->lbData.ReplaceScore("Top Collectors", 4);
    const SaveList saved = boards->SaveMembers();
    boards->lbData = {};
    boards->LoadMembers(saved);
    boards->UpdateOldPlayerLeaderboard();
    EXPECT_EQ(Score("Top Collectors"), 4) << "a score that there is stays";
}

TEST(BrandRarityProfile, TheRarestComesFirst) {
    BrandRarityProfileSO profile;
    EXPECT_EQ(profile.RarityAt(0), RarityValue::COMMON);
    profile.rarityProbabilities = {
        {RarityValue::COMMON, 50}, {RarityValue::LEGENDARY, 10}, {RarityValue::RARE, 25}, {RarityValue::EPIC, 10}};
    const struct {
        float drawn;
        RarityValue rarity;
    } cases[] = {{0, RarityValue::LEGENDARY}, {0.1f, RarityValue::LEGENDARY}, {0.11f, RarityValue::EPIC},
                 {0.21f, RarityValue::RARE},  {0.45f, RarityValue::RARE},     {0.46f, RarityValue::COMMON},
                 {0.96f, RarityValue::COMMON}};
    for (const auto& one : cases) EXPECT_EQ(profile.RarityAt(one.drawn), one.rarity) << one.drawn;
}

TEST(BrandRarityProfile, SeveralSeriesAreDrawnByTheirShare) {
    BrandRarityProfileSO epic;
    epic.seriesType = QualityType::Pro;
    epic.rarityProbabilities = {{RarityValue::EPIC, 100}};
    VendingMachineRarityDataSO machine;
    machine.rarityEntries = {{&epic, 30}, {nullptr, 30}};
    int pro = 0;
    for (int i = 0; i < 1000; ++i) {
        const auto drawn = machine.GetRandom();
        if (drawn == std::pair(RarityValue::EPIC, QualityType::Pro)) ++pro;
        else EXPECT_EQ(drawn, std::pair(RarityValue::COMMON, QualityType::Basic));
    }
    EXPECT_NEAR(pro, 300, 75);
}

TEST(CarsOfRarity, FallsBackToTheNearest) {
    std::deque<core::ProductScriptableObjects> products(5);
    Cars cars;
    int id = 0;
    for (const RarityValue rarity :
         {RarityValue::COMMON, RarityValue::RARE, RarityValue::RARE, RarityValue::LEGENDARY, RarityValue::MYTHICAL}) {
        core::ProductData& product = products[std::size_t(id)].productData;
        product.specialId = ++id;
        product.rarityValue = rarity;
        cars.emplace_back(&products[std::size_t(id - 1)]);
    }
    products[4].productData.isSouvenir = true;
    const auto found = [&](RarityValue rarity) {
        std::vector<int> ids;
        for (const auto& car : CarsOfRarity(cars, rarity)) ids.push_back(car->productData.specialId);
        return ids;
    };
    EXPECT_THAT(found(RarityValue::COMMON), ElementsAre(1));
    EXPECT_THAT(found(RarityValue::EPIC), ElementsAre(2, 3)) << "rather more common than rarer";
    EXPECT_THAT(found(RarityValue::MYTHICAL), ElementsAre(4)) << "its event is over";
    products[4].productData.isEventActive = true;
    EXPECT_THAT(found(RarityValue::MYTHICAL), ElementsAre(5));
    EXPECT_TRUE(CarsOfRarity({}, RarityValue::RARE).empty());
}

}  // namespace
}  // namespace collection
