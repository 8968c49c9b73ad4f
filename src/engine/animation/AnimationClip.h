#pragma once

#include "engine/data/Asset.h"
#include "engine/time/Ease.h"

#include <map>
#include <string>
#include <vector>

namespace engine {

/// One property over time. In data either a single value, or values by their moment in seconds:
///
///     "Lid.rotation": [-110, 0, 0]
///     "Lamp.color": { "0": "#FF0000", "0.5": "#400000", "1": "#FF0000" }
///
/// Before its name stands the path of the object, seen from the one that plays the clip; without a path it is that
/// object itself. Properties: position, rotation (Euler angles, also beyond 360), scale, color (of the first component
/// that has one: a Model, an image, a Group, of which only the opacity counts), and morph:NAME for a weight of its
/// Morph.
struct Track {
    struct Key {
        float at;  // seconds
        Vec4 value;
    };
    std::vector<Key> keys;  // one at least

    Vec4 At(float seconds, Ease ease) const;
};

/// A moment of a clip at which something else happens.
struct ClipEvent {
    float at = 0;  // seconds
    /// "Lid/Squeak:AudioSource.Play" as in other data, seen from the object that plays the clip; or only an operation's
    /// name, which is then called on the component of that object that has it.
    std::string call;
    std::string with;  // its argument, if it takes one

    void Call(SceneObject& player) const;
};

/// Calls, in order, what lies between two moments of a clip; `player` may destroy itself by that. `length` is the one
/// of a round for clips that loop.
void CallEvents(const std::vector<ClipEvent>& events, float from, float to, float length, bool loop,
                SceneObject& player);

/// A movement that many objects can play: tracks over objects, or a motion of a figure.
class AnimationClip : public Asset {
public:
    /// Seconds; 0 or less than the last key: up to that. A clip that only holds single values has none.
    float length = 0;
    bool loop = false;
    Ease ease = Ease::InOutSine;  // from each key to the next
    std::map<std::string, Track> tracks;
    std::string motion;  // what a Figure plays in place of tracks; length and loop are then the motion's
    std::vector<ClipEvent> events;

protected:
    void WhenLoaded() override;

private:
    BOOST_DESCRIBE_CLASS(AnimationClip, (Asset), (length, loop, ease, tracks, motion, events), (), ())
};

}  // namespace engine
