#pragma once

#include "core/input/InputManager.h"
#include "engine/object/SceneObject.h"

#include <functional>
#include <optional>

namespace core {

/// How much lies over the view of the world: the top bar with money, day and notifications, the radar, the crosshair.
enum class Hud { All, TopBar, None };

/// What a screen changes while it is open. Most take the player's hands and eyes, and show the pointer; what is {}
/// stays as it is.
struct ScreenWishes {
    std::optional<PlayerActionType> mode = PlayerActionType::Pause;
    std::optional<bool> cursor = true;      // whether the mouse pointer is shown
    std::optional<float> timeScale;         // 0: the game stands still
    bool freeze = false;                    // the player can neither move, look nor use things; see PlayerPauseHandler
    std::optional<Hud> hud;                 // what is left of it
    engine::SceneObject* camera = nullptr;  // with a VirtualCamera, switched off in the data: the view from this seat
    std::function<void()> back;             // Escape, as long as nothing lies over it; usually closes the screen
};

/// All screens and sequences that hold the player, in the order in which they opened. Each remembers what it found:
/// input mode, pointer, time scale, frozen player, HUD. The topmost gives that back when it closes. One that closes
/// under another changes nothing yet: the one above gives back in its place.
///
/// An editor, a tablet, a question: whatever takes the player in needs this one call, and no other switches for
/// pointer, HUD and camera. What one sits down at is a `player::Seat` and does it by itself.
///
///     OpenScreens::Open(this, {.hud = Hud::None,
///                              .camera = seatCamera,  // leave it out, and the player looks on from where they stand
///                              .back = [this] { GetUp(); }});
///     OpenScreens::Close(this);  // in GetUp
///
/// A question or a list over it opens itself in the same way and wishes only for what it changes. After opening, a
/// screen may also change these things by itself; closing brings them back all the same.
class OpenScreens {
public:
    /// One that is open already comes to the top, with new wishes.
    static void Open(engine::Referable* screen, ScreenWishes wishes = {});
    /// Harmless when it isn't open. Destroyed screens are closed in the next frame, and a new scene begins with none.
    static void Close(const engine::Referable* screen);

    static bool IsOpen(const engine::Referable* screen);
    static bool Any();
    static engine::Referable* Topmost();  // null when there is none

    /// For the player's parts: from now on they rest, or move again.
    static inline engine::Event<bool> freezesPlayer;

    /// For the topmost, when it needs more room for a while, or less again.
    static void ShowHud(Hud hud);
    static Hud ShownHud();

private:
    friend class InputManager;
    static void CloseDestroyed();
    static void ResetEscape();  // to what the topmost screen wished
};

}  // namespace core
