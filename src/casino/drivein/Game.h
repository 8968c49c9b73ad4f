#pragma once

#include "casino/CasinoTable.h"
#include "casino/drivein/CardsSlot.h"
#include "casino/drivein/UIChipsPanel.h"
#include "engine/ui/Button.h"
#include "engine/ui/PanelMotion.h"

#include <optional>

namespace casino {

enum class RESULT { NONE, BANKER_WIN, PLAYER_WIN };  // NONE: nobody has won

/// The drive-in: blackjack on the windscreen of a car. The player taps chips together, pays for them at the deal, and
/// then draws or stands; the banker draws by chance once they have seventeen.
class Game : public CasinoTable {
public:
    void AddChips(int dollars);
    void ClearChips();
    void GameStart();  // deals
    void Hit();
    void Stand();

    int Chips() const { return chips; }  // the stake, in dollars
    engine::Money Owed() const override { return engine::Money(paid); }

protected:
    void WhenCreated() override;
    void OnSeated() override;
    void OnLeft() override;

private:
    struct Outcome {
        RESULT result;
        int point;  // of the winner
    };
    enum class Phase { Betting, Busy, PlayersTurn };

    engine::Routine GameLoop();
    engine::Routine HitProcess();
    engine::Routine BankerProcess();
    engine::Routine ResultProcess(Outcome outcome);
    /// `final`: nobody draws any more. Else there may be no outcome yet.
    std::optional<Outcome> CheckResult(bool final) const;
    bool BankerHits() const;
    PlayingCard Draw();
    Outcome PlayOut();
    int Pay(Outcome outcome);
    void EndHand();

    void Enter(Phase next);
    void SetMoney(int points);
    void SetStake(int dollars);
    void ShowNext(int dollars);  // a pale chip where the first one would lie; 0: none
    void FlyStake(float way);
    void ShowWin(engine::Phrase text, bool blackjack);

    engine::Ref<CardsSlot> bankerSlot, playerSlot;
    engine::Ref<UIChipsPanel> chipsPanel;
    engine::Ref<engine::SceneObject> betButtons, playButtons;
    engine::Ref<engine::Transform> stake, flyChip;  // with what is staked; on its way there
    engine::Ref<engine::Button> btnDeal, btnCancel, buttonHit, buttonStand;
    engine::Ref<engine::UiImage> stakeFace, flyFace;
    engine::Ref<engine::Label> stakeText, pointsText, winMoney;
    engine::Ref<engine::PanelMotion> winPanel;
    engine::Ref<engine::SceneObject> winBJ;  // on it, for twenty-one

    std::vector<PlayingCard> pack;  // what is left of it; empty: a new one is opened
    Phase phase = Phase::Betting;
    int chips = 0;
    int paid = 0;   // of them, for the hand that runs
    int money = 0;  // points of this machine; they are no money

    BOOST_DESCRIBE_CLASS(Game, (CasinoTable), (ClearChips, GameStart, Hit, Stand), (),
                         (bankerSlot, playerSlot, chipsPanel, betButtons, playButtons, stake, flyChip, btnDeal,
                          btnCancel, buttonHit, buttonStand, stakeFace, flyFace, stakeText, pointsText, winMoney,
                          winPanel, winBJ))
};

}  // namespace casino
