/*
 * Keeps two totals of a hand: the rules count every card, the screen only the open ones.
 */
#pragma once

#include "casino/drivein/Card.h"
#include "engine/data/Template.h"
#include "engine/ui/Label.h"

namespace casino {

/// A hand of cards on the screen, and its total beside it.
class CardsSlot : public engine::Component {
public:
    void AddCard(PlayingCard value, bool flip);
    int Count() const { return static_cast<int>(cards.size()); }
    // Includes cards that lie face down, so the banker's hidden card can decide a hand.
    int GetPoint() const { return Total(false); }
    void FlipAll();
    void RemoveAll();

private:
    int Total(bool faceUpOnly) const;
    void Spread();
    void ShowScore(bool show);

    engine::Ref<engine::Template> cardPrefab;
    engine::Ref<engine::SceneObject> scorePanel;
    engine::Ref<engine::Label> score;
    // In the order they were dealt, which is also their order in the fan.
    std::vector<engine::Ref<Card>> cards;

    BOOST_DESCRIBE_CLASS(CardsSlot, (engine::Component), (), (), (cardPrefab, scorePanel, score))
};

}  // namespace casino
