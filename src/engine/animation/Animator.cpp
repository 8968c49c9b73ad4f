#include "engine/animation/Animator.h"

#include "engine/animation/Figure.h"
#include "engine/animation/TrackTargets.h"
#include "engine/base/log.h"
#include "engine/data/describe.h"
#include "engine/time/Time.h"

#include <cmath>
#include <set>

namespace engine {
namespace {

/// What all layers together make of the object and its figure.
struct Shown {
    TrackTargets::Values values;
    Pose joints;
};

/// A clip as it will be played: one of a figure takes its length from the motion.
struct Timing {
    float length = 0;
    bool loop = false;
    const Motion* motion = nullptr;

    float Share(float time) const { return length > 0 ? time / length : 1; }
    float Within(float time) const {
        return loop && length > 0 ? Repeat(time, length) : std::clamp(time, 0.0f, length);
    }
};

}  // namespace

struct Animator::Player {
    /// One state that is seen. Several are while they fade into each other, the newest last.
    struct Playing {
        int state;
        float time;        // seconds into its clip
        float weight = 1;  // over what was there before
        float fade = 0;    // seconds until the weight is 1
        bool begun = false;
    };
    struct Layer {
        float weight;
        std::vector<Playing> playing;
    };

    Player(const Animator& owner, StateMachine& machine)
        : machine(machine), figure(owner.GetComponent<Figure>()), targets(owner.Object()) {
        for (const auto& [name, parameter] : machine.parameters) values.push_back(parameter.value);
        for (const AnimationLayer& layer : machine.layers) {
            for (const AnimationState& state : layer.states)
                if (state.clip) targets.Prepare(*state.clip);
            layers.push_back({layer.weight, {}});
            Start(layers.size() - 1, 0, 0, 0);
        }
    }

    const AnimationState& State(std::size_t layer, const Playing& playing) const {
        return machine.layers[layer].states[static_cast<std::size_t>(playing.state)];
    }
    Timing TimingOf(const AnimationClip* clip) const {
        if (!clip) return {};
        if (clip->motion.empty()) return {clip->length, clip->loop, nullptr};
        const Motion* motion = figure ? figure->FindMotion(clip->motion) : nullptr;
        return motion ? Timing{motion->length, motion->loop, motion} : Timing{};
    }

    void Start(std::size_t layer, int state, float at, float fade) {
        const AnimationState& next = machine.layers[layer].states[static_cast<std::size_t>(state)];
        const float length = TimingOf(next.clip.Get()).length;
        std::vector<Playing>& playing = layers[layer].playing;
        if (fade <= 0) playing.clear();
        else if (playing.size() > 3) playing.erase(playing.begin());
        playing.push_back({state, (next.speed < 0 ? 1 - at : at) * length, fade > 0 ? 0.0f : 1.0f, fade});
        changed = true;
    }

    float Played(std::size_t layer) const {
        const Playing& now = layers[layer].playing.back();
        const AnimationState& state = State(layer, now);
        const float share = TimingOf(state.clip.Get()).Share(now.time);
        return state.speed < 0 ? 1 - share : share;
    }

    bool Holds(const Condition& condition) const {
        if (condition.index < 0) return false;
        const float value = values[static_cast<std::size_t>(condition.index)];
        switch (condition.test) {
            case Condition::Equal:
                return value == condition.value;
            case Condition::NotEqual:
                return value != condition.value;
            case Condition::Less:
                return value < condition.value;
            case Condition::Greater:
                return value > condition.value;
            case Condition::LessOrEqual:
                return value <= condition.value;
            case Condition::GreaterOrEqual:
                return value >= condition.value;
        }
        return false;
    }

    /// Takes the first way out of the playing state that is open.
    void Leave(std::size_t layer, std::set<int>& usedTriggers) {
        const int now = layers[layer].playing.back().state;
        const float played = Played(layer);
        const auto take = [&](const Transition& way, bool fromAny) {
            bool byTrigger = false;
            for (const Condition& condition : way.when) {
                if (!Holds(condition)) return false;
                byTrigger |= IsTrigger(condition.index);
            }
            if (way.target < 0 || played < way.after || (fromAny && way.target == now && !byTrigger)) return false;
            for (const Condition& condition : way.when)
                if (IsTrigger(condition.index)) usedTriggers.insert(condition.index);
            Start(layer, way.target, 0, way.fade);
            return true;
        };
        const AnimationLayer& rules = machine.layers[layer];
        for (const Transition& way : rules.any)
            if (take(way, true)) return;
        for (const Transition& way : rules.states[static_cast<std::size_t>(now)].next)
            if (take(way, false)) return;
    }
    bool IsTrigger(int parameter) const { return std::next(machine.parameters.begin(), parameter)->second.trigger; }

    /// Mixes all layers from the lowest up. What a clip doesn't name stays as the layers below have it.
    void Show() {
        static Shown shown, below, layered, one;  // kept for their memory
        shown.values = targets.Rest();
        shown.joints.assign(figure ? figure->Bones().joints.size() : 0, {});
        const auto mix = [&](Shown& to, const Shown& other, float share) {
            if (share >= 1) {
                to = other;
            } else if (share > 0) {
                targets.Mix(to.values, other.values, share);
                Mix(to.joints, other.joints, share);
            }
        };
        for (std::size_t i = 0; i < layers.size(); ++i) {
            if (layers[i].weight <= 0) continue;
            below = layered = shown;
            for (const Playing& playing : layers[i].playing) {
                one = below;
                if (const AnimationClip* clip = State(i, playing).clip.Get()) {
                    const Timing timing = TimingOf(clip);
                    targets.Apply(*clip, timing.Within(playing.time), one.values);
                    if (timing.motion) timing.motion->Apply(timing.Within(playing.time), one.joints);
                }
                mix(layered, one, playing.weight);
            }
            mix(shown, layered, layers[i].weight);
        }
        targets.Set(shown.values);
        if (figure) figure->SetPose(shown.joints);
    }

    StateMachine& machine;
    Ref<Figure> figure;
    TrackTargets targets;
    std::vector<float> values;  // of the parameters, in their order
    std::vector<Layer> layers;
    std::set<std::string, std::less<>> missing;  // names that were asked for in vain
    bool changed = true;                         // since it was last shown
};

Animator::Animator() = default;
Animator::~Animator() = default;

Animator::Player* Animator::Get() const {
    if (player && machine.Get() != &player->machine) player.reset();
    if (!player && machine) player = std::make_unique<Player>(*this, *machine);
    return player.get();
}

void Animator::SetMachine(StateMachine* newMachine) {
    player.reset();
    machine = newMachine;
}

// Parameters

float* Animator::Value(std::string_view name) const {
    Player* p = Get();
    if (!p) return nullptr;
    const int index = p->machine.FindParameter(name);
    if (index >= 0) return &p->values[static_cast<std::size_t>(index)];
    if (p->missing.emplace(name).second)
        LogWarning("the state machine '", p->machine.Id(), "' of ", Object().Path(), " has no parameter '", name, "'");
    return nullptr;
}

void Animator::SetFloat(const std::string& name, float value) {
    if (float* found = Value(name)) *found = value;
}
void Animator::SetBool(const std::string& name, bool value) { SetFloat(name, value ? 1.0f : 0.0f); }
void Animator::SetInt(const std::string& name, int value) { SetFloat(name, static_cast<float>(value)); }
void Animator::SetTrigger(const std::string& name) { SetFloat(name, 1); }
void Animator::ResetTrigger(const std::string& name) { SetFloat(name, 0); }
float Animator::GetFloat(std::string_view name) const {
    const float* found = Value(name);
    return found ? *found : 0;
}
bool Animator::GetBool(std::string_view name) const { return GetFloat(name) != 0; }
int Animator::GetInt(std::string_view name) const { return static_cast<int>(std::lround(GetFloat(name))); }

// States

void Animator::Play(const std::string& state) { PlayFrom(state, 0); }
void Animator::PlayFrom(const std::string& state, float at, int layer) { Start(state, at, 0, layer); }

void Animator::Start(const std::string& state, float at, float fade, int layer) {
    Player* p = Get();
    if (!p) return;
    for (std::size_t i = 0; i < p->layers.size(); ++i) {
        const int found = p->machine.layers[i].Find(state);
        if (found >= 0 && (layer < 0 || static_cast<std::size_t>(layer) == i)) return p->Start(i, found, at, fade);
    }
    if (p->missing.insert(state).second)
        LogWarning("the state machine '", p->machine.Id(), "' of ", Object().Path(), " has no state '", state, "'");
}

const std::string& Animator::State(int layer) const {
    static const std::string none;
    const Player* p = Get();
    const auto i = static_cast<std::size_t>(layer);
    return p && i < p->layers.size() ? p->State(i, p->layers[i].playing.back()).name : none;
}

float Animator::StateTime(int layer) const {
    const Player* p = Get();
    const auto i = static_cast<std::size_t>(layer);
    return p && i < p->layers.size() ? p->Played(i) : 0;
}

bool Animator::IsFading(int layer) const {
    const Player* p = Get();
    const auto i = static_cast<std::size_t>(layer);
    return p && i < p->layers.size() && p->layers[i].playing.size() > 1;
}

float Animator::LayerWeight(int layer) const {
    const Player* p = Get();
    const auto i = static_cast<std::size_t>(layer);
    return p && i < p->layers.size() ? p->layers[i].weight : 0;
}

void Animator::SetLayerWeight(int layer, float weight) {
    Player* p = Get();
    const auto i = static_cast<std::size_t>(layer);
    if (!p || i >= p->layers.size() || p->layers[i].weight == weight) return;
    p->layers[i].weight = weight;
    p->changed = true;
}

// Time

void Animator::EachFrame() {
    Player* p = Get();
    if (!p) return;
    const float passed = (realTime ? Time::realDelta : Time::delta) * speed;

    struct Stretch {  // of a clip that was played in this frame
        Ref<AnimationClip> clip;
        float from, to;
        Timing timing;
    };
    std::vector<Stretch> stretches;
    std::set<int> usedTriggers;
    for (std::size_t i = 0; i < p->layers.size(); ++i) {
        std::vector<Player::Playing>& playing = p->layers[i].playing;
        for (Player::Playing& one : playing) {
            const AnimationState& state = p->State(i, one);
            AnimationClip* clip = state.clip.Get();
            const Timing timing = p->TimingOf(clip);
            float rate = state.speed;
            if (state.speedIndex >= 0) rate *= p->values[static_cast<std::size_t>(state.speedIndex)];
            // Events of the very first moment belong to the first stretch.
            const float from = one.begun ? one.time : one.time - std::copysign(1e-6f, rate);
            one.begun = true;
            one.time += passed * rate;
            p->changed |= timing.Within(from) != timing.Within(one.time) || one.weight < 1;
            if (one.weight < 1) one.weight = std::min(one.weight + std::abs(passed) / one.fade, 1.0f);
            if (&one == &playing.back() && clip && !clip->events.empty())
                stretches.push_back({clip, from, one.time, timing});
        }
        while (playing.size() > 1 && playing.back().weight >= 1) playing.erase(playing.begin());
        p->Leave(i, usedTriggers);
    }
    for (int trigger : usedTriggers) p->values[static_cast<std::size_t>(trigger)] = 0;
    if (p->changed) p->Show();
    p->changed = false;

    const Ref<Animator> alive(this);
    for (const Stretch& s : stretches)
        if (alive && s.clip) CallEvents(s.clip->events, s.from, s.to, s.timing.length, s.timing.loop, Object());
}

REGISTER_COMPONENT(Animator, 100)  // after the game's code has set its parameters

}  // namespace engine
