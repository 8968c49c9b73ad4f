#pragma once

#include <algorithm>
#include <vector>

namespace casino {

/// Suits: 0 wheels, 1 cones, 2 drops, 3 sparks. Numbers: 1 the ace, 11 to 13 the faces.
struct PlayingCard {
    int suit = 0, number = 1;
    bool IsAce() const { return number == 1; }
};

/// All fifty-two.
std::vector<PlayingCard> ShuffledPack();

/// What cards count together at blackjack. Faces count ten; an ace eleven, or one where that would be over 21.
class BlackJackHand {
public:
    static constexpr int best = 21;

    void Add(PlayingCard card) {
        sum += std::min(card.number, 10);
        hasAce |= card.IsAce();
    }
    int Total() const { return hasAce && sum + 10 <= best ? sum + 10 : sum; }  // two elevens never fit
    bool HasAce() const { return hasAce; }

private:
    int sum = 0;  // with aces as one
    bool hasAce = false;
};

}  // namespace casino
