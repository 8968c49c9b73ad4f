#include "collection/lists/CardHolographicUI.h"

#include "engine/data/describe.h"
#include "engine/input/Input.h"
#include "engine/time/Time.h"

#include <cmath>

namespace collection {

using namespace engine;

REGISTER_COMPONENT(CardHolographicUI)

void CardHolographicUI::EachFrame() {
    if (starLayer && !starTextures.empty() && (starTick += Time::delta) >= starInterval) {
        starTick = 0;
        starIndex = (starIndex + 1) % starTextures.size();
        starLayer->SetPicture(starTextures[starIndex]);
    }
    if (!isFadeStart) return;
    const Element& card = Need<Element>();
    MoveSheen(card.FromScreen(Input::PointerPosition()).x / std::max(card.Size().x, 1.0f));
}

void CardHolographicUI::PointerLeft(const PointerEvent&) {
    isFadeStart = false;
    MoveSheen(0);
}

void CardHolographicUI::MoveSheen(float share) {
    if (!fadeLayer) return;
    const float offset = std::lerp(fadeDefaultValue, fadeMaxValue, share);
    fadeLayer->SetPosition({-offset * Need<Element>().Size().x, 0});
}

}  // namespace collection
