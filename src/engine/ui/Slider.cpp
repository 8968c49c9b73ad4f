#include "engine/ui/Slider.h"

#include "engine/data/describe.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Brush.h"
#include "engine/ui/Scroll.h"

#include <algorithm>
#include <cmath>

namespace engine {

REGISTER_COMPONENT(Slider, -900)

float Slider::Limited(float v) const {
    v = std::clamp(v, std::min(least, most), std::max(least, most));
    return whole ? std::round(v) : v;
}

void Slider::SetQuietly(float v) { value = Limited(v); }

void Slider::SetValue(float v) {
    const float before = value;
    value = Limited(v);
    if (value != before) onChange.Raise(value);
}

float Slider::TrackWidth(float width) const {
    return showsValue ? width - Theme::Number("slider.valueWidth") - Theme::Number("space.inset") : width;
}

void Slider::Follow(Vec2 pixel) {
    const Element& element = Need<Element>();
    const float knob = Theme::Number("slider.knob"), width = element.Size().x;
    float x = element.FromScreen(pixel).x;
    if (element.IsMirrored()) x = width - x;
    const float before = value;
    SetValue(least + (most - least) * Clamp01((x - knob / 2) / std::max(TrackWidth(width) - knob, 1.0f)));
    if (value != before) Sound::Play("ui/tick");
}

void Slider::PointerPressed(const PointerEvent& e) {
    Control::PointerPressed(e);
    if (IsPressed()) Follow(e.position);
}

void Slider::Dragged(const PointerEvent& e) {
    if (IsPressed() && IsInteractable()) Follow(e.position);
}

bool Slider::PointerScrolled(const PointerEvent& e) {
    if (e.scroll == 0 || !IsInteractable() || GetComponentInParent<Scroll>()) return false;
    return Step({e.scroll > 0 ? 1 : -1, 0});
}

bool Slider::Step(Int2 way) {
    if (way.x == 0) return false;
    const float step = whole ? std::max(1.0f, std::round((most - least) / 20)) : (most - least) / 20;
    SetValue(value + static_cast<float>(way.x) * step);
    Sound::Play("ui/tick");
    return true;
}

std::string Slider::ShownText() const {
    return showsValue ? std::to_string(static_cast<int>(std::lround(value))) + unit : std::string();
}

Vec2 Slider::PreferredSize(float width) const {
    return {width >= 0 ? width : 280, std::max(Theme::Number("slider.knob"), Theme::Number("toggle.height"))};
}

void Slider::Paint(Brush& brush, Vec2 size) const {
    const float track = Theme::Number("slider.track"), knob = Theme::Number("slider.knob"), width = TrackWidth(size.x);
    const float share = most != least ? Clamp01((value - least) / (most - least)) : 0, middle = size.y / 2;
    const Color full =
        Theme::GetColor(IsInteractable() ? Theme::Word("slider.fill") : "disabledText").WithAlpha(GetColor().a);
    const float begin = brush.IsMirrored() ? size.x - width : 0;
    float at = share * (width - knob);
    if (brush.IsMirrored()) at = width - knob - at;
    const float filledFrom = brush.IsMirrored() ? at + knob / 2 : 0,
                filled = brush.IsMirrored() ? width - filledFrom : at + knob / 2;
    brush.Box({begin, middle - track / 2, width, track}, track / 2, Theme::GetColor("sliderTrack"));
    brush.Box({begin + filledFrom, middle - track / 2, filled, track}, track / 2, full);
    const Rect grip{begin + at, middle - knob / 2, knob, knob};
    brush.Box({grip.x, grip.y - 4, knob, knob}, knob / 2, Theme::GetColor("milk.lip"));
    brush.Box(grip, knob / 2, Theme::GetColor(IsHovered() ? "milk.hover" : "card"), Theme::Number("slider.knobBorder"),
              full);
    PaintFocus(brush, grip, knob / 2);
    if (!showsValue) return;
    const Theme::Type& type = Theme::GetType("body");
    block.Set(ShownText(), {.size = type.size, .line = type.line});
    const float room = size.x - width;
    block.Paint(brush, {brush.IsMirrored() ? 0 : width, 0, room, size.y}, {{1, 0.5f}, {1, 0.5f}},
                Theme::GetColor("ink"));
}

}  // namespace engine
