#include "engine/ui/Scroll.h"

#include "engine/data/describe.h"
#include "engine/object/Transform.h"
#include "engine/time/Time.h"
#include "engine/ui/Brush.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Surface.h"

#include <algorithm>
#include <cmath>

namespace engine {

REGISTER_COMPONENT(Scroll, -900)

namespace {
constexpr float notch = 90;         // units that one step of the wheel moves
constexpr float following = 18;     // how quickly it comes to its goal: shares a second
constexpr float throwTime = 0.25f;  // seconds that it goes on after it was thrown
constexpr float barGap = 6;         // between content and bar
}  // namespace

Element* Scroll::Content() const {
    const Transform* first = GetTransform().Child(0);
    return first ? &Element::Of(first->Object()) : nullptr;
}

float Scroll::Hidden() const {
    const Element *content = Content(), *window = GetComponent<Element>();
    if (!content || !window) return 0;
    const Vec2 more = content->Size() - window->Size();
    return std::max(sideways ? more.x : more.y, 0.0f);
}

float Scroll::Value() const {
    const float hidden = Hidden();
    return hidden > 0 ? offset / hidden : 0;
}

void Scroll::SetValue(float share) { Move(Clamp01(share) * Hidden(), true); }

void Scroll::Move(float to, bool atOnce) {
    goal = std::clamp(to, 0.0f, Hidden());
    if (atOnce) offset = goal;
}

void Scroll::Show(const Element& element) {
    const Element& window = Need<Element>();
    const Vec2 low = window.FromScreen(element.ToScreen(Vec2(0)));
    const Vec2 high = window.FromScreen(element.ToScreen(element.Size()));
    const float before = sideways ? low.x : window.Size().y - high.y;
    const float after = sideways ? high.x - window.Size().x : -low.y;
    if (before < 0) Move(offset + before, false);
    else if (after > 0) Move(offset + after, false);
}

void Scroll::EachFrame() {
    Element* content = Content();
    if (!content) return;
    const float hidden = Hidden();
    goal = std::clamp(goal, 0.0f, hidden);
    offset += (goal - offset) * (1 - std::exp(-following * Time::realDelta));
    if (std::abs(goal - offset) < 0.5f) offset = goal;
    const float bar = !sideways && hidden > 0.5f ? Theme::Number("scroll.bar") + barGap : 0;
    // Said only when it is new: all that is on the screen would be laid out again.
    if (placed.Get() != content || barRoom != bar) {
        placed = content;
        barRoom = bar;
        content->SetAnchor(sideways ? Anchor{{0, 0}, {0, 1}} : Anchor{{0, 1}, {1, 1}});
        content->SetMargin({0, 0, bar, 0});
    }
    if (sideways) content->SetWidth(content->PreferredSize().x);  // as wide as it wants, not as the window is
    content->SetPosition(sideways ? Vec2(-offset, 0) : Vec2(0, offset));
}

Rect Scroll::Handle(Vec2 size) const {
    const float hidden = Hidden(), width = Theme::Number("scroll.bar"), length = sideways ? size.x : size.y;
    if (hidden < 0.5f) return {};
    const float handle =
        std::min(std::max(length * length / (length + hidden), Theme::Number("scroll.minHandle")), length);
    const float at = (length - handle) * Value();
    if (sideways) return {at, 0, handle, width};
    return {size.x - width, size.y - at - handle, width, handle};
}

void Scroll::PointerPressed(const PointerEvent&) {}

void Scroll::DragBegan(const PointerEvent& e) {
    const Element& window = Need<Element>();
    Vec2 at = window.FromScreen(e.pressedAt);
    if (window.IsMirrored()) at.x = window.Size().x - at.x;
    const float near = Theme::Number("scroll.bar") + barGap;
    onBar = Hidden() > 0.5f && (sideways ? at.y < near : at.x > window.Size().x - near);
    speed = 0;
}

void Scroll::Dragged(const PointerEvent& e) {
    const Element& window = Need<Element>();
    const Vec2 moved = window.FromScreen(e.position) - window.FromScreen(e.position - e.moved);
    float way = sideways ? (window.IsMirrored() ? moved.x : -moved.x) : moved.y;
    if (onBar) {
        const Vec2 size = window.Size();
        const Rect handle = Handle(size);
        const float room = sideways ? size.x - handle.width : size.y - handle.height;
        way = -way * Hidden() / std::max(room, 1.0f);
    } else if (Time::realDelta > 0) speed = way / Time::realDelta;
    Move(goal + way, true);
}

void Scroll::DragEnded(const PointerEvent&) {
    if (!onBar) Move(goal + speed * throwTime, false);
    onBar = false;
}

bool Scroll::PointerScrolled(const PointerEvent& e) {
    if (Hidden() < 0.5f) return false;
    Move(goal - e.scroll * notch, false);
    return true;
}

void Scroll::Paint(Brush& brush, Vec2 size) const {
    Rect handle = Handle(size);
    if (handle.width <= 0) return;
    const float width = Theme::Number("scroll.bar");
    Rect track = sideways ? Rect{0, 0, size.x, width} : Rect{size.x - width, 0, width, size.y};
    if (brush.IsMirrored()) {
        handle.x = size.x - handle.x - handle.width;
        track.x = size.x - track.x - track.width;
    }
    brush.Box(track, width / 2, Theme::GetColor(Theme::Word("scroll.barColour")).WithAlpha(0.5f));
    brush.Box(handle, width / 2, Theme::GetColor(onBar ? "inkSoft" : Theme::Word("scroll.handle")));
}

/// What goes on beyond an edge fades into the ground there.
void Scroll::PaintOver(Brush& brush, Vec2 size) const {
    const Surface* ground = Object().GetComponentInParent<Surface>();
    const float hidden = Hidden(), reach = Theme::Number("scroll.fadeEdge");
    if (!ground || sideways || hidden < 0.5f) return;
    const Color full = ground->GetColor(), none = full.WithAlpha(0);
    const float bar = Theme::Number("scroll.bar") + barGap, left = brush.IsMirrored() ? bar : 0;
    const float below = std::min(hidden - offset, reach), above = std::min(offset, reach);
    brush.Blend({left, 0, size.x - bar, below}, {full, full, none, none});
    brush.Blend({left, size.y - above, size.x - bar, above}, {none, none, full, full});
}

}  // namespace engine
