#include "computer/ComputerUI.h"
#include "computer/orders/OnlineOrderController.h"
#include "computer/orders/OnlineOrderUIController.h"
#include "core/catalogue/BaseOnlineOrderAllDataScriptableObject.h"
#include "core/catalogue/ContainerManager.h"
#include "core/record/PlayerDatabase.h"
#include "core/record/ProductSaveData.h"
#include "core/saves/LevelManager.h"
#include "engine/data/Scenes.h"
#include "engine/storage/Background.h"
#include "player/PlayerInRoom.h"
#include "shopfloor/boxes/ProductBoxController.h"
#include "shopfloor/hands/HeldThings.h"
#include "support/Screen.h"
#include "world/day/WorldManager.h"

#include <gmock/gmock.h>

#include <set>

using namespace engine;
using testing::HasSubstr;
using testing::Not;

namespace computer {
namespace {

/// The second morning in the shop, when the first orders have come.
class OnlineOrdersTest : public player::PlayerInRoom {
protected:
    OnlineOrdersTest() {
        Scenes::Load("shop");
        RunSeconds(4);          // until the cover is gone
        PressKey(Key::Escape);  // closes the welcome
        NextDay();
    }
    static OnlineOrderController& Orders() { return *OnlineOrderController::Instance(); }
    static std::list<OrderSaveData>& Offers() { return Orders().orderSaveHolder.orderSaveDataList; }
    static core::PlayerDatabase& Record() { return *core::PlayerDatabase::Instance(); }
    static void NextDay() {
        world::WorldManager::Instance()->StartNextDay();
        RunFrames(2);
    }
    static core::ProductScriptableObjects& Keyring() {
        return *Assets::Find<core::ProductScriptableObjects>("keyring");
    }
    /// The first offer asks for three boxes of Basic cars and a keyring, and the player has said yes on the tablet.
    void AcceptThreeBoxes() {
        Offers().front().productsDataList = {{1101, 3, 0}, {Keyring().productData.specialId, 1, 0}};
        Offers().front().OrderPrice = 70;
        Tap(Key::Tab);
        RunSeconds(0.4f);
        World::Get().FindDeep("Tablet")->GetComponentInChildren<ComputerUI>()->OpenProgramByName("orders");
        RunFrames(2);
        Click(
            "Player interface/Tablet/Computer/Open program/Programs/Online "
            "orders/Page/Content/Chat/Order/Answer/Accept");
        Tap(Key::Tab);
        RunSeconds(1.5f);  // the order box hops out of its corner
    }
    /// How many the program on the tablet shows.
    static int Listed() {
        auto& tablet = *World::Get().FindDeep("Tablet")->GetComponentInChildren<ComputerUI>(true);
        tablet.OpenProgramByName("orders");
        const auto rows = tablet.GetComponentsInChildren<OnlineOrderSlotUIController>(true);
        tablet.OpenMainScreen();
        return int(std::ranges::count_if(rows, [](const auto* row) { return row->Object().IsActive(); }));
    }
    void FaceOrderBox() {
        LookFrom(World::Get().FindDeep("Packing place")->GetTransform().Position() + Vec3(0, 0, 1), "Order box");
    }
};

TEST_F(OnlineOrdersTest, EveryMorningBringsFiveThatCanBePacked) {
    const core::ContainerManager& catalogue = *core::ContainerManager::Instance();
    const world::WorldManager& clock = *world::WorldManager::Instance();
    std::set<std::string> ids;
    EXPECT_EQ(Offers().size(), 5u);
    for (int morning = 0; morning < 12; ++morning) {
        std::size_t left = 0;
        for (const OrderSaveData& offer : Offers()) {
            left += offer.OrderEndDay > clock.totalDays + 1;
            if (offer.OrderStartDay != clock.totalDays) continue;
            EXPECT_TRUE(ids.insert(offer.OrderId).second);
            EXPECT_TRUE(Texts::Has("CustomerOrderMessageTable", "Message" + std::to_string(offer.orderTextID)));
            EXPECT_LT(static_cast<std::size_t>(offer.avatarIndex),
                      catalogue.baseOnlineOrderAllDataScriptableObject->orderImageList.size());
            EXPECT_GT(offer.CountDownTime, 0);
            EXPECT_GE(offer.OrderEndDay, clock.totalDays + 2);
            EXPECT_LE(offer.OrderEndDay, clock.totalDays + 4);
            std::set<int> products;
            float worth = 0;
            for (const OnlineOrderProductsData& wanted : offer.productsDataList) {
                const core::ProductData& product =
                    *catalogue.baseProductsScriptableObjects->GetProductDataBySpecialId(wanted.ProductsSpecialId);
                products.insert(product.specialId);
                worth += static_cast<float>(wanted.ProductsCount) * product.productSaveData()->currentMarketPrice;
                EXPECT_THAT(product.name.key, testing::AnyOf("box_basic", "polish_tin", "keyring"));
            }
            EXPECT_EQ(products.size(), offer.productsDataList.size());
            EXPECT_GE(products.size(), 1u);
            EXPECT_LE(products.size(), 3u);
            EXPECT_GT(static_cast<float>(offer.OrderPrice), worth);
        }
        NextDay();
        EXPECT_EQ(Offers().size(), left + 5) << "those whose last day has come are gone";
    }
}

TEST_F(OnlineOrdersTest, PaysOnceWhenEverythingIsInTheBox) {
    AcceptThreeBoxes();
    EXPECT_THAT(Screen(), HasSubstr("seconds"));
    LookFrom({4.1f, 0, 6.6f}, "Unsold box");
    Tap(Key::F);
    RunSeconds(0.5f);
    shopfloor::PlaceableInteractInfoBase* held = shopfloor::HeldThings(Me()).Box();
    ASSERT_TRUE(held);
    const Money before = Record().money;
    FaceOrderBox();
    Tap(Key::E);  // lifts the lid
    RunSeconds(0.5f);
    Hold({Key::E}, 0.5f);
    EXPECT_EQ(held->placedProductsCount, 17) << "it takes no more than three";
    EXPECT_EQ(Record().money, before);
    Orders().AddProducts(*shopfloor::ProductsInfoBase::SpawnProduct(Keyring()));
    EXPECT_EQ(Record().money - before, Money(70));
    EXPECT_FALSE(Orders().ActiveOrder());
    EXPECT_EQ(Offers().size(), 4u);
    EXPECT_EQ(Listed(), 4) << "nobody can choose it again";
    EXPECT_THAT(Screen(), Not(HasSubstr("seconds")));

    RunSeconds(3);
    const SceneObject& box = *World::Get().FindDeep("Order box");
    EXPECT_EQ(box.GetComponentsInChildren<shopfloor::ProductsInfoBase>(true).size(), 0u) << "they are on their way";
    const Transform& corner = *box.GetTransform().Find("Corner");
    EXPECT_LT(glm::distance(box.GetTransform().Find("Box")->Position(), corner.Position()), 0.01f);
}

TEST_F(OnlineOrdersTest, TheBoxStaysInItsCornerWhileSomethingStandsOnThePackingPlace) {
    AddBox(World::Get().FindDeep("Packing place")->GetTransform().Position() + up * 0.25f, Vec3(0.5f));
    AcceptThreeBoxes();
    const Transform& whole = World::Get().FindDeep("Order box")->GetTransform();
    EXPECT_LT(glm::distance(whole.Find("Box")->Position(), whole.Find("Corner")->Position()), 0.01f);
}

TEST_F(OnlineOrdersTest, AreLostWhenTimeOrTheirLastDayRunsOut) {
    const Money before = Record().money;
    Offers().front().CountDownTime = 2;
    Orders().AcceptOrder(Offers().front());
    RunSeconds(1.9f);
    EXPECT_TRUE(Orders().ActiveOrder());
    RunSeconds(0.2f);
    EXPECT_FALSE(Orders().ActiveOrder());
    EXPECT_EQ(Offers().size(), 4u);

    Offers().front().OrderEndDay = world::WorldManager::Instance()->totalDays + 1;
    Orders().AcceptOrder(Offers().front());
    int lost = 0;
    Orders().FailOrderAction.Add([&](const OrderSaveData&) { ++lost; });
    NextDay();
    EXPECT_EQ(lost, 1);
    EXPECT_FALSE(Orders().ActiveOrder());
    EXPECT_EQ(Record().money, before);
}

TEST_F(OnlineOrdersTest, AreStillThereAfterALoadButNotUnderWay) {
    Offers().front().productsDataList = {{1101, 3, 2}};
    const std::string id = Offers().front().OrderId;
    Orders().AcceptOrder(Offers().front());
    core::LevelManager::Instance()->SaveGame();
    RunFrames(1);
    Background::Finish();
    core::LevelManager::Instance()->LoadGame(core::LevelManager::Instance()->CurrentSaveId());
    RunSeconds(3);
    ASSERT_EQ(Offers().size(), 5u);
    EXPECT_EQ(Offers().front().OrderId, id);
    EXPECT_EQ(Offers().front().productsDataList.front().completedProductsCount, 2);
    EXPECT_FALSE(Orders().ActiveOrder());
}

}  // namespace
}  // namespace computer
