/*
 * Gathers what happens to keyboard, mouse and pad, and plays it back once a frame, so that answers
 * hold still while the frame's updates run. Handle translates SDL's events into small functions in
 * `state.waiting`; RunFrame clears the marks of the last frame and then calls them in the order
 * they came. A press goes first to the owner of Escape, then to the text field, and only what is
 * left counts as down and reaches InputAction. Locking the pointer, typing and owning Escape don't
 * wait: they change the shared state at once, so they also affect events still in the queue.
 */
#include "engine/input/Input.h"

#include "engine/input/InputAction.h"
#include "engine/input/Keyboard.h"
#include "engine/object/Component.h"

#include <SDL2/SDL.h>

#include <algorithm>
#include <array>
#include <bitset>
#include <unordered_map>

namespace engine {
namespace {

// Mouse4 has to stay the highest number in Key, and the mouse buttons have to follow each other
// from Mouse0, or the bitsets and the button arrays get the wrong size.
constexpr std::size_t keyCount = static_cast<std::size_t>(Key::Mouse4) + 1;
constexpr std::size_t buttonCount = static_cast<std::size_t>(Key::Mouse4) - static_cast<std::size_t>(Key::Mouse0) + 1;
using Keys = std::bitset<keyCount>;

// The owner is held by a Ref, so that GiveEscapeToOwner can notice when it is gone and drop the
// entry. `press` may be empty.
struct EscapeOwner {
    Ref<Referable> owner;
    std::function<void()> press;
};

// One object for all but `heldKeys`, so that Clear can put everything back by assigning a new one.
struct State {
    std::vector<std::function<void()>> waiting;  // what came in since the last frame
    Keys down, newlyDown, newlyUp;
    Vec2 pointer{0}, movement{0}, wheel{0};
    std::array<Vec2, buttonCount> whenDown{}, whenUp{};
    std::vector<EscapeOwner> escapeOwners;  // the topmost last
    bool typing = false;
    std::vector<Keystroke> typed;
    bool locked = false, wasLocked = false, shown = true;  // now, and when the frame began
} state;

// A key is let go as what it was pressed as, even when the keyboard's language was changed in between.
std::unordered_map<int, Key> heldKeys;  // by SDL's scancode

// Numbers beyond the last key share the last slot, which keeps every look-up inside the bitsets.
std::size_t Index(Key key) { return std::min(static_cast<std::size_t>(key), keyCount - 1); }
// Only for mouse buttons: for a lower key the subtraction wraps round to a huge number.
std::size_t ButtonIndex(Key key) { return Index(key) - Index(Key::Mouse0); }

// Rests on the order of the keys in Key. Delete and KeypadEnter end the two ranges and are left
// out, as they edit and write nothing.
bool Writes(Key key) {
    return (key >= Key::Space && key < Key::Delete) || (key >= Key::Keypad0 && key < Key::KeypadEnter);
}
// Escape isn't among these, so when no owner takes it, it still goes down as usual while somebody
// types.
bool Edits(Key key) {
    return key == Key::Backspace || key == Key::Tab || key == Key::Enter || key == Key::KeypadEnter ||
           key == Key::Delete || (key >= Key::Up && key <= Key::End && key != Key::Insert);
}

/// A pad goes through screens as the arrow keys, Enter and Escape do.
Key PadKey(int button) {
    switch (button) {
        case SDL_CONTROLLER_BUTTON_DPAD_UP:
            return Key::Up;
        case SDL_CONTROLLER_BUTTON_DPAD_DOWN:
            return Key::Down;
        case SDL_CONTROLLER_BUTTON_DPAD_LEFT:
            return Key::Left;
        case SDL_CONTROLLER_BUTTON_DPAD_RIGHT:
            return Key::Right;
        case SDL_CONTROLLER_BUTTON_A:
            return Key::Enter;
        case SDL_CONTROLLER_BUTTON_B:
            return Key::Escape;
        default:
            return Key::None;
    }
}

// Tells whether the press was used up. The search runs from the newest owner back and passes over
// components that are switched off, which keep their place for later; an owner that is no
// Component counts as switched on. With a menu below and a disabled dialog on top, the menu gets
// the press. If the owner found has no `press`, the search ends there too, and Escape goes on as a
// plain key.
bool GiveEscapeToOwner() {
    auto& owners = state.escapeOwners;
    std::erase_if(owners, [](const EscapeOwner& one) { return !one.owner; });
    const auto top = std::find_if(owners.rbegin(), owners.rend(), [](const EscapeOwner& one) {
        const auto* component = dynamic_cast<const Component*>(one.owner.Get());
        return !component || component->IsActiveAndEnabled();
    });
    if (top == owners.rend() || !top->press) return false;
    Event<> pressed;  // which guards the call
    pressed.Add(top->owner, top->press);
    // `top` must not be used after this: the press may well call LeaveEscape or TakeEscape, which
    // change the vector it points into.
    pressed.Raise();
    return true;
}

// Keys that write are left out here because their text arrives separately, through Type; with
// Control held they are shortcuts and do count. A plain A adds nothing, Control and A adds a
// keystroke with empty text and the letter. The modifiers are read as they stand at this point in
// the queue.
void TakeKeystroke(Key key) {
    const bool control = Input::IsDown(Key::LeftControl) || Input::IsDown(Key::RightControl);
    if (state.typing && (control || !Writes(key)) && key < Key::Mouse0)
        state.typed.push_back(
            {"", Keyboard::LetterAt(key), Input::IsDown(Key::LeftShift) || Input::IsDown(Key::RightShift), control});
}

void TakeDown(Key key) {
    // Two sources can give the same key, such as Enter and a pad's A: the second press is dropped
    // while the first is held.
    if (key == Key::None || state.down[Index(key)]) return;
    // Comes before the key is marked as down. So neither IsDown nor an action sees a press the
    // owner took, and TakeUp ignores its release.
    if (key == Key::Escape && GiveEscapeToOwner()) return;
    TakeKeystroke(key);
    // A key meant for the text field is not marked either, so typing a letter doesn't make the
    // player walk.
    if (state.typing && (Writes(key) || Edits(key))) return;
    state.down.set(Index(key));
    state.newlyDown.set(Index(key));
    // The pointer is where the earlier events of the queue have put it, not where it ends up: with
    // move, press, move in one frame, the place of the first move is kept.
    if (key >= Key::Mouse0) state.whenDown[ButtonIndex(key)] = state.pointer;
    InputAction::TakeKey(key, true);
}

void TakeUp(Key key) {
    // Lets go only of what TakeDown has marked. That drops the releases of swallowed keys, and
    // Handle can release every key without checking.
    if (!state.down[Index(key)]) return;
    state.down.reset(Index(key));
    // `newlyDown` stays set, so a key tapped within one frame is seen by WentDown and WentUp
    // although IsDown is already false.
    state.newlyUp.set(Index(key));
    if (key >= Key::Mouse0) state.whenUp[ButtonIndex(key)] = state.pointer;
    InputAction::TakeKey(key, false);
}

Key FromSdlCode(SDL_Keycode code) {
    static const std::unordered_map<SDL_Keycode, Key> others = {
        {SDLK_UP, Key::Up},
        {SDLK_DOWN, Key::Down},
        {SDLK_RIGHT, Key::Right},
        {SDLK_LEFT, Key::Left},
        {SDLK_INSERT, Key::Insert},
        {SDLK_HOME, Key::Home},
        {SDLK_END, Key::End},
        {SDLK_PAGEUP, Key::PageUp},
        {SDLK_PAGEDOWN, Key::PageDown},
        {SDLK_LSHIFT, Key::LeftShift},
        {SDLK_RSHIFT, Key::RightShift},
        {SDLK_LCTRL, Key::LeftControl},
        {SDLK_RCTRL, Key::RightControl},
        {SDLK_LALT, Key::LeftAlt},
        {SDLK_RALT, Key::RightAlt},
        {SDLK_CAPSLOCK, Key::CapsLock},
        {SDLK_NUMLOCKCLEAR, Key::NumLock},
        {SDLK_SCROLLLOCK, Key::ScrollLock},
        {SDLK_PRINTSCREEN, Key::PrintScreen},
        {SDLK_PAUSE, Key::Pause},
        {SDLK_APPLICATION, Key::Menu},
        {SDLK_KP_0, Key::Keypad0},
        {SDLK_KP_PERIOD, Key::KeypadPeriod},
        {SDLK_KP_DIVIDE, Key::KeypadDivide},
        {SDLK_KP_MULTIPLY, Key::KeypadMultiply},
        {SDLK_KP_MINUS, Key::KeypadMinus},
        {SDLK_KP_PLUS, Key::KeypadPlus},
        {SDLK_KP_ENTER, Key::KeypadEnter},
    };
    const auto counted = [](Key first, int steps) { return static_cast<Key>(static_cast<int>(first) + steps); };
    // Works by distance, so F1 to F12 must be numbered in a row in Key as they are in SDL: F3 is 2
    // steps from F1 in both.
    if (code >= SDLK_F1 && code <= SDLK_F12) return counted(Key::F1, code - SDLK_F1);
    // SDL numbers the keypad's 0 behind its 9, so it can't be counted from 1 and stands in the
    // table instead.
    if (code >= SDLK_KP_1 && code <= SDLK_KP_9) return counted(Key::Keypad1, code - SDLK_KP_1);
    if (const auto found = others.find(code); found != others.end()) return found->second;
    // SDL, too, numbers these by their character: Enter, Escape, space and the like.
    return code > 0 && code < 128 && KeyName(static_cast<Key>(code)) != "None" ? static_cast<Key>(code) : Key::None;
}

/// Keys that write go by their place, so that one walks with the same fingers on every keyboard; all others by what
/// they do, as players may have exchanged those.
Key FromSdl(const SDL_Keysym& key) {
    const Key place = Keyboard::FromScancode(key.scancode);
    return place == Key::None ? FromSdlCode(key.sym) : place;
}

// SDL counts the middle button before the right one, and here it is the other way round, so the
// numbers can't simply be shifted. Other buttons become None, which is never marked as down.
Key MouseButton(int button) {
    switch (button) {
        case SDL_BUTTON_LEFT:
            return Key::Mouse0;
        case SDL_BUTTON_RIGHT:
            return Key::Mouse1;
        case SDL_BUTTON_MIDDLE:
            return Key::Mouse2;
        case SDL_BUTTON_X1:
            return Key::Mouse3;
        case SDL_BUTTON_X2:
            return Key::Mouse4;
        default:
            return Key::None;
    }
}

/// Sizes of a window's inside: in SDL's units, from its top, and in pixels.
Vec2 FromLowerLeft(std::uint32_t window, int x, int y) {
    // Sizes of 1 keep the division below sound when the window isn't found.
    int width = 1, height = 1, pixelWidth = 1, pixelHeight = 1;
    if (SDL_Window* found = SDL_GetWindowFromID(window)) {
        SDL_GetWindowSize(found, &width, &height);
        SDL_GetWindowSizeInPixels(found, &pixelWidth, &pixelHeight);
    }
    // SDL counts y downwards from 0, so the lowest row is `height - 1`. In a window of 800 by 600
    // units and 1600 by 1200 pixels, SDL's (10, 0) becomes (10, 599) and then (20, 1198).
    return Vec2(x, height - 1 - y) * (Vec2(pixelWidth, pixelHeight) / Vec2(width, height));
}

// Brings SDL in line with `state`, and calls it only where the two differ. Before the video is up
// nothing happens; as RunFrame calls this every frame, a wish from that time is met later.
void ApplyPointer() {
    if (!SDL_WasInit(SDL_INIT_VIDEO)) return;
    if ((SDL_GetRelativeMouseMode() == SDL_TRUE) != state.locked)
        SDL_SetRelativeMouseMode(state.locked ? SDL_TRUE : SDL_FALSE);
    const int shown = state.shown ? SDL_ENABLE : SDL_DISABLE;
    if (SDL_ShowCursor(SDL_QUERY) != shown) SDL_ShowCursor(shown);
}

/// While it is hidden it wanders to the window's edge, where it can't go on. While it is still locked, this is no
/// movement.
void PutPointerIntoMiddle() {
    SDL_Window* window = SDL_WasInit(SDL_INIT_VIDEO) ? SDL_GetMouseFocus() : nullptr;
    if (!window) return;
    int width = 1, height = 1;
    SDL_GetWindowSize(window, &width, &height);
    SDL_WarpMouseInWindow(window, width / 2, height / 2);
    // The event that follows from the warp comes in later, so the pointer is set here for whoever
    // asks in this frame.
    state.pointer = FromLowerLeft(SDL_GetWindowID(window), width / 2, height / 2);
}

}  // namespace

bool Input::IsDown(Key key) { return state.down[Index(key)]; }
bool Input::WentDown(Key key) { return state.newlyDown[Index(key)]; }
bool Input::WentUp(Key key) { return state.newlyUp[Index(key)]; }

std::vector<Key> Input::NewlyDown() {
    std::vector<Key> keys;
    for (std::size_t i = 0; i < keyCount; ++i)
        if (state.newlyDown[i]) keys.push_back(static_cast<Key>(i));
    return keys;
}

Vec2 Input::PointerPosition() { return state.pointer; }
// Given a key that is no mouse button, `at` throws rather than read outside the array.
Vec2 Input::PointerWhenDown(Key button) { return state.whenDown.at(ButtonIndex(button)); }
Vec2 Input::PointerWhenUp(Key button) { return state.whenUp.at(ButtonIndex(button)); }
Vec2 Input::PointerMovement() { return state.movement; }
Vec2 Input::Wheel() { return state.wheel; }

void Input::LockPointer(bool lock) {
    // Must run before ApplyPointer ends the relative mode, or the jump to the middle would count
    // as movement. A lock that was set and freed within the same frame leaves the pointer where it
    // is.
    if (state.wasLocked && state.locked && !lock) PutPointerIntoMiddle();  // not from one screen to the next
    state.locked = lock;
    ApplyPointer();
}
bool Input::IsPointerLocked() { return state.locked; }
void Input::ShowPointer(bool show) {
    state.shown = show;
    ApplyPointer();
}
bool Input::IsPointerShown() { return state.shown && !state.locked; }

void Input::TakeEscape(Referable* owner, std::function<void()> press) {
    // Asking again moves the owner to the top instead of listing it twice.
    LeaveEscape(owner);
    state.escapeOwners.push_back({owner, std::move(press)});
}

void Input::LeaveEscape(const Referable* owner) {
    std::erase_if(state.escapeOwners, [&](const EscapeOwner& one) { return one.owner.Get() == owner; });
}

void Input::StartTyping() {
    state.typing = true;
    if (SDL_WasInit(SDL_INIT_VIDEO)) SDL_StartTextInput();
}
void Input::StopTyping() {
    state.typing = false;
    if (SDL_WasInit(SDL_INIT_VIDEO)) SDL_StopTextInput();
}
bool Input::IsTyping() { return state.typing; }
const std::vector<Keystroke>& Input::Typed() { return state.typed; }

void Input::Handle(const SDL_Event& event) {
    switch (event.type) {
        case SDL_KEYDOWN:
            if (event.key.repeat) {
                // A repeat goes to TakeKeystroke alone, so a held key writes again but never
                // counts as a new press. Scancodes that aren't in `heldKeys`, such as those held
                // when the focus was lost, are ignored.
                const auto held = heldKeys.find(event.key.keysym.scancode);
                if (held != heldKeys.end())
                    state.waiting.push_back([key = held->second] {
                        if (key != Key::Escape) TakeKeystroke(key);
                    });
            } else {
                Press(heldKeys[event.key.keysym.scancode] = FromSdl(event.key.keysym));
            }
            break;
        case SDL_KEYUP: {
            const auto held = heldKeys.find(event.key.keysym.scancode);
            if (held == heldKeys.end()) break;
            Release(held->second);
            heldKeys.erase(held);
            break;
        }
        case SDL_TEXTINPUT:
            // The letter of the key that opened a text field comes right behind it, and isn't meant for the field.
            if (state.typing) Type(event.text.text);
            break;
        case SDL_MOUSEBUTTONDOWN:
            Press(MouseButton(event.button.button));
            break;
        case SDL_MOUSEBUTTONUP:
            Release(MouseButton(event.button.button));
            break;
        case SDL_MOUSEMOTION:
            // A locked pointer keeps its last position and only adds movement. SDL's y grows
            // downwards, hence the minus below.
            if (!state.locked) {
                const Vec2 position = FromLowerLeft(event.motion.windowID, event.motion.x, event.motion.y);
                state.waiting.push_back([position] { state.pointer = position; });
            }
            state.waiting.push_back(
                [movement = Vec2(event.motion.xrel, -event.motion.yrel)] { state.movement += movement; });
            break;
        case SDL_MOUSEWHEEL:
            TurnWheel({event.wheel.preciseX, event.wheel.preciseY});
            break;
        case SDL_CONTROLLERDEVICEADDED:
            // SDL reports the buttons of a pad only once it has been opened.
            SDL_GameControllerOpen(event.cdevice.which);
            break;
        case SDL_CONTROLLERBUTTONDOWN:
        case SDL_CONTROLLERBUTTONUP:
            if (const Key key = PadKey(event.cbutton.button); key != Key::None)
                event.type == SDL_CONTROLLERBUTTONDOWN ? Press(key) : Release(key);
            break;
        case SDL_WINDOWEVENT:
            if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) {
                // A key let go in another window sends no event here and would stay down for good,
                // so all are released.
                heldKeys.clear();
                for (std::size_t i = 0; i < keyCount; ++i) Release(static_cast<Key>(i));
            }
            break;
        default:
            break;
    }
}

void Input::Press(Key key) {
    state.waiting.push_back([key] { TakeDown(key); });
}
void Input::Release(Key key) {
    state.waiting.push_back([key] { TakeUp(key); });
}
void Input::Type(std::string_view text) {
    // `typing` is looked at when the text's turn comes, as something earlier in the queue may have
    // ended it.
    state.waiting.push_back([text = std::string(text)] {
        if (state.typing) state.typed.push_back({text, Key::None, false, false});
    });
}
void Input::MovePointerTo(Vec2 position) {
    // The distance is taken in its turn, from where the pointer is by then: moves from 0 to 10 and
    // on to 15 add 10 and 5.
    state.waiting.push_back([position] {
        state.movement += position - state.pointer;
        state.pointer = position;
    });
}
void Input::MovePointerBy(Vec2 movement) {
    state.waiting.push_back([movement] {
        state.movement += movement;
        if (!state.locked) state.pointer += movement;
    });
}
void Input::TurnWheel(Vec2 notches) {
    state.waiting.push_back([notches] { state.wheel += notches; });
}

void Input::RunFrame() {
    ApplyPointer();
    state.wasLocked = state.locked;
    state.newlyDown.reset();
    state.newlyUp.reset();
    state.movement = state.wheel = Vec2(0);
    state.typed.clear();
    InputAction::StartFrame();
    // The queue is emptied before it is run. What these calls add in turn waits for the next frame
    // and can't disturb the loop.
    for (const auto& happening : std::exchange(state.waiting, {})) happening();
    InputAction::TakePointer(state.pointer, state.movement, state.wheel);
}

void Input::Clear() {
    // This also drops waiting events and frees the pointer; SDL's own cursor follows at the next
    // ApplyPointer.
    state = {};
    heldKeys.clear();
    InputAction::ResetAll();
}

}  // namespace engine
