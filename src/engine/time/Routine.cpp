/*
 * Keeps started coroutines in one list and goes on with those whose wait is over. A co_await for a
 * moment or an event ends in Wait, which notes the reason in the RunningRoutine. RunFrame, RunStep
 * and RunEndOfFrame each give RunAll a test for their own kinds of wait, and Resume runs a due
 * routine up to its next one. Stopping just sets a mark; Sweep later takes marked routines off the
 * list, so that their frames can be destroyed.
 */
#include "engine/time/Routine.h"

#include "engine/base/log.h"
#include "engine/data/Type.h"
#include "engine/time/Time.h"
#include "engine/time/Tween.h"

#include <algorithm>
#include <vector>

namespace engine {
namespace {

std::vector<std::shared_ptr<detail::RunningRoutine>> routines;

}  // namespace

// Waiting

std::suspend_always Routine::promise_type::Wait(detail::WaitKind kind, double until) {
    running->wait = kind;
    running->until = until;
    return {};
}
std::suspend_always Routine::promise_type::await_transform(Seconds s) {
    return Wait(detail::WaitKind::Seconds, Time::now + s.seconds);
}
std::suspend_always Routine::promise_type::await_transform(RealSeconds s) {
    return Wait(detail::WaitKind::RealSeconds, Time::realNow + s.seconds);
}
// The condition is looked at in RunFrame, so even one that already holds suspends the routine
// first.
std::suspend_always Routine::promise_type::await_transform(Until u) {
    running->condition = std::move(u.condition);
    return Wait(detail::WaitKind::Until);
}
std::suspend_always Routine::promise_type::await_transform(While w) {
    const auto over = [condition = std::move(w.condition)] { return !condition(); };
    return await_transform(Until(over));
}
std::suspend_always Routine::promise_type::await_transform(const RoutineRef& other) {
    running->other = other.running;
    return Wait(detail::WaitKind::Routine);
}

std::suspend_always Routine::promise_type::await_transform(const Tween& tween) {
    const auto over = [tween] { return !tween.IsRunning(); };
    return await_transform(Until(over));
}

// The inner routine joins the caller's RunningRoutine. `wait` stays None here, which tells the
// loop in Resume to go straight on with the new `current`, without losing a frame.
void Routine::await_suspend(Handle caller) {
    detail::RunningRoutine* running = caller.promise().running;
    handle.promise().running = running;
    handle.promise().caller = caller;
    running->current = handle;  // Resume goes on there
}

// Runs in the caller once the inner routine is done, so the inner exception comes out at the
// co_await and can be caught there.
void Routine::await_resume() {
    if (handle.promise().failure) std::rethrow_exception(handle.promise().failure);
}

// Running

bool RoutineRef::IsRunning() const {
    const auto r = running.lock();
    return r && !r->stopped;
}

void RoutineRef::Stop() {
    if (const auto r = running.lock()) r->stopped = true;
}

// Takes the first step before returning. If the owner is switched off, the reference stays empty
// and the routine is destroyed without having run, as its frame still waits at its beginning.
RoutineRef Routines::Start(Component& owner, Routine routine) {
    RoutineRef ref;
    if (!owner.Object().IsActiveInTree()) {
        LogWarning("A routine was not started: ", owner.Object().Path(), " is switched off");
        return ref;
    }
    auto running = std::make_shared<detail::RunningRoutine>();
    running->owner = &owner;
    const Type* type = Types::Of(owner);
    running->ownerName = Text(type ? type->name : typeid(owner).name(), " on ", owner.Object().Path());
    // The frame changes hands: with its handle emptied, ~Routine doesn't destroy it as well.
    running->root = running->current = std::exchange(routine.handle, {});
    running->root.promise().running = running.get();
    owner.hasRoutines = true;
    routines.push_back(running);
    ref.running = running;
    Resume(running);
    return ref;
}

// `wait` is cleared first, because the loop takes any other value as a request to suspend. An
// inner routine that finishes hands over to its caller; when the outermost one finishes, the whole
// run counts as stopped.
void Routines::Resume(const std::shared_ptr<detail::RunningRoutine>& r) {
    r->wait = detail::WaitKind::None;
    r->inside = true;
    while (r->wait == detail::WaitKind::None && !r->stopped) {
        r->current.resume();
        if (!r->current.done()) continue;  // it waits, or an inner one is next
        if (const Routine::Handle caller = r->current.promise().caller) {
            r->current = caller;
            continue;
        }
        r->stopped = true;
        if (const std::exception_ptr failure = r->current.promise().failure) try {
                std::rethrow_exception(failure);
            } catch (const std::exception& e) {
                LogError(r->ownerName, ", routine: ", e.what());
            } catch (...) {
                LogError(r->ownerName, ", routine: failed without saying why");
            }
    }
    r->inside = false;
}

void Routines::RunAll(bool (*due)(detail::RunningRoutine&)) {
    const std::size_t count = routines.size();  // new ones have had their first step
    for (std::size_t i = 0; i < count; ++i) {
        // A copy of the pointer, since a resumed routine may start others and make the vector move
        // its elements.
        const auto r = routines[i];
        if (r->inside) continue;
        if (!r->owner) r->stopped = true;
        try {
            if (!r->stopped && due(*r)) Resume(r);
        } catch (const std::exception& e) {  // a condition
            LogError(r->ownerName, ", routine: ", e.what());
            r->stopped = true;
        }
    }
    Sweep();
}

// A routine that is inside Resume stays in the list even when stopped, because its frame is still
// executing. A later call takes it out.
void Routines::Sweep() {
    // Destroying a routine runs destructors that may start or stop others, so the list is settled first.
    std::vector<std::shared_ptr<detail::RunningRoutine>> ended;
    std::erase_if(routines, [&](const auto& r) {
        if (!r->stopped || r->inside) return false;
        ended.push_back(r);
        return true;
    });
}

void Routines::RunFrame() {
    RunAll([](detail::RunningRoutine& r) {
        switch (r.wait) {
            case detail::WaitKind::NextFrame:
                return true;
            case detail::WaitKind::Seconds:
                return Time::Reached(r.until);
            case detail::WaitKind::RealSeconds:
                return Time::realNow >= r.until - 1e-5;
            case detail::WaitKind::Until:
                return r.condition();
            case detail::WaitKind::Routine: {
                // An empty reference, or one whose routine is already destroyed, counts as ended.
                const auto other = r.other.lock();
                return !other || other->stopped;
            }
            default:
                return false;
        }
    });
}
void Routines::RunStep() {
    RunAll([](detail::RunningRoutine& r) { return r.wait == detail::WaitKind::FixedStep; });
}
void Routines::RunEndOfFrame() {
    RunAll([](detail::RunningRoutine& r) { return r.wait == detail::WaitKind::EndOfFrame; });
}

void Routines::StopAll(const Component& owner) {
    for (const auto& r : routines)
        if (r->owner.Get() == &owner) r->stopped = true;
}

void Routines::Clear() { const auto ended = std::exchange(routines, {}); }

std::size_t Routines::Count() {
    return static_cast<std::size_t>(
        std::count_if(routines.begin(), routines.end(), [](const auto& r) { return !r->stopped; }));
}

}  // namespace engine
