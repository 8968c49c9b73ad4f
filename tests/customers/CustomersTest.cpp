#include "core/catalogue/WorkerData.h"
#include "core/record/PlayerDatabase.h"
#include "core/record/ProductSaveData.h"
#include "core/saves/LevelManager.h"
#include "customers/checkout/CashierController.h"
#include "customers/staff/WorkersManager.h"
#include "customers/visit/CustomerShop.h"
#include "customers/visit/CustomerSpawnerShop.h"
#include "engine/data/Scenes.h"
#include "engine/storage/Background.h"
#include "engine/time/Random.h"
#include "screens/DailyReportUI.h"
#include "services/pass/ClothingPassManager.h"
#include "shopfloor/areas/PlaceableInteractInfoBox.h"
#include "shopfloor/boxes/ProductBoxController.h"
#include "shopfloor/placing/Placeable.h"
#include "shopfloor/registry/LinnetController.h"
#include "support/Screen.h"
#include "support/TestWorld.h"
#include "ui/PoppupManager.h"
#include "world/day/WorldManager.h"

#include <gmock/gmock.h>

#include <map>

using namespace customers;
using namespace engine;
using namespace shopfloor;
using core::PlayerDatabase;
using world::WorldManager;

namespace {

/// The shop on its first day, with what the old owner left on the shelves.
class Customers : public TestWorld {
protected:
    Customers() {
        engine::Random::Seed(7);
        Scenes::Load("shop");
        RunSeconds(4, 0.1f);            // until the cover is gone
        PressKey(Key::Escape);          // closes the welcome
        Shop().raceTablesList.clear();  // everybody comes to shop
    }
    void TearDown() override { Loop::Reset(); }

    static LinnetController& Shop() { return *LinnetController::Instance(); }
    static CustomerSpawnerShop& Spawner() { return *Shop().customerShopSpawner; }
    static CashierController& Till() { return *Shop().cashierList.front(); }
    static void Open() {
        WorldManager::Instance()->StarDay();
        Shop().marketOpenStatus = MarketOpenStatus::Open;
    }
    static void HireCashier() {
        Till().SpawnCashierAiOnBuy(Assets::Find<core::WorkersScriptableObject>("odetta")->workerData);
    }
    static core::ProductData& Product(const char* name) {
        return Assets::Find<core::ProductScriptableObjects>(name)->productData;
    }
    /// Somebody in the door who wants so many of a product, and nothing else.
    static CustomerShop& Enter(const char* product, int count) {
        static Ref<Transform> door;
        if (!door) door = &CreateObject("Door step").GetTransform();
        door->SetPosition({0, 0, -1});
        auto& customer = Instantiate(*Template::Find("till/shopper"), door->Position(), noTurn).Need<CustomerShop>();
        customer.BuyModelList = {{&Product(product), count}};
        customer.Setup(*door, Spawner());
        return customer;
    }
    static int GoodsOnDisplay() {
        int count = 0;
        for (const auto& area : Shop().placeableInteractList) count += area ? area->placedProductsCount : 0;
        return count;
    }
    static int Came() { return Shop().customerReports.totalCustomerCount; }
};

}  // namespace

TEST_F(Customers, ComeWhileTheShopIsOpenAndMoreOftenFromDayToDay) {
    RunSeconds(30, 0.1f);
    EXPECT_EQ(Came(), 0) << "it is closed";
    const struct {
        int day;
        float atLeast, atMost;  // seconds between two
    } cases[] = {{0, 12.96f, 15.25f}, {45, 5.63f, 6.48f}, {200, 3.5f, 3.99f}};
    for (const auto& one : cases) {
        SCOPED_TRACE(one.day);
        WorldManager::Instance()->totalDays = one.day - 1;
        WorldManager::Instance()->StartNextDay();
        Open();
        const int before = Came();
        RunSeconds(1.9f);
        EXPECT_EQ(Came(), before);
        RunSeconds(0.2f);
        EXPECT_EQ(Came(), before + 1);
        RunSeconds(one.atLeast - 0.2f);
        EXPECT_EQ(Came(), before + 1);
        RunSeconds(one.atMost - one.atLeast + 0.4f);
        EXPECT_EQ(Came(), before + 2);
    }
    Shop().marketOpenStatus = MarketOpenStatus::Close;
    const int before = Came();
    RunSeconds(20, 0.1f);
    EXPECT_EQ(Came(), before);
}

TEST_F(Customers, BuyWhatIsWorthItsPriceAndPayForIt) {
    HireCashier();
    core::ProductSaveData& prices = *Product("box_basic").productSaveData();
    prices.currentMarketPrice = 10;
    auto& season = *services::ClothingPassManager::Instance();
    Assets::Find<services::ClothingPassGlobalScriptableObject>("pass/season")->passStartDateString =
        "01/01/2020 00:00:00";
    season.CheckSeason();
    season.clothingPassPlayerData.clothingPassPurchased = true;
    const struct {
        float price;
        double paid;
        int sold, experience;
    } cases[] = {{10, 30, 3, 19}, {11.5f, 34.5, 3, 19}, {12.5f, 0, 0, 0}};
    for (const auto& one : cases) {
        SCOPED_TRACE(one.price);
        prices.SetCurrentPlayerSellPrice(one.price);
        const business::LinnetReports before = Shop().customerReports;
        const Money money = PlayerDatabase::Instance()->money;
        const int experience = PlayerDatabase::Instance()->skillPoint, display = GoodsOnDisplay();
        const float passExperience = season.clothingPassPlayerData.currentXP;
        const Ref<CustomerShop> customer = &Enter("box_basic", 3);
        bool complained = false;
        for (int i = 0; i < 900 && customer; ++i) {
            // What the tag says later doesn't change what is in the basket.
            if (customer->customerCart.GetTotalProductCount() == 3) prices.SetCurrentPlayerSellPrice(99);
            complained |= customer->customerSpechBubble->Object().IsActive() &&
                          testing::Matches(testing::HasSubstr("costs too much!"))(
                              customer->customerSpechBubble->GetComponentInChildren<Label>()->GetText());
            RunFrames(1, 0.1f);
        }
        EXPECT_FALSE(customer) << "has gone home";
        const business::LinnetReports& after = Shop().customerReports;
        EXPECT_EQ(PlayerDatabase::Instance()->money - money, Money(one.paid));
        EXPECT_EQ(PlayerDatabase::Instance()->skillPoint - experience, one.experience);
        EXPECT_EQ(season.clothingPassPlayerData.currentXP - passExperience, one.sold > 0 ? 50 : 0);
        EXPECT_EQ(after.satisfiedCustomer - before.satisfiedCustomer, one.sold > 0);
        EXPECT_EQ(after.numberOfProductsSold_Day - before.numberOfProductsSold_Day, one.sold);
        EXPECT_EQ(display - GoodsOnDisplay(), one.sold);
        EXPECT_EQ(complained, one.sold == 0);
        EXPECT_EQ(after.findsProductExpensiveCustomerCount > before.findsProductExpensiveCustomerCount, complained);
        EXPECT_EQ(Till().itemDropStartPoint->Object().GetComponentsInChildren<ProductsInfoBase>(true).size(), 0u);
    }
}

TEST_F(Customers, GetThroughACrowdedDayWithoutAnybodyStuckOrAnythingLost) {
    Open();
    HireCashier();
    const int display = GoodsOnDisplay();
    const Money money = PlayerDatabase::Instance()->money;
    Spawner().CustomerSpawnTwitch();
    std::map<Placeable*, Vec3> furniture;  // and where it belongs
    for (const auto& area : Shop().placeableInteractList)
        if (Placeable* piece = area->itemTakePointsData.placeable) furniture[piece] = piece->GetTransform().Position();
    const auto move = [](Placeable& piece, Vec3 place) {
        piece.StartMove(true);
        RunFrames(20, 0.1f);
        piece.GetTransform().SetPosition(place);
        piece.OnPlace();
    };

    struct Stay {
        Vec3 place{0};
        double since = 0;
    };
    std::map<const CustomerShop*, Stay> stays;
    for (int i = 0; i < 3600; ++i) {  // six minutes
        // The player tries another place for a shelf, often in people's way, and puts it back.
        const auto& [piece, home] = *std::next(furniture.begin(), i / 300 % int(furniture.size()));
        if (i % 300 == 100) move(*piece, {engine::Random::Float(-2, 4), 0, engine::Random::Float(2, 7)});
        if (i % 300 == 250) move(*piece, home);
        RunFrames(1, 0.1f);
        int inCarts = 0;
        std::map<const CustomerShop*, Stay> now;
        for (const auto& customer : Spawner().SpawnedCustomerList()) {
            if (!customer) continue;
            inCarts += customer->customerCart.GetTotalProductCount();
            const Vec3 place = customer->GetTransform().Position();
            const auto known = stays.find(customer);
            const bool stayed = known != stays.end() && glm::distance(known->second.place, place) < 0.3f;
            const Stay& stay = now[customer] = stayed ? known->second : Stay{place, Time::now};
            ASSERT_TRUE(customer->currentCashier || Time::now - stay.since < 40)
                << "at " << place.x << ", " << place.z << " after " << Time::now;
        }
        stays = now;
        ASSERT_EQ(display - GoodsOnDisplay(), inCarts + Shop().customerReports.numberOfProductsSold_Day) << Time::now;
    }
    const business::LinnetReports& day = Shop().customerReports;
    EXPECT_GE(day.satisfiedCustomer, 15);
    EXPECT_NEAR((PlayerDatabase::Instance()->money - money).ToDouble(), day.totalSalesPrice, 1);
}

TEST_F(Customers, CarryNothingAwayWhenAGameIsSavedAmongThem) {
    Open();
    HireCashier();
    Spawner().CustomerSpawnTwitch();
    std::map<int, int> goods;
    int carried = 0;
    const auto count = [&](bool withBaskets) {
        goods.clear();
        carried = 0;
        for (const auto& area : Shop().placeableInteractList)
            for (const auto& thing : area->productsInfoList)
                if (thing) ++goods[thing->SpecialId()];
        for (const CustomerShop* customer : World::Get().FindAll<CustomerShop>())
            for (const CustomerCart& line : customer->customerCart.cart) {
                carried += line.itemCount;
                if (withBaskets) goods[line.productData->specialId] += line.itemCount;
            }
        return goods;
    };
    const auto saveAndLoad = [] {
        core::LevelManager& director = *core::LevelManager::Instance();
        director.SaveCurrentGame(1);
        RunFrames(1);
        Background::Finish();
        RunSeconds(0.1f);
        ASSERT_TRUE(director.LoadGame(1));
        for (int i = 0; i < 5000 && director.IsLoading(); ++i) RunFrames(1);  // beside the game: it takes as it takes
        RunSeconds(1);
    };
    for (int i = 0; i < 2000 && carried < 12; ++i) {
        RunFrames(1, 0.1f);
        count(true);
    }
    ASSERT_GE(carried, 12);
    std::map<int, int> before = count(true);
    Money money = PlayerDatabase::Instance()->money;
    saveAndLoad();
    EXPECT_EQ(count(true), before);
    EXPECT_EQ(carried, 0);
    EXPECT_EQ(PlayerDatabase::Instance()->money, money);

    // The board was filled up meanwhile: what has no place any more counts as sold.
    Open();
    Shop().raceTablesList.clear();
    const CustomerShop& customer = Enter("box_basic", 3);
    for (int i = 0; i < 600 && customer.customerCart.GetTotalProductCount() < 2; ++i) RunFrames(1, 0.1f);
    const double owed = customer.customerCart.GetTotalPrice();
    ASSERT_GT(owed, 0);
    for (const auto& area : std::vector(Shop().placeableInteractList))
        if (area->lastProductSpecialId == Product("box_basic").specialId) area->SpawnProducts(1000);
    before = count(false);
    money = PlayerDatabase::Instance()->money;
    saveAndLoad();
    EXPECT_EQ(count(true), before);
    EXPECT_EQ(PlayerDatabase::Instance()->money, money + Money(owed));
}

TEST_F(Customers, AreServedAWholeDayByStaffAlone) {
    const auto hire = [](const char* who) {
        WorkersManager::Instance()->HireWorker(Assets::Find<core::WorkersScriptableObject>(who)->workerData);
    };
    HireCashier();
    for (const char* who : {"barnaby", "gus", "ines"}) hire(who);
    World::Get().DestroyNow(World::Get().FindDeep("Forgotten crate"));  // what is in it doesn't count yet
    for (int i = 0; i < 4; ++i) {
        auto& box =
            Instantiate(*Template::Find("delivery/box"), Vec3(-16 + i, 0, 6), noTurn).Need<ProductBoxController>();
        box.placeableInteractInfoBox->lastProductSpecialId = Product("box_basic").specialId;
        box.placeableInteractInfoBox->SpawnProducts(20);
    }
    const auto goods = [] {
        int count = GoodsOnDisplay();
        for (const auto& box : Shop().productBoxesList)
            if (box) count += box->placeableInteractInfoBox->placedProductsCount;
        for (const auto& customer : Spawner().SpawnedCustomerList())
            if (customer) count += customer->customerCart.GetTotalProductCount();
        return count;
    };
    const int before = goods(), display = GoodsOnDisplay();
    Money expected = PlayerDatabase::Instance()->money;
    std::map<const CustomerShop*, Money> baskets;  // of those who have still to pay
    int frames = 0;
    const auto run = [&] {
        RunFrames(1, 0.1f);
        for (const auto& customer : Spawner().SpawnedCustomerList()) {
            if (!customer) continue;
            if (!customer->completedOrder) {
                Money sum;
                for (const CustomerCart& line : customer->customerCart.cart) sum += Money(line.price) * line.itemCount;
                baskets[customer] = sum;
            } else if (const auto paid = baskets.find(customer); paid != baskets.end()) {
                expected += paid->second;
                baskets.erase(paid);
            }
        }
        ASSERT_EQ(PlayerDatabase::Instance()->money, expected) << Time::now;
        if (++frames % 20 != 0) return;
        ASSERT_EQ(goods() + Shop().customerReports.numberOfProductsSold_Day, before) << Time::now;
    };
    Open();
    while (WorldManager::Instance()->dayStatus == WorldManager::DayStatus::DayStarted && !HasFatalFailure()) run();
    const auto isAnybodyLeft = [] {
        return std::ranges::any_of(Spawner().SpawnedCustomerList(), [](const auto& customer) { return !!customer; });
    };
    for (int i = 0; i < 2000 && isAnybodyLeft() && !HasFatalFailure(); ++i) run();
    EXPECT_FALSE(isAnybodyLeft()) << "somebody is stuck";
    const business::LinnetReports& day = Shop().customerReports;
    EXPECT_GE(day.totalCustomerCount, 60);
    EXPECT_GT(day.numberOfProductsSold_Day, display) << "nobody filled the shelves";
}

TEST_F(Customers, GoWithTheirGoodsWhenTheDayIsReported) {
    Open();
    while (!Till().Served()) {  // nobody works there
        ASSERT_LT(Time::now, 200);
        RunSeconds(1, 0.1f);
    }
    const Ref<CustomerShop> customer = Till().Served();
    const Ref<ProductsInfoBase> thing = customer->productsInfoList.front();
    WorldManager::Instance()->EndTheDay();
    RunSeconds(1);
    screens::DailyReportUI& report = *screens::DailyReportUI::Instance();
    const ui::PoppupManager& question = *ui::PoppupManager::Instance();
    report.NextDayButtonClick();
    ASSERT_TRUE(question.IsOpen());
    PressKey(Key::Escape);
    RunSeconds(1);
    EXPECT_FALSE(report.IsOpen());
    EXPECT_TRUE(customer);

    report.NextDayButtonClick();
    ui::PoppupManager::Instance()->YesButtonClick();
    RunFrames(2);
    EXPECT_TRUE(report.IsOpen());
    EXPECT_FALSE(customer);
    EXPECT_FALSE(thing);
    EXPECT_FALSE(Till().IsAnyoneWaiting());
    EXPECT_FALSE(Spawner().HasAnyCustomersInTheShop());
}
