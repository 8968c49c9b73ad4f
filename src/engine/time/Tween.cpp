/*
 * Moves values over time through TweenState objects, which the list `all` keeps alive while they
 * run. A factory such as Move makes a state and puts it in the list, and the chained settings
 * change it before it starts. RunFrame and RunStep give each state its share of time through
 * Advance; Seek then finds the lap and Place sets the value. A Sequence is itself a state, whose
 * parts leave the list and are moved by its Go instead. Stopping sets `ended`, and the next RunAll
 * removes the state and clears its functions.
 */
#include "engine/time/Tween.h"

#include "engine/base/log.h"
#include "engine/object/SceneObject.h"
#include "engine/object/Transform.h"
#include "engine/time/Random.h"
#include "engine/time/Spline.h"
#include "engine/time/Time.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace engine {

using detail::FromTweenValue;
using detail::ToTweenValue;
using detail::TweenState;
using detail::TweenValue;

namespace {

constexpr double forgiven = 1e-5;  // seconds that adding up frames may lose
// Below zero, so that a first Seek to moment 0 still counts as going forward. A tween without
// length can therefore end in its first call.
constexpr double untouched = -1;   // the time of a tween that hasn't been reached yet

enum class Clock { Game, Real, Step };

std::vector<std::shared_ptr<TweenState>> all;

}  // namespace

namespace detail {

/// What all tweens share: how their time runs. Derived ones say what happens along a lap.
struct TweenState {
    virtual ~TweenState() = default;
    /// Reads where it starts; returns the length of the way, for those that go by speed.
    virtual double Begin() = 0;
    /// `seconds` into a lap; `lap` counts from 0.
    virtual void Place(double seconds, int lap) = 0;
    /// Before its beginning, for another lap of the sequence that it is part of.
    virtual void Rewind() {
        // `begun` stays set, so another lap neither reads the start again nor raises `started` a
        // second time.
        if (time > delay && !Gone()) Place(0, 0);
        time = untouched;
    }
    /// Lets go of all functions: one of them may hold this very tween.
    virtual void Forget() {
        started.Clear();
        moved.Clear();
        done.Clear();
        curve = nullptr;
    }
    // The two flags tell a tween that was made without an owner or target from one that has lost
    // it.
    virtual bool Gone() const { return (owned && !owner) || (hasTarget && !target); }
    virtual bool Moves(const Referable& object) const {
        return Belongs(owner.Get(), object) || Belongs(target.Get(), object);
    }

    Ref<Referable> owner;   // of the value that is moved
    Ref<Referable> target;  // named by SetTarget
    bool owned = false, hasTarget = false;
    std::string id;

    double delay = 0, length = 0;  // of one lap, in seconds
    int loops = 1;                 // below 0: endless
    TweenLoop loop = TweenLoop::Restart;
    Clock clock = Clock::Game;
    bool bySpeed = false;  // length holds the speed until Measure

    Ease ease = Ease::OutQuad;
    int flashes = 1;
    std::function<float(float)> curve;

    double time = untouched;  // since it was made, with its delay
    long born = Time::frame;
    bool begun = false, paused = false, ended = false;
    bool isPart = false;  // a sequence moves it:
    std::weak_ptr<TweenState> sequence;
    Event<> started, moved, done;

    // A delay of 1 and three laps of 2 seconds make 7. An endless tween without length ends after
    // its delay, since its laps would take no time.
    double Total() const {
        return loops < 0 && length > 0 ? std::numeric_limits<double>::infinity() : delay + length * std::abs(loops);
    }
    // Without a length the share is 1, so the value is at its goal at once. A curve takes the
    // place of the ease.
    double Progress(double seconds) const {
        const float share = length > 0 ? static_cast<float>(seconds / length) : 1;
        return curve ? curve(share) : Eased(ease, share, flashes);
    }

    /// Reads where it starts and, for one that goes by speed, how long it takes from there.
    void Measure() {
        const double way = Begin();
        if (!bySpeed) return;
        // A sequence measures such a part when it is added, and Seek measures once more at the
        // start. Clearing the flag lets the second call read a fresh start without dividing again.
        bySpeed = false;
        if (length <= 0) LogWarning("A tween with a speed of ", length, " arrives at once");
        // A way of 10 at a speed of 4 takes 2.5 seconds.
        length = length > 0 ? way / length : 0;
    }

    /// To a moment of its life. True when that brings it to its end.
    bool Seek(double moment) {
        // `time` is set before any handler can run; `before` is kept to tell whether this call is
        // the one that reaches the end.
        const double before = std::exchange(time, moment);
        if (moment < delay - forgiven) {
            if (before > delay) Place(0, 0);  // a sequence on its way back
            return false;
        }
        if (!begun) {
            Measure();
            begun = true;
            started.Raise();
            // A handler of `started` may have stopped it.
            if (ended) return false;
        }
        const double total = Total();
        // Snapping to the exact total matters to others: Go and IsRunning compare `time` with
        // Total to see whether a part is finished.
        if (moment >= total - forgiven) time = moment = total;
        double seconds = std::max(moment - delay, 0.0);
        int lap = 0;
        if (length > 0) {
            // The cap comes before the conversion, because an endless tween with tiny laps could
            // otherwise exceed the range of int.
            lap = static_cast<int>(std::min(seconds / length, 1e9));
            // The last moment belongs to the last lap, not to one after it: with three laps of 2
            // seconds, moment 6 gives lap 2 and 2 seconds into it.
            if (loops > 0) lap = std::min(lap, loops - 1);
            seconds -= lap * length;
        }
        // Odd laps run backwards: 0.5 seconds into a lap of 2 is placed as 1.5.
        if (loop == TweenLoop::BackAndForth && lap % 2 == 1) seconds = length - seconds;
        Place(seconds, lap);
        if (!ended) moved.Raise();
        // Needs a step forward, so that seeking to the end twice reports it once.
        return !ended && before < moment && moment >= total;
    }

private:
    // A component also counts as its object, so tweens can be found by either of them.
    static bool Belongs(const Referable* found, const Referable& object) {
        if (found == &object) return true;
        const auto* component = dynamic_cast<const Component*>(found);
        return component && &component->Object() == &object;
    }
};

}  // namespace detail

namespace {

/// Lets time pass.
struct Nothing : TweenState {
    double Begin() override { return length; }
    void Place(double, int) override {}
};

/// A value on the straight line between start and goal.
struct Line : TweenState {
    std::function<TweenValue()> get;
    std::function<void(const TweenValue&)> set;
    TweenValue from{0}, to{0}, goal{0};
    int numbers = 3;     // that the value has
    bool turns = false;  // it is a rotation
    bool hasFrom = false, relative = false;

    // The start is read when the tween begins, not when it is made, so tweens in a row each go on
    // from where the last one left the value. A relative goal is worked out from that start.
    double Begin() override {
        if (!hasFrom && get) from = get();
        goal = relative ? Combined(from, to) : to;
        return Distance();
    }
    void Forget() override {
        TweenState::Forget();
        get = nullptr;
        set = nullptr;
    }
    virtual TweenValue Combined(const TweenValue& a, const TweenValue& b) const { return a + b; }
    virtual double Distance() { return glm::length(goal - from); }
    // With Incremental each finished lap adds 1 to the way: from 0 to 4, halfway through lap 2 is
    // a way of 2.5 and a value of 10, if the ease is linear.
    void Place(double seconds, int lap) override {
        set(At(Progress(seconds) + (loop == TweenLoop::Incremental ? lap : 0)));
    }
    /// `way` is 1 at the goal and may lie beyond 0..1.
    virtual TweenValue At(double way) { return from * (1 - way) + goal * way; }
};

Quat AsTurn(const TweenValue& v) { return FromTweenValue<Quat>(v); }

// Interpolates between two rotations, which takes the short way round. TurnAbout and TurnFully can
// go further than half a turn. A relative turn is applied in the axes of the start.
struct TurnTo : Line {
    TurnTo() { turns = true; }
    TweenValue Combined(const TweenValue& a, const TweenValue& b) const override {
        return ToTweenValue(AsTurn(a) * AsTurn(b));
    }
    double Distance() override { return AngleBetween(AsTurn(from), AsTurn(goal)); }
    TweenValue At(double way) override {
        return ToTweenValue(glm::normalize(glm::slerp(AsTurn(from), AsTurn(goal), static_cast<float>(way))));
    }
};

// The angles are scaled before they become a rotation, so 720 degrees really go round twice. At a
// given speed the length of the angle vector is the way.
struct TurnAbout : Line {  // `to` holds Euler angles
    TurnAbout() { turns = true; }
    double Distance() override { return glm::length(to); }
    TweenValue At(double way) override {
        return ToTweenValue(AsTurn(from) * FromEuler(FromTweenValue<Vec3>(to * way)));
    }
};

struct Hop : Line {
    double height = 0;
    int hops = 1;
    TweenValue At(double way) override {
        // Each hop is a parabola that is 0 at both ends and reaches `height` in its middle. With
        // two hops a way of 0.25 is halfway through the first, so 4 * 0.5 * 0.5 gives the full
        // height.
        const double lap = std::floor(way), hop = (way - lap) * hops, share = hop - std::floor(hop);
        return Line::At(way) + TweenValue(0, height * 4 * share * (1 - share), 0, 0);
    }
};

/// Moves away from where it stands and comes back to it.
struct Swing : Line {
    Vec3 reach{0};
    int vibrato = 10;

    Swing() { ease = Ease::Linear; }
    // `vibrato` counts swings per second: 10 over half a second make 5. At least two are made,
    // however short the tween is.
    int Swings() const { return std::max(2, static_cast<int>(std::lround(vibrato * length))); }
    virtual Vec3 Offset(float way) const = 0;
    TweenValue At(double way) override {
        // A way of exactly 1 wraps to 0, where both kinds of swing have no offset, so the value
        // ends where it started.
        const Vec3 offset = Offset(static_cast<float>(way - std::floor(way)));
        return turns ? ToTweenValue(AsTurn(from) * FromEuler(offset)) : from + ToTweenValue(offset);
    }
};

struct Punch : Swing {
    float elasticity = 1;
    Vec3 Offset(float way) const override {
        // Half waves that shrink to nothing towards the end. `elasticity` scales those against
        // `reach`; with 0 it doesn't swing to the other side.
        const float swing = std::sin(way * pi * static_cast<float>(Swings())) * (1 - way);
        return reach * (swing < 0 ? swing * elasticity : swing);
    }
};

struct Shake : Swing {
    Tween::Shaking how;
    std::vector<Vec3> places;

    double Begin() override {
        const int count = Swings();
        // The first and last places stay zero, so the shaking begins and ends at the start value;
        // the loop fills those in between.
        places.assign(static_cast<std::size_t>(count) + 1, Vec3(0));
        // An axis without strength is masked out before normalizing, so it takes no share of the
        // direction.
        const Vec3 axes{reach.x != 0, reach.y != 0, reach.z != 0};
        Vec3 direction = Normalized(Random::OnSphere() * axes);
        for (int i = 1; i < count; ++i) {
            // Back across the middle, and off that line by up to the randomness.
            const Vec3 aside = Random::OnSphere();
            const Quat turn = AngleAxis(Random::Float(-how.randomness, how.randomness), aside);
            const Vec3 next = Normalized((turn * -direction) * axes);
            // The masked direction can vanish; then it simply goes back the opposite way.
            direction = next == Vec3(0) ? -direction : next;
            // Fading out, place 3 of 5 keeps 0.4 of the strength. A randomness of 90 then takes
            // off up to a quarter by chance.
            const float calm = how.fadeOut ? 1 - static_cast<float>(i) / static_cast<float>(count) : 1;
            const float size = 1 - Random::Float(0, how.randomness / 180) / 2;
            places[static_cast<std::size_t>(i)] = direction * reach * calm * size;
        }
        return Line::Begin();
    }
    Vec3 Offset(float way) const override {
        const float place = way * static_cast<float>(places.size() - 1);
        // Capped at the last but one place, because the line below also reads its successor.
        const std::size_t i = std::min(static_cast<std::size_t>(place), places.size() - 2);
        return glm::mix(places[i], places[i + 1], glm::smoothstep(0.0f, 1.0f, place - static_cast<float>(i)));
    }
};

struct AlongPath : Line {
    Ref<Transform> transform;
    std::vector<Vec3> points;
    Tween::Way kind{};
    float lookAhead = 0;
    Spline path;

    // The route begins where the transform stands, and a relative point counts from there, not
    // from the point before it. Points equal to their predecessor are left out. The length
    // returned lets a speed be given in units a second.
    double Begin() override {
        Line::Begin();
        const Vec3 start = FromTweenValue<Vec3>(from);
        std::vector<Vec3> route{start};
        for (const Vec3 point : points) {
            const Vec3 place = relative ? start + point : point;
            if (place != route.back()) route.push_back(place);
        }
        const bool round = kind == Tween::Way::StraightRound || kind == Tween::Way::SmoothRound;
        path = Spline(std::move(route), kind == Tween::Way::Smooth || kind == Tween::Way::SmoothRound, round);
        return path.Length();
    }
    TweenValue At(double way) override {
        // Rounding up and taking 1 off keeps a whole way at the end of its lap: 2 is share 1 of
        // lap 1, and 2.25 is share 0.25 of lap 2.
        const double lap = loop == TweenLoop::Incremental ? std::max(std::ceil(way) - 1, 0.0) : 0;
        const auto share = static_cast<float>(way - lap);
        const Vec3 here = path.At(share);
        if (lookAhead > 0) {
            const Vec3 ahead = path.At(share + lookAhead) - here;
            // At the end of an open path the place ahead is the same as here, so the last rotation
            // is kept.
            if (glm::length(ahead) > 1e-5f) transform->SetRotation(LookRotation(ahead));
        }
        // Each earlier lap shifts the path by the way from its start to its end. For a closed path
        // both are the same point, so it stays in place.
        return ToTweenValue(here + static_cast<float>(lap) * (path.At(1) - path.At(0)));
    }
};

// A sequence: its own time runs like that of any tween, and Go turns the place within a lap into
// moments for its parts. The ease is linear unless set, so that parts keep their own pace.
struct Parts : TweenState {
    struct Part {
        double at;
        std::shared_ptr<TweenState> tween;
        double End() const { return at + tween->Total(); }
    };
    std::vector<Part> parts;  // by their time
    double lastAt = 0;        // of the part that was added last
    double place = 0;         // seconds into the lap
    int lap = 0;

    Parts() { ease = Ease::Linear; }
    double Begin() override { return length; }
    /// Also when nothing is left of all that its parts moved.
    bool Gone() const override {
        // Waiting parts don't keep a sequence alive. `some` demands at least one lost part, so
        // that an empty sequence or one made of waits doesn't count as gone.
        bool some = false;
        for (const Part& part : parts) {
            if (!dynamic_cast<const Nothing*>(part.tween.get()) && !part.tween->Gone()) return TweenState::Gone();
            some = some || part.tween->Gone();
        }
        return some || TweenState::Gone();
    }
    bool Moves(const Referable& object) const override {
        return TweenState::Moves(object) ||
               std::any_of(parts.begin(), parts.end(), [&](const Part& part) { return part.tween->Moves(object); });
    }

    void Forget() override {
        TweenState::Forget();
        for (const Part& part : parts) part.tween->Forget();
    }

    void Add(double at, const std::shared_ptr<TweenState>& tween) {
        tween->isPart = true;
        // The end of a part has to be known now, as it decides how long the sequence is. That is
        // why a speed becomes a duration here and an endless part is cut to one lap.
        if (tween->bySpeed) tween->Measure();
        if (tween->loops < 0) tween->loops = 1;
        const Part part{std::max(at, 0.0), tween};
        // The search goes past equal times, so parts that begin together run in the order they
        // were added.
        const auto later = std::upper_bound(parts.begin(), parts.end(), part.at,
                                            [](double t, const Part& other) { return t < other.at; });
        parts.insert(later, part);
        lastAt = part.at;
        length = std::max(length, part.End());
    }

    void Rewind() override {
        // Backwards, so that when several parts move the same value, the start of the earliest is
        // what remains.
        for (std::size_t i = parts.size(); i-- > 0;) parts[i].tween->Rewind();
        place = 0;
        lap = 0;
        time = untouched;
    }
    void Place(double seconds, int newLap) override {
        // Skipped laps are played out one by one, so that their parts reach their ends and raise
        // their events even when one frame covers several laps. BackAndForth goes on from where
        // the lap ended; the other kinds rewind the parts first.
        lap = std::min(lap, newLap);  // a sequence round this one may go back
        while (lap < newLap && !ended) {
            const bool back = loop == TweenLoop::BackAndForth;
            Go(back && lap % 2 == 1 ? 0 : length);
            ++lap;
            if (back) continue;
            for (std::size_t i = parts.size(); i-- > 0;) parts[i].tween->Rewind();
            place = 0;
        }
        // An ease may run beyond its goal, but a sequence has nothing before 0 or after its
        // length, hence the clamp.
        Go(std::clamp(Progress(seconds), 0.0, 1.0) * length);
    }
    void Go(double to) {
        if (to >= place) {
            for (std::size_t i = 0; i < parts.size() && !ended; ++i) {
                // A copy, since a handler may add a part and make the vector move its elements.
                // The bounds and `ended` are checked anew in each round for the same reason.
                const Part part = parts[i];
                const double total = part.tween->Total();
                // Parts that haven't begun, are finished, were stopped or have lost their object
                // are passed over.
                if (part.at > to + forgiven || part.tween->time >= total || part.tween->ended || part.tween->Gone())
                    continue;
                if (part.tween->Seek(std::clamp(to - part.at, 0.0, total))) part.tween->done.Raise();
            }
        } else {
            // On the way back the last parts come first, so earlier ones have the final word on a
            // shared value. Parts that end before `to` stay finished, and those not reached yet
            // have nothing to undo.
            for (std::size_t i = parts.size(); i-- > 0 && !ended;) {
                const Part part = parts[i];
                if (part.End() < to || part.tween->time < 0 || part.tween->ended || part.tween->Gone()) continue;
                if (to > part.at) part.tween->Seek(to - part.at);
                else part.tween->Rewind();
            }
        }
        place = to;
    }
};

/// Runs something of a tween; what it throws ends the tween, with a line in the log.
template <class F>
void Guarded(TweenState& tween, F run) {
    try {
        run();
    } catch (const std::exception& e) {
        const Referable* moved = tween.owner ? tween.owner.Get() : tween.target.Get();
        const auto* component = dynamic_cast<const Component*>(moved);
        LogError("A tween", component ? " of " + component->Object().Path() : "", " ended: ", e.what());
        tween.ended = true;
    }
}

void Advance(const std::shared_ptr<TweenState>& tween, double delta) {
    if (tween->ended || tween->isPart) return;
    if (tween->Gone()) tween->ended = true;
    // No time passing stops a tween that has begun, but one that hasn't gets through, so a new
    // tween is placed at its start in the frame that made it.
    if (tween->ended || tween->paused || (delta <= 0 && tween->begun)) return;
    Guarded(*tween, [&] {
        if (!tween->Seek(std::max(tween->time, 0.0) + delta)) return;
        // Set before `done` is raised, so that its handlers already see the tween as over.
        tween->ended = true;
        tween->done.Raise();
    });
}

void RunAll(bool steps, double (*delta)(const TweenState&)) {
    const std::size_t count = all.size();  // new ones start with the next frame
    // A handler may empty the list through Tweens::Clear, hence the second bound. The copied
    // pointer keeps the current tween alive meanwhile.
    for (std::size_t i = 0; i < count && i < all.size(); ++i)
        if (const std::shared_ptr<TweenState> tween = all[i]; (tween->clock == Clock::Step) == steps)
            Advance(tween, delta(*tween));
    std::vector<std::shared_ptr<TweenState>> over;  // what they let go of may start or stop others
    std::erase_if(all, [&](const auto& tween) {
        if (tween->ended) over.push_back(tween);
        // Parts leave the list too, but without Forget, as their sequence holds them and still
        // needs their functions.
        return tween->ended || tween->isPart;
    });
    for (const auto& tween : over) tween->Forget();
}

// Jumps to the end and raises `done`. An endless tween goes to the end of its current lap: with
// laps of 2 seconds and no delay, time 5 leads to 6.
void End(TweenState& tween) {
    Guarded(tween, [&] {
        double end = tween.Total();
        if (std::isinf(end))
            end = tween.delay + tween.length * (std::floor(std::max(tween.time - tween.delay, 0.0) / tween.length) + 1);
        if (tween.time >= end) return;
        tween.Seek(end);
        // A part isn't marked as ended, because Go would then skip it in later laps. Its time at
        // the total is enough to pass it over in this one.
        if (!tween.isPart) tween.ended = true;
        tween.done.Raise();
    });
}

// The new state is in the list from here on, so it runs even if the caller drops the Tween. A
// negative duration becomes 0.
template <class Kind>
std::shared_ptr<Kind> Start(Referable* owner, float seconds) {
    auto state = std::make_shared<Kind>();
    state->owner = owner;
    state->owned = owner != nullptr;
    state->length = std::max(seconds, 0.0f);
    all.push_back(state);
    return state;
}

/// A value of transforms. The runner asks before each use whether the transform still exists.
template <class V>
struct Property {
    V (Transform::*get)() const;
    void (Transform::*set)(V);
};
constexpr Property<Vec3> place{&Transform::Position, &Transform::SetPosition};
constexpr Property<Vec3> localPlace{&Transform::LocalPosition, &Transform::SetLocalPosition};
constexpr Property<Vec3> size{&Transform::LocalScale, &Transform::SetLocalScale};
constexpr Property<Quat> rotation{&Transform::Rotation, &Transform::SetRotation};
constexpr Property<Quat> localRotation{&Transform::LocalRotation, &Transform::SetLocalRotation};
constexpr Property<Vec3> angles{&Transform::EulerAngles, &Transform::SetEulerAngles};
constexpr Property<Vec3> localAngles{&Transform::LocalEulerAngles, &Transform::SetLocalEulerAngles};

// The functions refer to the transform itself, which is also the owner, so Gone tells when they
// must no longer be called.
template <class Kind = Line, class V>
std::shared_ptr<Kind> Start(Transform& t, Property<V> property, V to, float seconds) {
    const auto state = Start<Kind>(&t, seconds);
    state->get = [&t, property] { return ToTweenValue((t.*property.get)()); };
    state->set = [&t, property](const TweenValue& v) { (t.*property.set)(FromTweenValue<V>(v)); };
    state->to = ToTweenValue(to);
    return state;
}

std::shared_ptr<Line> Start(Transform& t, Property<Vec3> property, Axis axis, float to, float seconds) {
    const auto state = Start<Line>(&t, seconds);
    const int i = static_cast<int>(axis);
    state->get = [&t, property, i] { return ToTweenValue((t.*property.get)()[i]); };
    state->set = [&t, property, i](const TweenValue& v) {
        // The whole vector is read again for each change and one number of it replaced, so tweens
        // on different axes of the same property can run side by side.
        Vec3 whole = (t.*property.get)();
        whole[i] = static_cast<float>(v.x);
        (t.*property.set)(whole);
    };
    state->to = ToTweenValue(to);
    state->numbers = 1;
    return state;
}

std::shared_ptr<Hop> StartHop(Transform& t, Property<Vec3> property, Vec3 to, float height, int hops, float seconds) {
    const auto state = Start<Hop>(t, property, to, seconds);
    state->height = height;
    state->hops = std::max(hops, 1);
    return state;
}

template <class V>
std::shared_ptr<Punch> StartPunch(Transform& t, Property<V> property, Vec3 by, float seconds, int vibrato,
                                  float elasticity) {
    // The goal is a filler: a swing works from its start and `reach`. For rotations `turns` makes
    // the offset an Euler turn instead of a sum.
    const auto state = Start<Punch>(t, property, V(), seconds);
    state->turns = std::is_same_v<V, Quat>;
    state->reach = by;
    state->vibrato = vibrato;
    state->elasticity = elasticity;
    return state;
}

template <class V>
std::shared_ptr<Shake> StartShake(Transform& t, Property<V> property, Vec3 by, float seconds, Tween::Shaking how) {
    const auto state = Start<Shake>(t, property, V(), seconds);
    state->turns = std::is_same_v<V, Quat>;
    state->reach = by;
    state->vibrato = how.vibrato;
    state->how = how;
    return state;
}

}  // namespace

// What can be moved

Tween Tween::Move(Transform& t, Vec3 to, float seconds) { return Start(t, place, to, seconds); }
Tween Tween::Move(Transform& t, Axis axis, float to, float seconds) { return Start(t, place, axis, to, seconds); }
Tween Tween::MoveLocal(Transform& t, Vec3 to, float seconds) { return Start(t, localPlace, to, seconds); }
Tween Tween::MoveLocal(Transform& t, Axis axis, float to, float seconds) {
    return Start(t, localPlace, axis, to, seconds);
}
Tween Tween::Scale(Transform& t, Vec3 to, float seconds) { return Start(t, size, to, seconds); }
Tween Tween::Scale(Transform& t, Axis axis, float to, float seconds) { return Start(t, size, axis, to, seconds); }

Tween Tween::Turn(Transform& t, Quat to, float seconds) { return Start<TurnTo>(t, rotation, to, seconds); }
Tween Tween::TurnLocal(Transform& t, Quat to, float seconds) { return Start<TurnTo>(t, localRotation, to, seconds); }
// The three angles run as plain numbers, so going from 0 to 720 passes through 360 instead of
// taking the short way.
Tween Tween::TurnFully(Transform& t, Vec3 euler, float seconds) { return Start(t, angles, euler, seconds); }
Tween Tween::TurnFullyLocal(Transform& t, Vec3 euler, float seconds) { return Start(t, localAngles, euler, seconds); }
Tween Tween::TurnBy(Transform& t, Vec3 degrees, float seconds) {
    // The goal is replaced in the next line by the angles themselves, which TurnAbout expects in
    // `to`.
    const auto state = Start<TurnAbout>(t, localRotation, noTurn, seconds);
    state->to = ToTweenValue(degrees);
    return state;
}

Tween Tween::Jump(Transform& t, Vec3 to, float height, int hops, float seconds) {
    return StartHop(t, place, to, height, hops, seconds);
}
Tween Tween::JumpLocal(Transform& t, Vec3 to, float height, int hops, float seconds) {
    return StartHop(t, localPlace, to, height, hops, seconds);
}

Tween Tween::PunchPosition(Transform& t, Vec3 by, float seconds, int vibrato, float elasticity) {
    return StartPunch(t, localPlace, by, seconds, vibrato, elasticity);
}
Tween Tween::PunchRotation(Transform& t, Vec3 degrees, float seconds, int vibrato, float elasticity) {
    return StartPunch(t, localRotation, degrees, seconds, vibrato, elasticity);
}
Tween Tween::PunchScale(Transform& t, Vec3 by, float seconds, int vibrato, float elasticity) {
    return StartPunch(t, size, by, seconds, vibrato, elasticity);
}
Tween Tween::ShakePosition(Transform& t, Vec3 strength, float seconds, Shaking how) {
    return StartShake(t, localPlace, strength, seconds, how);
}
Tween Tween::ShakeRotation(Transform& t, Vec3 degrees, float seconds, Shaking how) {
    return StartShake(t, localRotation, degrees, seconds, how);
}
Tween Tween::ShakeScale(Transform& t, Vec3 strength, float seconds, Shaking how) {
    return StartShake(t, size, strength, seconds, how);
}

Tween Tween::Follow(Transform& t, std::vector<Vec3> points, float seconds, Way way, float lookAhead) {
    // The last point merely fills the goal. The route is built from `points` when the tween
    // begins, and without any it stays where it is.
    const auto state = Start<AlongPath>(t, place, points.empty() ? t.Position() : points.back(), seconds);
    state->transform = &t;
    state->points = std::move(points);
    state->kind = way;
    state->lookAhead = lookAhead;
    return state;
}

Tween Tween::Make(Referable* owner, std::function<TweenValue()> get, std::function<void(const TweenValue&)> set,
                  TweenValue to, int numbers, float seconds) {
    const auto state = Start<Line>(owner, seconds);
    state->get = std::move(get);
    state->set = std::move(set);
    state->to = to;
    state->numbers = numbers;
    return state;
}

// If the owner goes first, the function isn't called, because Advance ends a tween that has lost
// its owner without raising `done`.
Tween Tween::Call(Referable& owner, float seconds, std::function<void()> function) {
    Tween tween(Start<Nothing>(&owner, seconds));
    return tween.WhenDone(std::move(function));
}

// Settings

TweenState& Tween::State() const {
    if (!state) detail::ThrowEmptyReference(typeid(Tween));
    return *state;
}
Event<>& Tween::Started() { return State().started; }
Event<>& Tween::Moved() { return State().moved; }
Event<>& Tween::Done() { return State().done; }

Tween& Tween::SetEase(Ease ease, int flashes) {
    State().ease = ease;
    state->flashes = flashes;
    // Progress prefers a curve, so one from before would hide the new ease.
    state->curve = nullptr;
    return *this;
}
Tween& Tween::SetEase(std::function<float(float)> curve) {
    State().curve = std::move(curve);
    return *this;
}
Tween& Tween::SetDelay(float seconds) {
    State().delay = std::max(seconds, 0.0f);
    return *this;
}
Tween& Tween::SetLoops(int count, TweenLoop loop) {
    // A count of 0 means one lap; below 0 it goes on without end.
    State().loops = count == 0 ? 1 : count;
    state->loop = loop;
    return *this;
}
Tween& Tween::SetRelative() {
    if (auto* line = dynamic_cast<Line*>(&State())) line->relative = true;
    return *this;
}
// Sets the value right away, even when a delay is still to come, and keeps Begin from reading
// another start. For a rotation, a value that isn't a turn is taken as Euler angles.
Tween& Tween::StartFrom(TweenValue value, bool isTurn) {
    auto* line = dynamic_cast<Line*>(&State());
    if (!line) return *this;
    if (line->turns && !isTurn) value = ToTweenValue(FromEuler(FromTweenValue<Vec3>(value)));
    // Numbers that the value doesn't have are cleared, so they add nothing to the distance that a
    // speed is measured by.
    for (int i = line->numbers; i < 4 && !line->turns; ++i) value[i] = 0;
    line->from = value;
    line->hasFrom = true;
    line->set(value);
    return *this;
}
Tween& Tween::BySpeed() {
    // The seconds given to the factory are read as units a second from now on, until Measure turns
    // them into a duration.
    State().bySpeed = true;
    return *this;
}
Tween& Tween::InRealTime() {
    State().clock = Clock::Real;
    return *this;
}
Tween& Tween::InSteps() {
    State().clock = Clock::Step;
    return *this;
}
// Ties the tween to one more object: it ends when that one is gone, and Tweens::Stop and
// Tweens::Finish find it by that object as well.
Tween& Tween::SetTarget(Referable& target) {
    State().target = &target;
    state->hasTarget = true;
    return *this;
}
Tween& Tween::SetId(std::string id) {
    State().id = std::move(id);
    return *this;
}

bool Tween::IsRunning() const {
    if (!state || state->ended) return false;
    // A part has no `ended` of its own when it finishes, so its time and the state of its sequence
    // decide.
    if (!state->isPart) return !state->Gone();
    const auto sequence = state->sequence.lock();
    return sequence && !sequence->ended && state->time < state->Total();
}
void Tween::Pause() {
    if (state) state->paused = true;
}
void Tween::Resume() {
    if (state) state->paused = false;
}
// Leaves the value where it is and doesn't raise `done`. Finish takes it to the end and does.
void Tween::Stop() {
    if (state) state->ended = true;
}
void Tween::Finish() {
    if (state && !state->ended && !state->Gone()) End(*state);
}

// Sequences

Sequence::Sequence() : Tween(Start<Parts>(nullptr, 0)) {}

Tween Sequence::Silent(float seconds) { return Start<Nothing>(nullptr, seconds); }

// Appending a part of 2 seconds and one of 3, then joining one of 4, puts the last two both at
// second 2 and makes the sequence 6 long.
Sequence& Sequence::Append(Tween part) { return Insert(static_cast<float>(State().length), std::move(part)); }
Sequence& Sequence::Join(Tween part) {
    return Insert(static_cast<float>(static_cast<Parts&>(State()).lastAt), std::move(part));
}
Sequence& Sequence::Insert(float seconds, Tween part) {
    // The part refers back weakly, since the sequence owns its parts and a strong pointer would
    // keep both alive for good.
    part.State().sequence = state;
    if (State().ended) LogError("A sequence that has ended takes no more parts");
    static_cast<Parts&>(*state).Add(seconds, part.state);
    return *this;
}
Sequence& Sequence::Wait(float seconds) { return Append(Silent(seconds)); }

// Running

namespace {

// Collects first and acts afterwards, so handlers can change the list. Parts are left out; they
// are reached through their sequence.
template <class Matches, class Do>
int ForEach(Matches matches, Do act) {
    std::vector<std::shared_ptr<TweenState>> found;  // what they call may start others
    for (const auto& tween : all)
        if (!tween->ended && !tween->isPart && !tween->Gone() && matches(*tween)) found.push_back(tween);
    for (const auto& tween : found) act(*tween);
    return static_cast<int>(found.size());
}
void StopNow(TweenState& tween) { tween.ended = true; }

}  // namespace

// A sequence matches when any of its parts moves the target, and is then stopped as a whole.
int Tweens::Stop(const Referable& target) {
    return ForEach([&](const TweenState& t) { return t.Moves(target); }, StopNow);
}
int Tweens::Finish(const Referable& target) {
    return ForEach([&](const TweenState& t) { return t.Moves(target); }, End);
}
// The id of a part isn't looked at, just that of its sequence.
int Tweens::Stop(std::string_view id) {
    return ForEach([&](const TweenState& t) { return t.id == id; }, StopNow);
}
int Tweens::Finish(std::string_view id) {
    return ForEach([&](const TweenState& t) { return t.id == id; }, End);
}
bool Tweens::AnyOf(const Referable& target) {
    return ForEach([&](const TweenState& t) { return t.Moves(target); }, [](TweenState&) {}) > 0;
}

void Tweens::RunFrame() {
    RunAll(false, [](const TweenState& tween) {
        // It starts at the end of the frame that made it.
        if (tween.born == Time::frame) return 0.0;
        return static_cast<double>(tween.clock == Clock::Real ? Time::realDelta : Time::delta);
    });
}
// Takes the fixed step whatever the frame time is, for tweens set to InSteps.
void Tweens::RunStep() {
    RunAll(true, [](const TweenState&) { return static_cast<double>(Time::step); });
}
// The list is emptied first, so handlers and destructors find nothing in it. Marking each tween as
// ended lets a Tween that somebody still holds report that it no longer runs.
void Tweens::Clear() {
    for (const auto& tween : std::exchange(all, {})) {
        tween->ended = true;
        tween->Forget();
    }
}
// Paused tweens count; a sequence counts once, without its parts.
std::size_t Tweens::Count() {
    return static_cast<std::size_t>(
        std::count_if(all.begin(), all.end(), [](const auto& t) { return !t->ended && !t->isPart; }));
}

}  // namespace engine
