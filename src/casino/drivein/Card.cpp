#include "casino/drivein/Card.h"

#include "engine/base/log.h"
#include "engine/data/describe.h"
#include "engine/time/Random.h"
#include "engine/time/Tween.h"

#include <numeric>

namespace casino {

using namespace engine;

REGISTER_COMPONENT(Card)

void Card::SetId(int id) {
    color = (id - 1) / 13;
    number = (id - 1) % 13 + 1;
}

int Card::Point() const { return IsAce() ? 11 : std::min(number, 10); }

void Card::Flip(float delay) {
    if (std::exchange(fliped, true)) return;
    Sequence()
        .Wait(delay)
        .Append(Tween::Scale(GetTransform(), Axis::X, 0, 0.05f))
        .Call(this, &Card::ShowFace)
        .Append(Tween::Scale(GetTransform(), Axis::X, 1, 0.2f));
}

void Card::ShowFace() { image->SetPicture(Text("prints:casino/cards/", color, "_", number)); }

int Dealer::GetRandomCard() {
    if (deck.empty()) {
        deck.resize(52);
        std::iota(deck.begin(), deck.end(), 1);
        Random::Shuffle(deck);
    }
    const int id = deck.back();
    deck.pop_back();
    return id;
}

}  // namespace casino
