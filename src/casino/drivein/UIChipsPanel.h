#pragma once

#include "engine/object/object.h"
#include "engine/ui/UiImage.h"

#include <vector>

namespace casino {

/// The chips to tap on: 1, 10, 100 and so on, of which the four highest are there that the player can pay.
class UIChipsPanel : public engine::Component {
public:
    engine::Event<int> onChip;   // dollars
    engine::Event<int> onPoint;  // at a chip of so many dollars; 0: at none

    /// While a hand is played they wait below the edge of the screen.
    void Show(bool on);
    void RefreshChips();
    const engine::UiImage& PictureOf(int dollars) const;

protected:
    void WhenCreated() override;

private:
    std::vector<engine::Ref<engine::UiImage>> chips;

    BOOST_DESCRIBE_CLASS(UIChipsPanel, (engine::Component), (), (), (chips))
};

}  // namespace casino
