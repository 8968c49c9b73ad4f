#pragma once

#include "engine/base/math.h"
#include "engine/input/Key.h"
#include "engine/object/Event.h"

#include <functional>
#include <string>
#include <string_view>
#include <vector>

union SDL_Event;

namespace engine {

/// What somebody types into a text field: a piece of text, or a key that writes nothing. Held keys repeat.
struct Keystroke {
    std::string text;
    Key key = Key::None;  // by the letter, for shortcuts
    bool shift = false, control = false;
};

/// Keyboard and mouse as they are in this frame. What the player can do has names and keys of its own, which most of
/// the game listens to instead: see InputAction.h.
class Input {
public:
    static bool IsDown(Key key);
    static bool WentDown(Key key);  // in this frame
    static bool WentUp(Key key);
    /// All keys and buttons that went down in this frame, the lowest number first.
    static std::vector<Key> NewlyDown();

    /// In pixels from the window's lower left corner: x right, y up.
    static Vec2 PointerPosition();
    /// Where it was when that mouse button last went down or up: in a long frame it may have moved on since.
    static Vec2 PointerWhenDown(Key button);
    static Vec2 PointerWhenUp(Key button);
    static Vec2 PointerMovement();  // in this frame, also while the pointer is locked; y up
    static Vec2 Wheel();            // notches turned in this frame; y is positive away from the player

    /// A locked pointer is hidden and only tells its movement. Set free, it is in the middle of the window.
    static void LockPointer(bool lock);
    static bool IsPointerLocked();
    static void ShowPointer(bool show);
    static bool IsPointerShown();

    /// One press of Escape has one owner: the screen that asked last and is still switched on. `press` is called before
    /// the frame's updates, and nobody else learns of that press. Ask when the screen opens:
    ///
    ///     Input::TakeEscape(this, [this] { CloseUI(); });
    ///     Input::LeaveEscape(this);  // when it closes
    ///
    /// An owner without a `press` only keeps it from those before; for everybody else it is a key like any other.
    static void TakeEscape(Referable* owner, std::function<void()> press);
    static void LeaveEscape(const Referable* owner);

    /// While a text field is edited, keys that write, erase, move the caret or end it go to it alone.
    static void StartTyping();
    static void StopTyping();
    static bool IsTyping();
    static const std::vector<Keystroke>& Typed();  // in this frame

    /// The window hands on every event; each counts from the next frame on, in its turn.
    static void Handle(const SDL_Event& event);
    // The same for tests and for the harness.
    static void Press(Key key);
    static void Release(Key key);
    static void Type(std::string_view text);
    static void MovePointerTo(Vec2 position);  // pixels from the lower left corner
    static void MovePointerBy(Vec2 movement);
    static void TurnWheel(Vec2 notches);

    /// For the frame loop: takes in what has happened since the last frame and raises the events of the actions.
    static void RunFrame();
    /// Lets go of all keys, and forgets who wanted Escape.
    static void Clear();
};

}  // namespace engine
