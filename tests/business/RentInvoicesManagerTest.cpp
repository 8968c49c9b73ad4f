#include "business/RentInvoicesManager.h"

#include "business/OfficeUpgrade.h"
#include "core/SmallCatalogue.h"
#include "core/catalogue/Economy.h"
#include "core/record/ScriptableSaver.h"
#include "customers/checkout/CashierController.h"
#include "customers/staff/WorkersManager.h"
#include "customers/staff/salaries.h"
#include "shopfloor/registry/LinnetController.h"
#include "support/TestWorld.h"
#include "world/day/WorldManager.h"

using engine::Money;

namespace business {
namespace {

class RentInvoicesManagerTest : public TestWorld {
protected:
    RentInvoicesManagerTest() {
        catalogue.AddWorker(catalogue.cashiers, "Ada", 50);
        catalogue.AddWorker(catalogue.cashiers, "Ben", 80);
        catalogue.AddWorker(catalogue.stockers, "Cem", 40);
        catalogue.AddWorker(catalogue.storageWorkers, "Dua", 45);
        catalogue.Open();
        engine::SceneObject& managers = engine::CreateObject("Managers");
        clock = &managers.AddComponent<world::WorldManager>();
        managers.AddComponent<core::ScriptableSaver>();
        staff = &managers.AddComponent<customers::WorkersManager>();
        building = &managers.AddComponent<business::OfficeUpgrade>();
        shop = &managers.AddComponent<shopfloor::LinnetController>();
        bills = &managers.AddComponent<RentInvoicesManager>();
    }
    static core::PlayerDatabase& Record() { return *core::PlayerDatabase::Instance(); }
    PaymentsData& Bill(PaymentType type) {
        for (PaymentsData& bill : bills->paymentsDataHolder.payments)
            if (bill.paymentType == type) return bill;
        throw std::logic_error("no such bill");
    }

    const core::Economy& economy = core::Economy::Get();
    core::SmallCatalogue catalogue;
    engine::Ref<world::WorldManager> clock;
    engine::Ref<customers::WorkersManager> staff;
    engine::Ref<business::OfficeUpgrade> building;
    engine::Ref<shopfloor::LinnetController> shop;
    engine::Ref<RentInvoicesManager> bills;
};

TEST_F(RentInvoicesManagerTest, SalariesGrowWithTheShop) {
    EXPECT_EQ(bills->GetWorkerPaymentPrice(), 0);
    building->shopAreaLevel = 2;
    building->warehouseAreaLevel = 1;
    EXPECT_EQ(customers::GetSalary(catalogue.cashiers.allWorkerDataList[0]->workerData), 65);

    for (const char* hired : {"Ben", "Ada", ""}) {
        auto& desk = engine::CreateObject("Desk").AddComponent<customers::CashierController>();
        desk.workerScriptableObjectSpecialId = hired;
        shop->cashierList.emplace_back(&desk);
    }
    EXPECT_EQ(customers::GetCashierSalaries(), 2 * 65);
    engine::World::Get().DestroyNow(&shop->cashierList[0]->Object());
    EXPECT_EQ(customers::GetCashierSalaries(), 65);

    staff->workersSaveDataHolder.allWorkerSaveDataList = {{"Cem"}, {"Dua"}, {"Dua"}};
    EXPECT_EQ(bills->GetWorkerPaymentPrice(), 65 + 55 + 60);
    staff->workersSaveDataHolder.allWorkerSaveDataList = {{"Cem"}};
    EXPECT_EQ(customers::GetStoreAndStorageWorkerSalaries(), 55);
}

TEST_F(RentInvoicesManagerTest, AnUnpaidBillGrowsUntilTheDayTakesOneAndAHalfTimesAsMuch) {
    EXPECT_EQ(bills->GetInvoicesCount(), 0);
    clock->StartNextDay();
    EXPECT_EQ(Bill(PaymentType::Rent).paymentPrice, economy.rent);
    EXPECT_EQ(Bill(PaymentType::Rent).lastPaymentDay, 8);
    EXPECT_GE(Bill(PaymentType::Invoices).paymentPrice, int(economy.powerDrift.from * float(economy.power)));
    EXPECT_LE(Bill(PaymentType::Invoices).paymentPrice, int(economy.powerDrift.to * float(economy.power)));
    building->shopAreaLevel = 2;
    clock->StartNextDay();
    const int larger = economy.rent + 2 * economy.rentForFloor, owed = economy.rent + larger;
    EXPECT_EQ(Bill(PaymentType::Rent).paymentPrice, owed);
    EXPECT_EQ(Bill(PaymentType::Rent).lastPaymentDay, 8);

    EXPECT_EQ(bills->PayOverdueInvoices(PaymentType::Rent), 0);
    EXPECT_EQ(Record().money, Money());
    clock->totalDays = 8;
    EXPECT_EQ(bills->PayOverdueInvoices(PaymentType::Rent), owed * 3 / 2);
    EXPECT_EQ(Record().money, Money(-1.5 * owed));
    EXPECT_EQ(Bill(PaymentType::Rent).paymentPrice, larger);
    EXPECT_EQ(Bill(PaymentType::Rent).lastPaymentDay, 16);
}

TEST_F(RentInvoicesManagerTest, TheEndOfTheFirstDayTakesNothing) {
    for (const PaymentsData& bill : bills->paymentsDataHolder.payments)
        EXPECT_EQ(bills->PayOverdueInvoices(bill.paymentType), 0);
    EXPECT_EQ(Record().money, Money());
    EXPECT_GE(bills->GetInvoicesCount(), 3);
    EXPECT_EQ(Bill(PaymentType::Rent).paymentPrice, economy.rent);
    clock->StartNextDay();
    EXPECT_EQ(Bill(PaymentType::Rent).paymentPrice, 2 * economy.rent);
    EXPECT_EQ(Bill(PaymentType::Rent).lastPaymentDay, 8);
}

TEST_F(RentInvoicesManagerTest, WhoPaysEveryDayPaysForEachDayOnce) {
    Record().UpdatePocketMoneyCount(Money(1e6), false);
    clock->StartNextDay();
    for (int day = 0; day < 3; ++day) {
        EXPECT_EQ(Bill(PaymentType::Rent).paymentPrice, economy.rent);
        EXPECT_TRUE(bills->PayAllInvoices());
        EXPECT_EQ(bills->PayOverdueInvoices(PaymentType::Rent), 0);
        clock->StartNextDay();
    }
}

TEST_F(RentInvoicesManagerTest, PayingTakesAllOrNothing) {
    int paid = 0;
    engine::SceneObject& ear = engine::CreateObject("Ear");
    RentInvoicesManager::OnPaymentMade.Add(&ear, [&] { ++paid; });
    bills->paymentsDataHolder.payments = {
        {PaymentType::Rent, 7, 50}, {PaymentType::Invoices, 7, 12}, {PaymentType::Worker, 7, 30}};
    Record().UpdatePocketMoneyCount(Money(49.99), false);
    EXPECT_FALSE(bills->TryPayInvoice(Bill(PaymentType::Rent)));
    EXPECT_FALSE(bills->PayAllInvoices());
    EXPECT_EQ(bills->GetAllInvoicesPrices(), 92);

    Record().UpdatePocketMoneyCount(Money(100), false);
    EXPECT_TRUE(bills->TryPayInvoice(Bill(PaymentType::Rent)));
    EXPECT_EQ(bills->GetInvoicesCount(), 2);
    EXPECT_TRUE(bills->PayAllInvoices());
    EXPECT_EQ(paid, 1);
    EXPECT_EQ(Record().money, Money(57.99));
    EXPECT_EQ(bills->TotalPaidRentPrice_InDay, 50);
    EXPECT_EQ(bills->TotalPaidInvoicesPrice_InDay, 12);
    EXPECT_EQ(bills->TotalPaidWorkerInvoicePrice_InDay, 30);
    EXPECT_FALSE(bills->PayAllInvoices());
    clock->StartNextDay();
    EXPECT_EQ(bills->TotalPaidRentPrice_InDay, 0);
}

TEST_F(RentInvoicesManagerTest, BillsComeBackWithASave) {
    Bill(PaymentType::Rent) = {PaymentType::Rent, 9, 150};
    bills->TotalPaidInvoicesPrice_InDay = 22;
    const auto saved = bills->SaveMembers();
    Bill(PaymentType::Rent).Paid();
    bills->TotalPaidInvoicesPrice_InDay = 0;
    bills->LoadMembers(saved);
    EXPECT_EQ(Bill(PaymentType::Rent).paymentPrice, 150);
    EXPECT_EQ(bills->TotalPaidInvoicesPrice_InDay, 22);
    const std::size_t kinds = bills->paymentsDataHolder.payments.size();
    bills->LoadMembers({PaymentDataHolder{}});  // from before the sums were kept
    EXPECT_EQ(bills->paymentsDataHolder.payments.size(), kinds) << "what an older game doesn't know is added";
}

}  // namespace
}  // namespace business
