#pragma once

#include "engine/animation/AnimationClip.h"
#include "engine/object/SceneObject.h"

#include <unordered_map>

namespace engine {

/// The properties that clips move on one object and those below it. Values of different clips can be mixed before they
/// are set.
class TrackTargets {
public:
    explicit TrackTargets(SceneObject& root) : root(root) {}

    /// Finds what the tracks of a clip are about. Properties keep the value they have now as their rest.
    void Prepare(const AnimationClip& clip);

    using Values = std::vector<Vec4>;  // one for each property; rotations as quaternions
    const Values& Rest() const { return rest; }
    void Apply(const AnimationClip& clip, float seconds, Values& values) const;
    void Mix(Values& values, const Values& other, float share) const;
    void Set(const Values& values) const;

private:
    enum class Kind { Position, Rotation, Scale, Color, Morph };
    struct Target {
        std::string name;
        Kind kind;
        Ref<SceneObject> object;
        std::string morph;
    };
    int Find(const std::string& name);
    static Vec4 Read(const Target& target);

    SceneObject& root;
    std::vector<Target> targets;
    Values rest;
    std::unordered_map<const AnimationClip*, std::vector<int>> prepared;  // a target for each track, -1 for none
};

}  // namespace engine
