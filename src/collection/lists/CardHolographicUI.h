#pragma once

#include "engine/ui/Element.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/UiImage.h"

namespace collection {

/// The look of a foil card: a sheen that slides along with the pointer, and sparkles that change.
class CardHolographicUI : public engine::Component, public engine::PointerTarget {
public:
    void PointerEntered(const engine::PointerEvent&) override { isFadeStart = true; }
    void PointerLeft(const engine::PointerEvent&) override;
    bool TakesPress() const override { return false; }

protected:
    void WhenStarted() override { MoveSheen(0); }
    void EachFrame() override;

private:
    void MoveSheen(float share);

    engine::Ref<engine::Element> fadeLayer;
    engine::Ref<engine::UiImage> starLayer;
    std::vector<std::string> starTextures;
    float starInterval = 0.1f;  // seconds for each of them
    // How far the sheen has slid with the pointer at the left and at the right edge, in widths of the card.
    float fadeDefaultValue = -0.19f, fadeMaxValue = -1.21f;

    bool isFadeStart = false;  // the pointer is over the card
    std::size_t starIndex = 0;
    float starTick = 0;

    BOOST_DESCRIBE_CLASS(CardHolographicUI, (engine::Component), (), (),
                         (fadeLayer, starLayer, starTextures, starInterval, fadeDefaultValue, fadeMaxValue))
};

}  // namespace collection
