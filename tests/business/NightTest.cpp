#include "business/Night.h"

#include "business/LinnetReports.h"
#include "business/RentInvoicesManager.h"
#include "core/record/ScriptableSaver.h"
#include "core/saves/LevelManager.h"
#include "engine/storage/Background.h"
#include "shopfloor/registry/LinnetController.h"
#include "support/TestWorld.h"
#include "world/day/WorldManager.h"

namespace business {

using NightTest = TestWorld;

/// Whoever greets the morning books into the new day, and late bills still belong to the old one.
TEST_F(NightTest, EndsTheOldDayBeforeTheNewOneBegins) {
    engine::SceneObject& managers = engine::CreateObject("Managers");
    managers.AddComponent<core::LevelManager>();
    auto& clock = managers.AddComponent<world::WorldManager>();
    managers.AddComponent<core::ScriptableSaver>();
    managers.AddComponent<shopfloor::LinnetController>();
    auto& bills = managers.AddComponent<RentInvoicesManager>();
    clock.totalDays = 7;
    for (PaymentsData& bill : bills.paymentsDataHolder.payments) bill = {bill.paymentType, 7, 100};
    LinnetReports::AddTotalCustomerCount();
    int balance = 0;
    world::WorldManager::OnNextDayStarted.Add(&managers, [&] {
        balance = int(core::PlayerDatabase::Instance()->money.ToDouble());
        for (int order = 0; order < 2; ++order) LinnetReports::AddSupplyExpensesCount(-engine::Money(20.6));
    });
    EXPECT_EQ(bills.GetOverduePrice(PaymentType::Rent), engine::Money(150));

    Night::Pass();
    EXPECT_EQ(clock.totalDays, 8);
    EXPECT_EQ(balance, -150 * int(bills.paymentsDataHolder.payments.size())) << "each kind of bill is collected";
    EXPECT_EQ(LinnetReports::current->totalCustomerCount, 0);
    EXPECT_EQ(LinnetReports::current->totalCustomerCount_All, 1);
    EXPECT_EQ(LinnetReports::current->supplyExpenses, -41) << "cents of several orders add up";
    RunFrames(2);
    engine::Background::Finish();
    RunFrames(1);
}

}  // namespace business
