/*
 * Turns a card over by squeezing it flat, changing its picture and widening it again.
 */
#include "casino/drivein/Card.h"

#include "engine/base/log.h"
#include "engine/data/describe.h"
#include "engine/time/Tween.h"

namespace casino {

using namespace engine;

REGISTER_COMPONENT(Card)

void Card::Flip(float delay) {
    // Marked before the delay, so the card counts as face up at once and further calls do nothing.
    if (std::exchange(fliped, true)) return;
    Sequence()
        .Wait(delay)
        .Append(Tween::Scale(GetTransform(), Axis::X, 0, 0.05f))
        .Call(this, &Card::ShowFace)
        .Append(Tween::Scale(GetTransform(), Axis::X, 1, 0.2f));
}

void Card::ShowFace() { image->SetPicture(Text("prints:casino/cards/", value.suit, "_", value.number)); }

}  // namespace casino
