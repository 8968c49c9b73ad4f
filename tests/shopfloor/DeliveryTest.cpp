#include "computer/ComputerUI.h"
#include "computer/shop/GamePassMarketUI.h"
#include "core/catalogue/ContainerManager.h"
#include "core/record/PlayerDatabase.h"
#include "core/saves/LevelManager.h"
#include "engine/input/Input.h"
#include "engine/sound/AudioSource.h"
#include "engine/storage/Background.h"
#include "player/Player.h"
#include "player/motion/CharacterControllerMotor.h"
#include "shopfloor/boxes/ProductBoxController.h"
#include "shopfloor/delivery/TruckItemSpawner.h"
#include "shopfloor/delivery/TruckManager.h"
#include "support/Screen.h"
#include "support/TestWorld.h"

#include <gmock/gmock.h>

using namespace engine;
using testing::HasSubstr;
using testing::Not;

namespace shopfloor {
namespace {

/// In the shop with plenty of money, the cart in reach.
class DeliveryTest : public TestWorld {
protected:
    DeliveryTest() {
        Scenes::Load("shop");
        RunSeconds(4);          // until the cover is gone
        PressKey(Key::Escape);  // closes the welcome
        Record().money = Money(100'000);
    }
    static core::PlayerDatabase& Record() { return *core::PlayerDatabase::Instance(); }
    static computer::ItemShopCartUI& Cart() {
        return *World::Get().FindDeep("Tablet")->GetComponentInChildren<computer::ItemShopCartUI>(true);
    }
    static core::ProductData& Product() {
        return *core::ContainerManager::Instance()->baseProductsScriptableObjects->GetProductDataBySpecialId(1101);
    }
    static core::FurnitureData& Shelf() {
        return core::ContainerManager::Instance()
            ->baseFurnituresScriptableObjects->allFurnitureDataList.front()
            ->furnitureData;
    }
    static int Lying() { return TruckItemSpawner::Instance()->GetStoreBoxCountInCargoArea(); }
    static std::size_t OnTheWay() { return TruckManager::Instance()->truckOrdersHolder.ordersList.size(); }
    static void Order(int boxes) {
        for (int i = 0; i < boxes; ++i) Cart().AddCart(Product(), false);
        Cart().BuyButtonClicked();
    }
};

TEST_F(DeliveryTest, WhatIsPaidComesByTruckOnce) {
    const int before = Lying();
    for (int i = 0; i < 3; ++i) Cart().AddCart(Product(), false);
    Cart().AddCart(Shelf());
    const float goods = 3 * Product().GetPackPrice(false) + static_cast<float>(Shelf().unitPrice);
    EXPECT_FLOAT_EQ(Cart().GetSubTotalPrice(), goods);
    EXPECT_FLOAT_EQ(Cart().GetCargoPrice(), 8);
    Cart().BuyButtonClicked();
    EXPECT_EQ(Record().money, Money(100'000) - Money(goods + 8));
    EXPECT_EQ(Cart().GetTotalItemCountInCart(), 0);
    Cart().BuyButtonClicked();
    EXPECT_EQ(Record().money, Money(100'000) - Money(goods + 8)) << "an empty cart costs nothing";

    RunSeconds(1);
    Order(2);  // while the truck drives up
    int trips = 0;
    TruckManager::OnCargoItemsSpawned.Add(TruckManager::Instance(), [&](bool) { ++trips; });
    RunSeconds(3);
    EXPECT_TRUE(World::Get().FindDeep("First truck")->GetComponent<AudioSource>()->IsPlaying());
    RunSeconds(27);
    EXPECT_EQ(Lying(), before + 6);
    EXPECT_EQ(trips, 1);
    EXPECT_EQ(OnTheWay(), 0u);
}

TEST_F(DeliveryTest, TheTruckTakesNobodyAlong) {
    auto& motor = *player::Player::LocalPlayer()->GetModule<player::CharacterControllerMotor>();
    motor.TeleportNew({0, 0, -6}, Vec3(0), true);
    RunSeconds(0.1f);
    Order(1);
    RunSeconds(12);
    EXPECT_LT(std::abs(motor.GetTransform().Position().x), 1);
    EXPECT_GT(std::abs(motor.GetTransform().Position().z + 6), 1) << "it would have driven through the player";
}

TEST_F(DeliveryTest, NewsWaitsUntilItWasSeen) {
    Order(1);
    RunSeconds(13);
    EXPECT_THAT(Screen(), HasSubstr("Your delivery is in the yard"));
    core::PlayerDatabase::SetLevel(2);
    RunSeconds(1);
    EXPECT_THAT(Screen(), HasSubstr("Level 2!"));
    EXPECT_THAT(Screen(), HasSubstr("New on the tablet: Zippertin"));
    PressKey(Key::Tab);
    RunSeconds(20);
    EXPECT_THAT(Screen(), Not(HasSubstr("New on the tablet")));
    PressKey(Key::Tab);
    RunSeconds(3);
    EXPECT_THAT(Screen(), HasSubstr("New on the tablet"));
    RunSeconds(15);
    EXPECT_THAT(Screen(), Not(HasSubstr("New on the tablet")));
}

TEST_F(DeliveryTest, WhoeverCantPayKeepsCartAndMoney) {
    Record().money = Money(5);
    Order(3);
    EXPECT_EQ(Record().money, Money(5));
    EXPECT_EQ(Cart().GetTotalItemCountInCart(), 3);
    EXPECT_EQ(OnTheWay(), 0u);
}

TEST_F(DeliveryTest, ADoubleClickInTheCartIsNotMeantForTheNextLine) {
    PressKey(Key::Tab);
    World::Get().FindDeep("Tablet")->GetComponentInChildren<computer::ComputerUI>(true)->OpenProgramByName("shop");
    for (const char* button : {"Remove", "Thing/Count/Less"}) {
        Cart().AddCart(Product(), false);
        Cart().AddCart(Shelf());
        RunFrames(2);
        Click(std::string(
                  "Player interface/Tablet/Computer/Open program/Programs/Shop/Page/Content/Cart/Lines/List/Line/") +
              button);
        Input::Press(Key::Mouse0);
        RunFrames(1);
        Input::Release(Key::Mouse0);
        RunFrames(1);
        EXPECT_EQ(Cart().GetTotalItemCountInCart(), 1) << button;
        Cart().BuyButtonClicked();
        EXPECT_EQ(Cart().GetTotalItemCountInCart(), 0);
    }
    EXPECT_EQ(OnTheWay(), 2u);
}

TEST_F(DeliveryTest, TheSeasonMarketTakesGems) {
    const std::string market = "Season screens/Season market/Panel/";
    computer::ClothingPassSeller::OpenClothingpassShopUiEvent.Raise();
    RunSeconds(0.5f);
    Click(market + "Tabs/For gems");
    auto& shop = Find(market + "Body/Shops/For gems").Need<computer::GemFurnitureShopUI>();
    RunFrames(2);
    const auto cards = shop.GetComponentsInChildren<computer::GoodsCard>();
    for (std::size_t i : {0, 0, 1}) cards.at(i)->addCartButton->onClick.Raise();
    Click(market + "Body/Shops/For gems/Open cart");
    EXPECT_THAT(Screen(), HasSubstr("110 gems"));  // two chairs at 25 and a lamp at 60
    for (const int gems : {109, 112}) {
        Record().ferrowMoney = Money(gems);
        Click(market + "Body/Shops/For gems/Cart/Buttons/Pay");
    }
    EXPECT_EQ(Record().ferrowMoney, Money(2));
    EXPECT_EQ(Record().money, Money(100'000));
    EXPECT_EQ(OnTheWay(), 3u);
}

TEST_F(DeliveryTest, AFullBayTakesNoMoreOrders) {
    const int before = Lying();
    for (int i = 0; i < 60; ++i) Cart().AddCart(Product(), false);
    EXPECT_EQ(Cart().GetTotalItemCountInCart(), computer::ItemShopCartUI::MAXIMUM_ORDER_QUANTITY);
    Cart().BuyButtonClicked();
    RunSeconds(40);
    EXPECT_EQ(static_cast<std::size_t>(Lying() - before) + OnTheWay(), 50u) << "what finds no place waits";
    while (Lying() < TruckItemSpawner::MAXIMUM_CARGOAREA_QUANTITY)
        if (!TruckItemSpawner::Instance()->SpawnItem(&Product(), nullptr, false)) break;
    RunFrames(2);
    ASSERT_EQ(Lying(), TruckItemSpawner::MAXIMUM_CARGOAREA_QUANTITY);
    const Money money = Record().money;
    Order(1);
    EXPECT_EQ(Record().money, money);
    EXPECT_EQ(Cart().GetTotalItemCountInCart(), 1);
}

TEST_F(DeliveryTest, WhatIsOnItsWayOutlivesASavedGame) {
    const int before = Lying();
    Order(2);
    core::LevelManager::Instance()->SaveGame();
    RunFrames(1);
    Background::Finish();
    core::LevelManager::Instance()->LoadGame(core::LevelManager::Instance()->CurrentSaveId());
    RunSeconds(34);
    EXPECT_EQ(Lying(), before + 2);
    EXPECT_EQ(OnTheWay(), 0u);
}

}  // namespace
}  // namespace shopfloor
