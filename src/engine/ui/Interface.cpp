#include "engine/ui/Interface.h"

#include "engine/base/log.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Renderer.h"
#include "engine/input/Input.h"
#include "engine/object/Transform.h"
#include "engine/physics/Collider.h"
#include "engine/physics/physics.h"
#include "engine/text/text.h"
#include "engine/time/Time.h"
#include "engine/ui/Control.h"
#include "engine/ui/PanelMotion.h"
#include "engine/ui/Scroll.h"
#include "engine/ui/Stage.h"
#include "engine/ui/Surface.h"

#include <algorithm>

namespace engine {
namespace {

constexpr float dragFrom = 6;         // pixels that a press must move before it is a drag
constexpr double doubleClick = 0.35;  // seconds
constexpr double oneAct = 0.5;        // seconds from the first of several quick clicks
constexpr double hammering = 0.25;    // seconds from each to the next, if there are more; they go on as one act
constexpr double longestAct = 1.5;
constexpr double never = -1e9;

/// Quick clicks at one place, without moving away, are one act, and count for what stood there when it began: a button
/// that has come in place of the first one, such as the next window's cross, gets none.
struct Act {
    Ref<SceneObject> target;
    bool onInterface = false;
    Vec2 at{0};
    double since = never, last = never;
    bool anywhere = false;  // the pointer was locked meanwhile, and comes back at another place
};

struct Press {
    Ref<SceneObject> object;  // who got it
    Ref<SceneObject> dragged;
    Act act;
    Vec2 at{0};
    bool down = false, dragging = false;
    double lastClick = -1;
    int clicks = 0;
};

struct State {
    std::vector<Ref<SceneObject>> entered;  // from the thing under the pointer up the tree
    Press presses[3];
    Ref<Control> focused;
    bool byKeys = false;
    bool overInterface = false;
};
State state;

/// Calls something of every target on an object; one that throws is logged.
template <class Call>
void Tell(SceneObject* object, Call call) {
    std::vector<Ref<PointerTarget>> targets;  // a call may destroy the next one
    if (object)
        for (PointerTarget* target : object->GetComponents<PointerTarget>()) targets.emplace_back(target);
    for (const Ref<PointerTarget>& target : targets) {
        const auto* component = dynamic_cast<Component*>(target.Get());
        if (!component || !component->IsActiveAndEnabled()) continue;
        const std::string name = component->Object().Path();
        try {
            call(*target);
        } catch (const std::exception& e) {
            LogError(name, " failed to handle the pointer: ", e.what());
        }
    }
}

template <class Fits>
SceneObject* FindUp(SceneObject* from, Fits fits) {
    for (; from; from = from->Parent())
        for (PointerTarget* target : from->GetComponents<PointerTarget>())
            if (dynamic_cast<Component*>(target)->IsActiveAndEnabled() && fits(*target)) return from;
    return nullptr;
}

const Stage::Spot* SpotAt(Vec2 pixel) {
    Stage::Refresh();
    const auto& stages = Stage::All();
    for (auto stage = stages.rbegin(); stage != stages.rend(); ++stage)
        if (const Stage::Spot* spot = (*stage)->At(pixel)) return spot;
    return nullptr;
}

/// The nearest thing that the foremost camera sees there. Who walks about isn't in the way: from a seat one looks past
/// one's own body.
SceneObject* ColliderAt(Vec2 pixel, Vec3& point) {
    const std::vector<Camera*> cameras = Camera::InOrder();
    for (auto camera = cameras.rbegin(); camera != cameras.rend(); ++camera) {
        if ((*camera)->target) continue;
        Ray ray = (*camera)->ScreenRay(pixel);
        while (const auto hit = Physics::Raycast(ray, (*camera)->farthest, (*camera)->layers)) {
            point = hit->point;
            if (!dynamic_cast<CapsuleMover*>(hit->collider.Get())) return &hit->collider->Object();
            ray.origin = hit->point + ray.direction * 0.01f;  // a ray that begins in something doesn't hit it
        }
    }
    return nullptr;
}

void Hover(SceneObject* object, const PointerEvent& event) {
    std::vector<Ref<SceneObject>> now;
    for (SceneObject* o = object; o; o = o->Parent())
        if (o->GetComponent<PointerTarget>()) now.emplace_back(o);
    const std::vector<Ref<SceneObject>> before = std::exchange(state.entered, now);
    const auto has = [](const std::vector<Ref<SceneObject>>& all, const SceneObject* o) {
        return std::any_of(all.begin(), all.end(), [&](const auto& one) { return one.Get() == o; });
    };
    for (const auto& o : before)
        if (o && !has(now, o)) Tell(o, [&](PointerTarget& t) { t.PointerLeft(event); });
    for (const auto& o : now)
        if (o && !has(before, o)) Tell(o, [&](PointerTarget& t) { t.PointerEntered(event); });
}

/// Whether a press is meant for this target, and not for what was there a moment ago.
bool IsMeant(Act& act, SceneObject* target, Vec2 at, bool onInterface) {
    const double now = Time::realNow, before = std::exchange(act.last, now);
    const bool isSameAct = now < act.since + oneAct || (now < before + hammering && now < act.since + longestAct);
    const bool isSameTarget = target == act.target.Get() && (target || !act.anywhere);
    const bool mayHaveOpened = !Input::IsPointerLocked() && (act.anywhere || act.onInterface || onInterface);
    if (isSameAct && !isSameTarget && mayHaveOpened) return false;
    act = {target, onInterface, at, now, now};
    return true;
}

/// It is only seen to go: it still covers what is behind, so that a quick second click doesn't end there either, and
/// takes no more clicks or keys itself.
bool IsClosing(const SceneObject& object) {
    for (const SceneObject* o = &object; o; o = o->Parent())
        if (const auto* motion = o->GetComponent<PanelMotion>(); motion && motion->IsEnabled() && !motion->IsOpen())
            return true;
    return false;
}

/// What lies somewhere on the screen.
struct Under {
    Ref<SceneObject> object;  // none where something closes: it covers what is behind it
    bool onInterface = false;
};

Under LookAt(PointerEvent& event) {
    Under under;
    if (!Input::IsPointerLocked()) {
        if (const Stage::Spot* spot = SpotAt(event.position)) {
            if (!IsClosing(spot->element->Object())) under.object = &spot->element->Object();
            under.onInterface = true;
        } else under.object = ColliderAt(event.position, event.point);
    }
    event.object = under.object;
    return under;
}

void HandleButton(int button, Under under, PointerEvent event) {
    Press& press = state.presses[button];
    const Key key = static_cast<Key>(static_cast<int>(Key::Mouse0) + button);
    event.button = button;
    const bool isNew = Input::WentDown(key);
    const Vec2 now = event.position;
    // In a long frame the pointer has moved on since the button went down or up.
    const auto goTo = [&](Vec2 position) {
        if (position == event.position) return;
        event.position = position;
        under = LookAt(event);
    };
    if (!press.act.anywhere && glm::length((isNew ? Input::PointerWhenDown(key) : now) - press.act.at) >= dragFrom)
        press.act.since = press.lastClick = never;
    const auto release = [&] {
        press.down = false;
        event.pressedAt = press.at;
        Tell(press.object, [&](PointerTarget& t) { t.PointerReleased(event); });
        if (press.dragging) Tell(press.dragged, [&](PointerTarget& t) { t.DragEnded(event); });
    };
    if (isNew) {
        if (press.down) {  // let go and pressed again within one frame
            goTo(Input::PointerWhenUp(key));
            release();
        }
        goTo(Input::PointerWhenDown(key));
        press.down = true;
        press.dragging = false;
        press.at = event.pressedAt = event.position;
        press.object = FindUp(under.object, [](const PointerTarget& t) { return t.TakesPress(); });
        const bool isMeant = IsMeant(press.act, press.object, press.at, under.onInterface);
        if (!isMeant) press.object = under.object = nullptr;
        press.dragged =
            button == 0 ? FindUp(under.object, [](const PointerTarget& t) { return t.TakesDrag(); }) : nullptr;
        state.byKeys = false;
        const bool onFocused =
            press.object && state.focused && press.object->GetTransform().IsChildOf(state.focused->GetTransform());
        if (isMeant && !onFocused) Interface::SetFocus(nullptr);
        Tell(press.object, [&](PointerTarget& t) { t.PointerPressed(event); });
    }
    if (!press.down) return;
    goTo(Input::IsDown(key) ? now : Input::PointerWhenUp(key));
    event.pressedAt = press.at;
    if (press.dragged) {
        if (!press.dragging && glm::length(event.position - press.at) >= dragFrom) {
            press.dragging = true;
            Tell(press.dragged, [&](PointerTarget& t) { t.DragBegan(event); });
        }
        if (press.dragging && event.moved != Vec2(0)) Tell(press.dragged, [&](PointerTarget& t) { t.Dragged(event); });
    }
    if (Input::IsDown(key)) return;
    release();
    const Ref<SceneObject> object = press.object;
    const bool tookDrag = press.dragging && press.dragged.Get() != object.Get();
    const bool isStillThere =
        object && FindUp(under.object, [](const PointerTarget& t) { return t.TakesPress(); }) == object.Get();
    if (!isStillThere || tookDrag) return;
    press.clicks = Time::realNow - press.lastClick < doubleClick ? press.clicks + 1 : 1;
    press.lastClick = Time::realNow;
    event.clicks = press.clicks;
    Tell(object, [&](PointerTarget& t) { t.PointerClicked(event); });
}

/// Nothing lies over the middle of it.
bool IsReachable(const Component& graphic) {
    const Element* element = graphic.GetComponent<Element>();
    const Stage::Spot* spot = element && element->GetCanvas() ? SpotAt(element->ScreenCenter()) : nullptr;
    return spot && !IsClosing(spot->element->Object()) &&
           spot->element->GetTransform().IsChildOf(graphic.GetTransform());
}

/// Whether keys may bring the focus there. What is scrolled out of sight comes back into it.
bool CanFocus(const Control& control) {
    const Scroll* list = control.GetComponentInParent<Scroll>();
    return control.IsInteractable() && (IsReachable(control) || (list && IsReachable(*list)));
}

void MoveFocus(Int2 way, bool inOrder) {
    struct Candidate {
        Control* control;
        Vec2 center;
    };
    std::vector<Candidate> all;
    Stage::Refresh();  // a click of this frame may have changed screens; asking below must not lay them out anew
    for (const auto& stage : Stage::All())
        if (stage->GetCanvas().place == CanvasPlace::Screen)
            for (const Stage::Spot& spot : stage->Spots())
                if (Control* control = spot.element->GetComponent<Control>();
                    control && !spot.over && CanFocus(*control))
                    all.push_back({control, spot.element->ScreenCenter()});
    if (all.empty()) return;
    state.byKeys = true;
    const auto now =
        std::find_if(all.begin(), all.end(), [](const Candidate& c) { return c.control == state.focused.Get(); });
    if (now == all.end()) return Interface::SetFocus(all.front().control);
    if (inOrder) {
        const auto count = static_cast<std::ptrdiff_t>(all.size());
        const auto next = ((now - all.begin()) + way.x + count) % count;
        return Interface::SetFocus(all[static_cast<std::size_t>(next)].control);
    }
    Control* best = nullptr;
    float shortest = 1e9f;
    for (const Candidate& c : all) {
        const Vec2 to = c.center - now->center;
        const float along = glm::dot(to, Vec2(way)),
                    aside = std::abs(to.x * static_cast<float>(way.y) - to.y * static_cast<float>(way.x));
        if (along < 4) continue;
        if (const float cost = along + aside * 2; cost < shortest) {
            shortest = cost;
            best = c.control;
        }
    }
    if (best) Interface::SetFocus(best);
}

void HandleKeys() {
    if (Input::IsPointerLocked() || Input::IsTyping()) return;
    if (state.focused && IsClosing(state.focused->Object())) Interface::SetFocus(nullptr);
    constexpr std::pair<Key, Int2> arrows[] = {
        {Key::Left, {-1, 0}}, {Key::Right, {1, 0}}, {Key::Up, {0, 1}}, {Key::Down, {0, -1}}};
    for (const auto& [key, way] : arrows) {
        if (!Input::WentDown(key)) continue;
        if (state.focused && state.focused->IsInteractable() && Interface::StepFocused(way)) state.byKeys = true;
        else MoveFocus(way, false);
    }
    if (Input::WentDown(Key::Tab))
        MoveFocus({Input::IsDown(Key::LeftShift) || Input::IsDown(Key::RightShift) ? -1 : 1, 0}, true);
    if (state.byKeys && state.focused && state.focused->IsInteractable() &&
        (Input::WentDown(Key::Enter) || Input::WentDown(Key::KeypadEnter) || Input::WentDown(Key::Space)))
        Interface::SubmitFocused();
}

/// How much of the world there is to draw behind the screens that are open.
Renderer::Backdrop BackdropNow() {
    constexpr double renewed = 0.5;  // seconds: settings may change what is seen behind a scrim
    static double lastLive = 0;
    // A second camera shows something on a screen, or in front of it.
    if (Camera::InOrder().size() > 1 || Stage::All().empty()) return Renderer::Backdrop::Live;
    const Stage& screen = *Stage::All().back();
    const Canvas& canvas = screen.GetCanvas();
    bool isDimmed = false;
    for (const Stage::Spot& spot : screen.Spots()) {
        if (canvas.place != CanvasPlace::Screen || spot.over || spot.alpha < 1 || !spot.straight) continue;
        const Surface* surface = spot.element->GetComponent<Surface>();
        const bool coversAll =
            spot.element->Size() == canvas.Size() && glm::length(spot.element->ToScreen(Vec2(0))) < 0.5f;
        if (!surface || !surface->IsEnabled() || !coversAll) continue;
        if (surface->IsSolid()) return Renderer::Backdrop::None;
        isDimmed = isDimmed || surface->kind == SurfaceKind::Scrim;
    }
    if (isDimmed && Time::scale == 0 && Time::realNow - lastLive < renewed) return Renderer::Backdrop::Kept;
    lastLive = Time::realNow;
    return Renderer::Backdrop::Live;
}

}  // namespace

SceneObject* Interface::ObjectAt(Vec2 pixel) {
    if (const Stage::Spot* spot = SpotAt(pixel)) return &spot->element->Object();
    Vec3 point;
    return ColliderAt(pixel, point);
}

bool Interface::HasPointer() { return state.overInterface; }
Control* Interface::Focused() { return state.focused; }
bool Interface::ShowsFocus() { return state.byKeys; }
bool Interface::RightToLeft() { return IsRightToLeft(Texts::Language()); }

void Interface::SetFocus(Control* control) {
    const Ref<Control> before = state.focused;
    if (before.Get() == control) return;
    state.focused = control;
    if (before) {
        before->FocusChanged(false);
        before->onFocusLost.Raise();
    }
    if (control && state.focused.Get() == control) {
        Scroll* list = state.byKeys ? control->GetComponentInParent<Scroll>() : nullptr;
        if (list && control->GetComponent<Element>()) list->Show(*control->GetComponent<Element>());
        control->FocusChanged(true);
        control->onFocus.Raise();
    }
}

std::vector<std::string> Interface::Texts(const SceneObject* under) {
    Stage::Refresh();
    std::vector<std::string> texts;
    for (const auto& stage : Stage::All())
        for (const Stage::Spot& spot : stage->Spots()) {
            if (spot.over || (under && !spot.element->GetTransform().IsChildOf(under->GetTransform()))) continue;
            for (const Graphic* graphic : spot.element->Object().GetComponents<Graphic>())
                if (std::string text = graphic->IsEnabled() ? graphic->ShownText() : ""; !text.empty())
                    texts.push_back(std::move(text));
        }
    return texts;
}

bool Interface::StepFocused(Int2 way) { return state.focused && state.focused->Step(way); }
void Interface::SubmitFocused() {
    if (state.focused) state.focused->Submit();
}

void Interface::UsedByKey() {
    for (Press& press : state.presses) press.act = {nullptr, false, {}, Time::realNow, Time::realNow, true};
}

void Interface::HandleInput() {
    PointerEvent event;
    event.position = Input::PointerPosition();
    event.moved = Input::PointerMovement();
    event.scroll = Input::Wheel().y;
    const Under under = LookAt(event);
    state.overInterface = under.onInterface;
    Hover(under.object, event);
    for (int button = 0; button < 3; ++button) {
        HandleButton(button, under, event);
        if (Input::IsPointerLocked()) state.presses[button].act.anywhere = true;
    }
    if (event.scroll != 0)
        for (SceneObject* o = under.object; o; o = o->Parent()) {
            bool taken = false;
            Tell(o, [&](PointerTarget& t) { taken = t.PointerScrolled(event) || taken; });
            if (taken) break;
        }
    HandleKeys();
}

void Interface::Arrange() {
    Stage::Refresh(true);
    Renderer::backdrop = BackdropNow();
}

void Interface::Clear() {
    state = {};
    Stage::Clear();
}

}  // namespace engine
