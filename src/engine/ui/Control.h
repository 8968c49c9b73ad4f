#pragma once

#include "engine/ui/Graphic.h"
#include "engine/ui/Phrase.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/TextBlock.h"

namespace engine {

/// A switch that is seen to follow in the time and curve of a motion of the theme.
class SoftSwitch {
public:
    void Set(bool on, const char* motion);  // "hover", "toggle"
    void Jump(bool to);                     // without being seen to move
    float Now() const;                      // 0..1, and a little beyond where the curve has it

private:
    bool on = false;
    float from = 0;
    double since = -100;  // real time
    const char* motion = "hover";
};

/// What the player operates: it can be switched off, hovered, pressed, and reached with keys.
class Control : public Graphic, public PointerTarget {
public:
    /// Switched on itself, as are all groups round it.
    bool IsInteractable() const;
    void SetInteractable(bool on) { interactable = on; }
    bool IsHovered() const { return hovered; }
    bool IsPressed() const { return pressed; }
    bool IsFocused() const;
    void Focus();

    Event<> onHover, onLeave, onFocus, onFocusLost;

    void PointerEntered(const PointerEvent& e) override;
    void PointerLeft(const PointerEvent& e) override;
    void PointerPressed(const PointerEvent& e) override;
    void PointerReleased(const PointerEvent& e) override;

protected:
    friend class Interface;

    virtual void Submit() {}                           // Enter or space while it has the focus
    virtual bool Step(Int2 /*way*/) { return false; }  // an arrow key; false moves the focus that way
    virtual void FocusChanged(bool /*on*/) {}
    bool CatchesByItself() const override { return true; }
    void WhenDisabled() override;

    /// A ring round it while keys have brought the focus here.
    void PaintFocus(Brush& brush, Rect area, float radius) const;

    SoftSwitch hover, press;

private:
    bool interactable = true;
    bool hovered = false, pressed = false;

    BOOST_DESCRIBE_CLASS(Control, (Graphic), (SetInteractable, Focus, onHover, onLeave, onFocus, onFocusLost), (),
                         (interactable))
};

}  // namespace engine
