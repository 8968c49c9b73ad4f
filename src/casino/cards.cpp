/*
 * Builds the pack in order, four suits of thirteen, and shuffles it before handing it over.
 */
#include "casino/cards.h"

#include "engine/time/Random.h"

namespace casino {

std::vector<PlayingCard> ShuffledPack() {
    std::vector<PlayingCard> pack;
    for (int suit = 0; suit < 4; ++suit)
        for (int number = 1; number <= 13; ++number) pack.push_back({suit, number});
    engine::Random::Shuffle(pack);
    return pack;
}

}  // namespace casino
