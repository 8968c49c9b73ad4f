/*
 * Holds the dollars on one place of the cloth, shows them as a pile, and works out what they win.
 * Pile and light are made when first needed and then kept. Pointing and clicking are passed on to
 * the cloth, which has to be set before.
 */
#include "casino/roulette/BetSpace.h"

#include "casino/roulette/Cloth.h"
#include "engine/base/log.h"
#include "engine/data/describe.h"
#include "engine/graphics/Model.h"

namespace casino {

using namespace engine;

REGISTER_COMPONENT(BetSpace)

bool BetSpace::Covers(int number) const {
    return std::find(winningNumbers.begin(), winningNumbers.end(), number) != winningNumbers.end();
}

void BetSpace::SetValue(int dollars) {
    value = dollars;
    if (!stack && value > 0) stack = &ChipStack::On(GetTransform());
    if (stack) stack->SetValue(value);
}

int BetSpace::ResolveBet(int result, int payout) {
    // With a payout of 36, 5 dollars on two numbers bring 5 * 18 = 90. The division drops its
    // remainder before it is multiplied. An empty list covers nothing, so it never divides by
    // zero.
    const int won = Covers(result) ? value * (payout / static_cast<int>(winningNumbers.size())) : 0;
    // The win gets a pile of its own, as the place's pile is emptied right after and must be free
    // for new bets.
    if (won > 0) ChipStack::On(GetTransform()).Win(won, cloth->CollectPosition());
    SetValue(0);
    return won;
}

void BetSpace::Light(bool on) {
    if (!light && on) {
        light = &Instantiate(cloth->PlaceLight(), &GetTransform());
        light->Need<Model>().SetShape(Text("casino/place_light width=", size.x, " depth=", size.y));
    }
    if (light) light->SetActive(on);
}

Vec3 BetSpace::Top() const { return stack ? stack->Top() : GetTransform().Position(); }

void BetSpace::PointerEntered(const PointerEvent&) { cloth->PointAt(this); }

void BetSpace::PointerLeft(const PointerEvent&) {
    // If the pointer has already entered another place, that one stays pointed at.
    if (cloth->Pointed() == this) cloth->PointAt(nullptr);
}

void BetSpace::PointerClicked(const PointerEvent& e) {
    if (e.button == 0) cloth->onClicked.Raise(this);
}

}  // namespace casino
