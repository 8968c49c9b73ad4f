#include "engine/ui/Toggle.h"

#include "engine/data/describe.h"
#include "engine/object/World.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Brush.h"
#include "engine/ui/Stage.h"

#include <algorithm>

namespace engine {

REGISTER_COMPONENT(Toggle, -900)
REGISTER_COMPONENT(ToggleGroup, -900)

void Toggle::SetText(Phrase value) {
    text = std::move(value);
    Stage::Touch();
}

void Toggle::WhenEnabled() {
    slide.Jump(on);
    if (group && std::none_of(group->named.begin(), group->named.end(), [&](const auto& t) { return t.Get() == this; }))
        group->named.emplace_back(this);
}

ToggleGroup* Toggle::Group() const { return group ? group.Get() : GetComponentInParent<ToggleGroup>(true); }

void Toggle::SetQuietly(bool value) {
    if (on == value) return;
    on = value;
    slide.Set(on, "toggle");
    if (ToggleGroup* its = Group(); its && on) its->SwitchedOn(*this, true);
}

void Toggle::SetOn(bool value) {
    if (on == value) return;
    on = value;
    slide.Set(on, "toggle");
    const Ref<ToggleGroup> its = Group();
    if (its && on) its->SwitchedOn(*this, false);
    onChange.Raise(value);
    if (its && on) its->onChange.Raise(its->ChosenIndex());
}

void Toggle::Submit() {
    const ToggleGroup* its = Group();
    if (!IsInteractable() || (its && on && !its->mayBeEmpty)) return;
    Sound::Play("ui/press");
    SetOn(!on);
}

void Toggle::PointerClicked(const PointerEvent& e) {
    if (e.button == 0) Submit();
}

const TextBlock& Toggle::Block() const {
    const Theme::Type& type = Theme::GetType(look == ToggleLook::Section ? "label" : "body");
    block.Set(text.Now(), {.size = type.size, .line = type.line});
    return block;
}

Vec2 Toggle::PreferredSize(float) const {
    const float words = Block().Fit(-1).size.x, gap = Theme::Number("button.normal.gap");
    switch (look) {
        case ToggleLook::Switch:
            return {Theme::Number("toggle.width"), Theme::Number("toggle.height")};
        case ToggleLook::Segment:
            return {words + (icon.empty() ? 0 : 24 + gap) + 32, Theme::Number("segments.height") - 8};
        case ToggleLook::Section:
            return {254, 60};
        case ToggleLook::Tab:
            break;
    }
    return {words + (icon.empty() ? 0 : 24 + gap) + 44, 48};
}

void Toggle::PaintSwitch(Brush& brush, Vec2 size) const {
    const bool usable = IsInteractable();
    const float at = slide.Now(), alpha = GetColor().a, knob = Theme::Number("toggle.knob");
    const Color off = Theme::GetColor(usable ? Theme::Word("toggle.off") : "disabled");
    const Color full = Theme::GetColor(usable ? Theme::Word("toggle.on") : "disabled");
    const Rect area{0, 0, size.x, size.y};
    brush.Box(area, size.y / 2, Lerp(off, full, Clamp01(at)).WithAlpha(alpha));
    PaintFocus(brush, area, size.y / 2);
    const float edge = (size.y - knob) / 2, way = size.x - knob - 2 * edge;
    const float x = edge + way * (brush.IsMirrored() ? 1 - at : at);
    brush.Box({x, edge - 3, knob, knob}, knob / 2, Theme::GetColor("scrim 30%"));
    brush.Box({x, edge, knob, knob}, knob / 2, Theme::GetColor("card").WithAlpha(alpha));
    if (at > 0.5f) {
        const float mark = knob * 0.65f, inset = (knob - mark) / 2;
        brush.Icon(Theme::Word("toggle.mark"), {x + inset, edge + inset, mark, mark},
                   full.WithAlpha((at - 0.5f) * 2 * alpha));
    }
}

void Toggle::PaintChoice(Brush& brush, Vec2 size) const {
    const bool usable = IsInteractable(), isSection = look == ToggleLook::Section, isTab = look == ToggleLook::Tab;
    const float alpha = GetColor().a, lit = Clamp01(hover.Now());
    const float radius = isSection || isTab ? Theme::Number("radius.card") : Theme::Number("radius.small");
    const Rect area{0, 0, size.x, size.y};
    Color ink = Theme::GetColor(on ? "ink" : isTab ? "cream" : "inkSoft");
    if (!usable) ink = Theme::GetColor("disabledText");
    if (isTab) {
        // Its lower edge runs into the page below.
        const float top = on ? 0 : 4;
        brush.Box(
            {0, -radius, size.x, size.y + radius - top}, radius,
            on ? Theme::GetColor("paper") : Lerp(Theme::GetColor("nightRaise"), Theme::GetColor("nightLine"), lit));
    } else if (on) {
        if (isSection) brush.Box({0, -4, size.x, size.y}, radius, Theme::GetColor("milk.lip"));
        else brush.Shadow(area, radius, {2, 4, Theme::GetColor("scrim 20%")});
        brush.Box(area, radius, Theme::GetColor("card").WithAlpha(alpha));
    } else if (lit > 0) brush.Box(area, radius, Theme::GetColor("card").WithAlpha(alpha * lit * 0.5f));
    PaintFocus(brush, area, radius);

    const float sign = icon.empty() ? 0 : isSection ? 40 : 24, gap = icon.empty() ? 0 : isSection ? 14 : 10;
    const float padding = isSection ? 14 : 12, room = std::max(size.x - 2 * padding - sign - gap, 1.0f);
    const float width = std::min(Block().Fit(room, size.y).size.x, room);
    float start = padding + (isSection ? 0 : (room - width) / 2);
    float iconAt = start;
    start += sign + gap;
    if (brush.IsMirrored()) {
        iconAt = size.x - iconAt - sign;
        start = size.x - start - width;
    }
    const Rect square{iconAt, (size.y - sign) / 2, sign, sign};
    if (isSection && !icon.empty()) {
        const Theme::Lacquer& paint = Theme::GetLacquer(plate);
        brush.Box(square, Theme::Number("radius.small"), paint.face.WithAlpha(alpha));
        brush.Icon(icon, {square.x + 7, square.y + 7, sign - 14, sign - 14}, paint.text.WithAlpha(alpha));
    } else if (!icon.empty())
        brush.Icon(icon, square, on && isTab ? Theme::GetColor("tomato") : isTab ? Theme::GetColor("sun") : ink);
    Block().Paint(brush, {start, 0, width + 1, size.y}, {{0, 0.5f}, {0, 0.5f}}, ink.WithAlpha(alpha));
}

void Toggle::Paint(Brush& brush, Vec2 size) const {
    if (look == ToggleLook::Switch) PaintSwitch(brush, size);
    else PaintChoice(brush, size);
}

std::vector<Toggle*> ToggleGroup::Members() const {
    std::vector<Toggle*> members;
    for (Toggle* toggle : GetComponentsInChildren<Toggle>(true))
        if (toggle->Group() == this) members.push_back(toggle);
    for (const Ref<Toggle>& toggle : named)
        if (toggle && std::find(members.begin(), members.end(), toggle.Get()) == members.end())
            members.push_back(toggle);
    return members;
}

Toggle* ToggleGroup::Chosen() const {
    const int index = ChosenIndex();
    return index < 0 ? nullptr : Members()[static_cast<std::size_t>(index)];
}

int ToggleGroup::ChosenIndex() const {
    const std::vector<Toggle*> members = Members();
    const auto found = std::find_if(members.begin(), members.end(), [](const Toggle* t) { return t->IsOn(); });
    return found == members.end() ? -1 : static_cast<int>(found - members.begin());
}

void ToggleGroup::Choose(int index) {
    const std::vector<Toggle*> members = Members();
    if (index >= 0 && index < static_cast<int>(members.size())) members[static_cast<std::size_t>(index)]->SetOn(true);
}

void ToggleGroup::ChooseQuietly(int index) {
    const std::vector<Toggle*> members = Members();
    if (index >= 0 && index < static_cast<int>(members.size()))
        members[static_cast<std::size_t>(index)]->SetQuietly(true);
}

void ToggleGroup::SwitchedOn(Toggle& toggle, bool quietly) {
    std::vector<Ref<Toggle>> others;
    for (Toggle* member : Members())
        if (member != &toggle && member->IsOn()) others.emplace_back(member);
    for (const Ref<Toggle>& other : others) {
        if (!other) continue;
        if (quietly) other->SetQuietly(false);
        else other->SetOn(false);
    }
}

}  // namespace engine
