#pragma once

#include "casino/cards.h"
#include "engine/object/object.h"
#include "engine/ui/UiImage.h"

namespace casino {

/// A playing card on a screen. It lies face down until it is flipped.
class Card : public engine::Component {
public:
    PlayingCard value;

    bool IsFaceUp() const { return fliped; }
    void Flip(float delay = 0);

private:
    void ShowFace();

    engine::Ref<engine::UiImage> image;
    bool fliped = false;

    BOOST_DESCRIBE_CLASS(Card, (engine::Component), (), (), (image))
};

}  // namespace casino
