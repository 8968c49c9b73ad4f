#pragma once

#include "casino/SafeBlackJack.h"
#include "casino/cards.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

namespace casino {

class CasinoTable;

/// What comes back for each dollar that was staked.
enum class BlackJackEnd { Lost = 0, Push = 2, Natural = 3, Won = 4 };

/// The game at the blackjack table: the player stakes chips and takes cards against the bank, which draws until it has
/// as much. The stake is paid at the deal. A hand goes on when the player gets up, and waits for them if it is their
/// turn.
class BlackJackNew : public engine::Component {
public:
    static constexpr int currentOrder = 30000;  // dollars; nobody stakes more

    bool CanBet(const ChipCasino& chip, bool tellWhyNot = false) const;
    void Bet(ChipCasino& chip);
    /// Shows a pale chip where one of these would lie; null: none.
    void ShowNext(const ChipCasino* chip);
    void BedDeal();
    void BedCancel();
    void CardHit();
    void CardStand();

    /// The stake of a hand that goes on, or what it won and hasn't paid yet: see CasinoTable.
    int Owed() const { return owed; }

protected:
    void WhenStarted() override;

private:
    /// The player or the bank.
    struct Side {
        std::vector<engine::Ref<engine::Transform>> places;  // for their cards; what is more lies on the last
        engine::Ref<engine::SceneObject> bedInfo;
        engine::Ref<engine::Label> bedTotalText;

        BlackJackHand hand, shown;  // all cards; those that lie there face up
        std::vector<engine::Ref<engine::SceneObject>> cards;
        BOOST_DESCRIBE_CLASS(Side, (), (places, bedInfo, bedTotalText), (), ())
    };
    enum class Turn { Betting, Dealing, Player, Bank };

    PlayingCard GetCard(const BlackJackHand& hand);
    void GiveCard(Side& side, bool hidden = false);
    void WriteBedText(Side& side, PlayingCard landed);
    void OpenHiddenCard();
    engine::Routine Deal();
    engine::Routine Hit();
    engine::Routine EndTour();
    engine::Routine Settle(BlackJackEnd end);
    engine::Routine AgainGameBedMenu();
    void Pay(int sum);
    void SetTurn(Turn next);
    void ShowButtons();
    void WriteStake();

    engine::Ref<CasinoTable> table;
    engine::Ref<SafeBlackJack> safeBlackJack;
    Side player, banker;
    engine::Ref<engine::Transform> cardBox;
    engine::Ref<engine::Label> totalBidText, limitText;
    engine::Ref<engine::Model> ghost;
    engine::Ref<engine::SceneObject> gameButtons, bedButtons;  // before the deal, and after it
    engine::Ref<engine::Button> deal, cancel, hit, stand;
    float chipFlipWaitDuration = 0.45f;  // seconds from one card of the deal to the next

    std::vector<PlayingCard> deckList;
    PlayingCard hideCard;  // the bank's second, which lies face down at first
    Turn turn = Turn::Betting;
    int cardFlowing = 0;  // cards on their way
    int currentBed = 0;   // the stake, in dollars
    int owed = 0;         // of it, or of what it won

    BOOST_DESCRIBE_CLASS(BlackJackNew, (engine::Component), (BedDeal, BedCancel, CardHit, CardStand), (),
                         (table, safeBlackJack, player, banker, cardBox, totalBidText, limitText, ghost, gameButtons,
                          bedButtons, deal, cancel, hit, stand, chipFlipWaitDuration))
};

}  // namespace casino
