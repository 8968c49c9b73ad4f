/*
 * Plays the drive-in blackjack through its buttons and its own methods and follows the money.
 * Chips laid down cost nothing yet: the stake leaves the pocket at the deal and is owed while the
 * hand runs, and leaving the table settles the hand at once. Afterwards the same stake lies ready
 * for the next hand.
 */
#include "business/Night.h"
#include "casino/drivein/Game.h"
#include "core/input/OpenScreens.h"
#include "core/record/PlayerDatabase.h"
#include "core/record/ScriptableSaver.h"
#include "engine/time/Random.h"
#include "player/PlayerInRoom.h"
#include "support/Screen.h"

#include <gmock/gmock.h>

#include <set>

using namespace engine;
using testing::HasSubstr;
using testing::Not;

namespace casino {
namespace {

/// The drive-in in an empty room, and somebody with a thousand dollars at it.
class DriveInTest : public player::PlayerInRoom {
protected:
    DriveInTest() {
        CreateObject("Saver").AddComponent<core::ScriptableSaver>();
        SetPocket(1000);
        game = &Instantiate(*Template::Find("casino/drive_in"), {0, 0, -5}, noTurn).Need<Game>();
        SitDown();
    }
    // ASSERT_TRUE needs a void function, so the constructor can't hold it itself; a failure here
    // doesn't stop the constructor.
    void SitDown() {
        LookFrom({0, 0, -3.4f}, "Drive-in blackjack");
        Tap(Key::E);
        RunSeconds(0.8f);
        ASSERT_TRUE(game->IsOpen());
    }
    static void SetPocket(int dollars) { core::PlayerDatabase::Instance()->money = Money(dollars); }
    static int Pocket() { return static_cast<int>(core::PlayerDatabase::Instance()->money.ToDouble()); }
    CardsSlot& Hand(const char* whose) { return World::Get().FindDeep(whose)->Need<CardsSlot>(); }
    /// Until the player may draw or the hand is over.
    void Wait() {
        const auto waits = [] {
            return !World::Get().FindDeep("Play buttons")->IsActive() &&
                   !World::Get().FindDeep("Bet buttons")->IsActive();
        };
        // Gives up silently after 1000 frames of 0.05 s, which is 50 seconds of play.
        for (int frame = 0; frame < 1000 && waits(); ++frame) RunFrames(1, 0.05f);
    }

    Ref<Game> game;
};

TEST_F(DriveInTest, CountsAcesAsItSuitsTheHand) {
    const struct {
        std::vector<int> cards;  // 1 ace ... 13 king, of the next suit 14 ace ...
        int total;
    } cases[] = {{{1, 13}, 21},     {{1, 14}, 12},    {{1, 14, 9}, 21}, {{1, 14, 9, 10}, 21},
                 {{13, 12, 2}, 22}, {{1, 5, 11}, 16}, {{52, 39}, 20}};
    CardsSlot& hand = Hand("Player hand");
    for (const auto& one : cases) {
        // Card 14 becomes suit 1, number 1, a second ace; 52 becomes suit 3, number 13, a king.
        // Two aces and a 9 make 11 + 1 + 9 = 21, and with a 10 more both aces count one: 1 + 1 + 9
        // + 10 = 21.
        for (const int card : one.cards) hand.AddCard({(card - 1) / 13, (card - 1) % 13 + 1}, true);
        EXPECT_EQ(hand.GetPoint(), one.total) << testing::PrintToString(one.cards);
        hand.RemoveAll();
    }
    std::set<std::pair<int, int>> dealt;
    for (const PlayingCard card : ShuffledPack()) dealt.emplace(card.suit, card.number);
    EXPECT_EQ(dealt.size(), 52u) << "no card is there twice";
}

TEST_F(DriveInTest, AHandIsPaidAndTheSameStakeOfferedAgain) {
    std::set<int> seen;
    for (int hand = 0; hand < 60; ++hand) {
        SetPocket(1000);
        // Chips are laid for the first hand; after that the same 20 must still be there.
        if (game->Chips() == 0) {
            Click("Chip 10");
            Click("Chip 10");
        }
        EXPECT_EQ(Pocket(), 1000);
        Click("Deal");
        game->GameStart();
        EXPECT_EQ(Pocket(), 980) << "a second click pays no second time";
        EXPECT_EQ(game->Owed(), Money(20));
        Wait();
        while (World::Get().FindDeep("Play buttons")->IsActive()) {
            const int total = Hand("Player hand").GetPoint();
            Click(total < 16 ? "Hit" : "Stand");
            Wait();
        }
        EXPECT_EQ(game->Chips(), 20);
        EXPECT_EQ(game->Owed(), Money());
        seen.insert(Pocket());
    }
    // The deal leaves 980, and 0, 20, 40 or 60 come back.
    EXPECT_THAT(seen, testing::UnorderedElementsAre(980, 1000, 1020, 1040)) << "lost, tied, won, won with twenty-one";
    Click("Deal");  // and whoever quits the game now leaves no errors behind
}

TEST_F(DriveInTest, WhoeverLeavesHasDrawnEnough) {
    for (const float after : {0.0f, 2.5f, 4.0f, 6.0f, 7.0f}) {
        SetPocket(1000);
        if (game->Chips() == 0) Click("Chip 100");
        Click("Deal");
        RunSeconds(after);
        // The last round leaves by the nightly report instead of the key, which has to settle the
        // hand just the same.
        if (after < 7) PressKey(Key::Escape);
        else business::Night::OnDailyReportOpen.Raise();
        EXPECT_FALSE(core::OpenScreens::Any());
        EXPECT_EQ(game->Owed(), Money());
        EXPECT_THAT(Pocket(), testing::AnyOf(900, 1000, 1100, 1200)) << "left after " << after << " s";
        SitDown();
        EXPECT_EQ(Hand("Player hand").Count(), 0);
        EXPECT_EQ(game->Chips(), 100) << "the stake is offered again";
    }
}

TEST_F(DriveInTest, DealsOnlyWhatThePocketHolds) {
    SetPocket(100);
    EXPECT_THAT(World::Get().FindDeep("Chip 10K")->IsActive(), false);
    game->AddChips(100);
    EXPECT_EQ(game->Chips(), 0) << "not the last dollar";
    // A tenth chip of 10 would empty the pocket of 100, so nine are taken and the others refused.
    for (int chip = 0; chip < 12; ++chip) game->AddChips(10);
    EXPECT_EQ(game->Chips(), 90);
    SetPocket(50);  // a bill came
    Click("Deal");
    EXPECT_EQ(Pocket(), 50);
    EXPECT_EQ(game->Chips(), 0);

    const std::array chips = {1, 10, 100, 1000};
    for (int hand = 0; hand < 5'000; ++hand) {
        if (hand % 10 == 0) {
            RunSeconds(0.6f, 0.1f);
            SetPocket(Random::Int(0, 3000));
        }
        for (int chip = Random::Int(0, 5); chip > 0; --chip) game->AddChips(Random::Pick(chips));
        const int before = Pocket(), stake = game->Chips();
        // Deals and leaves with no frame between, so Close() has to finish the hand. With no
        // chips, or more than the pocket holds, nothing is dealt and the difference is 0.
        game->GameStart();
        game->Close();
        const int brought = Pocket() - before;
        // One and a half stakes are rounded down before they are doubled: 11 gives 11 * 3 / 2 =
        // 16, so 2 * 16 - 11 = 21 and not 22.
        ASSERT_THAT(brought, testing::AnyOf(0, -stake, stake, 2 * (stake * 3 / 2) - stake));
        ASSERT_GE(Pocket(), 0);
        game->OnInteract(*player::Player::LocalPlayer());
        ASSERT_TRUE(game->IsOpen());
    }
}

}  // namespace
}  // namespace casino
