#pragma once

#include "engine/ui/Graphic.h"
#include "engine/ui/Pointer.h"

namespace engine {

/// A window onto something larger: wheel, drag or bar move it. Its first child is what is moved; usually that has a
/// Column, a Row or a Grid and takes its size from its content.
class Scroll : public Graphic, public PointerTarget {
public:
    /// 0 at the beginning, 1 at the end.
    float Value() const;
    void SetValue(float share);
    /// Just as far as is needed to see the whole of this element.
    void Show(const Element& element);

    bool sideways = false;

    Scroll();
    void PointerPressed(const PointerEvent& e) override;
    void Dragged(const PointerEvent& e) override;
    void DragEnded(const PointerEvent& e) override;
    bool TakesDrag() const override { return true; }
    bool PointerScrolled(const PointerEvent& e) override;
    void Paint(Brush& brush, Vec2 size) const override;

protected:
    void EachFrame() override;

private:
    friend class Interface;
    float offset = 0;  // units
    float speed = 0;   // units a second, after it was thrown
    bool onBar = false;

    BOOST_DESCRIBE_CLASS(Scroll, (Graphic), (SetValue), (sideways), ())
};

}  // namespace engine
