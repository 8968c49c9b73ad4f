#include "engine/input/Key.h"

#include "engine/data/DataReader.h"
#include "engine/input/Keyboard.h"

#include <nlohmann/json.hpp>

namespace engine {
namespace {

struct Named {
    Key key;
    const char* name;
};

/// A row of keys that differ in their last character alone.
struct Row {
    Key first, last;
    const char* name;  // of the first without that character
    int start;         // the character or number of the first
};

constexpr Row rows[] = {{Key::Digit0, Key::Digit9, "Digit", 0},
                        {Key::F1, Key::F12, "F", 1},
                        {Key::Keypad0, Key::Keypad9, "Keypad", 0},
                        {Key::Mouse0, Key::Mouse4, "Mouse", 0}};

// clang-format off
constexpr Named others[] = {
    {Key::Backspace, "Backspace"}, {Key::Tab, "Tab"}, {Key::Enter, "Enter"}, {Key::Escape, "Escape"},
    {Key::Space, "Space"}, {Key::Quote, "Quote"}, {Key::Comma, "Comma"}, {Key::Minus, "Minus"},
    {Key::Period, "Period"}, {Key::Slash, "Slash"}, {Key::Semicolon, "Semicolon"}, {Key::Equals, "Equals"},
    {Key::LeftBracket, "LeftBracket"}, {Key::Backslash, "Backslash"}, {Key::RightBracket, "RightBracket"},
    {Key::Backquote, "Backquote"}, {Key::Delete, "Delete"}, {Key::Up, "Up"}, {Key::Down, "Down"},
    {Key::Right, "Right"}, {Key::Left, "Left"}, {Key::Insert, "Insert"}, {Key::Home, "Home"}, {Key::End, "End"},
    {Key::PageUp, "PageUp"}, {Key::PageDown, "PageDown"}, {Key::LeftShift, "LeftShift"},
    {Key::RightShift, "RightShift"}, {Key::LeftControl, "LeftControl"}, {Key::RightControl, "RightControl"},
    {Key::LeftAlt, "LeftAlt"}, {Key::RightAlt, "RightAlt"}, {Key::CapsLock, "CapsLock"}, {Key::NumLock, "NumLock"},
    {Key::ScrollLock, "ScrollLock"}, {Key::PrintScreen, "PrintScreen"}, {Key::Pause, "Pause"}, {Key::Menu, "Menu"},
    {Key::KeypadPeriod, "KeypadPeriod"}, {Key::KeypadDivide, "KeypadDivide"}, {Key::KeypadMultiply, "KeypadMultiply"},
    {Key::KeypadMinus, "KeypadMinus"}, {Key::KeypadPlus, "KeypadPlus"}, {Key::KeypadEnter, "KeypadEnter"},
};
// clang-format on

}  // namespace

std::string KeyName(Key key) {
    if (key >= Key::A && key <= Key::Z) return {static_cast<char>(static_cast<int>(key) - 'a' + 'A')};
    for (const Row& row : rows)
        if (key >= row.first && key <= row.last)
            return row.name + std::to_string(row.start + static_cast<int>(key) - static_cast<int>(row.first));
    for (const Named& one : others)
        if (one.key == key) return one.name;
    return "None";
}

bool KeyFromName(std::string_view name, Key& out) {
    for (int i = 0; i <= static_cast<int>(Key::Mouse4); ++i) {
        const Key key = static_cast<Key>(i);
        if (KeyName(key) != name || (key != Key::None && name == "None")) continue;
        out = key;
        return true;
    }
    return false;
}

std::string KeyLabel(Key key) {
    switch (key) {
        case Key::None:
            return "-";
        case Key::Mouse0:
            return "LMB";
        case Key::Mouse1:
            return "RMB";
        case Key::Mouse2:
            return "MMB";
        default:
            break;
    }
    if (std::string printed = Keyboard::Print(key); !printed.empty()) return printed;
    std::string label;
    bool afterDigit = false;
    for (const char c : KeyName(key)) {
        const bool digit = c >= '0' && c <= '9';
        if ((c >= 'A' && c <= 'Z' && !label.empty()) || (digit && !afterDigit && label.size() > 1)) label += ' ';
        label += c;
        afterDigit = digit;
    }
    return label;
}

void ReadData(const Json& value, Key& out, DataReader& reader) {
    if (!value.is_string() || !KeyFromName(value.get_ref<const std::string&>(), out))
        reader.Problem("expected a key such as \"E\", \"LeftShift\" or \"Mouse0\"");
}

}  // namespace engine
