/*
 * Deals cards into a fan and shows the total of those that lie open. The list changes at once and
 * the pictures follow in half a second, so totals can be asked for without waiting for the
 * movement.
 */
#include "casino/drivein/CardsSlot.h"

#include "engine/data/describe.h"
#include "engine/sound/Sound.h"
#include "engine/time/Tween.h"

#include <cmath>

namespace casino {

using namespace engine;

REGISTER_COMPONENT(CardsSlot)

static constexpr float flying = 0.5f;  // seconds

void CardsSlot::AddCard(PlayingCard value, bool flip) {
    auto& card = Instantiate(*cardPrefab, &GetTransform()).Need<Card>();
    card.value = value;
    cards.emplace_back(&card);
    card.GetTransform().SetLocalPosition({700, 400, 0});  // from beyond the corner of the screen
    Spread();
    Sound::Play("casino/card");
    if (flip) card.Flip(0.25f);
    Tween::Call(*this, flying, [this] { ShowScore(true); });
}

/// Like a fan, closer together the more there are.
void CardsSlot::Spread() {
    // Up to four cards lie 60 apart, five 190 / 4 = 47.5, so the fan never gets wider than 190.
    // The inner max keeps a single card from dividing by zero.
    const float apart = std::min(60.0f, 190.0f / static_cast<float>(std::max(Count() - 1, 1)));
    for (int i = 0; i < Count(); ++i) {
        Transform& card = cards[static_cast<std::size_t>(i)]->GetTransform();
        const auto n = static_cast<float>(i);
        Tween::MoveLocal(card, {apart * n, 30 * std::cos(glm::radians(15 * n)) - 30, 0}, flying);
        Tween::TurnLocal(card, Vec3(0, 0, -3 * n), flying);
    }
}

int CardsSlot::Total(bool faceUpOnly) const {
    BlackJackHand hand;
    for (const auto& card : cards)
        if (!faceUpOnly || card->IsFaceUp()) hand.Add(card->value);
    return hand.Total();
}

void CardsSlot::FlipAll() {
    for (const auto& card : cards) card->Flip();
    ShowScore(true);
}

void CardsSlot::RemoveAll() {
    for (const auto& card : cards) {
        // What is left of Spread or a flip would work against the way out.
        Tweens::Stop(card->Object());
        Tween::MoveLocal(card->GetTransform(), {800, 1000, 0}, flying);
        Destroy(&card->Object(), flying);
    }
    cards.clear();
    // A score still due from AddCard would open the panel again beside an empty hand.
    Tweens::Stop(*this);
    ShowScore(false);
}

void CardsSlot::ShowScore(bool show) {
    if (show) score->SetText(std::to_string(Total(true)));
    scorePanel->SetActive(show);
}

}  // namespace casino
