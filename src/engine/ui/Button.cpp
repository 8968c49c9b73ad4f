#include "engine/ui/Button.h"

#include "engine/data/describe.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Brush.h"
#include "engine/ui/Stage.h"

#include <algorithm>

namespace engine {

REGISTER_COMPONENT(Button, -900)

void Button::SetText(Phrase value) {
    text = std::move(value);
    Stage::Touch();
}
void Button::SetEntry(std::string tableAndKey) {
    text = Phrase::Entry(std::move(tableAndKey));
    Stage::Touch();
}
void Button::SetIcon(std::string name) {
    icon = std::move(name);
    Stage::Touch();
}

void Button::Click() {
    if (!IsInteractable()) return;
    if (!sound.Empty()) Sound::Play(sound);
    onClick.Raise();
}

void Button::PointerClicked(const PointerEvent& e) {
    // Of several quick clicks on "Play" the second one isn't meant for the "Pause" that it has become.
    static Ref<Button> clicked;
    static std::string saidAtFirst;
    if (e.button != 0) return;
    const std::string says = text.Now() + icon;
    if (e.clicks <= 1 || clicked != this) {
        clicked = this;
        saidAtFirst = says;
    }
    if (says == saidAtFirst) Click();
}

float Button::Measure(const char* name) const {
    static const char* const sizes[] = {"button.small.", "button.normal.", "button.big.", "tile."};
    return Theme::Number(std::string(sizes[static_cast<int>(size)]) + name);
}

const TextBlock& Button::Block() const {
    const float letters = Measure("text");
    block.Set(text.Now(), {.size = letters, .line = letters * 1.25f});
    return block;
}

Vec2 Button::PreferredSize(float) const {
    const float height = Measure("height"), words = Block().Fit(-1).size.x;
    if (words <= 0) return Vec2(height);
    return {words + 2 * Measure("padding") + (icon.empty() ? 0 : Measure("icon") + Measure("gap")), height};
}

void Button::Paint(Brush& brush, Vec2 area) const {
    const Theme::Lacquer& paint = Theme::GetLacquer(lacquer);
    const bool usable = IsInteractable(), isTile = size == ButtonSize::Tile;
    const float alpha = GetColor().a, radius = Measure("radius");
    const float lip = usable || isTile ? Measure("lip") : 0;
    const float lit = Clamp01(hover.Now()), sunk = press.Now();
    const float lift = usable ? lit * Theme::Number("button.states.hover.raise") * (1 - Clamp01(sunk)) -
                                    sunk * (lip - Theme::Number("button.states.pressed.lip"))
                              : 0;
    const Rect face{0, lift, area.x, area.y};
    if (lip > 0) {
        Theme::Shadow shadow = Theme::GetShadow("lift");
        shadow.color.a *= alpha * (1 - Clamp01(sunk));
        brush.Shadow({0, 0, area.x, area.y}, radius, shadow);
        brush.Box({0, -lip, area.x, area.y}, radius,
                  (usable ? paint.lip : Theme::GetColor("milk.lip")).WithAlpha(alpha));
    }
    const Color fill =
        usable ? Lerp(Lerp(paint.face, paint.hover, lit), paint.pressed, Clamp01(sunk)) : Theme::GetColor("disabled");
    brush.Box(face, radius, fill.WithAlpha(alpha));
    const std::string words = text.Now();
    if (isTile || (usable && !words.empty() && area.x >= Theme::Number("button.shine.minWidth"))) {
        const float inset = isTile ? area.x / 5 : Theme::Number("button.shine.insetX"),
                    high = Theme::Number("button.shine.height");
        brush.Box({inset, face.y + area.y - Theme::Number("button.shine.y") - high, area.x - 2 * inset, high}, high / 2,
                  Theme::GetColor("white").WithAlpha(Theme::Number("alpha.shine") * alpha));
    }
    PaintFocus(brush, face, radius);

    const Color ink = (usable ? paint.text : Theme::GetColor("disabledText")).WithAlpha(alpha);
    const float sign = icon.empty() ? 0 : Measure("icon"), gap = icon.empty() || words.empty() ? 0 : Measure("gap");
    if (words.empty()) return brush.Icon(icon, {(area.x - sign) / 2, face.y + (area.y - sign) / 2, sign, sign}, ink);
    const float padding = std::min(Measure("padding"), area.x / 8);
    const float room = std::max(area.x - 2 * padding - sign - gap, 1.0f);
    const float width = std::min(Block().Fit(room, area.y).size.x, room);
    float start = padding + (room - width) * align.min.x;
    Brush line = brush.AsRead();
    if (line.IsMirrored()) {
        start = area.x - start - sign - gap - width;
        line.Icon(icon, {start + width + gap, face.y + (area.y - sign) / 2, sign, sign}, ink);
    } else {
        line.Icon(icon, {start, face.y + (area.y - sign) / 2, sign, sign}, ink);
        start += sign + gap;
    }
    Block().Paint(line, {start, face.y, width + 1, area.y}, {{0, 0.5f}, {0, 0.5f}}, ink);
}

}  // namespace engine
