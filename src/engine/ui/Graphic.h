#pragma once

#include "engine/animation/Animated.h"
#include "engine/ui/Element.h"

namespace engine {

class Brush;

/// Something that is seen on a canvas. Derive from it to show what no component here can: a chart, a wheel of fortune.
class Graphic : public Component, public ColorAnimated {
public:
    Color GetColor() const { return color ? Color(*color) : OwnColor(); }
    void SetColor(Color value) { color = value; }
    float Alpha() const { return GetColor().a; }
    void SetAlpha(float alpha) { color = GetColor().WithAlpha(alpha); }
    Color AnimatedColor() const override { return GetColor(); }
    void SetAnimatedColor(Color value) override { SetColor(value); }

    /// Whether it stops the pointer, which otherwise goes through to what lies behind.
    bool CatchesPointer() const { return catchesPointer.value_or(CatchesByItself()); }
    std::optional<bool> catchesPointer;  // none: surfaces and controls do

    /// What its content wants; `width` is what there is, or below 0 when that is open.
    virtual Vec2 PreferredSize(float /*width*/) const { return Vec2(0); }
    /// Shows it within 0, 0 .. size, y up.
    virtual void Paint(Brush& brush, Vec2 size) const = 0;
    /// Shown over what is below it in the tree; only asked of those that cut it off.
    virtual void PaintOver(Brush& /*brush*/, Vec2 /*size*/) const {}
    /// Whether what is below it in the tree ends at its edges.
    virtual bool CutsChildren() const { return false; }
    /// What the player reads there, without tags.
    virtual std::string ShownText() const { return {}; }

protected:
    virtual Color OwnColor() const { return {}; }  // while it was given none
    virtual bool CatchesByItself() const { return false; }

    std::optional<ThemeColor> color;

    BOOST_DESCRIBE_CLASS(Graphic, (Component), (SetColor, SetAlpha, catchesPointer), (color), ())
};

}  // namespace engine
