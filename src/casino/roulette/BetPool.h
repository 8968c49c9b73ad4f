#pragma once

#include "casino/roulette/BetSpace.h"

namespace casino {

/// Chips that were laid on a place at once.
struct BetFootprint {
    engine::Ref<BetSpace> betSpace;
    int value = 0;  // dollars
};

/// All chips on the cloth in the order in which they came, and the bets of the last spin.
class BetPool {
public:
    int Total() const { return total; }
    bool IsEmpty() const { return footprints.empty(); }

    void Add(BetSpace& space, int dollars);
    int Undo();   // takes the last chips back; how much that was
    int Clear();  // the same for all
    /// The ball rests: all chips go, and this is what they bring.
    int Resolve(int result, int payout);
    /// What lay on each place in the last spin.
    const std::vector<BetFootprint>& LastBets() const { return lastBets; }

private:
    std::vector<BetFootprint> footprints, lastBets;
    int total = 0;
};

}  // namespace casino
