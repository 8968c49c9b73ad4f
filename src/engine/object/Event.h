#pragma once

#include "engine/object/Ref.h"

#include <algorithm>
#include <array>
#include <cstdint>
#include <cstring>
#include <functional>
#include <memory>
#include <string>
#include <variant>
#include <vector>

namespace engine {

struct Operation;

/// A value that data hands to an operation: the constant argument of a binding, or a word typed into the console.
using Argument = std::variant<std::monostate, bool, std::int64_t, double, std::string, Ref<Referable>>;

/// A call that a data file attached to an event.
struct Binding {
    Ref<Referable> target;
    const Operation* operation = nullptr;
    std::vector<Argument> arguments;  // empty: the event's own arguments are handed on, as many as the operation takes
};

class EventBase {
public:
    std::vector<Binding> bindings;

protected:
    static void Call(const Binding& binding, const std::vector<Argument>& raised);
    /// Inside a catch block: logs what a listener threw.
    static void LogFailure(const Referable* owner);
};

template <class T>
Argument ToArgument(const T& value) {
    if constexpr (std::is_same_v<T, bool>) return value;
    else if constexpr (std::is_integral_v<T> || std::is_enum_v<T>) return static_cast<std::int64_t>(value);
    else if constexpr (std::is_floating_point_v<T>) return static_cast<double>(value);
    else if constexpr (std::is_convertible_v<T, std::string>) return std::string(value);
    else if constexpr (std::is_convertible_v<T, Referable*>) return Ref<Referable>(static_cast<Referable*>(value));
    else return {};
}

/// Something that others may listen to. Raising calls the listeners of that moment in order; one that throws is logged
/// and the next goes on; one whose owner is destroyed is dropped.
///
///     WorldManager::OnDayEnd.AddWhileEnabled(this, &Spawner::SendHome);  // in WhenCreated; rests while switched off
///     button->onClick.Add(this, [this] { Buy(2); });                     // goes with its owner, or by RemoveAll(this)
///
/// Add and Remove by hand are for what begins and ends at other moments.
template <class... A>
class Event : public EventBase {
public:
    using Function = std::function<void(A...)>;

    Event() = default;
    /// Copying an event copies what data attached, never the listeners that code added.
    Event(const Event& other) : EventBase(other) {}
    Event& operator=(const Event& other) {
        bindings = other.bindings;
        return *this;
    }

    template <class Owner, class T, class... P>
    void Add(Owner* owner, void (T::*method)(P...)) {
        T* target = owner;
        Insert(
            {AsReferable(owner), true, Bytes(method), [target, method](A... a) { Pass<P...>(target, method, a...); }});
    }
    void Add(Referable* owner, Function function) { Insert({owner, true, {}, std::move(function)}); }
    /// Is passed over while the component, or an object above it, is switched off. Add it once, in WhenCreated.
    template <class Owner, class T, class... P>
    void AddWhileEnabled(Owner* owner, void (T::*method)(P...)) {
        T* target = owner;
        Insert({owner, true, Bytes(method), [owner, target, method](A... a) {
                    if (owner->IsRunning()) Pass<P...>(target, method, a...);
                }});
    }
    template <class Owner>
    void AddWhileEnabled(Owner* owner, Function function) {
        Insert({owner, true, {}, [owner, function = std::move(function)](A... a) {
                    if (owner->IsRunning()) function(a...);
                }});
    }
    /// For listeners that live as long as the program, and for tests.
    void Add(Function function) { Insert({nullptr, false, {}, std::move(function)}); }

    template <class Owner, class T, class... P>
    void Remove(Owner* owner, void (T::*method)(P...)) {
        const Referable* who = AsReferable(owner);
        const MethodBytes bytes = Bytes(method);
        Change([&](std::vector<Listener>& all) {
            // The latest one, so that adding twice and removing once leaves one.
            const auto found = std::find_if(
                all.rbegin(), all.rend(), [&](const Listener& l) { return l.owner.Get() == who && l.method == bytes; });
            if (found != all.rend()) all.erase(std::next(found).base());
        });
    }
    void RemoveAll(const Referable* owner) {
        Change([&](std::vector<Listener>& all) {
            std::erase_if(all, [&](const Listener& l) { return l.owned && l.owner.Get() == owner; });
        });
    }
    void Clear() { listeners.reset(); }
    bool HasListeners() const { return !bindings.empty() || (listeners && !listeners->empty()); }

    void Raise(A... a) {
        if (!bindings.empty()) {
            const std::vector<Argument> raised{ToArgument(a)...};
            for (const Binding& binding : std::vector<Binding>(bindings)) Call(binding, raised);
        }
        const auto snapshot = listeners;
        if (!snapshot) return;
        bool someGone = false;
        for (const Listener& listener : *snapshot) {
            if (listener.owned && !listener.owner) {
                someGone = true;
                continue;
            }
            try {
                listener.function(a...);
            } catch (...) {
                LogFailure(listener.owner);
            }
        }
        if (someGone)
            Change([](std::vector<Listener>& all) {
                std::erase_if(all, [](const Listener& l) { return l.owned && !l.owner; });
            });
    }

private:
    using MethodBytes = std::array<char, 16>;
    struct Listener {
        Ref<Referable> owner;
        bool owned;
        MethodBytes method;
        Function function;
    };

    template <class Owner>
    static Referable* AsReferable(Owner* owner) {
        if constexpr (std::is_base_of_v<Referable, Owner>) return owner;
        else return dynamic_cast<Referable*>(owner);
    }
    template <class M>
    static MethodBytes Bytes(M method) {
        static_assert(sizeof(M) <= sizeof(MethodBytes));
        MethodBytes bytes{};
        std::memcpy(bytes.data(), &method, sizeof(M));
        return bytes;
    }
    /// A method may take fewer arguments than the event hands out.
    template <class... P, class T>
    static void Pass(T* target, void (T::*method)(P...), A... a) {
        if constexpr (sizeof...(P) == 0) (target->*method)();
        else (target->*method)(a...);
    }
    void Insert(Listener listener) {
        Change([&](std::vector<Listener>& all) { all.push_back(std::move(listener)); });
    }
    template <class F>
    void Change(F change) {
        if (!listeners) listeners = std::make_shared<std::vector<Listener>>();
        // A raise that is walking over the list keeps the old one.
        else if (listeners.use_count() > 1) listeners = std::make_shared<std::vector<Listener>>(*listeners);
        change(*listeners);
    }

    std::shared_ptr<std::vector<Listener>> listeners;
};

}  // namespace engine
