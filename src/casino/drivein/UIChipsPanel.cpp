/*
 * Gives the chips of a row their worth by their place in the list, 1, 10, 100 and so on, and
 * reports taps and pointing as dollars through onChip and onPoint. The list therefore has to run
 * from the lowest chip up. What grows and hides is the parent of a chip's picture, not the picture
 * itself.
 */
#include "casino/drivein/UIChipsPanel.h"

#include "core/record/PlayerDatabase.h"
#include "engine/data/describe.h"
#include "engine/time/Tween.h"
#include "engine/ui/Pointer.h"

namespace casino {

using namespace engine;

REGISTER_COMPONENT(UIChipsPanel)

void UIChipsPanel::WhenCreated() {
    int dollars = 1;
    for (const auto& chip : chips) {
        Transform& whole = *chip->GetTransform().Parent();
        auto& pointer = whole.Need<PointerEvents>();
        pointer.onClick.Add(this, [this, dollars] { onChip.Raise(dollars); });
        pointer.onEnter.Add(this, [this, &whole, dollars] {
            Tween::Scale(whole, 1.1f, 0.1f);
            onPoint.Raise(dollars);
        });
        pointer.onLeave.Add(this, [this, &whole] {
            Tween::Scale(whole, 1, 0.1f);
            onPoint.Raise(0);
        });
        dollars *= 10;
    }
}

void UIChipsPanel::Show(bool on) {
    Tweens::Stop(GetTransform());
    Tween::MoveLocal(GetTransform(), Axis::Y, on ? 0 : -500, 0.5f);
}

void UIChipsPanel::RefreshChips() {
    const core::PlayerDatabase* record = core::PlayerDatabase::Instance();
    int left = 4, dollars = 1;
    // The worth of the last chip: with five in the list, four steps make 10000.
    for (std::size_t i = 1; i < chips.size(); ++i) dollars *= 10;
    for (auto chip = chips.rbegin(); chip != chips.rend(); ++chip, dollars /= 10) {
        // A chip too dear for the player uses up none of the four: 250 dollars show 100, 10 and 1,
        // while 12345 show 10000 down to 10 and hide the 1.
        const bool shown = left > 0 && record && record->money >= Money(dollars);
        (*chip)->Object().Parent()->SetActive(shown);
        left -= shown;
    }
}

// The highest chip not above the sum: 350 goes to 35 and 3, two steps, so the 100. Larger sums
// stay at the last chip; the list must not be empty.
const UiImage& UIChipsPanel::PictureOf(int dollars) const {
    std::size_t place = 0;
    while (dollars >= 10 && place + 1 < chips.size()) {
        dollars /= 10;
        ++place;
    }
    return *chips[place];
}

}  // namespace casino
