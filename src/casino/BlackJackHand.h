#pragma once

#include <algorithm>
#include <string>

namespace casino {

/// Suits: 0 wheels, 1 cones, 2 drops, 3 sparks. Numbers: 1 the ace, 11 to 13 the faces.
struct CardBlackJack {
    int suit = 0, number = 1;
    bool IsAce() const { return number == 1; }
    std::string Shape() const {
        return "casino/card suit=" + std::to_string(suit) + " number=" + std::to_string(number);
    }
};

/// Cards that lie before somebody, and what they count together. Faces count ten; an ace eleven, or one once that would
/// be over 21. No hand has two aces.
class BlackJackHand {
public:
    static constexpr int best = 21;

    void Add(CardBlackJack card) {
        sum += std::min(card.number, 10);
        hasAce |= card.IsAce();
    }
    int Total() const { return hasAce && sum + 10 <= best ? sum + 10 : sum; }
    bool HasAce() const { return hasAce; }

private:
    int sum = 0;  // with the ace as one
    bool hasAce = false;
};

/// What comes back for each dollar that was staked.
enum class BlackJackEnd { Lost = 0, Push = 2, Natural = 3, Won = 4 };

/// Once the bank draws no more.
inline BlackJackEnd EndOf(const BlackJackHand& player, const BlackJackHand& bank) {
    if (player.Total() > BlackJackHand::best) return BlackJackEnd::Lost;
    if (bank.Total() > BlackJackHand::best || bank.Total() < player.Total()) return BlackJackEnd::Won;
    return bank.Total() == player.Total() ? BlackJackEnd::Push : BlackJackEnd::Lost;
}

}  // namespace casino
