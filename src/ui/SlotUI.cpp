/*
 * Tracks the pointer state of a slot and paints its box. Each pointer handler lets Control act
 * first and then calls Refresh, which works out the state from Control's answers and raises
 * onStateChanged. Painting doesn't use that state: it blends colours from the soft switches, so
 * selection changes the look but not GetState.
 */
#include "ui/SlotUI.h"

#include "engine/data/describe.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Brush.h"

namespace ui {

using engine::Color;
using engine::PointerEvent;

REGISTER_COMPONENT(SlotUI)

void SlotUI::SetSelected(bool on) {
    selected = on;
    chosen.Set(on, "hover");
}

void SlotUI::PointerEntered(const PointerEvent& e) {
    Control::PointerEntered(e);
    Refresh();
}
void SlotUI::PointerLeft(const PointerEvent& e) {
    Control::PointerLeft(e);
    Refresh();
}
void SlotUI::PointerPressed(const PointerEvent& e) {
    Control::PointerPressed(e);
    if (IsInteractable()) engine::Sound::Play(pressSound);
    Refresh();
}
void SlotUI::PointerReleased(const PointerEvent& e) {
    Control::PointerReleased(e);
    Refresh();
}

void SlotUI::WhenDisabled() {
    Control::WhenDisabled();
    Refresh();
}

void SlotUI::Refresh() {
    const State now = IsPressed()                       ? State::Pressed
                      : IsHovered() && IsInteractable() ? State::Highlighted
                                                        : State::Normal;
    // exchange stores the new state and returns the old one, so listeners hear only real changes.
    if (std::exchange(state, now) != now) onStateChanged.Raise(now);
}

void SlotUI::Paint(engine::Brush& brush, engine::Vec2 size) const {
    const engine::Rect area{0, 0, size.x, size.y};
    // The stronger of the two counts, not their sum: hover 0.3 with chosen 1 gives 1.
    const float light = engine::Clamp01(std::max(hover.Now(), chosen.Now()));
    const Color fill = Lerp(Lerp(normal, highlighted, light), pressed, engine::Clamp01(press.Now()));
    brush.Box(area, radius, fill.WithAlpha(fill.a * GetColor().a), border,
              Lerp(Color(borderColor), Color(highlightedBorder), light));
    PaintFocus(brush, area, radius);
}

}  // namespace ui
