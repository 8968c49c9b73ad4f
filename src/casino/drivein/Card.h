#pragma once

#include "engine/object/object.h"
#include "engine/ui/UiImage.h"

#include <vector>

namespace casino {

/// A playing card on a screen. It lies face down until it is flipped.
class Card : public engine::Component {
public:
    void SetId(int id);  // 1 to 52: four suits of thirteen
    int Point() const;   // an ace counts 11
    bool IsAce() const { return number == 1; }
    bool IsFaceUp() const { return fliped; }
    void Flip(float delay = 0);

private:
    void ShowFace();

    engine::Ref<engine::UiImage> image;
    int color = 0, number = 1;  // suit 0 to 3; ace to king
    bool fliped = false;

    BOOST_DESCRIBE_CLASS(Card, (engine::Component), (), (), (image))
};

/// Deals fifty-two cards by chance, each once, until they are given back.
class Dealer {
public:
    int GetRandomCard();
    void Recycle() { deck.clear(); }

private:
    std::vector<int> deck;  // empty: a new one is shuffled
};

}  // namespace casino
