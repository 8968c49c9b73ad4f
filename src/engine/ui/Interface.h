#pragma once

#include "engine/ui/Pointer.h"

#include <string>
#include <vector>

namespace engine {

class Control;

/// The interface as a whole: what lies where, who has the focus, and what the player reads. Works without a window.
class Interface {
public:
    /// What lies under a pixel (from the lower left corner, y up): the foremost element that catches the pointer, else
    /// the nearest collider that a camera sees there. Null when there is neither.
    static SceneObject* ObjectAt(Vec2 pixel);
    /// Whether the pointer is over the interface rather than the world.
    static bool HasPointer();

    static Control* Focused();
    static void SetFocus(Control* control);  // null: nobody
    /// Keys brought it there, so that the player has to see it.
    static bool ShowsFocus();

    /// A key used something in the world. It counts as a click: a quick one after it isn't meant for what has opened.
    static void UsedByKey();

    /// Whether the player's language is read from the right, and everything is mirrored.
    static bool RightToLeft();

    /// Every text that can be read now, from back to front; of one object and below, or of all canvases.
    static std::vector<std::string> Texts(const SceneObject* under = nullptr);

    /// The arrow keys and Enter for who has the focus; false when it makes nothing of the arrow.
    static bool StepFocused(Int2 way);
    static void SubmitFocused();

    // For the frame loop.
    static void HandleInput();  // before EachFrame
    static void Arrange();      // before drawing: lays everything out
    static void Clear();        // nothing is hovered, pressed or focused any more
};

}  // namespace engine
