#pragma once

#include "engine/object/Component.h"

#include <coroutine>
#include <exception>
#include <functional>
#include <memory>

namespace engine {

class Tween;

namespace detail {
struct RunningRoutine;
}

/// Something that goes on over many frames. Write it as a member function that waits, start it with StartRoutine:
///
///     Routine TrashBin::Swallow(Ref<Carryable> box) {
///         co_await Seconds(closeDelay);
///         co_await Shut();                      // another routine, to its end
///         co_await Tween::Scale(box->GetTransform(), 0, 0.3f);
///         co_await Until([this] { return lidClosed; });
///         if (box) Destroy(&box->Object());
///     }
///
/// Pass parameters by value: a reference may be gone when the routine goes on. It may throw; that ends it, with a line
/// in the log. Everything in it is destroyed when it is stopped.
class [[nodiscard]] Routine {
public:
    struct promise_type;
    using Handle = std::coroutine_handle<promise_type>;

    Routine(Routine&& other) noexcept : handle(std::exchange(other.handle, {})) {}
    Routine& operator=(Routine&& other) noexcept {
        std::swap(handle, other.handle);
        return *this;
    }
    ~Routine() {
        if (handle) handle.destroy();
    }

    // co_await otherRoutine
    bool await_ready() const { return false; }
    void await_suspend(Handle caller);
    void await_resume();

private:
    friend class Routines;
    explicit Routine(Handle h) : handle(h) {}
    Handle handle;
};

/// A started routine, to ask or to stop. Harmless once it has ended.
class RoutineRef {
public:
    RoutineRef() = default;
    bool IsRunning() const;
    void Stop();

private:
    friend class Routines;
    friend struct Routine::promise_type;
    std::weak_ptr<detail::RunningRoutine> running;
};

// What a routine can wait for.
struct NextFrame {};
struct EndOfFrame {};  // after drawing
struct FixedStep {};
struct Seconds {
    float seconds;
};  // of game time
struct RealSeconds {
    float seconds;
};
namespace detail {
/// Inside a co_await, GCC 12 copies a lambda byte by byte, which breaks a Ref or a string that it captures.
template <class F>
constexpr bool safeInAwait = std::is_lvalue_reference_v<F> || std::is_trivially_copyable_v<F>;
}  // namespace detail

struct Until {  // looked at once a frame
    template <class F>
    explicit Until(F&& condition) : condition(std::forward<F>(condition)) {
        static_assert(detail::safeInAwait<F>, "Name this lambda in the line before: const auto done = [box] { ... };");
    }
    std::function<bool()> condition;
};
struct While {
    template <class F>
    explicit While(F&& condition) : condition(std::forward<F>(condition)) {
        static_assert(detail::safeInAwait<F>, "Name this lambda in the line before: const auto busy = [box] { ... };");
    }
    std::function<bool()> condition;
};

namespace detail {
enum class WaitKind { None, NextFrame, EndOfFrame, FixedStep, Seconds, RealSeconds, Until, Routine };

struct RunningRoutine {
    Ref<Component> owner;
    std::string ownerName;              // for the log
    Routine::Handle root{}, current{};  // the outermost frame and the one that runs
    WaitKind wait = WaitKind::None;
    double until = 0;
    std::function<bool()> condition;
    std::weak_ptr<RunningRoutine> other;
    bool inside = false, stopped = false;
    ~RunningRoutine() {
        if (root) root.destroy();
    }
};
}  // namespace detail

struct Routine::promise_type {
    detail::RunningRoutine* running = nullptr;
    Handle caller{};
    std::exception_ptr failure;

    Routine get_return_object() { return Routine(Handle::from_promise(*this)); }
    std::suspend_always initial_suspend() noexcept { return {}; }
    std::suspend_always final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception() { failure = std::current_exception(); }

    std::suspend_always Wait(detail::WaitKind kind, double until = 0);
    std::suspend_always await_transform(NextFrame) { return Wait(detail::WaitKind::NextFrame); }
    std::suspend_always await_transform(EndOfFrame) { return Wait(detail::WaitKind::EndOfFrame); }
    std::suspend_always await_transform(FixedStep) { return Wait(detail::WaitKind::FixedStep); }
    std::suspend_always await_transform(Seconds s);
    std::suspend_always await_transform(RealSeconds s);
    std::suspend_always await_transform(Until u);
    std::suspend_always await_transform(While w);
    std::suspend_always await_transform(const RoutineRef& other);
    std::suspend_always await_transform(const Tween& tween);  // until it has ended or was stopped
    /// Work beside the game, a request, a window for choosing files: until it is done.
    template <class T>
    requires requires(T& task) { task.IsDone(); }
    std::suspend_always await_transform(const std::shared_ptr<T>& task) {
        const auto done = [task] { return task->IsDone(); };
        return await_transform(Until(done));
    }
    Routine&& await_transform(Routine&& inner) { return std::move(inner); }
};

/// Runs all routines; the frame loop calls it.
class Routines {
public:
    static RoutineRef Start(Component& owner, Routine routine);
    static void StopAll(const Component& owner);
    static void RunFrame();
    static void RunStep();
    static void RunEndOfFrame();
    /// Destroys what has ended; must come before the memory of destroyed owners is freed.
    static void Sweep();
    static void Clear();
    static std::size_t Count();

private:
    static void Resume(const std::shared_ptr<detail::RunningRoutine>& running);
    static void RunAll(bool (*due)(detail::RunningRoutine&));
};

}  // namespace engine
