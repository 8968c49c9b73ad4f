#pragma once

#include "engine/ui/Control.h"

namespace engine {

/// A number between two ends.
class Slider : public Control {
public:
    Event<float> onChange;

    float Value() const { return value; }
    void SetValue(float v);
    void SetQuietly(float v);

    float least = 0, most = 1;
    bool whole = false;       // whole numbers only
    bool showsValue = false;  // beside it
    std::string unit;         // behind the shown value: "%"

    void PointerPressed(const PointerEvent& e) override;
    void Dragged(const PointerEvent& e) override;
    bool TakesDrag() const override { return true; }
    /// The wheel moves it, unless it lies in a list: then it moves that one.
    bool PointerScrolled(const PointerEvent& e) override;
    std::string ShownText() const override;
    Vec2 PreferredSize(float width) const override;
    void Paint(Brush& brush, Vec2 size) const override;

protected:
    bool Step(Int2 way) override;

private:
    void Follow(Vec2 pixel);
    float Limited(float v) const;
    float TrackWidth(float width) const;

    float value = 0;
    mutable TextBlock block;

    BOOST_DESCRIBE_CLASS(Slider, (Control), (onChange, SetValue, SetQuietly, least, most, whole, showsValue, unit), (),
                         (value))
};

}  // namespace engine
