#include "engine/ui/TextField.h"

#include "engine/data/describe.h"
#include "engine/graphics/Window.h"
#include "engine/input/Input.h"
#include "engine/sound/Sound.h"
#include "engine/text/digits.h"
#include "engine/time/Time.h"
#include "engine/ui/Brush.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Stage.h"

#include <SDL.h>
#include <unicode/uchar.h>
#include <unicode/utf8.h>

#include <algorithm>
#include <cmath>

namespace engine {

REGISTER_COMPONENT(TextField, -900)

namespace {

constexpr float inset = 16;
constexpr double blink = 0.55;  // seconds that the caret is on, and then off
std::string ownClipboard;       // without a window

std::string Clipboard() {
    if (!Window::Get()) return ownClipboard;
    char* content = SDL_GetClipboardText();
    std::string text = content ? content : "";
    SDL_free(content);
    return text;
}

void Copy(const std::string& text) {
    if (Window::Get()) SDL_SetClipboardText(text.c_str());
    else ownClipboard = text;
}

UChar32 LetterAt(std::string_view text, int& at) {
    UChar32 c;
    U8_NEXT(text.data(), at, static_cast<int>(text.size()), c);
    return c;
}

int CountLetters(std::string_view text) {
    int count = 0;
    for (int at = 0; at < static_cast<int>(text.size()); ++count) LetterAt(text, at);
    return count;
}

}  // namespace

void TextField::SetQuietly(std::string value) {
    text = std::move(value);
    caret = other = std::min(caret, static_cast<int>(text.size()));
    while (caret > 0 && caret < static_cast<int>(text.size()) && U8_IS_TRAIL(text[static_cast<std::size_t>(caret)]))
        --caret, --other;
    Stage::Touch();
}

void TextField::SetText(std::string value) {
    if (value == text) return;
    SetQuietly(std::move(value));
    onChange.Raise(text);
}

void TextField::SelectAll() {
    other = 0;
    caret = static_cast<int>(text.size());
}

bool TextField::Allows(const std::string& whole) const {
    if (limit > 0 && CountLetters(whole) > limit) return false;
    if (kind == TextKind::Any || kind == TextKind::Secret) return true;
    bool point = false;
    for (int at = 0; at < static_cast<int>(whole.size());) {
        const bool first = at == 0;
        const UChar32 c = LetterAt(whole, at);
        if (kind == TextKind::Letters) {
            if (!u_isalpha(c) && c != ' ' && c != '\'' && c != '-' && u_charType(c) != U_NON_SPACING_MARK) return false;
        } else if (kind == TextKind::Price) {  // with a dollar sign, and marks between thousands
            if (!(c >= '0' && c <= '9') && c != '.' && c != ',' && !(c == '$' && first)) return false;
        } else if ((c == '.' || c == ',') && kind == TextKind::Decimal) {
            if (std::exchange(point, true)) return false;
        } else if (!(c >= '0' && c <= '9') && !(c == '-' && first)) return false;
    }
    return true;
}

void TextField::Insert(std::string_view typed) {
    const int from = std::min(caret, other), to = std::max(caret, other);
    std::string next = text;
    next.erase(static_cast<std::size_t>(from), static_cast<std::size_t>(to - from));
    int end = from;
    for (int at = 0; at < static_cast<int>(typed.size());) {  // what isn't allowed is left out
        const int begin = at;
        if (const UChar32 c = LetterAt(typed, at); c < ' ' || c == 0x7F) continue;
        const std::string_view letter =
            typed.substr(static_cast<std::size_t>(begin), static_cast<std::size_t>(at - begin));
        const bool isDigit = letter.size() == typed.size() && IsNumber();  // one key, nothing pasted
        for (const std::string_view wanted : {letter, isDigit ? DigitBelow(letter) : ""}) {
            std::string longer = next;
            longer.insert(static_cast<std::size_t>(end), wanted);
            if (wanted.empty() || !Allows(longer)) continue;
            next = std::move(longer);
            end += static_cast<int>(wanted.size());
            break;
        }
    }
    if (end == from && !typed.empty()) return;  // nothing to put in its place, so what is marked stays
    caret = other = end;
    if (next == text) return;
    text = std::move(next);
    Stage::Touch();
    Sound::Play("ui/type");
    onChange.Raise(text);
}

int TextField::Step(int from, int way) const {
    const int size = static_cast<int>(text.size());
    do from += way;
    while (from > 0 && from < size && U8_IS_TRAIL(text[static_cast<std::size_t>(from)]));
    return std::clamp(from, 0, size);
}

void TextField::Press(const Keystroke& stroke) {
    lastTyped = Time::realNow;
    if (!stroke.text.empty()) return Insert(stroke.text);
    const int low = std::min(caret, other), high = std::max(caret, other), end = static_cast<int>(text.size());
    const auto move = [&](int to) {
        caret = to;
        if (!stroke.shift) other = to;
    };
    const auto selected = text.substr(static_cast<std::size_t>(low), static_cast<std::size_t>(high - low));
    const bool backwards = Interface::RightToLeft();  // the left arrow goes on in a text that is read from the right
    switch (stroke.key) {
        case Key::Left:
        case Key::Right: {
            const int way = (stroke.key == Key::Right) != backwards ? 1 : -1;
            if (low != high && !stroke.shift) move(way > 0 ? high : low);
            else move(Step(caret, way));
            break;
        }
        case Key::Home:
            move(0);
            break;
        case Key::End:
            move(end);
            break;
        case Key::Backspace:
        case Key::Delete:
            if (low == high) other = Step(caret, stroke.key == Key::Delete ? 1 : -1);
            if (caret != other) Insert("");
            break;
        case Key::Enter:
        case Key::KeypadEnter: {
            const Ref<TextField> self = this;
            onSubmit.Raise(text);
            if (!self || !IsFocused()) break;
            if (staysAfterSubmit) SelectAll();
            else Interface::SetFocus(nullptr);
            break;
        }
        case Key::A:
            if (stroke.control) SelectAll();
            break;
        case Key::C:
        case Key::X:
            if (!stroke.control || low == high || kind == TextKind::Secret) break;
            Copy(selected);
            if (stroke.key == Key::X) Insert("");
            break;
        case Key::V:
            if (stroke.control)
                if (const std::string pasted = Clipboard(); !pasted.empty()) Insert(pasted);
            break;
        default:
            break;
    }
}

void TextField::EachFrame() {
    if (!editing) return;
    if (!IsInteractable()) return Interface::SetFocus(nullptr);
    for (const Keystroke& stroke : std::vector<Keystroke>(Input::Typed())) {
        Press(stroke);
        if (!editing) return;
    }
}

void TextField::Submit() { FocusChanged(true); }

void TextField::FocusChanged(bool on) {
    if (on == editing || (on && !IsInteractable())) return;
    editing = on;
    lastTyped = Time::realNow;
    if (on) {
        Input::StartTyping();
        Input::TakeEscape(this, [] { Interface::SetFocus(nullptr); });
        if (Interface::ShowsFocus()) SelectAll();
        return;
    }
    Input::StopTyping();
    Input::LeaveEscape(this);
    other = caret;
    onEnd.Raise(text);
}

const TextBlock& TextField::Block() const {
    const Theme::Type& type = Theme::GetType(style);
    std::string shown = text;
    if (kind == TextKind::Secret) {
        shown.clear();
        for (int i = CountLetters(text); i > 0; --i) shown += "\u2022";
    }
    block.Set(shown, {.size = type.size, .line = type.line, .lines = 1, .plain = true});
    return block;
}

std::string TextField::ShownText() const { return text.empty() ? hint.Now() : Block().Content().text; }

float TextField::PlaceOf(int byte) const {
    if (kind == TextKind::Secret)
        byte = CountLetters(std::string_view(text).substr(0, static_cast<std::size_t>(byte))) * 3;
    const TextLine& line = Block().Fit(-1).lines.front().letters;
    const std::string& shown = Block().Content().text;
    if (byte >= static_cast<int>(shown.size())) return line.rightToLeft ? 0 : line.width;
    for (const PlacedGlyph& glyph : line.glyphs) {
        if (glyph.from != byte) continue;
        int at = byte;
        const UCharDirection way = u_charDirection(LetterAt(shown, at));
        const bool fromRight = way == U_RIGHT_TO_LEFT || way == U_RIGHT_TO_LEFT_ARABIC;
        return glyph.position.x + (fromRight ? glyph.advance : 0);
    }
    return PlaceOf(Step(byte, 1));  // inside letters that were joined into one
}

float TextField::TextStart(float width) const {
    const float room = width - 2 * inset, letters = Block().Fit(-1).size.x;
    const float side = Need<Element>().IsMirrored() ? 1 - align.min.x : align.min.x;
    if (letters <= room) return inset + (room - letters) * side;
    return inset + std::clamp(room * 0.5f - PlaceOf(caret), room - letters, 0.0f);  // keeps the caret in sight
}

int TextField::At(Vec2 pixel) const {
    const Element& element = Need<Element>();
    const float x = element.FromScreen(pixel).x - TextStart(element.Size().x);
    int best = 0;
    for (int at = 0;; at = Step(at, 1)) {
        if (std::abs(PlaceOf(at) - x) < std::abs(PlaceOf(best) - x)) best = at;
        if (at >= static_cast<int>(text.size())) return best;
    }
}

void TextField::PointerPressed(const PointerEvent& e) {
    Control::PointerPressed(e);
    if (!IsPressed()) return;
    pressedSince = Time::realNow;
    // One types a new number rather than a part of it, also after a second click. Dragging marks a part.
    if (IsNumber() && !Input::IsDown(Key::LeftShift)) return SelectAll();
    caret = At(e.position);
    if (!Input::IsDown(Key::LeftShift)) other = caret;
}

void TextField::DragBegan(const PointerEvent& e) {
    if (IsPressed() && !Input::IsDown(Key::LeftShift)) other = At(e.pressedAt);
}

void TextField::Dragged(const PointerEvent& e) {
    if (IsPressed()) caret = At(e.position);
}

void TextField::DragEnded(const PointerEvent&) {
    constexpr double click = 0.25;  // seconds; by a hand that still moves
    if (IsNumber() && (caret == other || Time::realNow < pressedSince + click)) SelectAll();
}

Vec2 TextField::PreferredSize(float width) const {
    return {width >= 0 ? width : 340, std::max(Theme::Number("textField.height"), Theme::GetType(style).line + 2 * 12)};
}

void TextField::Paint(Brush& brush, Vec2 size) const {
    const float radius = Theme::Number("textField.radius"), alpha = GetColor().a;
    const bool usable = IsInteractable();
    brush.Box({0, 0, size.x, size.y}, radius, Theme::GetColor(usable ? "card" : "disabled").WithAlpha(alpha),
              Theme::Number(editing ? "textField.borderActive" : "textField.border"),
              Theme::GetColor(editing ? "focus" : "line").WithAlpha(alpha));
    const Theme::Type& type = Theme::GetType(style);
    const float start = TextStart(size.x), height = type.line;
    const Rect line{start, (size.y - height) / 2, Block().Fit(-1).size.x + 1, height};
    Brush inside = brush.Within({inset - 4, 0, size.x - 2 * inset + 8, size.y});
    if (editing && caret != other) {
        const float a = PlaceOf(caret), b = PlaceOf(other);
        inside.Box({start + std::min(a, b), line.y, std::abs(a - b), height}, 4,
                   Theme::GetColor(Theme::Word("textField.selection")));
    }
    if (text.empty()) {
        TextBlock words;
        words.Set(hint.Now(), {.size = type.size, .line = type.line, .lines = 1});
        words.Paint(brush, {inset, 0, size.x - 2 * inset, size.y}, align, Theme::GetColor("inkFaint").WithAlpha(alpha));
    }
    Block().Paint(inside, {line.x, 0, line.width, size.y}, {{0, 0.5f}, {0, 0.5f}},
                  Theme::GetColor(usable ? "ink" : "disabledText").WithAlpha(alpha));
    if (editing && std::fmod(Time::realNow - lastTyped, 2 * blink) < blink) {
        const float width = Theme::Number("textField.caret");
        inside.Box({start + PlaceOf(caret) + 1, line.y, width, height}, 0, Theme::GetColor("focus"));
    }
}

}  // namespace engine
