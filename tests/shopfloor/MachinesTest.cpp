#include "collection/PlayerCollectionsManager.h"
#include "core/GameSettings.h"
#include "core/catalogue/CarDataSO.h"
#include "core/catalogue/ContainerManager.h"
#include "core/record/PlayerDatabase.h"
#include "player/PlayerInRoom.h"
#include "shopfloor/areas/PlaceableInteractInfoBox.h"
#include "shopfloor/boxes/ProductBoxController.h"
#include "shopfloor/carry/CarryController.h"
#include "shopfloor/machines/AutomatController.h"
#include "shopfloor/machines/HuntAutomatController.h"
#include "shopfloor/placing/Placeable.h"
#include "support/Screen.h"

#include <gmock/gmock.h>

using namespace engine;
using core::RarityValue;
using testing::AllOf;
using testing::HasSubstr;
using testing::Not;

namespace shopfloor {
namespace {

/// In the shop with a collection.
class MachinesTest : public player::PlayerInRoom {
protected:
    MachinesTest() { EnterShop(); }

    static int& Owned(const char* car) {
        return collection::CollectionSaveData(*Assets::Find<core::ProductScriptableObjects>(car)->productData.carDataSO)
            ->count;
    }
    void Use(std::string_view machine, Vec3 from) {
        LookFrom(from, machine);
        Tap(Key::E);
        RunSeconds(0.6f);
    }
    static void Choose(RarityValue rarity) {
        for (RarityTemplate* one : World::Get().FindAll<RarityTemplate>())
            if (one->RarityValue == rarity) one->button->Click();
    }
    /// What the player holds.
    static shopfloor::PlaceableInteractInfoBox* Carton() {
        const shopfloor::Carryable* held = Part<shopfloor::CarryController>().currentCarryable;
        return held ? held->GetComponentInChildren<shopfloor::PlaceableInteractInfoBox>(true) : nullptr;
    }
    static core::PlayerActionType Mode() { return core::InputManager::Instance()->CurrentPlayerActionType; }
};

TEST_F(MachinesTest, ThirtySpareCardsBecomeThreeBoxesInTheHands) {
    Owned("103") = 28;
    Owned("203") = 109;
    Owned("951") = 200;  // a souvenir stays
    Use("Workbench", {-8.6f, 0, 6});
    EXPECT_THAT(Screen(), AllOf(HasSubstr("Spare cars into boxes"), HasSubstr("MAX(0)")));
    Choose(RarityValue::RARE);
    EXPECT_THAT(Screen(), AllOf(HasSubstr("135"), HasSubstr("MAX(12)")));
    Find("Boxes slider").Need<Slider>().SetValue(3);
    ::Click("Pack");
    // Whenever the game is saved, nothing is lost and nothing is there twice.
    for (int frame = 0; frame < 500; ++frame) {
        if (frame == 100) Input::Press(Key::Escape);  // it can't be left now
        if (frame == 101) Input::Release(Key::Escape);
        RunFrames(1);
        int boxes = 0;
        for (const auto* box : World::Get().FindAll<shopfloor::PlaceableInteractInfoBox>())
            if (box->lastProductSpecialId == 1303) boxes += box->placedProductsCount;
        ASSERT_EQ(Owned("103") + Owned("203") + 10 * boxes, 137) << frame;
    }

    ASSERT_TRUE(Carton());
    EXPECT_EQ(Carton()->placedProductsCount, 3);
    EXPECT_EQ(Carton()->lastProductSpecialId, 1303);
    EXPECT_EQ(Owned("103"), 1);
    EXPECT_EQ(Owned("203"), 106);
    EXPECT_EQ(Mode(), core::PlayerActionType::ProductBox);
    EXPECT_FALSE(Input::IsPointerShown());

    Part<CarryController>().DestroyCarryObject();
    Use("Workbench", {-8.6f, 0, 6});
    Choose(RarityValue::RARE);
    ::Click("Pack");
    RunSeconds(10);
    EXPECT_TRUE(Carton()) << "it works more than once";
}

TEST_F(MachinesTest, TheCarBankKeepsCarsAndPaysBoxesForThem) {
    Owned("103") = 31;
    Owned("203") = 12;
    Owned("104") = 40;
    SceneObject& bank = Instantiate(*Template::Find("furniture/pack_automat"), {-8.6f, 0, 7.6f}, AngleAxis(180, up));
    const auto feed = [this](RarityValue rarity, float count) {
        Use("Car Bank", {-8.6f, 0, 6});
        Choose(rarity);
        Find("Boxes slider").Need<Slider>().SetValue(count);
        ::Click("Pack");
    };
    feed(RarityValue::RARE, 33);
    RunSeconds(7);
    EXPECT_EQ(Owned("103"), 1);
    EXPECT_EQ(Owned("203"), 9);
    EXPECT_EQ(Mode(), core::PlayerActionType::Normal);
    EXPECT_THAT(Screen(), HasSubstr("33 / 50"));
    EXPECT_FALSE(bank.Need<shopfloor::Placeable>().CanCarry()) << "packed it would lose them";

    feed(RarityValue::EPIC, 10);
    EXPECT_THAT(Screen(), HasSubstr("Rare cars are in it"));
    EXPECT_EQ(Owned("104"), 40);
    Tap(Key::Escape);
    RunSeconds(0.5f);

    auto& copy = Instantiate(*Template::Find("furniture/pack_automat"), {-2, 0, 5}, noTurn).Need<AutomatController>();
    copy.LoadMembers(bank.Need<AutomatController>().SaveMembers());
    EXPECT_EQ(copy.SaveMembers(), bank.Need<AutomatController>().SaveMembers());

    Tap(Key::T);
    EXPECT_THAT(Screen(), HasSubstr("33 / 50")) << "only an administrator may do that";
    LookFrom({-8.6f, 0, 6}, "Car Bank");
    Tap(Key::Mouse1);
    RunSeconds(1);
    ASSERT_TRUE(Carton());
    EXPECT_EQ(Carton()->placedProductsCount, 3);
    EXPECT_EQ(Owned("103") + Owned("203"), 13) << "what is left over comes back";
    EXPECT_THAT(Screen(), HasSubstr("0 / 50"));
}

TEST_F(MachinesTest, ThePaidAutomatGivesOneOfItsCards) {
    SceneObject& object = *World::Get().FindDeep("Card automat");
    auto& automat = object.Need<HuntAutomatController>();
    const auto left = [&] {
        const auto cars = automat.SaveMembers().Get<std::vector<int>>(0);
        return std::count_if(cars.begin(), cars.end(), [](int car) { return car > 0; });
    };
    EXPECT_EQ(left(), 32);
    core::PlayerDatabase& player = *core::PlayerDatabase::Instance();
    player.money = Money(49);
    Use("Card automat", {-8.9f, 0, -32.85f});
    EXPECT_FALSE(automat.IsOpen()) << "it is for those who have sold something";
    core::PlayerDatabase::SetLevel(3);
    RunFrames(5);
    Tap(Key::E);
    RunSeconds(1);
    ::Click("Pay and play");
    EXPECT_EQ(player.money, Money(24));
    EXPECT_EQ(collection::PlayerCollectionsManager::Instance()->GetAllCarCount(), 1) << "paid for is owned";
    Tap(Key::Escape);
    RunSeconds(4);
    EXPECT_THAT(Screen(), AllOf(HasSubstr("Take the car"), HasSubstr("NEW")));
    PointAt("Take the car");
    for (int i = 0; i < 2; ++i) {
        Tap(Key::Mouse0);
        RunFrames(3);
    }
    EXPECT_EQ(player.money, Money(24)) << "the second click of a double one doesn't pay again";
    player.money = Money(49);
    RunSeconds(0.5f);
    EXPECT_EQ(left(), 31);
    Tap(Key::Mouse0);
    EXPECT_EQ(player.money, Money(49)) << "nor does a third, however slow";

    ::Click("Pay and play");
    RunSeconds(0.4f);
    // However a play fails, one can leave.
    for (auto* card : object.GetComponentsInChildren<Model>())
        if (card->Shape().starts_with("pack:")) Destroy(&card->Object());
    RunSeconds(4);
    EXPECT_TRUE(Complained("HuntAutomatController"));
    EXPECT_EQ(player.money, Money(24));

    ::Click("Pay and play");
    EXPECT_THAT(Screen(), HasSubstr("Not enough money"));
    EXPECT_EQ(player.money, Money(24));
    const auto saved = automat.SaveMembers();
    automat.FillVendingShelf();
    EXPECT_EQ(left(), 32);
    automat.LoadMembers(saved);
    EXPECT_EQ(automat.SaveMembers(), saved);
    Tap(Key::Escape);
    EXPECT_EQ(Mode(), core::PlayerActionType::Normal);
}

}  // namespace
}  // namespace shopfloor
