#pragma once

#include "engine/input/Input.h"

namespace core {

/// The one way to show the mouse pointer for a screen, and to give it back to the player's eyes.
struct FerrowCursorControl {
    static void SetCursorActive(bool active) {
        engine::Input::LockPointer(!active);
        engine::Input::ShowPointer(active);
    }
};

}  // namespace core
