/*
 * Lets the player choose a colour, which is kept as hue, strength and brightness, each 0 to 1, and
 * turned into a Color only when asked for. A press settles whether the square or the strip is
 * held, and drags then change that part alone, even when the pointer strays over the other.
 * Pointer, arrow keys and SetValue() raise onChange only when the resulting colour differs.
 */
#include "engine/ui/ColorPicker.h"

#include "engine/data/describe.h"
#include "engine/ui/Brush.h"

#include <algorithm>

namespace engine {

REGISTER_COMPONENT(ColorPicker, -900)

namespace {
constexpr float strip = 28, gap = 14, grip = 22;  // units: the strip of hues, the room before it, what one holds
float SquareWidth(float width) { return std::max(width - strip - gap, 1.0f); }
}  // namespace

void ColorPicker::SetQuietly(Color color) {
    const Vec3 next = ToHsv(color);
    // Greys have no hue, and black no strength: what was chosen before stays.
    hsv = {next.y > 0 && next.z > 0 ? next.x : hsv.x, next.z > 0 ? next.y : hsv.y, next.z};
}

void ColorPicker::SetValue(Color color) {
    const Color before = Value();
    SetQuietly(color);
    // Compares colours and not hsv, so a value that comes to the same colour raises nothing.
    if (Value() != before) onChange.Raise(Value());
}

void ColorPicker::Follow(Vec2 pixel) {
    const Element& element = Need<Element>();
    const Vec2 size = element.Size(), at = element.FromScreen(pixel);
    const Color before = Value();
    // The height is kept at 1 or more against division by zero; beyond the edges the value stays
    // at the end.
    const float up = Clamp01(at.y / std::max(size.y, 1.0f));
    if (onStrip) hsv.x = up * 0.9999f;  // both ends are red; the upper one would jump to the lower
    else hsv = {hsv.x, Clamp01(at.x / SquareWidth(size.x)), up};
    if (Value() != before) onChange.Raise(Value());
}

void ColorPicker::PointerPressed(const PointerEvent& e) {
    Control::PointerPressed(e);
    // The base class refuses other buttons and controls that can't be used; then no part is taken
    // hold of.
    if (!IsPressed()) return;
    const Element& element = Need<Element>();
    // The border lies in the middle of the gap: at a width of 300 the square is 258 wide, and the
    // strip begins to count beyond 265.
    onStrip = element.FromScreen(e.position).x > SquareWidth(element.Size().x) + gap / 2;
    Follow(e.position);
}

void ColorPicker::Dragged(const PointerEvent& e) {
    if (IsPressed() && IsInteractable()) Follow(e.position);
}

bool ColorPicker::Step(Int2 way) {
    const Color before = Value();
    hsv.y = Clamp01(hsv.y + static_cast<float>(way.x) * 0.05f);
    hsv.z = Clamp01(hsv.z + static_cast<float>(way.y) * 0.05f);
    if (Value() != before) onChange.Raise(Value());
    // Taken even at the ends of the range, so arrow keys never move the focus away from here.
    return true;
}

Vec2 ColorPicker::PreferredSize(float width) const { return {width >= 0 ? width : 300, 220}; }

void ColorPicker::Paint(Brush& brush, Vec2 size) const {
    const float width = SquareWidth(size.x), border = Theme::Number("dropdown.border");
    const Color white{1, 1, 1, 1}, black{0, 0, 0, 1}, clear{0, 0, 0, 0}, line = Theme::GetColor("line");
    const Color pure = FromHsv({hsv.x, 1, 1});
    const Rect square{0, 0, width, size.y};
    brush.Blend(square, {white, pure, pure, white});
    // Must come after the colours: it darkens them towards the lower edge, where brightness is 0.
    brush.Blend(square, {black, black, clear, clear});
    const Rect hues{width + gap, 0, strip, size.y};
    // Six pieces, because between neighbouring sixths of the hue circle only one of red, green and
    // blue changes, and does so evenly, which a plain blend can show.
    for (int i = 0; i < 6; ++i) {
        const Color low = FromHsv({static_cast<float>(i) / 6, 1, 1}),
                    high = FromHsv({static_cast<float>(i + 1) / 6, 1, 1});
        const float piece = size.y / 6;
        brush.Blend({hues.x, piece * static_cast<float>(i), strip, piece}, {low, low, high, high});
    }
    for (const Rect& area : {square, hues})
        brush.Box({area.x - border, area.y - border, area.width + 2 * border, area.height + 2 * border}, border, clear,
                  border, line);
    PaintFocus(brush, square, border);
    const auto hold = [&](Vec2 at, Color color) {
        brush.Box({at.x - grip / 2, at.y - grip / 2 - 2, grip, grip}, grip / 2, Theme::GetColor("scrim 30%"));
        brush.Box({at.x - grip / 2, at.y - grip / 2, grip, grip}, grip / 2, color, 3, white);
    };
    hold({hsv.y * width, hsv.z * size.y}, Value());
    hold({hues.x + strip / 2, hsv.x * size.y}, pure);
}

}  // namespace engine
