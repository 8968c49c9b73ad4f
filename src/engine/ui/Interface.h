#pragma once

#include "engine/ui/Pointer.h"

#include <string>
#include <vector>

namespace engine {

class Control;
class Element;

/// The interface as a whole: what lies where, who has the focus, and what the player reads. Works without a window.
class Interface {
public:
    /// What lies under a pixel (from the lower left corner, y up), from front to back: elements that catch the pointer,
    /// then colliders of the world.
    static std::vector<SceneObject*> ObjectsAt(Vec2 pixel);
    /// Whether the pointer is over the interface rather than the world.
    static bool HasPointer();

    static Control* Focused();
    static void SetFocus(Control* control);  // null: nobody

    /// Whether the player's language is read from the right, and everything is mirrored.
    static bool RightToLeft();

    /// Every text that can be read now, in the order of the tree; of one object and below, or of all canvases.
    static std::vector<std::string> Texts(const SceneObject* under = nullptr);

    static void HandleInput();  // for the frame loop, before EachFrame
    static void Clear();        // nothing is hovered, pressed or focused any more
};

}  // namespace engine
