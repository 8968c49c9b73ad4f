#pragma once

#include "engine/data/Type.h"

#include <string>
#include <string_view>

namespace engine {

// clang-format off
/// Keys and mouse buttons. Their names and numbers stand in data files and in players' settings: never change them.
/// A letter, digit or sign is the place where an English keyboard has it; Keyboard.h knows what the player's has there.
enum class Key {
    None = 0,
    Backspace = 8, Tab = 9, Enter = 13, Escape = 27, Space = 32, Quote = 39, Comma = 44, Minus, Period, Slash,
    Digit0 = 48, Digit1, Digit2, Digit3, Digit4, Digit5, Digit6, Digit7, Digit8, Digit9,
    Semicolon = 59, Equals = 61, LeftBracket = 91, Backslash, RightBracket, Backquote = 96,
    A = 97, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    Delete = 127,
    Up = 256, Down, Right, Left, Insert, Home, End, PageUp, PageDown,
    F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
    LeftShift, RightShift, LeftControl, RightControl, LeftAlt, RightAlt,
    CapsLock, NumLock, ScrollLock, PrintScreen, Pause, Menu,
    Keypad0, Keypad1, Keypad2, Keypad3, Keypad4, Keypad5, Keypad6, Keypad7, Keypad8, Keypad9,
    KeypadPeriod, KeypadDivide, KeypadMultiply, KeypadMinus, KeypadPlus, KeypadEnter,
    Mouse0 = 323, Mouse1, Mouse2, Mouse3, Mouse4  // left, right, middle, and those at the side
};
// clang-format on

/// "LeftShift", as it is stored.
std::string KeyName(Key key);
/// False, and `out` as before, when no key has this name.
bool KeyFromName(std::string_view name, Key& out);
/// "Left Shift", as it is shown, or what is printed on the key; the mouse buttons are "LMB", "RMB" and "MMB".
std::string KeyLabel(Key key);

void ReadData(const Json& value, Key& out, DataReader& reader);

}  // namespace engine
