/*
 * Keeps a stack of laid chips in step with two sums, the total and the value of the place they lie
 * on. Add and Undo change the three together, so Clear can simply undo until the stack is empty.
 * The sums returned are dollars for the caller to deal with; no money is booked here.
 */
#include "casino/roulette/BetPool.h"

namespace casino {

void BetPool::Add(BetSpace& space, int dollars) {
    footprints.push_back({&space, dollars});
    total += dollars;
    space.SetValue(space.GetValue() + dollars);
}

int BetPool::Undo() {
    if (footprints.empty()) return 0;
    const BetFootprint last = std::move(footprints.back());
    footprints.pop_back();
    total -= last.value;
    last.betSpace->SetValue(last.betSpace->GetValue() - last.value);
    return last.value;
}

int BetPool::Clear() {
    int back = 0;
    while (!footprints.empty()) back += Undo();
    return back;
}

int BetPool::Resolve(int result, int payout) {
    lastBets.clear();
    int won = 0;
    for (const BetFootprint& chips : footprints) {
        // The whole bet of the place, not these chips alone: after 5 and 10 on one place the first
        // footprint finds 15, and resolving sets it to 0 for the second.
        const int bet = chips.betSpace->GetValue();
        if (bet == 0) continue;  // it was resolved with the first of its chips
        lastBets.push_back({chips.betSpace, bet});
        won += chips.betSpace->ResolveBet(result, payout);
    }
    footprints.clear();
    total = 0;
    return won;
}

}  // namespace casino
