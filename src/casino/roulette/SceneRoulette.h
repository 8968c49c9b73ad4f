#pragma once

#include "casino/roulette/BetPool.h"
#include "casino/roulette/CasinoSounds.h"
#include "casino/roulette/ChipManager.h"
#include "casino/roulette/Cloth.h"
#include "casino/roulette/LimitBetPlate.h"
#include "casino/roulette/Wheel.h"
#include "casino/roulette/WinSequence.h"
#include "engine/graphics/Model.h"

namespace casino {

/// The roulette table. Chips may lie on the cloth until the wheel is spun; then the player pays for all of them, and
/// gets what they bring once the ball rests.
class SceneRoulette : public engine::Component {
public:
    void Open();  // somebody sat down
    /// A spin that runs is settled at once; chips that lie there otherwise go back.
    void Leave();

    void EnableBets();  // once a result was shown
    bool BetsEnabled() const { return isOpen && !GameStarted; }
    const BetPool& Bets() const { return pool; }
    int GetStake() const { return stake; }  // dollars that the player has paid for a spin that still runs
    /// Lays chips on a place. False when neither the table nor the player's money allows it.
    bool ApplyBet(BetSpace& space, int dollars);

    void OnButtonRoll();
    void OnButtonClear();
    void OnButtonUndo();
    void OnButtonRebet();  // what lay there in the last spin

protected:
    void WhenCreated() override;
    void LateFrame() override;

private:
    void SetResult(int result);
    void GoToOrigin();
    void UpdateControls();

    engine::Ref<Wheel> wheel;
    engine::Ref<BallManager> ball;
    engine::Ref<Cloth> cloth;
    engine::Ref<ChipManager> chips;
    engine::Ref<CasinoSounds> sounds;
    engine::Ref<WinSequence> winSequence;
    engine::Ref<LimitBetPlate> limits;
    engine::Ref<engine::Model> ghost;               // a chip
    engine::Ref<engine::SceneObject> overTheWheel;  // a view
    engine::Ref<engine::Label> textBet, textBalance;
    engine::Ref<engine::Button> clearButton, undoButton, rebetButton, rollButton;

    BetPool pool;
    int stake = 0;
    int Balance = 1000;  // points of this table; they are no money
    bool isOpen = false;
    bool GameStarted = false;  // from the spin until bets are taken again

    BOOST_DESCRIBE_CLASS(SceneRoulette, (engine::Component), (OnButtonRoll, OnButtonClear, OnButtonUndo, OnButtonRebet),
                         (),
                         (wheel, ball, cloth, chips, sounds, winSequence, limits, ghost, overTheWheel, textBet,
                          textBalance, clearButton, undoButton, rebetButton, rollButton))
};

}  // namespace casino
