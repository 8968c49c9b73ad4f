#include "business/RentInvoicesManager.h"
#include "core/catalogue/ContainerManager.h"
#include "customers/visit/CustomerShop.h"
#include "engine/data/Scenes.h"
#include "support/Screen.h"
#include "support/TestWorld.h"
#include "world/day/WorldManager.h"

#include <gmock/gmock.h>

using namespace engine;
using testing::HasSubstr;

class WarningsTest : public TestWorld {};

TEST_F(WarningsTest, ComeWhileThereIsTimeToActOnThem) {
    Scenes::Load("shop");
    RunSeconds(4);
    PressKey(Key::Escape);  // closes the welcome
    auto& bill = business::RentInvoicesManager::Instance()->paymentsDataHolder.payments.front();
    bill.lastPaymentDay = 2;
    bill.paymentPrice = 100;
    for (const int day : {1, 2, 3}) {
        world::WorldManager::Instance()->StartNextDay();
        RunSeconds(6);
        EXPECT_EQ(Screen().find("Last day to pay") != std::string::npos, day > 1) << day;
        EXPECT_EQ(Screen().find("The market has moved") != std::string::npos, day == 3) << day;
    }
    customers::CustomerShop::SoldOut.Raise(core::ContainerManager::FindProduct(1101)->productData);
    RunFrames(2);
    EXPECT_THAT(Screen(), HasSubstr("Basic Box: sold out"));
}
