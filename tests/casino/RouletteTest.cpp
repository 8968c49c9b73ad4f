/*
 * Plays roulette by pointer, by button and by direct calls, and compares the pocket with what the
 * drawn number should pay. Bets lie on their BetSpace until a spin takes the total out of the
 * pocket; when the ball rests, or the player leaves, they are paid and the cloth is cleared.
 * Spin() cuts the waiting short for the tests that need many games, while others let the time run
 * to check what is allowed meanwhile.
 */
#include "business/Night.h"
#include "casino/roulette/RuletIntreact.h"
#include "core/input/OpenScreens.h"
#include "core/record/PlayerDatabase.h"
#include "core/record/ScriptableSaver.h"
#include "engine/time/Random.h"
#include "player/PlayerInRoom.h"
#include "support/Screen.h"

#include <gmock/gmock.h>

#include <cmath>
#include <set>

using namespace engine;
using testing::HasSubstr;
using testing::Not;

namespace casino {
namespace {

/// The table in an empty room, and somebody with a thousand dollars at it.
class RouletteTest : public player::PlayerInRoom {
protected:
    RouletteTest() {
        CreateObject("Saver").AddComponent<core::ScriptableSaver>();
        CreateObject("Camera").AddComponent<Camera>().followsVirtual = true;
        SetPocket(1000);
        table = &Instantiate(*Template::Find("casino/roulette_table"), {0, 0, -5}, noTurn).Need<SceneRoulette>();
        SitDown();
    }
    void SitDown() {
        LookFrom({0, 0, -3.4f}, "Roulette");
        Tap(Key::E);
        RunSeconds(0.8f);
        ASSERT_TRUE(table->BetsEnabled());
    }
    static void SetPocket(int dollars) { core::PlayerDatabase::Instance()->money = Money(dollars); }
    static int Pocket() { return static_cast<int>(core::PlayerDatabase::Instance()->money.ToDouble()); }

    const std::vector<Ref<BetSpace>>& Places() const { return table->GetComponentInChildren<Cloth>(true)->Spaces(); }
    // Finds a place by its kind and a number it covers: Straight with 17 is that single number,
    // Red with 1 the whole colour.
    BetSpace& Place(BetType type, int number) const {
        for (const auto& place : Places())
            if (place->betType == type && place->Covers(number)) return *place;
        throw std::invalid_argument("the cloth has no such place");
    }
    /// With the pointer, whatever lies over it.
    static void ClickOn(const Component& thing) {
        // A frame passes between moving and pressing, so that the press meets what lies under the
        // new position.
        Input::MovePointerTo(Vec2(Camera::Main()->WorldToScreen(thing.GetTransform().Position())));
        RunFrames(1);
        PressKey(Key::Mouse0);
    }
    static int Result() {
        return std::stoi(World::Get().FindDeep("Result")->GetComponentInChildren<Label>(true)->GetText());
    }
    /// Without waiting for the ball.
    int Spin() {
        // The order matters: the roll takes the bets, Finish() brings the result at once, and
        // EnableBets() opens the cloth again for the next round.
        table->OnButtonRoll();
        table->GetComponentInChildren<Wheel>()->Finish();
        table->EnableBets();
        return Result();
    }

    Ref<SceneRoulette> table;
};

TEST_F(RouletteTest, EveryPlacePaysWhatItsNumbersAreWorth) {
    EXPECT_EQ(Places().size(), 157u);
    BetPool pool;
    for (const auto& place : Places()) {
        RunFrames(1);
        int all = 0;
        for (int result = 0; result <= 36; ++result) {
            // Over the 37 results a place with n numbers wins n times and returns 360 / n for its
            // 10: red 18 times 20, a single number once 360. Resolve() has to empty the pool, or
            // earlier bets would be paid again.
            pool.Add(*place, 10);
            all += pool.Resolve(result, 36);
        }
        EXPECT_EQ(all, 360) << "the place with " << testing::PrintToString(place->winningNumbers);
    }
    const struct {
        BetType type;
        int won, lost;
    } cases[] = {{BetType::Straight, 1350, 990}, {BetType::Red, 1010, 990}};
    // A win on a single number makes 1000 - 10 + 360 = 1350, on red 1000 - 10 + 20 = 1010. Spins
    // go on until a win and a loss have both been seen.
    for (const auto& one : cases) {
        std::set<int> seen;
        for (int spin = 0; spin < 1000 && seen.size() < 2; ++spin) {
            SetPocket(1000);
            BetSpace& place = Place(one.type, 9);
            ASSERT_TRUE(table->ApplyBet(place, 10));
            ASSERT_EQ(Pocket(), 1000) << "chips on the cloth cost nothing yet";
            const bool won = place.Covers(Spin());
            seen.insert(Pocket());
            ASSERT_EQ(Pocket(), won ? one.won : one.lost);
        }
        EXPECT_EQ(seen.size(), 2u);
    }
}

TEST_F(RouletteTest, ABetLiesUntilTheBallRestsAndCanBeRepeated) {
    ClickOn(*World::Get().FindDeep("Chip 50")->GetComponent<Chip>());
    ClickOn(Place(BetType::Straight, 17));
    ClickOn(Place(BetType::Red, 1));
    ClickOn(Place(BetType::Red, 1));
    EXPECT_THAT(Screen(), HasSubstr("$150"));
    Click("Undo");
    EXPECT_THAT(Screen(), HasSubstr("$100"));
    Click("Spin");
    Click("Spin");
    EXPECT_EQ(Pocket(), 900) << "a second click pays no second time";
    EXPECT_EQ(table->Need<RuletIntreact>().Owed(), Money(100));
    ClickOn(Place(BetType::Black, 2));
    Click("Clear");
    EXPECT_EQ(table->Bets().Total(), 100) << "nothing changes while the ball runs";

    // The bets are settled in the 0.4 seconds after this wait; until then the pocket stays as it
    // was.
    RunSeconds(11.2f);
    EXPECT_EQ(Pocket(), 900);
    RunSeconds(0.4f);
    const int result = Result();
    // 50 on the 17 returns 50 * 36 = 1800, 50 on red returns 100. As 17 is black, the two can't
    // both win.
    EXPECT_EQ(Pocket(), 900 + (result == 17 ? 1800 : 0) + (Place(BetType::Red, 1).Covers(result) ? 100 : 0));
    EXPECT_EQ(table->Need<RuletIntreact>().Owed(), Money());
    const Transform& ball = table->GetComponentInChildren<BallManager>()->GetTransform();
    const Vec3 place = ball.LocalPosition();
    EXPECT_NEAR(glm::length(Vec2(place.x, place.z)), 0.245f, 0.001f);
    constexpr int wheel[] = {0, 32, 15, 19, 4, 21, 2,  25, 17, 34, 6,  27, 13, 36, 11, 30, 8, 23, 10,
                             5, 24, 16, 33, 1, 20, 14, 31, 9,  22, 18, 29, 7,  28, 12, 35, 3, 26};
    const float turn = glm::degrees(std::atan2(place.x, place.z)) - 180;  // the zero lies there
    // turn lies between -360 and 0, so the rounded step lies between -37 and 0. Adding 37 and
    // taking the remainder makes an index from 0 to 36: a step of -1 gives 36, the number 26
    // beside the zero.
    EXPECT_EQ(wheel[(std::lround(turn / 360 * 37) + 37) % 37], result) << "it lies where the screen says";

    RunSeconds(2.1f);
    Click("Again");
    // The pointer still rests where it clicked "Again". Presses there at once, after 0.7 and after
    // 1.4 seconds must not start a spin.
    for (const float pause : {0.0f, 0.7f, 0.7f}) {
        RunSeconds(pause);
        PressKey(Key::Mouse0);
        EXPECT_EQ(table->Need<RuletIntreact>().Owed(), Money()) << "one more click on it isn't meant for \"Spin\"";
    }
    EXPECT_THAT(Screen(), HasSubstr("Spin: $100"));
    EXPECT_EQ(Place(BetType::Straight, 17).GetValue(), 50);
    EXPECT_EQ(Place(BetType::Red, 1).GetValue(), 50);
    RunSeconds(0.4f);
    Click("Spin");  // and whoever quits the game now leaves no errors behind
}

TEST_F(RouletteTest, WhoeverLeavesDuringASpinIsPaidAtOnce) {
    const std::function<void()> ways[] = {[] { PressKey(Key::Escape); },
                                          [] { business::Night::OnDailyReportOpen.Raise(); }};
    for (const auto& leave : ways)
        for (const float after : {0.0f, 3.0f, 8.0f, 11.0f, 12.0f}) {
            // Red and black with 100 each return 200 unless zero comes, so a spin settled exactly
            // once leaves 1000, or 800 on zero. At 12 seconds the ball already rests.
            SetPocket(1000);
            for (const BetType half : {BetType::Red, BetType::Black})
                table->ApplyBet(Place(half, half == BetType::Red ? 1 : 2), 100);
            Click("Spin");
            RunSeconds(after);
            leave();
            RunFrames(2);
            EXPECT_FALSE(core::OpenScreens::Any());
            EXPECT_EQ(Pocket(), Result() == 0 ? 800 : 1000) << "left after " << after << " s";
            SitDown();
            EXPECT_TRUE(table->Bets().IsEmpty());
        }
    SetPocket(1000);
    ClickOn(Place(BetType::Red, 1));
    PressKey(Key::Escape);
    EXPECT_EQ(Pocket(), 1000);
    EXPECT_EQ(Place(BetType::Red, 1).GetValue(), 0) << "chips that weren't played go back";
}

TEST_F(RouletteTest, TakesNoMoreThanTheLimitsAndThePocketAllow) {
    BetSpace& place = Place(BetType::Dozen, 1);
    SetPocket(5000);
    // Twelve chips of 100 would make 1200, but the place stops at 1000.
    for (int chip = 0; chip < 12; ++chip) table->ApplyBet(place, 100);
    EXPECT_EQ(place.GetValue(), 1000);
    table->OnButtonClear();
    SetPocket(100);
    EXPECT_FALSE(table->ApplyBet(place, 100)) << "not the last dollar";
    EXPECT_TRUE(table->ApplyBet(place, 50));
    EXPECT_FALSE(table->ApplyBet(place, 50));
    SetPocket(30);  // a bill came
    // The pocket no longer holds the 50 on the cloth, so the spin is refused and the bet is taken
    // off.
    Click("Spin");
    EXPECT_EQ(Pocket(), 30);
    EXPECT_TRUE(table->Bets().IsEmpty());
    EXPECT_TRUE(table->BetsEnabled());
}

TEST_F(RouletteTest, RemembersFifteenResults) {
    // One spin more than the list holds, so the oldest result has to go. The newest stands first.
    for (int spin = 0; spin < 16; ++spin) {
        SetPocket(1000);
        table->ApplyBet(Place(BetType::Low, 1), 1);
        Spin();
        RunFrames(1);
    }
    const Transform& history = World::Get().FindDeep("History")->GetTransform();
    EXPECT_EQ(history.ChildCount(), 15);
    EXPECT_EQ(history.Child(0)->GetComponentInChildren<Label>(true)->GetText(), std::to_string(Result()));
}

TEST_F(RouletteTest, AHundredThousandGamesAddUp) {
    int expected = 0;
    for (int game = 0; game < 100'000; ++game) {
        if (game % 20 == 0) {
            RunFrames(1, 0.1f);
            // expected is the test's own account of the pocket. It is set here together with the
            // pocket and then carried on from game to game.
            SetPocket(expected = Random::Int(0, 3000));
        }
        const std::array chips = {1, 5, 10, 25, 50, 100};
        if (Random::Int(0, 4) == 0) {
            table->OnButtonRebet();
            // Moves the real clock on, because a press right after "Again" doesn't start a spin.
            Time::realNow += 1;
        }
        // ApplyBet may refuse a bet. Its answer is ignored here, and the stake is added up below
        // from what really lies on the cloth.
        for (int bet = Random::Int(0, 8); bet > 0; --bet) table->ApplyBet(*Random::Pick(Places()), Random::Pick(chips));
        if (Random::Int(0, 4) == 0) table->OnButtonUndo();
        if (Random::Int(0, 20) == 0) table->OnButtonClear();
        if (table->Bets().IsEmpty()) continue;
        // Noted before the spin, which clears the cloth.
        std::vector<std::pair<const BetSpace*, int>> bets;
        int staked = 0;
        for (const auto& place : Places()) {
            if (place->GetValue() > 0) bets.emplace_back(place, place->GetValue());
            staked += place->GetValue();
        }
        ASSERT_EQ(staked, table->Bets().Total());
        ASSERT_LT(staked, Pocket());
        const int result = Spin();
        expected -= staked;
        // The winning stake is part of what comes back: 25 on a dozen return 25 * 36 / 12 = 75,
        // after the 25 were taken off above.
        for (const auto& [place, dollars] : bets)
            if (place->Covers(result)) expected += dollars * 36 / static_cast<int>(place->winningNumbers.size());
        ASSERT_EQ(Pocket(), expected) << "game " << game;
    }
}

TEST_F(RouletteTest, AWheelWithADoubleZeroDrawsAllItsNumbers) {
    // Created inactive, so that the wheel has its ball before it is switched on.
    SceneObject& object = World::Get().CreateInactive("Wheel");
    auto& wheel = object.AddComponent<AmericanWheel>();
    wheel.ball = &CreateObject("Ball", &object.GetTransform()).AddComponent<BallManager>();
    object.SetActive(true);
    std::set<int> seen;
    wheel.onResult.Add([&](int number) { seen.insert(number); });
    // If the 38 numbers are equally likely, a given one stays away for 1000 spins with a chance of
    // about 3 in a million million.
    for (int spin = 0; spin < 1000; ++spin) {
        wheel.Spin();
        wheel.Finish();
    }
    EXPECT_EQ(seen.size(), 38u);
    EXPECT_EQ(wheel.Payout(), 37);
    // The double zero has a value apart from 0, or the set above could not hold 38 numbers.
    table->GetComponentInChildren<WinSequence>()->ShowResult(Wheel::doubleZero);
    EXPECT_EQ(World::Get().FindDeep("Result")->GetComponentInChildren<Label>()->GetText(), "00");
}

}  // namespace
}  // namespace casino
