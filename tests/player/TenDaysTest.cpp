#include "business/RentInvoicesManager.h"
#include "computer/ComputerUI.h"
#include "computer/programs/StoreManagerUI.h"
#include "computer/programs/WorkersUI.h"
#include "computer/shop/BrandsShopUI.h"
#include "core/record/PlayerDatabase.h"
#include "core/record/ProductSaveData.h"
#include "customers/checkout/CashierController.h"
#include "customers/checkout/CashierPlayer.h"
#include "customers/staff/salaries.h"
#include "customers/visit/CustomerShop.h"
#include "customers/visit/CustomerSpawnerShop.h"
#include "engine/data/Scenes.h"
#include "player/PlayerInRoom.h"
#include "race/table/RaceController.h"
#include "screens/DailyReportUI.h"
#include "screens/tutorial/TutorialController.h"
#include "shopfloor/areas/PlaceableInteractInfoBox.h"
#include "shopfloor/boxes/ProductBoxController.h"
#include "shopfloor/carry/CarryController.h"
#include "shopfloor/carry/Carryable.h"
#include "shopfloor/delivery/TruckManager.h"
#include "shopfloor/registry/LinnetController.h"
#include "shopfloor/registry/MarketOpenSign.h"
#include "world/day/WorldManager.h"

#include <iostream>

using namespace engine;
using world::WorldManager;

namespace player {
namespace {

/// Somebody of average care keeps the shop: orders what runs low, fills the shelves, works the till until there is
/// money for a cashier, and buys the next maker or piece of floor when there is enough left afterwards. Beside it they
/// write down what every single thing should have cost or brought.
class TenDaysTest : public PlayerInRoom {
protected:
    TenDaysTest() {
        Scenes::Load("shop");
        RunSeconds(4);
        Tap(Key::Escape);  // the welcome
        auto& tutorial = *screens::TutorialController::Instance();
        tutorial.tutorialListHolder.tutorialindex = tutorial.StepCount();
        till = World::Get().FindDeep("Register")->GetComponent<customers::CashierController>();
        tablet = World::Get().FindDeep("Tablet")->GetComponentInChildren<computer::ComputerUI>(true);
        Clock().SetDayDuration(10);  // instead of 40: as quick as a test should be
        race = Shop().raceTablesList.at(0)->raceController;
        expected = Record().money;
        goods = CountGoods();
    }

    static core::PlayerDatabase& Record() { return *core::PlayerDatabase::Instance(); }
    static business::RentInvoicesManager& Bills() { return *business::RentInvoicesManager::Instance(); }
    static shopfloor::LinnetController& Shop() { return *shopfloor::LinnetController::Instance(); }
    static WorldManager& Clock() { return *WorldManager::Instance(); }
    static const auto& Customers() { return Shop().customerShopSpawner->SpawnedCustomerList(); }
    static bool CanSpare(double price) { return Record().money >= Money(price + Bills().GetAllInvoicesPrices() + 60); }

    /// On shelves and stands, in boxes and in baskets.
    static int CountGoods() {
        int count = 0;
        for (const auto& area : Shop().placeableInteractList)
            if (area) count += int(std::ranges::count_if(area->productsInfoList, [](const auto& p) { return !!p; }));
        for (const auto& box : Shop().productBoxesList)
            if (box) count += int(box->placeableInteractInfoBox->productsInfoList.size());
        for (const auto& customer : Customers())
            if (customer) count += customer->customerCart.GetTotalProductCount();
        return count;
    }

    // The day

    void Run(float seconds) {
        for (const double end = Time::now + seconds; !Time::Reached(end);) {
            Time::scale = speed;
            RunFrames(1, Time::longest);
            WatchSales();
            if (!std::exchange(raceIsOver, race->isRaceFinish) && race->isRaceFinish) {
                expected += Money(8);
                fees += Money(8);
            }
            if (till->HasPlayer) WorkAtTill();
        }
    }
    /// Money comes when a customer has paid, whoever took it.
    void WatchSales() {
        if (payer && payer->completedOrder) {
            expected += basket;
            earned += basket - basketCost;
            goods -= basketCount;
            sold += basketCount;
            payer = nullptr;
        }
        const customers::CustomerShop* served = till->Served();
        if (!served || served->completedOrder) return;
        payer = till->Served();
        basket = {};
        basketCost = {};
        basketCount = 0;
        for (const customers::CustomerCart& line : served->customerCart.cart) {
            basket += Money(line.price) * line.itemCount;
            basketCost += Money(line.productData->productSaveData()->marketPriceStart) * line.itemCount;
            basketCount += line.itemCount;
        }
    }
    void WorkAtTill() {
        if (!till->Served() || !Time::Reached(handsFree)) return;
        if (till->inCashierProductList.empty()) {
            till->TakeMoneyFromCustomer();
        } else {
            till->MoveProductToShoppingBagPoint(*till->inCashierProductList.front());
            handsFree = Time::now + (till->inCashierProductList.empty() ? 6 : 1);  // the change takes longer
        }
    }

    // The stock

    void FillShelves() {
        const auto boxes = Shop().productBoxesList;
        for (const auto& box : boxes) {
            if (!box) continue;
            shopfloor::PlaceableInteractInfoBox& inside = *box->placeableInteractInfoBox;
            const auto fill = [&](bool startEmptyOnes) {
                for (const auto& board : Shop().placeableInteractList)
                    if (board && (startEmptyOnes || board->placedProductsCount > 0))
                        while (inside.CanMoveProduct(*board, false)) inside.MoveFromThis(*board, true);
            };
            fill(false);
            fill(true);
            if (inside.placedProductsCount > 0) continue;
            auto& arms = Part<shopfloor::CarryController>();
            box->carryable->Carry(arms);
            Run(0.6f);
            arms.SellCarryObject();
            expected += Money(1);
            Run(0.5f);
        }
    }

    std::vector<computer::BrandsShopContentTemplate*> Makers() {
        tablet->OpenProgramByName("shop");
        auto& page = *tablet->GetComponentInChildren<computer::BrandsShopUI>(true);
        page.OpenUI();
        return page.GetComponentsInChildren<computer::BrandsShopContentTemplate>();
    }
    /// The rows or cards of a program.
    template <class T>
    std::vector<T*> Open(const char* program) {
        tablet->OpenProgramByName(program);
        RunFrames(2);
        return tablet->GetComponentsInChildren<T>(true);
    }
    void Restock() {
        if (till->HasPlayer) Part<customers::CashierPlayer>().PlayerExitOnCashier();
        OpenTablet();
        Order();
        CloseTablet();
        FillShelves();
        if (!till->HasWorker()) till->PlayerEnterCashier();
    }
    void OpenTablet() {
        Tap(Key::Tab);
        Run(1);
    }
    void CloseTablet() {
        tablet->OpenMainScreen();
        Tap(Key::Tab);
        Run(1);
    }
    void Order() {
        auto& cart = *tablet->GetComponentInChildren<computer::ItemShopCartUI>(true);
        Money cost;
        int ordered = 0;
        for (const auto* maker : Makers()) {
            if (!maker->Brand->brandSaveData()->isUnlocked) continue;
            const core::ProductData& box = maker->Brand->productsOwnedBrand->productsOwnedBrandList[0]->productData;
            for (int stock = Shop().GetTotalStockCount(box.specialId); stock < 80; stock += box.GetPackCount(false)) {
                const Money price = Money(box.GetPackPrice(false)) + Money(2);
                if (!CanSpare((cost + price).ToDouble())) break;
                maker->products[0]->addCartButton->Click();
                cost += price;
                ordered += box.GetPackCount(false);
            }
        }
        if (ordered == 0) return;
        cart.BuyButtonClicked();
        expected -= cost;
        goods += ordered;
        for (int i = 0; i < 120 && shopfloor::TruckManager::Instance()->truckComing; ++i) Run(1);
    }

    // The evening's and the morning's business

    void Invest() {
        for (const auto* maker : Makers())
            if (!maker->Brand->brandSaveData()->isUnlocked && CanSpare(maker->Brand->unlockPrice + working)) {
                maker->lockedButton->Click();
                if (!maker->Brand->brandSaveData()->isUnlocked) continue;
                expected -= Money(maker->Brand->unlockPrice);
                news += ", buys " + maker->Brand->name;
            }
        const auto& building = *business::OfficeUpgrade::Instance();
        const business::Areas& next = building.shopAreas.at(std::size_t(building.shopAreaLevel));
        if (Record().level >= next.unlockLevel && CanSpare(next.unlockPrice + working)) {
            const int before = building.shopAreaLevel;
            Open<computer::OfficeUpgradeContentItem>("areas").at(std::size_t(before))->payButton->Click();
            Run(2);
            EXPECT_EQ(building.shopAreaLevel, before + 1);
            expected -= Money(next.unlockPrice);
            news += ", buys floor";
        }
        if (till->HasWorker()) return;
        for (const auto* row : Open<computer::WorkersUI_Template>("staff"))
            if (!till->HasWorker() && row->WorkerData->workerType == core::WorkerType::CashierWorker &&
                Record().level >= row->WorkerData->unlockLevel && CanSpare(200)) {
                row->hireButton->Click();
                ASSERT_TRUE(till->HasWorker());
                expected -= Money(customers::GetSalary(*row->WorkerData));
                news += ", hires " + row->WorkerData->name;
            }
    }
    void PayBills() {
        const int sum = Bills().GetAllInvoicesPrices();
        const bool urgent = std::ranges::any_of(Bills().paymentsDataHolder.payments, [](const auto& bill) {
            return bill.lastPaymentDay > 0 && bill.lastPaymentDay <= Clock().totalDays + 3;
        });
        if (urgent && Bills().PayAllInvoices()) expected -= Money(sum);
    }
    void SetPrices() {
        for (core::ProductSaveData& prices : Record().productsSaveDataHolder.productsList)
            prices.SetCurrentPlayerSellPrice(std::round(prices.currentMarketPrice * 110) / 100);
    }
    void ReadReport() {
        for (const business::PaymentsData& bill : Bills().paymentsDataHolder.payments)
            if (bill.lastPaymentDay <= Clock().totalDays) expected -= Money(bill.paymentPrice) * 1.5;
        for (const auto& customer : Customers())
            if (customer) goods -= customer->customerCart.GetTotalProductCount();
        auto& report = *screens::DailyReportUI::Instance();
        report.OpenReportUI();
        Run(1);
        EXPECT_EQ(Record().money, expected);
        EXPECT_EQ(CountGoods(), goods);
        report.StartNextDayButtonClick();
        Run(5);
    }

    static constexpr int working = 600;  // dollars that stay for the next orders
    static constexpr float speed = 3;    // of the game's clock: nobody has to see it
    Ref<customers::CashierController> till;
    Ref<race::RaceController> race;
    bool raceIsOver = false;
    Ref<computer::ComputerUI> tablet;
    Money expected;      // what the player should have
    Money earned, fees;  // today, on goods and at the race table
    int goods = 0;       // that should be there
    int sold = 0;
    std::string news;

    Ref<customers::CustomerShop> payer;  // at the front of the queue, with this basket
    Money basket, basketCost;
    int basketCount = 0;
    double handsFree = 0;  // game time
};

TEST_F(TenDaysTest, AddUpToTheCent) {
    for (int day = 1; day <= 10; ++day) {
        news.clear();
        sold = 0;
        earned = fees = {};
        const Money morning = Record().money;
        OpenTablet();
        PayBills();
        Invest();
        CloseTablet();
        SetPrices();
        Restock();
        World::Get().FindFirst<shopfloor::MarketOpenSign>()->OnInteract(Me());
        while (Clock().dayStatus == WorldManager::DayStatus::DayStarted) {
            for (int i = 0; i < 150 && Clock().dayStatus == WorldManager::DayStatus::DayStarted; ++i) Run(1);
            if (Clock().dayStatus == WorldManager::DayStatus::DayStarted) Restock();
        }
        int late = 0;
        for (; late < 300 && std::ranges::any_of(Customers(), [](const auto& c) { return !!c; }); ++late) Run(1);
        std::cout << "day " << day << ": " << morning << " to " << Record().money << " dollars, level "
                  << Record().level << ", earned " << earned << " on goods and " << fees << " with races, sold " << sold
                  << " to " << Shop().customerReports.satisfiedCustomer << " of "
                  << Shop().customerReports.totalCustomerCount << " customers" << news << "\n";
        EXPECT_GE(Record().money, Money());
        EXPECT_GT(earned, fees) << "a shop that sells, with a race table in it";
        EXPECT_LT(late, 300) << "somebody is stuck";
        ReadReport();
        ASSERT_EQ(Clock().totalDays, day);
    }
}

}  // namespace
}  // namespace player
