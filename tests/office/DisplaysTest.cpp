#include "business/Night.h"
#include "core/EventManager.h"
#include "core/saves/LevelManager.h"
#include "office/displays/FittingRoom.h"
#include "office/displays/HouseBoxSpawner.h"
#include "office/displays/MannequinBodyInteract.h"
#include "office/displays/PortableObject.h"
#include "office/displays/SwingingDoor.h"
#include "player/PlayerInRoom.h"
#include "shopfloor/placing/BuildableController.h"
#include "support/Screen.h"

#include <gmock/gmock.h>

using namespace engine;
using core::EventManager;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

namespace office {
namespace {

/// The player in the old office.
class DisplaysTest : public player::PlayerInRoom {
protected:
    DisplaysTest() {
        Scenes::Load("town/old_office");
        Instantiate(*Template::Find("player/player"));
        core::LevelManager::onGameLoaded.Raise();
        RunSeconds(0.2f);
    }
    template <class T>
    static T& Thing(const char* name) {
        return World::Get().FindDeep(name)->Need<T>();
    }
};

TEST_F(DisplaysTest, DoorOpensOnceForTwoQuickPresses) {
    auto& door = Thing<SwingingDoor>("Office door's leaf");
    const auto yaw = [&] { return door.GetTransform().LocalEulerAngles().y; };
    LookFrom({-44.5f, 0.3f, 1.6f}, "Office door's leaf");
    Tap(Key::E);
    RunSeconds(0.1f);
    Tap(Key::E);
    RunSeconds(4);
    EXPECT_NEAR(yaw(), 85, 0.1f);

    door.OnInteract(Me());
    RunSeconds(0.5f);
    EXPECT_LT(yaw(), 70);
    door.OnInteract(Me());  // turns back on its way
    RunSeconds(4);
    EXPECT_NEAR(yaw(), 85, 0.1f);

    door.OnInteract(Me());
    RunSeconds(4);
    door.isLocked = true;
    door.OnInteract(Me());
    RunSeconds(0.2f);
    EXPECT_NE(yaw(), 0);
    RunSeconds(1);
    EXPECT_EQ(yaw(), 0);
    EXPECT_FALSE(door.Open());
}

TEST_F(DisplaysTest, HouseBoxesBelongToTheirAdvertsAfterALoad) {
    auto& table = Thing<HouseBoxSpawner>("Houses");
    const auto numbers = [&] {
        std::vector<int> all;
        for (const SpawnedHouseBoxDatas& house : table.SpawnedHouseDatas()) {
            EXPECT_THAT(house.box->Need<Model>().Shape(), HasSubstr("number=" + std::to_string(house.houseNo)));
            all.push_back(house.houseNo);
        }
        return all;
    };
    EventManager::houseAdvertRemovedFromAd.Raise(7);
    EventManager::houseAdvertAddedFromAd.Raise(24, 1);
    EventManager::OnComissionContractExpiraionDayCome.Raise(3);
    EventManager::houseAdvertRemovedFromAd.Raise(99);
    ASSERT_THAT(numbers(), ElementsAre(12, 15, 18, 21, 24));
    const Vec3 moved = table.GetHouseBoxByHouseNo(18)->GetTransform().Position() + Vec3(0.1f, 0, 0);
    table.GetHouseBoxByHouseNo(18)->GetTransform().SetPosition(moved);
    const auto saved = table.SaveMembers();

    Scenes::Load("town/old_office");
    auto& loaded = Thing<HouseBoxSpawner>("Houses");
    loaded.LoadMembers(saved);
    core::LevelManager::onGameLoaded.Raise();
    EXPECT_EQ(World::Get().FindAll<HouseBoxControllerr>().size(), 5u);
    EXPECT_LT(glm::distance(loaded.GetHouseBoxByHouseNo(18)->GetTransform().Position(), moved), 0.001f);
    EventManager::houseAdvertRemovedFromAd.Raise(12);
    RunFrames(2);
    EXPECT_FALSE(loaded.GetHouseBoxByHouseNo(12));
    EXPECT_EQ(World::Get().FindAll<HouseBoxControllerr>().size(), 4u);
    EXPECT_THAT(loaded.GetHouseBoxByHouseNo(24)->Need<Model>().Shape(), HasSubstr("number=24"));
}

TEST_F(DisplaysTest, HouseInTheHandsIsPutDownOrSavedWhereItStood) {
    auto& table = Thing<HouseBoxSpawner>("Houses");
    HouseBoxControllerr& box = *table.GetHouseBoxByHouseNo(18);
    const Vec3 before = box.GetTransform().Position();
    PutAt({-41.8f, 0.3f, 2.4f}, 180);
    box.OnInteract(Me());
    EXPECT_FALSE(box.InteractionEnabled());
    RunSeconds(0.5f);
    table.SaveMembers();
    const SpawnedHouseBoxDatas& house = table.SpawnedHouseDatas()[4];
    EXPECT_LT(glm::distance(table.GetTransform().PointToWorld(house.localPosition), before), 0.001f);

    Tap(Key::Escape);
    RunSeconds(0.5f);
    EXPECT_TRUE(box.InteractionEnabled());
    EXPECT_LT(glm::distance(box.GetTransform().Position(), before), 0.001f);

    box.OnInteract(Me());
    RunFrames(3);
    PutAt(before, 180);                                // in its way back
    EventManager::houseAdvertRemovedFromAd.Raise(18);  // while it is carried
    EXPECT_FALSE(Part<shopfloor::BuildableController>().BuildableObject());
    RunFrames(3);
    EXPECT_FALSE(table.GetHouseBoxByHouseNo(18));
}

TEST_F(DisplaysTest, EveryHouseFindsAFreePlaceAndOneLeavesEachMorning) {
    for (const int house : {24, 30, 33}) EventManager::houseAdvertAddedFromAd.Raise(house, house % 6);
    const auto& houses = Thing<HouseBoxSpawner>("Houses").SpawnedHouseDatas();
    ASSERT_EQ(houses.size(), 9u);
    for (const SpawnedHouseBoxDatas& a : houses)
        for (const SpawnedHouseBoxDatas& b : houses)
            if (a.houseNo < b.houseNo) {
                EXPECT_GT(glm::distance(a.localPosition, b.localPosition), 0.2f) << a.houseNo << " " << b.houseNo;
            }
    EventManager::houseAdvertRemovedFromAd.Raise(30);
    business::Night::OnDailyReportClose.Raise();
    EXPECT_EQ(houses.front().houseNo, 7);
    EXPECT_EQ(houses.back().houseNo, 9);
}

TEST_F(DisplaysTest, DummiesExchangeClothesWithTheBoothWhileItIsOpen) {
    auto& room = Thing<FittingRoom>("Fitting booth");
    auto& hook = Thing<FittingRoomAsk>("Left hook");
    auto& dummy = Thing<MannequinBodyInteract>("Mannequin in the corner");
    const auto* hung = hook.CurrentProductsInfo();
    const auto* worn = dummy.ConnectedDres();
    ASSERT_TRUE(hung && worn);
    LookFrom({-46.9f, 0.3f, 4.6f}, "Left hook");
    Tap(Key::E);
    Tap(Key::E);  // the hand is quicker than the clothes: nothing gets lost
    Tap(Key::E);
    RunSeconds(1);
    const bool odd = dummy.ConnectedDres() == hung;
    EXPECT_EQ(hook.CurrentProductsInfo(), odd ? worn : hung);
    EXPECT_EQ(dummy.ConnectedDres(), odd ? hung : worn);
    EXPECT_LT(glm::length(dummy.ConnectedDres()->GetTransform().LocalPosition()), 0.001f);

    core::ProductScriptableObjects shoes;
    shoes.productData = hung->Data();
    shoes.productData.productsLocation = core::ProductsLocation::Shoes;
    room.AddDressFittingRoom(shoes);
    EXPECT_EQ(room.GetComponentsInChildren<shopfloor::ProductsInfoBase>().size(), 2u);

    const auto& curtain = Thing<Morph>("Curtain");
    room.OnInteract(Me());
    RunSeconds(0.3f);
    EXPECT_EQ(curtain.Weight("open"), 0);
    EXPECT_FALSE(hook.Need<BoxCollider>().IsEnabled());
    business::Night::OnDailyReportClose.Raise();
    RunSeconds(0.3f);
    EXPECT_EQ(curtain.Weight("open"), 1);
    EXPECT_TRUE(hook.Need<BoxCollider>().IsEnabled());
}

TEST_F(DisplaysTest, BoardPutsHousesOnTheTableAndTakesThemDown) {
    auto& table = Thing<HouseBoxSpawner>("Houses");
    LookFrom({-41.6f, 0.3f, 4.4f}, "Listings");
    Tap(Key::E);
    RunSeconds(0.5f);
    EXPECT_THAT(Screen(), HasSubstr("House 3"));
    EXPECT_THAT(Screen(), HasSubstr("$98,000"));
    Click("Switch");  // the first one
    EXPECT_FALSE(table.GetHouseBoxByHouseNo(3));
    Click("Switch");
    EXPECT_TRUE(table.GetHouseBoxByHouseNo(3));
    Tap(Key::Escape);
    RunSeconds(0.5f);
    EXPECT_THAT(Screen(), Not(HasSubstr("House 3")));
}

}  // namespace
}  // namespace office
