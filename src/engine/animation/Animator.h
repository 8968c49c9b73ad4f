#pragma once

#include "engine/animation/StateMachine.h"
#include "engine/object/Component.h"

#include <memory>

namespace engine {

/// Plays a state machine on its object, the objects below it and, when there is one, the figure beside it. Game code
/// sets parameters; which movement follows from them stands in data. Costs next to nothing while nothing changes.
class Animator : public Component {
public:
    Animator();
    ~Animator() override;

    void SetBool(const std::string& name, bool value);
    void SetInt(const std::string& name, int value);
    void SetFloat(const std::string& name, float value);
    void SetTrigger(const std::string& name);
    void ResetTrigger(const std::string& name);
    bool GetBool(std::string_view name) const;
    int GetInt(std::string_view name) const;
    float GetFloat(std::string_view name) const;

    /// Jumps into a state at once, on the first layer that has one of this name.
    void Play(const std::string& state);
    /// The same from some moment on. `at` is the share of its clip that has already played: 1 shows its end.
    void PlayFrom(const std::string& state, float at, int layer = -1);

    /// The state that plays, or that is being faded in.
    const std::string& State(int layer = 0) const;
    bool IsPlaying(std::string_view state, int layer = 0) const { return State(layer) == state; }
    /// How much of the state's clip has played: 1 at its end, 2 after the second round.
    float StateTime(int layer = 0) const;
    bool IsFading(int layer = 0) const;

    float LayerWeight(int layer) const;
    void SetLayerWeight(int layer, float weight);

    /// Starts another machine from its beginning.
    void SetMachine(StateMachine* newMachine);
    StateMachine* Machine() const { return machine; }

    float speed = 1;
    bool realTime = false;  // goes on while the game is paused

protected:
    void EachFrame() override;

private:
    struct Player;
    Player* Get() const;  // made when it is first needed; null without a machine
    float* Value(std::string_view name) const;
    void Start(const std::string& state, float at, float fade, int layer);

    Ref<StateMachine> machine;
    mutable std::unique_ptr<Player> player;

    BOOST_DESCRIBE_CLASS(Animator, (Component),
                         (SetBool, SetInt, SetFloat, SetTrigger, ResetTrigger, Play, SetLayerWeight, speed, realTime),
                         (), (machine))
};

}  // namespace engine
