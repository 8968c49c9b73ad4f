#include "collection/PlayerCollectionsManager.h"
#include "core/input/OpenScreens.h"
#include "core/record/PlayerDatabase.h"
#include "core/record/ProductSaveData.h"
#include "markets/BlackMarketManager.h"
#include "markets/HuntHouseCustomer.h"
#include "player/PlayerInRoom.h"
#include "support/Screen.h"
#include "world/day/WorldManager.h"
#include "world/town/NavigationMap.h"

#include <gmock/gmock.h>

using namespace engine;
using core::PlayerActionType;
using core::PlayerDatabase;
using testing::AllOf;
using testing::HasSubstr;
using testing::Not;
using world::WorldManager;

namespace markets {
namespace {

/// In the town, in the evening.
class MarketsTest : public player::PlayerInRoom {
protected:
    MarketsTest() {
        EnterShop();
        clock = WorldManager::Instance();
        PlayerDatabase::Instance()->money = Money(100000);
    }
    void SetTime(int day, int hour) {
        clock->totalDays = day;
        clock->SetHour(hour);
        RunFrames(3);
    }
    template <class T>
    static T& TheOnly() {
        return *World::Get().FindAll<T>(true).at(0);
    }
    static PlayerActionType Mode() { return core::InputManager::Instance()->CurrentPlayerActionType; }
    static int Cars() { return collection::PlayerCollectionsManager::Instance()->GetAllCarCount(); }
    static Money Pocket() { return PlayerDatabase::Instance()->money; }
    void SetPrice(const ToyCarsPackInteractable& pack, float price) {
        pack.Car().productSaveData()->currentMarketPrice = price;
    }

    static void Guess(const std::string& what) {
        Click("Market screen/Haggling/Buttons/" + what);
        RunSeconds(0.5f);
    }

    Ref<WorldManager> clock;
};

TEST_F(MarketsTest, TheHuntHouseOpensFor90SecondsWithTwelvePacks) {
    auto& house = TheOnly<HuntHouseManager>();
    const Transform& door = World::Get().FindDeep("Hunt house door")->GetTransform();
    const Vec3 shut = door.Position();
    SetTime(0, 18);
    EXPECT_TRUE(house.createPackages.empty());
    SetTime(0, 19);
    RunSeconds(1);
    EXPECT_EQ(house.createPackages.size(), 12u);
    EXPECT_THAT(Screen(), AllOf(HasSubstr("opens in 30 seconds"), Not(HasSubstr("missing"))));
    RunSeconds(28);
    EXPECT_EQ(door.Position(), shut);
    RunSeconds(2);
    EXPECT_GT(glm::distance(door.Position(), shut), 2);
    EXPECT_THAT(Screen(), HasSubstr("missing"));
    RunSeconds(88, 0.1f);
    EXPECT_THAT(Screen(), HasSubstr("missing"));
    RunSeconds(2);
    EXPECT_TRUE(house.createPackages.empty());
    EXPECT_THAT(Screen(), Not(HasSubstr("missing")));

    PutAt({-13, 0, -28});
    clock->EndTheDay();
    RunSeconds(1);
    EXPECT_GT(glm::distance(door.Position(), shut), 2) << "nobody is locked in";
    PutAt({-8, 0, -28});
    RunSeconds(1);
    EXPECT_EQ(door.Position(), shut);

    PutAt({-13, 0, -28});
    player::Player::PlayerStartMethodCompleted.Raise();  // a game that was saved in there
    EXPECT_GT(glm::distance(door.Position(), shut), 2);
    EXPECT_FALSE(door.Need<player::Interactable>().InteractionEnabled()) << "it says when it opens";
}

TEST_F(MarketsTest, APackOfTheHuntIsTakenThrownAndBought) {
    auto& house = TheOnly<HuntHouseManager>();
    SetTime(0, 19);
    RunSeconds(32);
    const Ref<ToyCarsPackInteractable> pack = house.createPackages.front();
    SetPrice(*pack, 12.345f);
    LookFrom({-17.6f, 0, pack->GetTransform().Position().z}, "Pack");
    Tap(Key::E);
    EXPECT_EQ(house.handCar, pack) << "one key press takes it, and doesn't buy it, too";
    EXPECT_EQ(Mode(), PlayerActionType::HuntHouseToyCarCarry);
    EXPECT_THAT(Screen(), AllOf(HasSubstr("$12.35"), HasSubstr("NEW"), HasSubstr("TOSS IT BACK")));

    Tap(Key::T);
    EXPECT_FALSE(house.handCar);
    EXPECT_EQ(Mode(), PlayerActionType::Normal);
    EXPECT_THAT(Screen(), AllOf(Not(HasSubstr("$12.35")), Not(HasSubstr("TOSS IT BACK"))));
    RunSeconds(2);
    EXPECT_TRUE(pack->InteractionEnabled()) << "it lies there and can be taken again";

    house.Take(*pack);
    RunSeconds(0.4f);
    PlayerDatabase::Instance()->money = Money(12);
    Tap(Key::E);
    EXPECT_EQ(house.handCar, pack);
    EXPECT_THAT(Screen(), HasSubstr("Not enough money"));
    PlayerDatabase::Instance()->money = Money(20);
    const int missing = house.unownedProduct;
    LookFrom({-17.6f, 0, house.createPackages[1]->GetTransform().Position().z}, "Pack");
    Tap(Key::E);
    RunFrames(2);
    EXPECT_FALSE(house.handCar) << "the same press doesn't take the next one";
    EXPECT_EQ(Pocket(), Money(7.65));
    EXPECT_EQ(Cars(), 1);
    EXPECT_LT(house.unownedProduct, missing);
    EXPECT_FALSE(pack);

    const Ref<ToyCarsPackInteractable> another = house.createPackages.front();
    house.Take(*another);
    RunSeconds(90, 0.1f);
    EXPECT_FALSE(another) << "what wasn't bought vanishes, from the hand, too";
    EXPECT_EQ(Mode(), PlayerActionType::Normal);
}

TEST_F(MarketsTest, VisitorsTakeWhatIsLeftAndGo) {
    auto& house = TheOnly<HuntHouseManager>();
    SetTime(0, 19);
    RunSeconds(32);
    const auto visitors = [] { return World::Get().FindAll<HuntHouseCustomer>().size(); };
    EXPECT_THAT(visitors(), AllOf(testing::Ge(3u), testing::Le(5u)));
    house.Take(*house.createPackages.front());
    RunSeconds(75, 0.05f);
    EXPECT_LT(house.createPackages.size(), 9u);
    EXPECT_TRUE(house.handCar) << "nobody takes it out of the player's hand";
    RunSeconds(100, 0.05f);
    EXPECT_EQ(visitors(), 0u);
}

TEST_F(MarketsTest, TheTraderComesOnTwoEvenings) {
    auto& trader = TheOnly<BlackMarketNPC>();
    for (int day = 0; day < 7; ++day) {
        SetTime(day, 20);
        EXPECT_EQ(trader.Object().IsActive(), day == int(world::Days::Sali) || day == int(world::Days::Cuma)) << day;
        trader.Object().SetActive(false);
        WorldManager::OnNextDayStarted.Raise();
    }
}

TEST_F(MarketsTest, TheMapShowsWhatCameLastForAsLongAsItIsOn) {
    const auto& map = TheOnly<world::NavigationMap>();
    const auto shown = [&] { return map.Mark() ? map.MarkName().Now() : "nothing"; };
    SetTime(1, 19);
    EXPECT_EQ(shown(), "Hunt house");
    SetTime(1, 20);
    EXPECT_EQ(shown(), "Moth Corner");
    RunSeconds(52, 0.1f);
    EXPECT_THAT(Screen(), HasSubstr("packs up in ten seconds"));
    RunSeconds(11, 0.1f);
    EXPECT_EQ(shown(), "Hunt house");
    RunSeconds(70, 0.1f);
    EXPECT_EQ(shown(), "nothing");
}

TEST_F(MarketsTest, APlaceThatThePlayerMarksHidesThatUntilTheyTakeTheMarkAway) {
    const auto& map = TheOnly<world::NavigationMap>();
    SetTime(1, 19);
    Tap(Key::M);
    RunSeconds(0.5f);
    Click("Map");
    EXPECT_TRUE(map.Mark());
    EXPECT_EQ(map.MarkName().Now(), "");
    SetTime(1, 20);
    EXPECT_EQ(map.MarkName().Now(), "");
    Click("Map", 1);
    EXPECT_EQ(map.MarkName().Now(), "Moth Corner");
    Click("Map", 1);
    EXPECT_FALSE(map.Mark());
}

TEST_F(MarketsTest, HagglingTakesATenthOffForEachRightGuess) {
    auto& trader = TheOnly<BlackMarketNPC>();
    SetTime(1, 20);
    RunSeconds(11);
    ASSERT_EQ(trader.createPackages.size(), 11u);
    for (const int best : {0, 5, 10})
        EXPECT_GE(trader.createPackages[std::size_t(best)]->Car().rarityValue, core::RarityValue::LEGENDARY);

    const Ref<ToyCarsPackInteractable> pack = trader.createPackages[1];
    SetPrice(*pack, 100);
    const char* offers[] = {"$90.00", "$81.00", "$72.90", "$65.61"};
    const auto wins = [&] {
        for (int right = 0; right < 4; ++right) {
            const std::string number =
                Find("Number " + std::to_string(right + 1)).GetComponentInChildren<Label>()->GetText();
            Guess(std::stoi(number) < 6 ? "Higher" : "Lower");
            if (Screen().find("Wrong!") != std::string::npos) return false;
            EXPECT_THAT(Screen(), HasSubstr(offers[right]));
        }
        return true;
    };
    trader.Take(*pack);
    RunSeconds(0.5f);
    Tap(Key::E);
    EXPECT_EQ(trader.handCar, pack) << "pressed twice in a hurry";
    EXPECT_THAT(Screen(), HasSubstr("$100.00"));
    while (!wins()) {
        Guess("Higher");
        EXPECT_THAT(Screen(), HasSubstr("$100.00")) << "after a wrong guess the game is over";
        Tap(Key::T);
        EXPECT_EQ(Mode(), PlayerActionType::Normal);
        EXPECT_FALSE(Input::IsPointerShown());
        RunSeconds(0.3f);
        trader.Take(*pack);  // and a new one begins
        RunFrames(2);
    }
    const Money before = Pocket();
    Tap(Key::E);
    EXPECT_EQ(before - Pocket(), Money(65.61));
    EXPECT_EQ(Cars(), 1);

    const Ref<ToyCarsPackInteractable> another = trader.createPackages.back();
    const Vec3 place = another->GetTransform().Position();
    trader.Take(*another);
    RunSeconds(0.5f);
    Tap(Key::T);
    RunSeconds(0.5f);
    EXPECT_LT(glm::distance(another->GetTransform().Position(), place), 0.01f) << "back to where it lay";
}

TEST_F(MarketsTest, TheTradersLeavingDisturbsOnlyThoseWhoHaggle) {
    auto& trader = TheOnly<BlackMarketNPC>();
    SetTime(1, 20);
    RunSeconds(11);
    trader.Take(*trader.createPackages.front());
    RunFrames(2);
    Tap(Key::T);  // put back: from now on T and E have other meanings
    RunFrames(2);
    core::OpenScreens::Open(clock.Get(), {.mode = PlayerActionType::Pause, .cursor = true});
    Tap(Key::T);
    RunSeconds(52, 0.1f);
    EXPECT_TRUE(trader.createPackages.empty());
    EXPECT_EQ(Mode(), PlayerActionType::Pause);
    EXPECT_TRUE(Input::IsPointerShown());
    core::OpenScreens::Close(clock.Get());
    RunSeconds(12, 0.1f);
    EXPECT_FALSE(trader.Object().IsActive());
}

}  // namespace
}  // namespace markets
