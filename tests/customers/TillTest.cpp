#include "business/Night.h"
#include "core/catalogue/ContainerManager.h"
#include "core/input/OpenScreens.h"
#include "core/record/PlayerDatabase.h"
#include "customers/checkout/CashRegisterScreenUI.h"
#include "customers/checkout/CashierController.h"
#include "customers/checkout/CashierInteract.h"
#include "customers/checkout/CashierManager.h"
#include "customers/checkout/CashierPlayer.h"
#include "customers/checkout/tillSums.h"
#include "customers/visit/CustomerShop.h"
#include "engine/data/Scenes.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Model.h"
#include "engine/navigation/navigation.h"
#include "player/PlayerInRoom.h"
#include "screens/tutorial/TutorialController.h"
#include "shopfloor/areas/PlaceableInteractInfoShelf.h"
#include "shopfloor/areas/SignControllerShelf.h"
#include "shopfloor/boxes/ProductBoxController.h"
#include "shopfloor/delivery/TruckItemSpawner.h"
#include "shopfloor/registry/LinnetController.h"
#include "shopfloor/registry/MarketOpenSign.h"
#include "support/Screen.h"
#include "ui/TutorialHighlighter.h"
#include "workshop/CustomizationSaveData.h"
#include "world/day/WorldManager.h"

#include <gmock/gmock.h>

using namespace engine;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

namespace customers {
namespace {

TEST(TillSums, AreReckonedInCentsAndForgiveTheLastOnes) {
    struct Offer {
        double total;
        int tens, twenties, exact, fifties;
    };
    for (const Offer& o : {Offer{23.40, 30, 40, 24, 50}, Offer{20, 30, 40, 20, 50}, Offer{19.99, 20, 20, 20, 50}})
        EXPECT_THAT((std::vector{till::Offer(o.total, 0), till::Offer(o.total, 1), till::Offer(o.total, 2),
                                 till::Offer(o.total, 3)}),
                    ElementsAre(o.tens, o.twenties, o.exact, o.fifties))
            << o.total;

    const float due = till::ChangeDue(30, 26.55);
    EXPECT_EQ(due, 3.45f);
    EXPECT_EQ(till::ChangeDue(20, 19.99), 0.01f);
    for (const auto& [change, accepted] :
         {std::pair{2.99f, false}, {3.00f, true}, {3.45f, true}, {4.45f, true}, {4.46f, false}})
        EXPECT_EQ(till::IsAccepted(change, due), accepted) << change;
    EXPECT_EQ(till::Add(till::Add(till::Add(0, 0.2f), 0.05f), 0.05f), 0.3f);
    EXPECT_EQ(till::Add(till::Add(0.35f, 50), -50), 0.35f);
}

/// The till on the first morning, and customers who have what they want.
class TillTest : public player::PlayerInRoom {
protected:
    TillTest() {
        Scenes::Load("shop");
        RunSeconds(1);
        Tap(Key::Escape);  // the welcome
        auto& tutorial = *screens::TutorialController::Instance();
        tutorial.tutorialListHolder.tutorialindex = tutorial.StepCount();
        till = World::Get().FindDeep("Register")->GetComponent<CashierController>();
    }

    /// Comes to the till with `count` things at that price, and lays them down if it is their turn.
    CustomerShop& Come(int count, float price, bool byCard = false, const char* what = "box_basic") {
        const auto places = till->customersPointHolder.customerPoints;
        const auto free = std::ranges::find_if(places, [](const auto& place) { return !place.hasCustomer; });
        SceneObject& body = Instantiate(*Template::Find("till/shopper"), free->pointTransform->Position(),
                                        free->pointTransform->Rotation());
        CustomerShop& customer = body.Need<CustomerShop>();
        customer.ExitPoint = &World::Get().FindDeep("Shop front")->GetTransform();
        customer.giveCreditCard = byCard;
        customer.LinnetGoCompleted = true;  // has been at the shelves
        auto* kind = Assets::Find<core::ProductScriptableObjects>(what);
        for (int i = 0; i < count; ++i) {
            auto* thing = shopfloor::ProductsInfoBase::SpawnProduct(*kind);
            customer.customerCart.AddItemToCart(kind->productData, price, *thing);
            customer.PutInBasket(*thing);
        }
        customer.UpdateMovementStatus();
        RunSeconds(1);
        return customer;
    }
    void SitDown() {
        till->PlayerEnterCashier();
        RunSeconds(0.6f);  // the view glides there
    }
    void ClickOn(const SceneObject& thing) {
        const Vec3 middle = thing.GetComponentInChildren<Collider>()->GetBounds().Center();
        Input::MovePointerTo(Vec2(Camera::Main()->WorldToScreen(middle)));
        RunFrames(2);
        Tap(Key::Mouse0);
        RunSeconds(0.1f);
    }
    void ScanAll() {
        while (!till->inCashierProductList.empty()) {
            const std::size_t before = till->inCashierProductList.size();
            ClickOn(till->inCashierProductList.front()->Object());
            RunSeconds(0.3f);
            ASSERT_EQ(till->inCashierProductList.size(), before - 1) << "a click scans one thing";
        }
    }
    void TakeMoneyOf(const CustomerShop& customer) {
        RunSeconds(0.8f);  // the arm goes up
        const auto* money = customer.GetComponentInChildren<CustomerMoney>();
        ASSERT_TRUE(money) << "nothing is held out";
        ClickOn(money->Object());
    }
    /// Clicks together on the mat what is due, and `more` dollars.
    void LayOutChange(int more = 0) { LayOut(static_cast<int>(std::lround(Drawer().due * 100)) + 100 * more); }
    void LayOut(int cents) {
        RunSeconds(0.8f);  // the drawer opens
        for (const auto& [name, worth] : {std::pair{"$50", 5000},
                                          {"$20", 2000},
                                          {"$10", 1000},
                                          {"$5", 500},
                                          {"$1", 100},
                                          {"50 cents", 50},
                                          {"20 cents", 20},
                                          {"10 cents", 10},
                                          {"5 cents", 5},
                                          {"1 cent", 1}})
            for (; cents >= worth; cents -= worth) ClickOn(*DrawerTray(name));
    }
    SceneObject* DrawerTray(const char* name) {
        return &till->GetTransform().Find(std::string("Runner/Drawer/") + name)->Object();
    }
    CashierManager& Drawer() { return *till->cashierManager; }
    static double Pocket() { return core::PlayerDatabase::Instance()->money.ToDouble(); }

    Ref<CashierController> till;
};

TEST_F(TillTest, ThreeThingsPaidInCash) {
    const double before = Pocket();
    const CustomerShop& first = Come(3, 10);
    const Ref<CustomerShop> second = &Come(1, 12.5f);
    EXPECT_TRUE(second->productsInfoList.empty()) << "it isn't their turn";
    SitDown();
    EXPECT_TRUE(Input::IsPointerShown());
    Tap(Key::Space);
    EXPECT_FALSE(first.completedOrder);
    ScanAll();
    EXPECT_THAT(::Screen(), HasSubstr("x3"));
    EXPECT_THAT(::Screen(), HasSubstr("$30.00"));
    Tap(Key::Space);
    EXPECT_FALSE(first.completedOrder) << "nothing was paid yet";

    TakeMoneyOf(first);
    ASSERT_EQ(Drawer().taken, CustomerMoneyType::Cash);
    LayOutChange(1);
    Tap(Key::Space);
    EXPECT_FALSE(first.completedOrder) << "too much change";
    ClickOn(till->GetTransform().Find("Change mat/$1")->Children().back()->Object());
    EXPECT_TRUE(Drawer().IsExact());
    Tap(Key::Space);
    EXPECT_TRUE(first.completedOrder);
    EXPECT_EQ(Pocket(), before + 30);
    EXPECT_EQ(core::PlayerDatabase::Instance()->skillPoint, 19);
    const auto& report = shopfloor::LinnetController::Instance()->customerReports;
    EXPECT_EQ(report.satisfiedCustomer, 1);
    EXPECT_EQ(report.numberOfProductsSold_Day, 3);
    EXPECT_TRUE(till->inCashierProductList.empty());

    // The next one moves up, and pays for themselves.
    RunSeconds(5);
    ASSERT_EQ(till->Served(), second);
    EXPECT_EQ(second->productsInfoList.size(), 1u);
    ScanAll();
    Tap(Key::Space);
    EXPECT_FALSE(second->completedOrder);
}

TEST_F(TillTest, LargeThingsLieSideBySideAndTheOthersComeUpAfterThem) {
    Come(5, 80, false, "track_garden_loop");
    SitDown();
    const auto& left = till->inCashierProductList;
    for (std::size_t count = 5; count > 0; --count) {
        ASSERT_EQ(left.size(), count);
        float taken = -1;
        for (const auto& thing : left) {
            if (!thing->Object().IsActive()) continue;
            const float middle = thing->GetTransform().LocalPosition().x,
                        half = thing->productBoxCollider->Size().x / 2;
            EXPECT_GT(middle - half, taken) << count << " left";
            taken = middle + half;
        }
        ClickOn(left.front()->Object());
        RunSeconds(0.3f);
    }
    EXPECT_TRUE(till->IsAllScanned());
}

TEST_F(TillTest, CentsMayBeMissingInTheChangeAndAlmostADollarTooMuch) {
    const struct {
        int cents;
        bool completes;
    } cases[] = {{299, false}, {446, false}, {300, true}, {345, true}, {445, true}};
    SitDown();
    Ref<CustomerShop> customer;
    for (const auto& one : cases) {
        SCOPED_TRACE(one.cents);
        if (!customer) {
            customer = &Come(1, 26.55f);
            ScanAll();
        }
        do {  // until they pay with 30
            Tap(Key::Escape);
            SitDown();
            TakeMoneyOf(*customer);
        } while (Drawer().due != 3.45f);
        LayOut(one.cents);
        const double before = Pocket();
        Tap(Key::Space);
        EXPECT_EQ(customer->completedOrder, one.completes);
        EXPECT_NEAR(Pocket() - before, one.completes ? 26.55 : 0, 0.001);
        if (!one.completes) continue;
        customer = nullptr;
        RunSeconds(3);
    }
}

TEST_F(TillTest, WhoeverSitsDownLeavesTheQueue) {
    const Vec3 front = till->customersPointHolder.customerPoints.front().pointTransform->Position();
    Part<player::CharacterControllerMotor>().TeleportNew(front, {0, 270, 0}, true);
    SitDown();
    const CustomerShop& customer = Come(1, 10);
    RunSeconds(2);
    EXPECT_EQ(till->Served(), &customer);
    EXPECT_LT(glm::distance(customer.GetTransform().Position(), front), 0.3f);
    Tap(Key::Escape);
    EXPECT_TRUE(Navigation::CanReach(Feet(), front)) << "can't come out again";
    EXPECT_LT(till->GetTransform().PointToLocal(Feet()).z, -0.6f);
}

TEST_F(TillTest, ACardIsChargedWithExactlyWhatTheScreenSays) {
    const double before = Pocket();
    workshop::CustomizationSaveData::Instance()->shoppingBagId = 2;
    const CustomerShop& customer = Come(1, 12.34f, true);
    SitDown();
    ScanAll();
    TakeMoneyOf(customer);
    const auto type = [this](const char* sum) {
        TypeText(sum);
        Tap(Key::Enter);
    };
    type("12.33");
    EXPECT_FALSE(customer.completedOrder);
    type("12.345");  // there is no third decimal
    EXPECT_TRUE(customer.completedOrder);
    EXPECT_EQ(Pocket(), before + 12.34);
    EXPECT_THAT(customer.GetTransform().FindDeep("Bag")->Object().Need<Model>().Shape(),
                testing::HasSubstr("width=0.36"));
    EXPECT_THAT(till->GetTransform().FindDeep("Bag")->Object().Need<Model>().Shape(), testing::HasSubstr("width=0.36"));
    EXPECT_FALSE(Input::IsTyping());
    Tap(Key::Escape);
    EXPECT_FALSE(till->HasPlayer);
    EXPECT_FALSE(Input::IsPointerShown());
}

TEST_F(TillTest, TheScreenFollowsWhatIsScannedAndAddsUpEverything) {
    auto& screen = *till->GetComponentInChildren<CashRegisterScreenUI>();
    const auto& all = core::ContainerManager::Instance()->baseProductsScriptableObjects->allProductsDataList;
    for (std::size_t i = 0; i < 11; ++i) screen.ItemScanned(all.at(i)->productData, 1.5);
    screen.ItemScanned(all.at(10)->productData, 2);  // a line keeps its price
    RunFrames(2);
    EXPECT_EQ(screen.GetTotalPrice(), 18);
    EXPECT_THAT(::Screen(), HasSubstr("$18.00"));
    EXPECT_THAT(::Screen(), HasSubstr(all.at(10)->productData.Name()));
    EXPECT_THAT(::Screen(), Not(HasSubstr(all.at(0)->productData.Name())));
    screen.ResetUI();
    RunFrames(2);
    EXPECT_THAT(::Screen(), HasSubstr("$0"));
    EXPECT_THAT(::Screen(), Not(HasSubstr(all.at(10)->productData.Name())));
}

TEST_F(TillTest, ANewPlayerMeetsCashFirstAndThenACard) {
    auto& tutorial = *screens::TutorialController::Instance();
    tutorial.tutorialListHolder = {.tutorialindex = 7, .tutorialStarted = true};
    ASSERT_EQ(tutorial.CurrentStep()->requirementType, ui::PlayerTutorialActionType::ProductsScanned);
    SitDown();
    for (const bool byCard : {false, true}) {
        const CustomerShop& customer = Come(1, 10, !byCard);
        ScanAll();
        TakeMoneyOf(customer);
        EXPECT_EQ(Drawer().taken == CustomerMoneyType::CreditCard, byCard);
        if (byCard) TypeText("10");
        else LayOutChange();
        Tap(byCard ? Key::Enter : Key::Space);
        EXPECT_TRUE(customer.completedOrder);
        EXPECT_EQ(tutorial.tutorialListHolder.tutorialindex, byCard ? 10 : 9);
        RunSeconds(3);
    }
}

TEST_F(TillTest, WhoLeavesInTheMiddleOfASaleTakesItUpAgain) {
    const CustomerShop& customer = Come(2, 10);
    SitDown();
    ScanAll();
    TakeMoneyOf(customer);
    ClickOn(*DrawerTray("$5"));
    Tap(Key::Escape);
    EXPECT_FALSE(till->HasPlayer);
    EXPECT_EQ(Drawer().moneyAmount, 0);
    SitDown();
    TakeMoneyOf(customer);
    LayOutChange();
    Tap(Key::Space);
    EXPECT_TRUE(customer.completedOrder);
}

TEST_F(TillTest, AHiredCashierScansAThingASecond) {
    const auto& odetta = Assets::Find<core::WorkersScriptableObject>("odetta")->workerData;
    const double before = Pocket();
    const auto& buttons = till->GetComponent<CashierInteract>()->buttons;
    EXPECT_TRUE(buttons[0].has && buttons[1].has);
    const CustomerShop& customer = Come(3, 10);
    EXPECT_FALSE(buttons[1].has) << "it would be taken away from a customer";
    till->SpawnCashierAiOnBuy(odetta);
    EXPECT_FALSE(buttons[0].has) << "there is room for one";
    RunSeconds(0.9f);
    for (const std::size_t left : {3u, 2u, 1u, 0u}) {
        EXPECT_EQ(till->inCashierProductList.size(), left);
        RunSeconds(1);
    }
    EXPECT_FALSE(customer.completedOrder);
    RunSeconds(0.4f);
    EXPECT_TRUE(customer.completedOrder);
    EXPECT_EQ(Pocket(), before + 30);

    // Dismissed in the middle of a sale; what was scanned stays scanned.
    const Ref<CustomerShop> next = &Come(2, 10);
    RunSeconds(0.4f);
    till->DismissalWorker();
    RunSeconds(5);
    ASSERT_EQ(till->Served(), next);
    EXPECT_EQ(till->inCashierProductList.size(), 1u);
    SitDown();
    ScanAll();
    TakeMoneyOf(*next);
    LayOutChange();
    Tap(Key::Space);
    EXPECT_TRUE(next->completedOrder);
}

TEST_F(TillTest, InTheMorningItIsAsNewAndItsCashierIsBack) {
    Come(2, 10);
    Come(2, 10);
    SitDown();
    business::Night::OnDailyReportOpen.Raise();
    RunFrames(2);
    business::Night::OnDailyReportClose.Raise();
    RunFrames(2);
    EXPECT_FALSE(till->HasPlayer);
    EXPECT_TRUE(till->inCashierProductList.empty());
    for (const CashierCustomerPoint& place : till->customersPointHolder.customerPoints)
        EXPECT_FALSE(place.hasCustomer || place.hasCustomerAtPoint);

    till->SpawnCashierAiOnBuy(Assets::Find<core::WorkersScriptableObject>("juno")->workerData);
    const auto saved = till->SaveMembers();
    till->DismissalWorker();
    RunFrames(2);
    till->LoadMembers(saved);
    RunFrames(2);
    EXPECT_EQ(till->workerScriptableObjectSpecialId, "juno");
    EXPECT_THAT(::Screen(), HasSubstr("Juno"));
    EXPECT_THAT(::Screen(), Not(HasSubstr("Teasel")));
}

/// From the first order to the second morning, by keys and mouse.
class FirstDayTest : public TillTest {
protected:
    FirstDayTest() {
        Progress().tutorialindex = 0;
        RunSeconds(1);
    }
    static screens::TutorialSaveListHolder& Progress() {
        return screens::TutorialController::Instance()->tutorialListHolder;
    }
    static int Done() { return Progress().tutorialindex; }
    void ExpectArrowAt(Vec2 pixel) {
        RunSeconds(3);  // the next card comes
        const Element& arrow = ::Find("Player interface/Tutorial/Before all/Arrow");
        EXPECT_TRUE(arrow.Object().IsActive());
        EXPECT_LT(glm::distance(arrow.ScreenCenter(), pixel), 130);
    }
    void ExpectArrowAt(const Component& thing) {
        ExpectArrowAt(Vec2(Camera::Main()->WorldToScreen(thing.GetTransform().Position())));
    }
    /// Clicks what the arrow points to.
    void Follow(ui::HightLighterType control) {
        const ui::TutorialHighlighter* goal = ui::TutorialHighlighter::Find(control);
        ASSERT_TRUE(goal) << "nothing to point to for " << static_cast<int>(control);
        const Vec2 button = goal->GetComponent<Element>()->ScreenCenter();
        ExpectArrowAt(button);
        Input::MovePointerTo(button);
        RunFrames(2);
        Tap(Key::Mouse0);
        RunSeconds(0.5f);
    }
    void Face(Vec3 place, const Component& thing) {
        const Bounds bounds = thing.GetComponentInChildren<Collider>()->GetBounds();
        const Vec3 eye = place + Eye().Position() - Feet();
        const Vec3 goal(bounds.Center().x, bounds.Center().y, std::clamp(eye.z, bounds.min.z, bounds.max.z));
        Part<player::CharacterControllerMotor>().TeleportNew(place, ToEuler(LookRotation(goal - eye)), true);
        RunFrames(5);
    }
    void TapKeyOf(core::InputKeyType type) { Tap(core::InputManager::Instance()->GetInputKeycodeByType(type)); }
};

TEST_F(FirstDayTest, IsLearntStepByStep) {
    using ui::HightLighterType;
    Tap(Key::Tab);
    RunSeconds(0.5f);
    Follow(ui::HightLighterType::Tablet_OpenWholeseler);
    Click("Player interface/Tablet/Computer/Open program/Programs/Shop/Tabs/Furniture");
    RunSeconds(0.5f);
    EXPECT_FALSE(ui::TutorialHighlighter::Find(ui::HightLighterType::AddProductToCart)) << "a shelf is no order";
    Follow(ui::HightLighterType::Tablet_OpenWholeseler);  // back to what is meant
    Follow(ui::HightLighterType::AddProductToCart);
    Follow(ui::HightLighterType::OrderProducts);
    ASSERT_EQ(Done(), 1);
    Follow(ui::HightLighterType::TabletUI_FullTopUIScreen_CloseButton);
    Follow(ui::HightLighterType::TabletClose);
    EXPECT_FALSE(Input::IsPointerShown());

    RunSeconds(20);
    const auto boxes = shopfloor::TruckItemSpawner::Instance()->GetStoreBoxesInCargoArea();
    ASSERT_EQ(boxes.size(), 1u);
    Face(boxes.front()->GetTransform().Position() * Vec3(1, 0, 1) + Vec3(1.1f, 0, 0), *boxes.front());
    Tap(Key::F);
    RunSeconds(0.5f);
    ASSERT_EQ(Done(), 2);

    const Vec3 beforeShelf(-1.85f, 0, 6.2f);
    const auto& board =
        World::Get().FindDeep("Shelf 1")->GetTransform().Find("Board 1")->Need<shopfloor::PlaceableInteractInfoShelf>();
    Face(beforeShelf, board);
    EXPECT_TRUE(ui::TutorialHighlighter::Find(ui::HightLighterType::OpenProductBox)) << "its lid is shut";
    TapKeyOf(core::InputKeyType::CarryOpenCloseObject);
    RunSeconds(0.5f);
    EXPECT_FALSE(ui::TutorialHighlighter::Find(ui::HightLighterType::OpenProductBox));
    Hold({Key::E}, 0.8f);
    ASSERT_EQ(Done(), 3);
    Part<player::CharacterControllerMotor>().TeleportNew(beforeShelf, {0, 180, 0}, true);  // not against the shelf
    RunFrames(5);
    TapKeyOf(core::InputKeyType::Throw);
    RunSeconds(1);

    Face(beforeShelf, *board.signController);
    Tap(Key::E);
    RunSeconds(0.5f);
    TypeText("12");
    PressKey(Key::Enter);
    RunSeconds(0.5f);
    ASSERT_EQ(Done(), 4);
    Tap(Key::E);
    RunSeconds(0.5f);
    PointAt("Player interface/Price/Panel/Prices/Buttons/Set price");
    for (int click = 0; click < 2; ++click) {
        Tap(Key::Mouse0);
        RunFrames(4);
    }
    RunSeconds(0.5f);
    EXPECT_FALSE(core::OpenScreens::Any()) << "the second click is not for the tag behind the panel";

    Face(beforeShelf, board);
    Hold({Key::Mouse1}, 0.04f);
    RunSeconds(0.5f);
    EXPECT_TRUE(ui::TutorialHighlighter::Find(ui::HightLighterType::OpenSupriseBox));
    TapKeyOf(core::InputKeyType::OpenSuprizeBox);
    RunSeconds(0.6f);
    Input::MovePointerTo({640, 150});
    for (int click = 0; click < 7; ++click) {  // the lid, five cards, and goodbye
        Tap(Key::Mouse0);
        RunSeconds(3);
    }
    ASSERT_EQ(Done(), 5);
    Tap(Key::Tab);
    RunSeconds(0.5f);
    Follow(ui::HightLighterType::OpenCarCollection);
    ASSERT_EQ(Done(), 6);
    Tap(Key::Escape);  // back to the tablet
    RunSeconds(0.5f);
    Tap(Key::Tab);
    RunSeconds(0.5f);

    World::Get().FindFirst<shopfloor::MarketOpenSign>()->OnInteract(Me());
    ASSERT_EQ(Done(), 7);

    const double before = Pocket();
    const CustomerShop& first = Come(2, 12, true);
    SitDown();
    ScanAll();
    ASSERT_EQ(Done(), 8);
    ExpectArrowAt(*first.GetComponentInChildren<CustomerMoney>());
    TakeMoneyOf(first);
    ASSERT_EQ(Drawer().taken, CustomerMoneyType::Cash) << "whatever they had in mind";
    LayOutChange();
    Tap(Key::Space);
    ASSERT_EQ(Done(), 9);
    const CustomerShop& second = Come(1, 12, false);
    ScanAll();
    TakeMoneyOf(second);
    ASSERT_EQ(Drawer().taken, CustomerMoneyType::CreditCard);
    TypeText("12");
    Tap(Key::Enter);
    ASSERT_EQ(Done(), 10);
    EXPECT_EQ(Pocket(), before + 36);
    EXPECT_EQ(shopfloor::LinnetController::Instance()->customerReports.numberOfProductsSold_Day, 3);
    Tap(Key::Escape);
    RunSeconds(0.5f);

    world::WorldManager::Instance()->EndTheDay();
    RunSeconds(0.5f);
    LookFrom({-8.2f, 0, 2.6f}, "Bed");
    Tap(Key::E);
    RunSeconds(1);
    if (::Screen().find("still customers in the shop") != std::string::npos) Click("Yes");
    RunSeconds(8);
    ASSERT_EQ(Done(), 11);
    Click("Next day");
    Click("Next day");
    RunSeconds(4);
    EXPECT_TRUE(screens::TutorialController::Instance()->TutorialEnd());
    EXPECT_EQ(world::WorldManager::Instance()->totalDays, 1);
    EXPECT_THAT(::Screen(), HasSubstr("Well done!"));
}

}  // namespace
}  // namespace customers
