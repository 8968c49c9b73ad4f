#pragma once

#include "engine/base/math.h"
#include "engine/data/Type.h"

#include <map>
#include <memory>
#include <string>
#include <vector>

namespace engine {

/// The bones of a figure. Corners of its mesh hang on exactly one joint each (Vertex::joint), and bends still look
/// round: the ring at an elbow hangs on a blend, an in-between joint turned half as much.
struct Skeleton {
    struct Joint {
        std::string name;
        int parent = -1;  // parents stand before their children
        Vec3 at{0};       // in the rest pose, from the figure's feet
    };
    struct Blend {
        std::string name;
        int first = 0, second = 0;  // joints or earlier blends
        Vec3 at{0};
        float flatten = 1;  // its depth once it has turned 90 degrees against the joint above both
    };
    std::vector<Joint> joints;
    std::vector<Blend> blends;

    std::size_t Size() const { return joints.size() + blends.size(); }
    int Find(std::string_view name) const;  // blends count on after the joints; -1 when there is none
    Vec3 PlaceOf(int joint) const;          // in the rest pose
};

/// What a joint does against its rest.
struct JointPose {
    Quat turn{noTurn};
    Vec3 move{0};  // metres, in the parent's directions
    Vec3 scale{1};
};
using Pose = std::vector<JointPose>;

/// How a figure moves over time. Joints that it doesn't name keep what they do, so that motions stack.
struct Motion {
    struct Samples {
        int joint = 0;
        std::vector<Quat> turn;  // one for the whole motion, or one for each sample; none: no turn
        std::vector<Vec3> move;
    };
    float length = 1;  // seconds
    float rate = 1;    // samples a second
    bool loop = false;
    float speed = 0;  // metres a second that the feet walk
    std::vector<Samples> joints;

    void Apply(float seconds, Pose& pose) const;
};
using Motions = std::map<std::string, Motion, std::less<>>;

void Mix(Pose& pose, const Pose& other, float share);

/// How joints and blends carry what hangs on them: from the rest pose to where it is now.
void Carry(const Skeleton& skeleton, const Pose& pose, std::vector<Mat4>& carried);

/// From data/people/people.json: "joints" and "blends".
Skeleton ReadSkeleton(const Json& joints, const Json& blends, DataReader& reader);
/// From data/people/motions.json. A turn is written as axis x degrees.
Motions ReadMotions(const Json& motions, const Skeleton& skeleton, DataReader& reader);

}  // namespace engine
