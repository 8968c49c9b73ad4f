/*
 * Lets the player point at and click a pile of chips, while the blackjack table decides whether a
 * bet is possible and carries it out. The pile only keeps count of its staked chips and draws
 * them.
 */
#include "casino/ChipCasino.h"

#include "casino/BlackJackNew.h"
#include "engine/data/describe.h"
#include "player/OutlinableFerrow.h"

namespace casino {

using namespace engine;

REGISTER_COMPONENT(ChipCasino)

namespace {

constexpr int highestPile = 12;
constexpr float chipHeight = 0.017f;

}  // namespace

std::string ChipCasino::Shape(int count) const {
    return "casino/chips/" + print + " size=0.1 count=" + std::to_string(std::min(count, highestPile));
}

Vec3 ChipCasino::Top() const {
    // With 3 chips staked the next lies 3 * 0.017 = 0.051 above the foot. From 11 on the height
    // stays at 0.187, the place of the twelfth.
    return staked->GetTransform().Position() + up * (chipHeight * float(std::min(clickChip, highestPile - 1)));
}

void ChipCasino::ShowStaked() {
    if (clickChip > 0) staked->SetShape(Shape(clickChip));
    staked->Object().SetActive(clickChip > 0);
}

void ChipCasino::Offer(bool on) {
    auto& outline = Need<player::OutlinableFerrow>();
    on ? outline.ActiveOutline() : outline.DisableOutline();
    blackJackManager->ShowNext(on ? this : nullptr);
}

void ChipCasino::PointerEntered(const PointerEvent&) { Offer(blackJackManager->CanBet(*this)); }
void ChipCasino::PointerLeft(const PointerEvent&) { Offer(false); }

void ChipCasino::PointerPressed(const PointerEvent& press) {
    if (press.button == 0) blackJackManager->Bet(*this);
    // The bet may have changed the answer of CanBet.
    Offer(blackJackManager->CanBet(*this));
}

}  // namespace casino
