#pragma once

#include "casino/ChipCasino.h"
#include "engine/time/Routine.h"

namespace casino {

/// Moves the chips of the blackjack table: into the stake and back, to the player, or to the bank's safe.
class SafeBlackJack : public engine::Component {
public:
    engine::Event<int> onPaid;  // chips of so many dollars have reached the player

    /// One more into the stake; `landed` is called when it lies there.
    void PutDown(ChipCasino& chip, std::function<void()> landed);
    /// All back to the piles they came from.
    void TakeBack();
    /// The bank lays the same beside every chip of the player.
    engine::Routine PlayerAddBankerBed();
    /// All that is staked goes to who has won.
    engine::Routine FinishedStatus(bool playerWin);

private:
    void Fly(const ChipCasino& chip, int count, engine::Vec3 from, engine::Vec3 to, std::function<void()> landed);

    std::vector<engine::Ref<ChipCasino>> chipCasinoList;  // the smallest first
    engine::Ref<engine::Transform> playerBedPosition;     // where chips go that the player gets
    float chipFlip = 0.35f;                               // seconds of a flight
    float jumpFloat = 0.16f;                              // metres that it rises

    BOOST_DESCRIBE_CLASS(SafeBlackJack, (engine::Component), (), (),
                         (chipCasinoList, playerBedPosition, chipFlip, jumpFloat))
};

}  // namespace casino
