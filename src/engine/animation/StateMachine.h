#pragma once

#include "engine/animation/AnimationClip.h"

#include <map>
#include <string>
#include <vector>

namespace engine {

/// A named value that steers a state machine. In data: true or false, a number, or "trigger", which stays set until a
/// change of state has used it.
struct Parameter {
    float value = 0;
    bool trigger = false;
};

/// A test on one parameter: "open", "!open", "speed > 0.1", "count == 3". Also <, >=, <= and !=.
struct Condition {
    enum Test { Equal, NotEqual, Less, Greater, LessOrEqual, GreaterOrEqual };
    std::string parameter;
    Test test = NotEqual;
    float value = 0;

    int index = -1;  // of the parameter; found when loaded
};

/// A way from one state to another. The first in the list whose conditions all hold is taken.
struct Transition {
    std::string state;
    std::vector<Condition> when;  // in data one text, or a list of them; none: at the end of the clip
    float after = 0;              // not before this many lengths of the clip have played: 1 is its end
    float fade = 0;               // seconds of cross-fade

    int target = -1;  // place of `state` in the layer; found when loaded
};

struct AnimationState {
    std::string name;
    Ref<AnimationClip> clip;  // none: everything stands as the layers below leave it
    float speed = 1;          // negative: backwards
    std::string speedBy;      // a parameter that the speed is multiplied with
    std::vector<Transition> next;

    int speedIndex = -1;  // of the parameter; found when loaded
};

/// States of which one plays at a time. What its clip doesn't name is left to the layers below.
struct AnimationLayer {
    std::string name;
    float weight = 1;
    std::vector<AnimationState> states;  // it begins with the first
    std::vector<Transition> any;         // from every state; into the one that plays only by a trigger

    int Find(std::string_view state) const;  // -1 when there is none
};

/// What an Animator plays and when it goes over to something else.
class StateMachine : public Asset {
public:
    std::map<std::string, Parameter> parameters;
    std::vector<AnimationLayer> layers;

    int FindParameter(std::string_view name) const;  // in the order of `parameters`; -1 when there is none

protected:
    void WhenLoaded() override;

private:
    BOOST_DESCRIBE_CLASS(StateMachine, (Asset), (parameters, layers), (), ())
};

}  // namespace engine
