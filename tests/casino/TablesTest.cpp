/*
 * Covers the card table, the slot machine and the cash machine alone in a bare world, then the
 * furnished casino with a player, keys and saves. TablesTest presses chips, arm and buttons
 * directly; CasinoTest also looks, walks and loads. In both, a stake leaves the pocket at the deal
 * or the pull and is owed until the game is settled, and a load gives back what was owed.
 */
#include "business/Night.h"
#include "casino/Atm.h"
#include "casino/BlackJackIntreact.h"
#include "casino/SlotMachineIntreact.h"
#include "casino/drivein/Game.h"
#include "casino/roulette/RuletIntreact.h"
#include "core/input/OpenScreens.h"
#include "core/record/PlayerDatabase.h"
#include "core/record/ScriptableSaver.h"
#include "engine/sound/Sound.h"
#include "engine/time/Random.h"
#include "player/PlayerInRoom.h"
#include "support/Saving.h"
#include "support/Screen.h"
#include "world/day/WorldManager.h"

#include <gmock/gmock.h>

#include <set>

using namespace engine;
using core::PlayerDatabase;
using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

namespace casino {
namespace {

/// Tables alone, and somebody with money.
class TablesTest : public TestWorld {
protected:
    TablesTest() {
        CreateObject("Record").AddComponent<core::ScriptableSaver>();
        somebody = &CreateObject("Somebody").AddComponent<player::Character>();
    }

    // Puts a new table into the world and opens it through OnInteract, with no need to look at it
    // or press a key.
    template <class Seat>
    Seat& SitDownAt(const char* table) {
        auto& seat = Instantiate(*Template::Find(table)).Need<Seat>();
        RunFrames(2);
        seat.OnInteract(*somebody);
        return seat;
    }
    static double Pocket() { return PlayerDatabase::Instance()->money.ToDouble(); }
    static void SetPocket(int dollars) { PlayerDatabase::Instance()->money = Money(dollars); }
    static void ClickOn(const char* thing) { World::Get().FindDeep(thing)->Need<PointerTarget>().PointerPressed({}); }

    /// Whether a button could be clicked now, and was.
    static bool Press(const char* name) {
        const SceneObject* button = World::Get().FindDeep(name);
        // A button that is hidden or locked is left alone, and the false lets a caller simply try
        // again in a later frame.
        if (!button->IsActiveInTree() || !button->Need<Button>().IsInteractable()) return false;
        button->Need<Button>().Click();
        return true;
    }
    /// From the deal until the next one.
    static void PlayHand(float hits) {
        // The bet buttons come back once the hand is settled. Until then a choice is tried in each
        // frame, and Press() refuses it while it isn't the player's turn. The limit is 1000 frames
        // of 0.1 s, 100 seconds.
        for (int frame = 0; World::Get().FindDeep("Bet buttons")->IsActive() == false; ++frame) {
            ASSERT_LT(frame, 1000) << "the hand never ends";
            Press(Random::Float() < hits ? "Hit" : "Stand");
            RunFrames(1, 0.1f);
            ASSERT_GE(Pocket(), 0);
        }
    }

    Ref<player::Character> somebody;
};

TEST_F(TablesTest, AnAceCountsElevenAsLongAsThatFits) {
    const struct {
        std::vector<int> numbers;
        int total;
    } hands[] = {{{10, 1}, 21},       {{1, 13}, 21},    {{5, 1}, 16},      {{5, 1, 10}, 16},   {{2, 3, 1}, 16},
                 {{2, 3, 1, 12}, 16}, {{10, 9, 1}, 20}, {{10, 11, 1}, 21}, {{11, 12, 13}, 30}, {{1, 2, 8}, 21}};
    for (const auto& [numbers, total] : hands) {
        BlackJackHand hand;
        // Cards come one by one. With 5, ace, 10 the ace first counts eleven for 16; the 10 would
        // make 26, so the ace falls back to one and the total is 16 again.
        for (const int number : numbers) hand.Add({0, number});
        EXPECT_EQ(hand.Total(), total) << testing::PrintToString(numbers);
    }
}

TEST_F(TablesTest, AHandOfBlackjackReturnsWhatItSays) {
    SitDownAt<BlackJackIntreact>("casino/card_table");
    std::set<double> seen;
    // The cards are random, so hands are played until four different outcomes have been seen, 400
    // at most.
    for (int hand = 0; hand < 400 && seen.size() < 4; ++hand) {
        SetPocket(1000);
        ClickOn("Chips 100");
        RunSeconds(0.5f, 0.1f);
        EXPECT_EQ(Pocket(), 1000) << "the stake is paid at the deal";
        ASSERT_TRUE(Press("Deal"));
        PlayHand(0.3f);
        seen.insert(Pocket());
    }
    // The stake of 100 is lost, or one, two or three times as much is gained. Unlike at the
    // drive-in, no hand may leave the pocket at 1000.
    EXPECT_THAT(seen, ElementsAre(900, 1100, 1200, 1300));
}

TEST_F(TablesTest, NobodyStakesWhatTheyDontHave) {
    auto& seat = SitDownAt<BlackJackIntreact>("casino/card_table");
    SetPocket(200);
    // The first chip fits. A second would take the whole 200, so it is refused, and the third too.
    for (int i = 0; i < 3; ++i) ClickOn("Chips 100");
    RunSeconds(1);
    EXPECT_THAT(Screen(), HasSubstr("$100")) << "not the last dollar";

    SetPocket(100);  // something was bought
    Press("Deal");
    RunSeconds(1);
    EXPECT_EQ(Pocket(), 100);
    EXPECT_THAT(Screen(), HasSubstr("$0")) << "the chips went back";

    SetPocket(100000);
    // Five chips would make 50,000, but the table stops at 30,000.
    for (int i = 0; i < 5; ++i) ClickOn("Chips 10K");
    RunSeconds(1);
    EXPECT_THAT(Screen(), HasSubstr("$30,000"));

    seat.Close();
    ClickOn("Chips 1");
    Press("Take back");
    RunSeconds(1);
    seat.OnInteract(*somebody);
    EXPECT_THAT(Screen(), HasSubstr("$30,000")) << "chips only answer who sits there";
}

TEST_F(TablesTest, AnAbandonedHandWaits) {
    auto& seat = SitDownAt<BlackJackIntreact>("casino/card_table");
    // A hand may be over with the deal itself, so new ones are dealt until one is found waiting
    // for a choice. The 12 seconds with the table closed must not make that choice for the player.
    for (bool waits = false; !waits;) {  // unless the deal settles it
        SetPocket(1000);
        ClickOn("Chips 100");
        Press("Deal");
        seat.Close();
        RunSeconds(12, 0.1f);
        seat.OnInteract(*somebody);
        waits = World::Get().FindDeep("Play buttons")->IsActive();
    }
    EXPECT_EQ(seat.Owed(), Money(100));
    EXPECT_EQ(Pocket(), 900);
    // After "Stand" there is nothing left to choose, so the hand has to run to its end with the
    // table closed.
    Press("Stand");
    seat.Close();
    RunSeconds(20, 0.1f);
    EXPECT_THAT(Pocket(), testing::AnyOf(900, 1100, 1300)) << "it is settled without the player";
    EXPECT_EQ(seat.Owed(), Money());
}

TEST_F(TablesTest, TheSlotMachinePaysByItsSymbols) {
    const struct {
        std::vector<int> faces;
        int prize;
    } spins[] = {{{0, 4, 0}, 2500}, {{1, 5, 1}, 1000},  {{3, 7, 7}, 1000},         {{0, 4, 1}, 25},
                 {{0, 1, 2}, 0},    {{0, 1, 0, 1}, 25}, {{2, 2, 2, 0, 0, 4}, 2500}};
    // Faces four apart show the same symbol: 0, 4, 0 are three alike for 2500, while 0, 4, 1 hold
    // just a pair for 25. In 2, 2, 2, 0, 0, 4 the prize is that of the last three.
    for (const auto& [faces, prize] : spins)
        EXPECT_EQ(SlotMachineController::Prize(faces), prize) << testing::PrintToString(faces);

    auto& seat = SitDownAt<SlotMachineIntreact>("casino/slot_machine");
    const auto& reels = seat.Need<SlotMachineController>();
    SetPocket(50);
    ClickOn("Arm");
    EXPECT_EQ(Pocket(), 50) << "not the last dollar";
    std::set<double> seen;
    for (int pull = 0; pull < 2000 && seen.size() < 4; ++pull) {
        SetPocket(1000);
        for (int i = 0; i < 3; ++i) ClickOn("Arm");
        EXPECT_EQ(Pocket(), 950) << "clicked three times, pulled once";
        EXPECT_EQ(CasinoTable::OwedByAll(), Money(50)) << "what a save made now gives back";
        // The limit of 100 frames is ten seconds, so that reels which don't stop fail the test
        // instead of hanging it.
        for (int frame = 0; reels.IsBusy(); ++frame) {
            ASSERT_LT(frame, 100) << "the machine is stuck";
            RunFrames(1, 0.1f);
        }
        EXPECT_EQ(seat.Owed(), Money());
        seen.insert(Pocket());
    }
    // A pull costs 50, so prizes of 0, 25, 1000 and 2500 leave these four amounts.
    EXPECT_THAT(seen, ElementsAre(950, 975, 1950, 3450));
}

TEST_F(TablesTest, TheBankShowsWhatItKnows) {
    PlayerDatabase& record = *PlayerDatabase::Instance();
    record.creditsData.clear();  // as in games from before there was a bank
    // Has to fill in the credits that were just cleared, or the credit page below would have no
    // offers to show.
    record.CheckData();
    record.bankMoney = 1250;
    auto& machine = SitDownAt<Atm>("casino/cash_machine");
    ASSERT_TRUE(Press("Wallet"));
    RunSeconds(1);
    EXPECT_THAT(Screen(), HasSubstr("$1,250"));
    ASSERT_TRUE(Press("Home"));
    ASSERT_TRUE(Press("Credit"));
    EXPECT_THAT(Screen(), AllOf(HasSubstr("$1,000"), HasSubstr("$5,000"), HasSubstr("$20,000")));
    record.haveCredit = true;
    // The page is left and opened again so that it shows the changed record.
    Press("Home");
    Press("Credit");
    EXPECT_THAT(Screen(), AllOf(HasSubstr("One at a time"), Not(HasSubstr("$5,000"))));
    Press("Home");
    ASSERT_TRUE(Press("Quit"));
    EXPECT_FALSE(machine.IsOpen());
}

TEST_F(TablesTest, NoTableTakesMoreThanThereIs) {
    SitDownAt<BlackJackIntreact>("casino/card_table");
    const auto& reels = SitDownAt<SlotMachineIntreact>("casino/slot_machine").Need<SlotMachineController>();
    const auto& deal = World::Get().FindDeep("Deal")->Need<Button>();
    const std::vector<const char*> chips{"Chips 1", "Chips 10", "Chips 100", "Chips 500", "Chips 1K", "Chips 10K"};
    const char* wanted = std::getenv("CASINO_GAMES");  // 100000 take a minute
    Time::scale = 20;
    // atoi turns text that is no number into 0, and then no game is played.
    for (int game = wanted ? std::atoi(wanted) : 3000; game > 0; --game) {
        // Two dollars are the least to play with: the smallest chip is 1 and the last dollar can't
        // be staked. With less, the loop below that lays chips until "Deal" unlocks would not end.
        if (Pocket() < 2 || Pocket() > 1e6) SetPocket(Random::Int(2, 3000));
        const double before = Pocket();
        if (game % 2 == 0 && before > 50) {
            ClickOn("Arm");
            EXPECT_EQ(Pocket(), before - 50);
            while (reels.IsBusy()) RunFrames(1);
            // These are the four prizes less the 50 for the pull.
            ASSERT_THAT(Pocket() - before, testing::AnyOf(-50, -25, 950, 2450));
            continue;
        }
        while (!deal.IsInteractable()) ClickOn(Random::Pick(chips));
        for (int more = Random::Int(0, 10); more > 0; --more) ClickOn(Random::Pick(chips));
        ASSERT_TRUE(Press("Deal"));
        // Chips cost nothing before the deal, so the difference is the stake that the table
        // accepted, without the chips it refused.
        const double stake = before - Pocket();
        ASSERT_GT(stake, 0);
        ASSERT_GT(Pocket(), 0);
        PlayHand(0.4f);
        ASSERT_THAT((Pocket() - before) / stake, testing::AnyOf(-1, 1, 2, 3)) << stake;
    }
}

/// The real casino, with the player in it.
class CasinoTest : public Saving<player::PlayerInRoom> {
protected:
    CasinoTest() {
        EnterShop();
        PlayerDatabase::Instance()->money = Money(1000);
        PutAt({-4.6f, 0.5f, -49.05f}, 180);
        RunSeconds(0.5f);
    }
    static double Pocket() { return PlayerDatabase::Instance()->money.ToDouble(); }
    // Looked up at each call, so that no reference is kept across SaveAndLoad().
    static BlackJackIntreact& Cards() { return *World::Get().FindFirst<BlackJackIntreact>(); }
    static void Deal100() {
        World::Get().FindDeep("Chips 100")->Need<ChipCasino>().PointerPressed({});
        // The whole path is given because the drive-in, which stands in the casino too, has a
        // "Deal" of its own.
        Click("Casino/Blackjack/Screen/Game/Bet buttons/Deal");
    }
};

TEST_F(CasinoTest, KeysSitDownAndGetUp) {
    LookFrom({-4.6f, 0.45f, -49.05f}, "Blackjack");
    EXPECT_THAT(Screen(), HasSubstr("PLAY BLACKJACK"));
    Tap(Key::E);
    EXPECT_TRUE(Cards().IsOpen());
    EXPECT_THAT(Screen(), AllOf(HasSubstr("Deal"), Not(HasSubstr("PLAY BLACKJACK"))));
    Tap(Key::Escape);
    Tap(Key::Escape);
    EXPECT_FALSE(Cards().IsOpen());
    EXPECT_TRUE(core::OpenScreens::Any()) << "the second one pauses the game";
}

TEST_F(CasinoTest, OnlyMoreThanTheStakeIsAWin) {
    Cards().OnInteract(Me());
    const struct {
        int money;
        const char* icon;
    } cases[] = {{101, "icon:trophy"}, {100, "icon:coin"}, {50, "icon:coin"}, {-100, "icon:frown"}};
    // The first number is what came back, the second the stake: 101 for 100 is a win, 100 and 50
    // are just coins, and the frown is for a negative amount.
    for (const auto& one : cases) {
        Cards().ShowResult(one.money, 100);
        const Transform& shown = World::Get().FindDeep("What a game brought")->GetTransform();
        EXPECT_EQ(shown.Find("Money/Icon")->Need<UiImage>().GetPicture(), one.icon) << one.money;
    }
}

TEST_F(CasinoTest, WhatLiesOnATableIsBackInThePocketAfterALoad) {
    Cards().OnInteract(Me());
    Deal100();
    EXPECT_EQ(Pocket(), 900);
    // Saves with the hand still on the table. The load has to return the stake and leave neither
    // cards nor an open screen behind.
    SaveAndLoad();
    EXPECT_EQ(Pocket(), 1000);
    EXPECT_FALSE(Cards().IsOpen());
    EXPECT_FALSE(core::OpenScreens::Any());
    EXPECT_EQ(Cards().GetTransform().FindDeep("Card"), nullptr);
}

TEST_F(CasinoTest, NoGameIsLostWithItsSave) {
    // Each of these stakes 50 and is saved 0.3 seconds later, while it still runs. The tables are
    // looked up inside the functions because a load lies between one game and the next.
    const std::pair<const char*, void (*)()> games[] = {
        {"a spin of the wheel",
         [] {
             auto& table = *World::Get().FindFirst<SceneRoulette>();
             table.Need<RuletIntreact>().OnInteract(Me());
             table.ApplyBet(*table.GetComponentInChildren<Cloth>()->Spaces().front(), 50);
             table.OnButtonRoll();
         }},
        {"a pull of the lever",
         [] {
             World::Get().FindFirst<SlotMachineIntreact>()->OnInteract(Me());
             World::Get().FindFirst<MachineArm>()->Pull();
         }},
        {"a hand at the drive-in",
         [] {
             auto& game = *World::Get().FindFirst<Game>();
             game.OnInteract(Me());
             game.AddChips(50);
             game.GameStart();
         }},
    };
    for (const auto& [name, play] : games) {
        play();
        RunSeconds(0.3f);
        EXPECT_EQ(Pocket(), 950) << name;
        SaveAndLoad();
        // The returned stake also gives the next game its 1000 to start from.
        EXPECT_EQ(Pocket(), 1000) << name;
    }
}

TEST_F(CasinoTest, TheDayMayEndAtTheTable) {
    Cards().OnInteract(Me());
    Deal100();
    world::WorldManager::Instance()->EndTheDay();
    RunSeconds(5);
    // With the day over, Enter must not open the report while somebody sits at the table. It does
    // so once they have got up.
    Tap(Key::Enter);
    EXPECT_TRUE(Cards().IsOpen());
    EXPECT_THAT(Screen(), Not(HasSubstr("Day 0 report")));

    Tap(Key::Escape);
    RunSeconds(0.5f);
    Tap(Key::Enter);
    EXPECT_THAT(Screen(), AllOf(HasSubstr("Day 0 report"), Not(HasSubstr("Stake"))));
    // Noted instead of expecting 100, as the deal may have settled the hand already. What counts
    // is that the night changes nothing.
    const Money owed = Cards().Owed();
    world::WorldManager::Instance()->StartNextDay();
    RunSeconds(5);
    EXPECT_EQ(Cards().Owed(), owed) << "the hand waits";

    Cards().OnInteract(Me());
    business::Night::OnDailyReportOpen.Raise();  // whoever opens it
    EXPECT_FALSE(Cards().IsOpen());
}

TEST_F(CasinoTest, ItsMurmurIsHeardInsideAlone) {
    // Counts the sounds playing under this name: two inside, none before the door, and two again
    // after coming back, so they must neither stay silent nor pile up.
    const auto heard = [] { return std::ranges::count(Sound::Playing(), "place/casino"); };
    EXPECT_EQ(heard(), 2);
    PutAt({0, 0.1f, -38});  // before the door
    RunSeconds(1);
    EXPECT_EQ(heard(), 0);
    PutAt({0, 0.5f, -43});
    RunSeconds(1);
    EXPECT_EQ(heard(), 2);
}

}  // namespace
}  // namespace casino
