#pragma once

#include "core/input/InputManager.h"

#include <functional>
#include <optional>

namespace core {

/// What a screen changes while it is open. What isn't given stays as it is.
struct ScreenWishes {
    std::optional<PlayerActionType> mode;
    std::optional<bool> cursor;      // whether the mouse pointer is shown
    std::optional<float> timeScale;  // 0: the game stands still
    bool freeze = false;             // the player can neither move, look nor use things; see PlayerPauseHandler
    std::function<void()> back;      // Escape, as long as nothing lies over it; usually closes the screen
};

/// All screens and sequences that hold the player, in the order in which they opened. Each remembers what it found:
/// input mode, pointer, time scale, frozen player. The topmost gives that back when it closes. One that closes under
/// another changes nothing yet: the one above gives back in its place.
///
///     OpenScreens::Open(this, {.mode = PlayerActionType::Pause, .cursor = true, .back = [this] { Close(); }});
///     OpenScreens::Close(this);
///
/// After opening it may also change these things by itself; closing brings them back all the same.
class OpenScreens {
public:
    /// One that is open already comes to the top, with new wishes.
    static void Open(engine::Referable* screen, ScreenWishes wishes = {});
    /// Harmless when it isn't open. Destroyed screens are closed in the next frame, and a new scene begins with none.
    static void Close(const engine::Referable* screen);

    static bool IsOpen(const engine::Referable* screen);
    static bool Any();
    static engine::Referable* Topmost();  // null when there is none

private:
    friend class InputManager;
    static void CloseDestroyed();
    static void ResetEscape();  // to what the topmost screen wished
};

}  // namespace core
