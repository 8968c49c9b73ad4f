#include "business/Night.h"
#include "core/EventManager.h"
#include "core/record/PlayerDatabase.h"
#include "core/record/ScriptableSaver.h"
#include "core/saves/LevelManager.h"
#include "engine/data/ObjectLoader.h"
#include "engine/storage/SaveList.h"
#include "engine/text/Format.h"
#include "office/GameSettings.h"
#include "office/desk/ComputerUISystemManager.h"
#include "office/desk/MotelWorkersUI.h"
#include "office/handwheel/GarageRemote.h"
#include "office/houses/MoneyBag.h"
#include "office/houses/OfficeWorkerDataHolder.h"
#include "office/houses/PurchasableHouseData.h"
#include "office/houses/SaleSign.h"
#include "player/PlayerInRoom.h"
#include "support/Screen.h"
#include "world/home/Door.h"

#include <gmock/gmock.h>

using namespace engine;

namespace office {
namespace {

class HousesTest : public player::PlayerInRoom {
protected:
    HousesTest() {
        World::Get().CreateInactive("Saver").AddComponent<core::ScriptableSaver>().Object().SetActive(true);
        Scenes::Add("town/old_office_desk");
        PutAt({-44.5f, 0, 3});
    }
    static core::PlayerDatabase& Record() { return *core::PlayerDatabase::Instance(); }
    static PurchasableHouseData& Houses() { return *PurchasableHouseData::Instance(); }
};

TEST_F(HousesTest, ABoughtHouseIsOpenAlsoTheNextMorningAndAfterALoad) {
    const auto things = Scenes::Add("town/old_office_garden");
    auto& sign = *World::Get().FindFirst<PurhasableSaleSign>();
    auto& door = World::Get().FindFirst<HouseDoorHelper>()->Need<world::Door>();
    core::LevelManager::onGameLoaded.Raise();
    RunFrames(3);
    EXPECT_FALSE(door.InteractionEnabled());

    business::Night::OnDailyReportClose.Raise();
    const Money price = Houses().GetHouseBuyPrice(22);
    EXPECT_GT(price, Money(1000));
    EXPECT_EQ(sign.GetComponentInChildren<Label>()->GetText(), FormatDollars(price)) << "the price of the day";
    Record().money = price - Money(0.01);
    EXPECT_FALSE(sign.TryPurchase());
    Record().money = price;
    EXPECT_TRUE(sign.TryPurchase());
    EXPECT_EQ(Record().money, Money());
    EXPECT_TRUE(door.InteractionEnabled());
    EXPECT_FALSE(sign.InteractionEnabled());

    core::EventManager::NewDayStart_PlayerWakeUp.Raise();
    EXPECT_TRUE(door.InteractionEnabled());

    auto& keeper = *World::Get().FindFirst<RentedHousesManager>();
    const auto saved = keeper.SaveMembers();
    Houses().ResetData();
    core::LevelManager::onGameLoaded.Raise();
    EXPECT_FALSE(door.InteractionEnabled()) << "a new game";
    keeper.LoadMembers(saved);
    core::LevelManager::onGameLoaded.Raise();
    EXPECT_TRUE(door.InteractionEnabled());
    EXPECT_FALSE(sign.InteractionEnabled());

    auto& remote = CreateObject("Remote").AddComponent<GarageRemote>();
    remote.Use(player::UsePhase::Start);
    EXPECT_FALSE(door.IsOpen()) << "too far away";
    remote.GetTransform().SetPosition({-44.5f, 1, 7});
    remote.Use(player::UsePhase::Start);
    RunSeconds(0.5f);
    EXPECT_TRUE(door.IsOpen());
}

TEST_F(HousesTest, TheTownHas23HousesWhosePricesMove) {
    Houses().CheckData();
    ASSERT_EQ(Houses().houses.size(), 23u);
    for (int no = 1; no <= 23; ++no) EXPECT_EQ(Houses().GetHouse(no)->cannotBeSold, no == 4) << no;
    EXPECT_EQ(Houses().GetHouse(0), nullptr);
    EXPECT_EQ(Houses().GetHouse(24), nullptr);
    AIHouseSellData house{.buyPrice = 1000};
    house.Guncelle();
    EXPECT_NEAR(house.buyPrice, 1000, 100.01);
    EXPECT_NE(house.buyPrice, 1000);
}

TEST_F(HousesTest, TheOfficePaysWhoWorks) {
    OfficeWorkerDataHolder staff;
    staff.rentCollectorData = {{.dailySalary = 40, .rentCollectorID = 7}, {.dailySalary = 60, .rentCollectorID = 9}};
    EXPECT_EQ(staff.GetDailyWorkerSalaries(), 100);
    EXPECT_EQ(staff.GetAccountantTaxValue(), 2);
    staff.accountantWorkedToday = true;
    const OfficeWorker& first = GameSettings::Instance()->officeWorkersHolder.accountants.front();
    staff.accountantsID = 99;  // unknown
    EXPECT_EQ(staff.GetDailyWorkerSalaries(), 100 + first.dailySalaryPrice);
    EXPECT_EQ(staff.GetAccountantTaxValue(), first.dailyTaxValue);
    EXPECT_FALSE(staff.DismissalRentCollector(-1));
    EXPECT_FALSE(staff.DismissalRentCollector(2));
    EXPECT_TRUE(staff.DismissalRentCollector(0));
    EXPECT_FALSE(staff.HasRentCollectorID(7));
    EXPECT_TRUE(staff.HasRentCollectorID(9));
}

TEST_F(HousesTest, TheDesktopShowsOnePageAtATimeAndEachAfresh) {
    LookFrom({-44.35f, 0, 8.4f}, "Office computer");
    Tap(Key::E);
    RunSeconds(1);
    auto& screen = *World::Get().FindFirst<ComputerUISystemManager>();
    EXPECT_TRUE(screen.IsComputer());
    const SceneObject& items = screen.GetTransform().Find("Page/Items")->Object();
    for (int time = 0; time < 2; ++time) {
        screen.OpenProgram("items");
        RunFrames(2);
        EXPECT_EQ(items.ChildObjects().size(), GameSettings::Instance()->itemSlotDatas.size());
        const std::string read = Screen();
        EXPECT_LT(read.find("%1.5"), read.find("%35")) << "the rarest first";
        screen.OpenProgram("houses");
        EXPECT_FALSE(items.IsActive());
    }
    screen.OpenHouse(7);
    RunFrames(2);
    EXPECT_THAT(Screen(), testing::HasSubstr("175\u00a0m²"));
    screen.HomeButtonClicked();
    RunFrames(2);
    EXPECT_THAT(Screen(), testing::HasSubstr("House 21")) << "back in the list";
    PressKey(Key::Escape);
    PressKey(Key::Escape);
    EXPECT_FALSE(screen.Object().IsActive());
}

TEST_F(HousesTest, StaffAreThereAsLongAsTheyAreHired) {
    LookFrom({-44.35f, 0, 8.4f}, "Office computer");
    Tap(Key::E);
    RunSeconds(1);
    World::Get().FindFirst<ComputerUISystemManager>()->OpenProgram("motel");
    RunFrames(3);
    const auto isThere = [] {
        return World::Get().FindDeep("Office staff")->GetTransform().Find("Guard")->Object().IsActive();
    };
    const auto press = [](const char* button) {
        const auto& screen = *World::Get().FindFirst<ComputerUISystemManager>();
        screen.GetTransform().Find(std::string("Page/Office/Staff/Guard/") + button)->Need<Button>().Click();
    };
    Record().money = Money(119);
    press("Hire");
    EXPECT_FALSE(isThere());
    Record().money = Money(120);
    press("Hire");
    EXPECT_TRUE(isThere());
    EXPECT_EQ(Record().money, Money());
    press("Dismiss");
    EXPECT_FALSE(isThere());
}

TEST_F(HousesTest, TheSuitcaseIsThereOnlyInTheFirstTutorial) {
    auto& bag = *World::Get().FindFirst<MoneyBag>();
    auto& money = *bag.GetComponentInChildren<MoneyBagMoneys>(true);
    Record().tutorialData.tutorialCompleted = false;
    core::LevelManager::onGameLoaded.Raise();
    EXPECT_TRUE(bag.Object().IsActive());
    int finished = 0;
    core::EventManager::TutorialCompleted.Add(&bag, [&] { ++finished; });
    bag.OnInteract(Me());
    EXPECT_FALSE(money.InteractionEnabled());
    RunSeconds(1.1f);
    EXPECT_TRUE(money.InteractionEnabled());
    const Money before = Record().money;
    money.OnInteract(Me());
    EXPECT_EQ(finished, 1);
    EXPECT_EQ(Record().money, before);

    Record().tutorialData.tutorialCompleted = true;
    core::LevelManager::onGameLoaded.Raise();
    EXPECT_FALSE(bag.Object().IsActive());
}

}  // namespace
}  // namespace office
