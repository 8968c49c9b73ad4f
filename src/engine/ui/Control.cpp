/*
 * Keeps the state that operable elements share: hover, press, focus and whether they can be used.
 * Pointer events set plain flags at once and start soft switches, which work out their position
 * from real time whenever they are asked, so nothing has to be updated each frame.
 */
#include "engine/ui/Control.h"

#include "engine/data/describe.h"
#include "engine/sound/Sound.h"
#include "engine/time/Time.h"
#include "engine/ui/Brush.h"
#include "engine/ui/Group.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Surface.h"

namespace engine {

void SoftSwitch::Set(bool to, const char* newMotion) {
    if (to == on) return;
    // Has to be read before the other fields change, as Now() depends on them. A switch turned
    // back at 0.4 thus starts from 0.4 and doesn't jump.
    from = Now();
    on = to;
    motion = newMotion;
    since = Time::realNow;
}

void SoftSwitch::Jump(bool to) {
    *this = {};
    // The reset has put `since` far into the past, so Now() gives the goal at once.
    on = to;
}

float SoftSwitch::Now() const {
    const float goal = on ? 1 : 0;
    const std::string path = std::string("motion.") + motion;
    const double past = Time::realNow - since;
    // After a second a motion counts as finished, whatever length the theme gives it.
    if (past > 1 || Theme::calm) return goal;
    return from + (goal - from) * Theme::Ease(Theme::Word(path + ".curve"),
                                              static_cast<float>(past) / Theme::Number(path + ".seconds"));
}

bool Control::IsInteractable() const {
    if (!interactable || !IsActiveAndEnabled()) return false;
    // Begins at the control's own object, so a group beside it counts too; groups that are not
    // enabled are passed over.
    for (const SceneObject* o = &Object(); o; o = o->Parent())
        if (const Group* group = o->GetComponent<Group>(); group && group->IsEnabled() && !group->interactable)
            return false;
    return true;
}

bool Control::IsFocused() const { return Interface::Focused() == this; }
void Control::Focus() { Interface::SetFocus(this); }

void Control::PointerEntered(const PointerEvent&) {
    // Noted even when it can't be used, but without motion, sound or event.
    hovered = true;
    if (!IsInteractable()) return;
    hover.Set(true, "hover");
    Sound::Play("ui/hover");
    onHover.Raise();
}

void Control::PointerLeft(const PointerEvent&) {
    hovered = false;
    hover.Set(false, "hover");
    onLeave.Raise();
}

void Control::PointerPressed(const PointerEvent& e) {
    if (e.button != 0 || !IsInteractable()) return;
    pressed = true;
    press.Set(true, "press");
    Focus();
}

void Control::PointerReleased(const PointerEvent& e) {
    // Doesn't ask whether it can be used: a control switched off while held must still come up
    // again.
    if (e.button != 0) return;
    pressed = false;
    press.Set(false, "release");
}

void Control::WhenDisabled() {
    hovered = pressed = false;
    hover = press = {};
    if (IsFocused()) Interface::SetFocus(nullptr);
}

void Control::PaintFocus(Brush& brush, Rect area, float radius) const {
    if (!IsFocused() || !Interface::ShowsFocus()) return;
    const float width = Theme::Number("button.focus.width"), gap = Theme::Number("button.focus.gap") + width;
    const Surface* ground = Object().GetComponentInParent<Surface>();
    // Relies on the order of SurfaceKind: the kinds up to Well count as paper.
    const bool onPaper = ground && ground->kind <= SurfaceKind::Well;
    brush.Box({area.x - gap, area.y - gap, area.width + 2 * gap, area.height + 2 * gap}, radius + gap,
              Color{0, 0, 0, 0}, width,
              Theme::GetColor(Theme::Word(onPaper ? "button.focus.onPaper" : "button.focus.onWorld")));
}

}  // namespace engine
