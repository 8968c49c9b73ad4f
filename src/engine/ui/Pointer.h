#pragma once

#include "engine/object/Component.h"

namespace engine {

/// What the pointer did. Places are pixels from the lower left corner of the screen, y up.
struct PointerEvent {
    Vec2 position{0};
    Vec2 moved{0};                  // since the last frame
    Vec2 pressedAt{0};              // where the button went down
    int button = 0;                 // 0 left, 1 right, 2 middle
    int clicks = 1;                 // 2 for a double click
    float scroll = 0;               // steps of the wheel, up is positive
    SceneObject* object = nullptr;  // the foremost thing under the pointer
    Vec3 point{0};                  // where it was met, for things in the world
};

/// A component that the pointer can touch: on a canvas, where a graphic on its object or below it catches the pointer,
/// or in the world, where a collider does. The interface comes first. Going up the tree from there, the first object
/// that takes presses gets the press, the first that takes drags the drag; everything on the way is entered.
class PointerTarget {
public:
    virtual ~PointerTarget() = default;
    virtual void PointerEntered(const PointerEvent&) {}
    virtual void PointerLeft(const PointerEvent&) {}
    virtual void PointerPressed(const PointerEvent&) {}
    virtual void PointerReleased(const PointerEvent&) {}  // also when it is elsewhere by then
    virtual void PointerClicked(const PointerEvent&) {}   // released where it was pressed, and not dragged from there
    virtual void DragBegan(const PointerEvent&) {}
    virtual void Dragged(const PointerEvent&) {}
    virtual void DragEnded(const PointerEvent&) {}  // `object` is what it was dropped on
    virtual bool TakesPress() const { return true; }
    virtual bool TakesDrag() const { return false; }
    /// False hands the wheel on to the next one up the tree.
    virtual bool PointerScrolled(const PointerEvent&) { return false; }
};

/// The same as events, for data files and for code that looks on from outside.
class PointerEvents : public Component, public PointerTarget {
public:
    Event<> onEnter, onLeave, onPress, onRelease, onClick, onRightClick;
    Event<const PointerEvent&> onDragBegin, onDrag, onDragEnd, onScroll;

    void PointerEntered(const PointerEvent&) override { onEnter.Raise(); }
    void PointerLeft(const PointerEvent&) override { onLeave.Raise(); }
    void PointerPressed(const PointerEvent&) override { onPress.Raise(); }
    void PointerReleased(const PointerEvent&) override { onRelease.Raise(); }
    void PointerClicked(const PointerEvent& e) override { (e.button == 1 ? onRightClick : onClick).Raise(); }
    void DragBegan(const PointerEvent& e) override { onDragBegin.Raise(e); }
    void Dragged(const PointerEvent& e) override { onDrag.Raise(e); }
    void DragEnded(const PointerEvent& e) override { onDragEnd.Raise(e); }
    bool TakesPress() const override {
        return onPress.HasListeners() || onRelease.HasListeners() || onClick.HasListeners() ||
               onRightClick.HasListeners();
    }
    bool TakesDrag() const override {
        return onDragBegin.HasListeners() || onDrag.HasListeners() || onDragEnd.HasListeners();
    }
    bool PointerScrolled(const PointerEvent& e) override {
        onScroll.Raise(e);
        return onScroll.HasListeners();
    }

    BOOST_DESCRIBE_CLASS(PointerEvents, (Component),
                         (onEnter, onLeave, onPress, onRelease, onClick, onRightClick, onDragBegin, onDrag, onDragEnd,
                          onScroll),
                         (), ())
};

}  // namespace engine
