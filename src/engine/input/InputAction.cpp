/*
 * Turns keys, pointer and wheel into values of actions and tells listeners when they change. In
 * each frame Input calls StartFrame, which clears the marks and corrects what no longer holds,
 * then TakeKey for each key that goes down or up, and TakePointer last. They set values through
 * Change, which compares old and new and raises the events; only ResetAll sets them silently.
 */
#include "engine/input/InputAction.h"

#include "engine/data/describe.h"
#include "engine/input/Input.h"

#include <algorithm>

namespace engine {

REGISTER_ASSET(InputAction)

namespace {

std::vector<Ref<InputAction>> all;

}  // namespace

void InputAction::WhenLoaded() {
    // Remembers the settings as loaded, before the player changes them, for ResetKeys and ResetAll
    // to return to.
    defaults = {keys, axes, scale, enabled};
    std::erase_if(all, [](const Ref<InputAction>& action) { return !action; });
    all.emplace_back(this);
}

Vec2 InputAction::Value2() const { return IsEnabled() ? value * scale : Vec2(0); }

std::vector<InputAction*> InputAction::InGroup(std::string_view name) {
    std::vector<InputAction*> found = Assets::All<InputAction>();
    std::erase_if(found, [&](const InputAction* action) { return action->group != name; });
    return found;
}

Key InputAction::MainKey() const {
    if (!keys.empty()) return keys.front();
    return axes.empty() ? Key::None : axes.begin()->first;
}

std::string InputAction::KeyText() const {
    if (axes.empty()) return KeyLabel(MainKey());
    std::vector<std::pair<Key, Vec2>> inOrder(axes.begin(), axes.end());
    // Ranks up, left, down, right, so that the label names the keys in this order however the map
    // sorts them.
    const auto place = [](Vec2 way) { return way.y > 0 ? 0 : way.x < 0 ? 1 : way.y < 0 ? 2 : 3; };
    std::stable_sort(inOrder.begin(), inOrder.end(),
                     [&](const auto& a, const auto& b) { return place(a.second) < place(b.second); });
    std::string text;
    for (const auto& [key, way] : inOrder) text += (text.empty() ? "" : "/") + KeyLabel(key);
    return text;
}

void InputAction::Rebind(Key old, Key next) {
    std::replace(keys.begin(), keys.end(), old, next);
    // The key of a map's entry can't be changed in place, so the entry is taken out, renamed and
    // put back with its direction.
    if (auto axis = axes.extract(old)) {
        axis.key() = next;
        axes.insert(std::move(axis));
    }
}

void InputAction::ResetKeys() {
    keys = defaults.keys;
    axes = defaults.axes;
}

void InputAction::Change(Vec2 next) {
    if (next == value) return;
    const bool was = value != Vec2(0), is = next != Vec2(0);
    // Set before any event is raised, so that listeners read the new value. From (0, 0) to (1, 0)
    // raises started and performed, on to (1, 1) only performed, and back to (0, 0) cancelled.
    value = next;
    if (is) {
        if (!was) {
            startedNow = true;
            started.Raise(this);
        }
        performed.Raise(this);
    } else {
        cancelledNow = true;
        cancelled.Raise(this);
    }
}

/// Unlike a position, the same movement twice is news.
void InputAction::Move(Vec2 movement) {
    if (movement != Vec2(0) && movement == value) performed.Raise(this);
    else Change(movement);
}

bool InputAction::AnyKeyDown() const { return std::any_of(keys.begin(), keys.end(), &Input::IsDown); }

Vec2 InputAction::SumOfAxes() const {
    Vec2 sum{0};
    for (const auto& [key, way] : axes)
        if (Input::IsDown(key)) sum += way;
    return sum;
}

void InputAction::StartFrame() {
    // Goes through a copy, since a listener may load another action, and WhenLoaded changes `all`.
    for (const Ref<InputAction>& action : std::vector(all)) {
        if (!action) continue;
        action->startedNow = action->cancelledNow = false;
        const bool isButton = !action->keys.empty();
        // TakeKey passes over disabled actions, so one switched off while held is let go here, as
        // is a button whose keys were exchanged. When an action is switched on with its key
        // already held, axes start at once, but a button waits for a new press.
        if (!action->IsEnabled() || (isButton && !action->AnyKeyDown())) action->Change(Vec2(0));
        else if (!isButton && action->source == InputSource::Keys) action->Change(action->SumOfAxes());
    }
}

void InputAction::TakeKey(Key key, bool down) {
    for (const Ref<InputAction>& action : std::vector(all)) {
        if (!action || !action->IsEnabled()) continue;
        // Input marks the key before it calls this, so the sum includes it: (0, 1) and (0, -1)
        // held together give zero, which cancels.
        if (action->axes.contains(key)) action->Change(action->SumOfAxes());
        else if (std::find(action->keys.begin(), action->keys.end(), key) == action->keys.end()) continue;
        else if (down) action->Change({1, 0});
        else if (!action->AnyKeyDown()) action->Change(Vec2(0));
    }
}

void InputAction::TakePointer(Vec2 position, Vec2 movement, Vec2 wheel) {
    for (const Ref<InputAction>& action : std::vector(all)) {
        if (!action || !action->IsEnabled()) continue;
        switch (action->source) {
            case InputSource::Keys:
                break;
            case InputSource::PointerPosition:
                action->Change(position);
                break;
            case InputSource::PointerMovement:
                action->Move(movement);
                break;
            case InputSource::Wheel:
                action->Move(wheel);
                break;
        }
    }
}

void InputAction::ResetAll() {
    for (const Ref<InputAction>& action : all) {
        if (!action) continue;
        action->ResetKeys();
        action->scale = action->defaults.scale;
        action->enabled = action->defaults.enabled;
        action->blocks = 0;
        // Bypasses Change, so nobody hears `cancelled` for an action that was still held.
        action->value = Vec2(0);
        action->startedNow = action->cancelledNow = false;
    }
}

}  // namespace engine
