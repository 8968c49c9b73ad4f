#pragma once

#include "engine/sound/SoundClip.h"
#include "engine/ui/Control.h"

namespace ui {

/// Base of the places in which inventory, crafting and the like show their things: a box whose colour says whether it
/// is pointed at, pressed or selected; its border, if it has one, says the same. What stands in it lies below it in the
/// tree.
///
///     "ItemSlotUI": {}, "Element": { "size": [88, 88] }
class SlotUI : public engine::Control {
public:
    enum class State { Normal, Highlighted, Pressed };

    engine::Event<State> onStateChanged;

    /// A selected slot stays highlighted.
    void Select() { SetSelected(true); }
    void Deselect() { SetSelected(false); }
    bool IsSelected() const { return selected; }
    State GetState() const { return state; }

    void PointerEntered(const engine::PointerEvent& e) override;
    void PointerLeft(const engine::PointerEvent& e) override;
    void PointerPressed(const engine::PointerEvent& e) override;
    void PointerReleased(const engine::PointerEvent& e) override;
    void Paint(engine::Brush& brush, engine::Vec2 size) const override;

protected:
    void WhenDisabled() override;

private:
    void SetSelected(bool on);
    void Refresh();

    engine::ThemeColor normal = "well", highlighted = "sun.tint", pressed = "sun";
    engine::Length radius = 14, border;
    engine::ThemeColor borderColor = "line", highlightedBorder = "inkFaint";
    engine::SoundClip pressSound = "ui/press";
    State state = State::Normal;
    bool selected = false;
    engine::SoftSwitch chosen;

    BOOST_DESCRIBE_CLASS(SlotUI, (engine::Control), (Select, Deselect), (),
                         (normal, highlighted, pressed, radius, border, borderColor, highlightedBorder, pressSound))
};

}  // namespace ui
