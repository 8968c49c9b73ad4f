#pragma once

#include "engine/base/math.h"
#include "engine/object/Event.h"
#include "engine/object/Ref.h"
#include "engine/time/Ease.h"

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

namespace engine {

class Transform;

/// What a tween does when it comes to its end and has laps left: again from the start, back the way it came, or further
/// in the same direction.
enum class TweenLoop { Restart, BackAndForth, Incremental };
BOOST_DESCRIBE_ENUM(TweenLoop, Restart, BackAndForth, Incremental)

enum class Axis { X, Y, Z };

namespace detail {

/// Any value that a tween can move, as up to four numbers.
using TweenValue = glm::dvec4;

template <class T>
TweenValue ToTweenValue(const T& v) {
    if constexpr (std::is_same_v<T, Vec2>) return {v.x, v.y, 0, 0};
    else if constexpr (std::is_same_v<T, Vec3>) return {v.x, v.y, v.z, 0};
    else if constexpr (std::is_same_v<T, Vec4> || std::is_same_v<T, Quat>) return {v.x, v.y, v.z, v.w};
    else if constexpr (std::is_same_v<T, Color>) return {v.r, v.g, v.b, v.a};
    else return {static_cast<double>(v), 0, 0, 0};
}

template <class T>
T FromTweenValue(const TweenValue& v) {
    if constexpr (std::is_same_v<T, Vec2>) return Vec2(v);
    else if constexpr (std::is_same_v<T, Vec3>) return Vec3(v);
    else if constexpr (std::is_same_v<T, Vec4>) return Vec4(v);
    else if constexpr (std::is_same_v<T, Quat>) return Quat(float(v.w), float(v.x), float(v.y), float(v.z));
    else if constexpr (std::is_same_v<T, Color>) return {float(v.x), float(v.y), float(v.z), float(v.w)};
    else if constexpr (std::is_integral_v<T>) return static_cast<T>(std::llround(v.x));
    else return static_cast<T>(v.x);
}

template <class V>
constexpr int numbersIn = std::is_same_v<V, Vec2>                                                          ? 2
                          : std::is_same_v<V, Vec3>                                                        ? 3
                          : std::is_same_v<V, Vec4> || std::is_same_v<V, Quat> || std::is_same_v<V, Color> ? 4
                                                                                                           : 1;

struct TweenState;

template <class T>
Referable* Referred(T& target) {
    if constexpr (std::is_base_of_v<Referable, T>) return &target;
    else return dynamic_cast<Referable*>(&target);  // an interface that a component implements
}

}  // namespace detail

/// Moves a value to its goal over time. Each static function starts one; its settings follow in the same line:
///
///     Tween::Scale(GetTransform(), 1.2f, 0.3f).SetEase(Ease::OutBack).SetDelay(0.1f).WhenDone(this, &Card::Settle);
///     Tween::Fade(*group, 0, 0.3f).InRealTime();
///     Tween::Of(*follower, &SplineFollower::speed, 2.0f, 0.2f);
///     Tween::Count(*this, 0, 250, 0.8f, [this](int xp) { label->SetText(std::to_string(xp)); });
///     co_await Tween::MoveLocal(*lid, {0, 0.3f, 0}, 0.5f);  // in a routine
///
/// It starts where the value stands once its delay is over, eases with out-quad unless told otherwise, and names the
/// object it moves as its target: it ends silently when that is destroyed, and Tweens::Stop ends all tweens of one
/// target. A Tween is a reference to the running motion; dropping it changes nothing.
class Tween {
public:
    // Transforms. Move and Turn work in the world, the others within the parent. Angles are in degrees.
    static Tween Move(Transform& target, Vec3 to, float seconds);
    static Tween Move(Transform& target, Axis axis, float to, float seconds);  // leaves the other two axes alone
    static Tween MoveLocal(Transform& target, Vec3 to, float seconds);
    static Tween MoveLocal(Transform& target, Axis axis, float to, float seconds);
    static Tween Scale(Transform& target, Vec3 to, float seconds);
    static Tween Scale(Transform& target, float to, float seconds) { return Scale(target, Vec3(to), seconds); }
    static Tween Scale(Transform& target, Axis axis, float to, float seconds);
    /// The shortest way round.
    static Tween Turn(Transform& target, Quat to, float seconds);
    static Tween Turn(Transform& target, Vec3 euler, float seconds) { return Turn(target, FromEuler(euler), seconds); }
    static Tween TurnLocal(Transform& target, Quat to, float seconds);
    static Tween TurnLocal(Transform& target, Vec3 euler, float seconds) {
        return TurnLocal(target, FromEuler(euler), seconds);
    }
    /// Each Euler angle by itself from where it stands (0..360) to its goal, also several times round.
    static Tween TurnFully(Transform& target, Vec3 euler, float seconds);
    static Tween TurnFullyLocal(Transform& target, Vec3 euler, float seconds);
    /// Adds a turn of any size about the object's own axes.
    static Tween TurnBy(Transform& target, Vec3 degrees, float seconds);
    /// In `hops` arcs, each `height` above the line to the goal.
    static Tween Jump(Transform& target, Vec3 to, float height, int hops, float seconds);
    static Tween JumpLocal(Transform& target, Vec3 to, float height, int hops, float seconds);

    /// A knock that springs back to where it was. `vibrato`: swings a second. `elasticity`: how far it swings to the
    /// other side, 0..1.
    static Tween PunchPosition(Transform& target, Vec3 by, float seconds, int vibrato = 10, float elasticity = 1);
    static Tween PunchRotation(Transform& target, Vec3 degrees, float seconds, int vibrato = 10, float elasticity = 1);
    static Tween PunchScale(Transform& target, Vec3 by, float seconds, int vibrato = 10, float elasticity = 1);

    struct Shaking {
        int vibrato = 10;       // shakes a second
        float randomness = 90;  // degrees off the straight way back: 0 stays on one line, 180 goes anywhere
        bool fadeOut = true;    // calms down towards the end
    };
    /// Ends where it began. `strength` is the reach along each axis.
    static Tween ShakePosition(Transform& target, Vec3 strength, float seconds, Shaking how);
    static Tween ShakePosition(Transform& target, Vec3 strength, float seconds) {
        return ShakePosition(target, strength, seconds, Shaking());
    }
    static Tween ShakeRotation(Transform& target, Vec3 degrees, float seconds, Shaking how);
    static Tween ShakeRotation(Transform& target, Vec3 degrees, float seconds) {
        return ShakeRotation(target, degrees, seconds, Shaking());
    }
    static Tween ShakeScale(Transform& target, Vec3 strength, float seconds, Shaking how);
    static Tween ShakeScale(Transform& target, Vec3 strength, float seconds) {
        return ShakeScale(target, strength, seconds, Shaking());
    }

    enum class Way { Straight, Smooth, StraightRound, SmoothRound };  // round: and back to the start
    /// From where it stands through all points, evenly along the way. With `lookAhead` above 0 it faces the point that
    /// share of the way (0..1) further on.
    static Tween Follow(Transform& target, std::vector<Vec3> points, float seconds, Way way = Way::Straight,
                        float lookAhead = 0);

    // Elements of the interface, and whatever else has a Position() of two numbers.
    template <class T>
    requires requires(T& t) { t.SetPosition(Vec2()); }
    static Tween Move(T& target, Vec2 to, float seconds) {
        return Of(target, &T::Position, &T::SetPosition, to, seconds);
    }
    template <class T>
    requires requires(T& t) { t.SetPosition(Vec2()); }
    static Tween Move(T& target, Axis axis, float to, float seconds) {
        const int i = static_cast<int>(axis);
        const auto set = [i](T& t, float v) {
            Vec2 position = t.Position();
            position[i] = v;
            t.SetPosition(position);
        };
        return Of(
            target, [i](T& t) { return t.Position()[i]; }, set, to, seconds);
    }

    // Whatever has the property: Alpha() and SetAlpha(..), or a member `alpha`; the others likewise. Without one,
    // Fade changes the opacity of its colour.
    template <class T>
    static Tween Fade(T& target, float alpha, float seconds);
    template <class T>
    static Tween Tint(T& target, Color color, float seconds);  // GetColor(), SetColor(..) or `color`
    template <class T>
    static Tween Fill(T& target, float amount, float seconds);  // Fill() or `fill`
    template <class T>
    static Tween Resize(T& target, Vec2 size, float seconds);  // Size() or `size`
    template <class T>
    static Tween Scroll(T& target, Vec2 textureOffset, float seconds);  // TextureOffset() or `textureOffset`

    /// Any member of an object, or what a pair of methods or functions reads and writes.
    template <class T, class C, class V>
    requires(!std::is_function_v<V>) static Tween
        Of(T& target, V C::*member, std::type_identity_t<V> to, float seconds) {
        return Make<V>(
            detail::Referred(target), [&target, member] { return target.*member; },
            [&target, member](const V& v) { target.*member = v; }, to, seconds);
    }
    template <class T, class Get, class Set, class V>
    static Tween Of(T& target, Get get, Set set, V to, float seconds) {
        using Value = std::decay_t<std::invoke_result_t<Get, T&>>;
        return Make<Value>(
            detail::Referred(target), [&target, get] { return std::invoke(get, target); },
            [&target, set](const Value& v) { std::invoke(set, target, v); }, static_cast<Value>(to), seconds);
    }
    /// Hands every value on the way to `take`: numbers (whole ones rounded), vectors, colours. `owner` is its target.
    template <class V, class Take>
    static Tween Count(Referable& owner, V from, std::type_identity_t<V> to, float seconds, Take take) {
        return Make<V>(&owner, {}, std::move(take), to, seconds).SetFrom(from);
    }

    /// Does nothing but come to its end: a delayed call that can be stopped like a tween.
    static Tween Call(Referable& owner, float seconds, std::function<void()> function);

    // Settings. Give them in the line that starts the tween.
    Tween& SetEase(Ease ease, int flashes = 1);
    Tween& SetEase(std::function<float(float)> curve);  // a Curve fits, too
    Tween& SetDelay(float seconds);
    /// Below 0: without end.
    Tween& SetLoops(int count, TweenLoop loop = TweenLoop::Restart);
    /// The goal is added to the value it starts from.
    Tween& SetRelative();
    /// Starts from this value, which it takes on at once. One number does for all axes of a vector, Euler angles for a
    /// rotation.
    template <class V>
    Tween& SetFrom(const V& value) {
        if constexpr (std::is_arithmetic_v<V>) return StartFrom(detail::TweenValue(static_cast<double>(value)), false);
        else return StartFrom(detail::ToTweenValue(value), std::is_same_v<V, Quat>);
    }
    /// What was given as its seconds is a speed: units, or degrees, a second.
    Tween& BySpeed();
    Tween& InRealTime();
    Tween& InSteps();  // of 0.02 s of game time, before physics
    Tween& SetTarget(Referable& newTarget);
    Tween& SetId(std::string id);

    // What happens on the way; takes what Event::Add takes. A function that uses another object than the target names
    // that object first, so that it isn't called when that is gone.
    template <class... Listener>
    Tween& WhenStarted(Listener&&... listener) {  // its delay is over
        Started().Add(std::forward<Listener>(listener)...);
        return *this;
    }
    template <class... Listener>
    Tween& WhenMoved(Listener&&... listener) {  // each frame or step, with the new value in place
        Moved().Add(std::forward<Listener>(listener)...);
        return *this;
    }
    template <class... Listener>
    Tween& WhenDone(Listener&&... listener) {  // all laps are done; not when it was stopped
        Done().Add(std::forward<Listener>(listener)...);
        return *this;
    }

    bool IsRunning() const;  // also while it is delayed or paused
    void Pause();
    void Resume();
    void Stop();    // where it is
    void Finish();  // at its goal, as if the time had passed; an endless one at the end of its lap

    Tween() = default;

protected:
    friend class Tweens;
    friend class Sequence;
    template <class V>
    static Tween Make(Referable* target, std::function<V()> get, std::function<void(V)> set, const V& to,
                      float seconds) {
        return Make(
            target,
            get ? [get = std::move(get)] { return detail::ToTweenValue<V>(get()); }
                : std::function<detail::TweenValue()>(),
            [set = std::move(set)](const detail::TweenValue& v) { set(detail::FromTweenValue<V>(v)); },
            detail::ToTweenValue<V>(to), detail::numbersIn<V>, seconds);
    }
    static Tween Make(Referable* target, std::function<detail::TweenValue()> get,
                      std::function<void(const detail::TweenValue&)> set, detail::TweenValue to, int numbers,
                      float seconds);
    template <class State>
    Tween(const std::shared_ptr<State>& s) : state(s) {}
    Tween& StartFrom(detail::TweenValue value, bool isTurn);
    detail::TweenState& State() const;
    Event<>& Started();
    Event<>& Moved();
    Event<>& Done();

    std::shared_ptr<detail::TweenState> state;
};

/// Tweens that follow each other or run side by side. It is a tween itself, with loops, delay and callbacks of its own,
/// and may be part of another sequence.
///
///     Sequence()
///         .Append(Tween::Scale(card, 1.2f, 0.2f))
///         .Join(Tween::TurnLocal(card, Vec3(0, 180, 0), 0.2f))
///         .Wait(0.5f)
///         .Call(this, &Card::Shine)
///         .SetLoops(-1, TweenLoop::BackAndForth)
///         .SetTarget(card);
///
/// It belongs to everything that its parts move. A part whose target is gone is left out and the rest goes on; with the
/// last target it ends. Parts keep their delays and loops, but an endless one has a single lap, and all go by
/// the clock of the sequence.
class Sequence : public Tween {
public:
    Sequence();
    Sequence& Append(Tween part);                 // after all others
    Sequence& Join(Tween part);                   // together with the last one that was added
    Sequence& Insert(float seconds, Tween part);  // at that time
    Sequence& Wait(float seconds);
    template <class... Listener>
    Sequence& Call(Listener&&... listener) {
        return Append(Silent(0).WhenDone(std::forward<Listener>(listener)...));
    }

private:
    static Tween Silent(float seconds);
};

template <class T>
Tween Tween::Fade(T& target, float alpha, float seconds) {
    if constexpr (requires { target.SetAlpha(alpha); })
        return Of(
            target, [](T& t) { return float(t.Alpha()); }, [](T& t, float v) { t.SetAlpha(v); }, alpha, seconds);
    else if constexpr (requires { target.alpha; }) return Of(target, &T::alpha, alpha, seconds);
    else if constexpr (requires { target.SetColor(Color()); })
        return Of(
            target, [](T& t) { return t.GetColor().a; }, [](T& t, float v) { t.SetColor(t.GetColor().WithAlpha(v)); },
            alpha, seconds);
    else
        return Of(
            target, [](T& t) { return t.color.a; }, [](T& t, float v) { t.color.a = v; }, alpha, seconds);
}
template <class T>
Tween Tween::Tint(T& target, Color to, float seconds) {
    if constexpr (requires { target.SetColor(to); })
        return Of(
            target, [](T& t) { return Color(t.GetColor()); }, [](T& t, Color v) { t.SetColor(v); }, to, seconds);
    else return Of(target, &T::color, to, seconds);
}
template <class T>
Tween Tween::Fill(T& target, float to, float seconds) {
    if constexpr (requires { target.SetFill(to); })
        return Of(
            target, [](T& t) { return float(t.Fill()); }, [](T& t, float v) { t.SetFill(v); }, to, seconds);
    else return Of(target, &T::fill, to, seconds);
}
template <class T>
Tween Tween::Resize(T& target, Vec2 to, float seconds) {
    if constexpr (requires { target.SetSize(to); })
        return Of(
            target, [](T& t) { return Vec2(t.Size()); }, [](T& t, Vec2 v) { t.SetSize(v); }, to, seconds);
    else return Of(target, &T::size, to, seconds);
}
template <class T>
Tween Tween::Scroll(T& target, Vec2 to, float seconds) {
    if constexpr (requires { target.SetTextureOffset(to); })
        return Of(
            target, [](T& t) { return Vec2(t.TextureOffset()); }, [](T& t, Vec2 v) { t.SetTextureOffset(v); }, to,
            seconds);
    else return Of(target, &T::textureOffset, to, seconds);
}

/// All running tweens.
class Tweens {
public:
    /// All that move `target`; for a scene object also those of its components. How many there were.
    static int Stop(const Referable& target);
    static int Finish(const Referable& target);
    static int Stop(std::string_view id);
    static int Finish(std::string_view id);
    static bool AnyOf(const Referable& target);

    // For the frame loop.
    static void RunFrame();
    static void RunStep();
    static void Clear();
    static std::size_t Count();
};

}  // namespace engine
