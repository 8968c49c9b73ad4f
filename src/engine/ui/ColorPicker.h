#pragma once

#include "engine/ui/Control.h"

namespace engine {

/// A colour by strength and brightness on a square, with its hue on a strip beside it.
class ColorPicker : public Control {
public:
    Event<Color> onChange;

    Color Value() const { return FromHsv(hsv); }
    void SetValue(Color color);
    void SetQuietly(Color color);

    void PointerPressed(const PointerEvent& e) override;
    void Dragged(const PointerEvent& e) override;
    bool TakesDrag() const override { return true; }
    Vec2 PreferredSize(float width) const override;
    void Paint(Brush& brush, Vec2 size) const override;

protected:
    bool Step(Int2 way) override;

private:
    void Follow(Vec2 pixel);

    Vec3 hsv{0, 1, 1};
    bool onStrip = false;  // the hand is on the strip of hues

    BOOST_DESCRIBE_CLASS(ColorPicker, (Control), (onChange, SetValue, SetQuietly), (), ())
};

}  // namespace engine
