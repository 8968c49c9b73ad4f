#pragma once

#include "engine/ui/Graphic.h"
#include "engine/ui/Pointer.h"

namespace engine {

/// A window onto something larger: wheel, drag and bar move it. Its first child is what is moved; usually that has a
/// Column, a Row or a Grid and takes its size from its content.
class Scroll : public Graphic, public PointerTarget {
public:
    /// 0 at the beginning, 1 at the end.
    float Value() const;
    void SetValue(float share);
    /// Moves it just as far as is needed to see the whole of an element in it.
    void Show(const Element& element);

    bool sideways = false;

    void PointerPressed(const PointerEvent& e) override;
    void DragBegan(const PointerEvent& e) override;
    void Dragged(const PointerEvent& e) override;
    void DragEnded(const PointerEvent& e) override;
    bool TakesPress() const override { return false; }
    bool TakesDrag() const override { return true; }
    bool PointerScrolled(const PointerEvent& e) override;

    bool CutsChildren() const override { return true; }
    void Paint(Brush& brush, Vec2 size) const override;
    void PaintOver(Brush& brush, Vec2 size) const override;

protected:
    void EachFrame() override;
    bool CatchesByItself() const override { return true; }

private:
    Element* Content() const;
    float Hidden() const;  // units of the content that don't fit
    Rect Handle(Vec2 size) const;
    void Move(float to, bool atOnce);

    float offset = 0, goal = 0;  // units from the beginning; the offset follows the goal
    float speed = 0;             // units a second, while it is dragged
    bool onBar = false;
    Ref<Element> placed;  // with so much room beside it for the bar
    float barRoom = 0;

    BOOST_DESCRIBE_CLASS(Scroll, (Graphic), (SetValue, sideways), (), ())
};

}  // namespace engine
