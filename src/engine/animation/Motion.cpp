/*
 * Turns samples of motions into poses, and poses into the matrices that carry a mesh.
 * Motion::Apply fills a pose, Mix can blend it with another, and Carry walks the skeleton from
 * parents to children to get one matrix for each joint and blend. The readers build both kinds of
 * data from JSON; the skeleton has to come first, because motions store joint indices instead of
 * names.
 */
#include "engine/animation/Motion.h"

#include "engine/data/describe.h"

#include <nlohmann/json.hpp>

#include <algorithm>

namespace engine {

int Skeleton::Find(std::string_view name) const {
    for (std::size_t i = 0; i < joints.size(); ++i)
        if (joints[i].name == name) return static_cast<int>(i);
    // Blends are numbered after the joints: with 20 joints, the first blend is 20. PlaceOf and
    // Carry count the same way.
    for (std::size_t i = 0; i < blends.size(); ++i)
        if (blends[i].name == name) return static_cast<int>(joints.size() + i);
    return -1;
}

Vec3 Skeleton::PlaceOf(int joint) const {
    const auto i = static_cast<std::size_t>(joint);
    return i < joints.size() ? joints[i].at : blends.at(i - joints.size()).at;
}

namespace {

/// Straight between two turns; close enough to the arc for neighbouring samples and short fades.
Quat Between(Quat a, Quat b, float share) {
    // q and -q are the same turn. Flipping one takes the shorter way and keeps the sum from
    // shrinking towards zero halfway.
    if (glm::dot(a, b) < 0) b = -b;
    return glm::normalize(a * (1 - share) + b * share);
}

template <class T, class F>
T Sample(const std::vector<T>& samples, std::size_t first, float share, F between) {
    // `samples` must not be empty; Apply checks that before it calls.
    if (samples.size() == 1) return samples[0];
    const std::size_t last = samples.size() - 1;
    // Past the end the last sample holds, and nothing wraps to the first. A loop of 1 second at
    // rate 4 therefore needs a fifth sample, equal to the first, to close smoothly.
    return between(samples[std::min(first, last)], samples[std::min(first + 1, last)], share);
}

}  // namespace

void Motion::Apply(float seconds, Pose& pose) const {
    // Time becomes a place between samples: 1.3 seconds at rate 4 is 5.2, so sample 5 goes 0.2 of
    // the way to sample 6.
    const float at = (loop ? Repeat(seconds, length) : std::clamp(seconds, 0.0f, length)) * rate;
    const auto first = static_cast<std::size_t>(at);
    const float share = at - static_cast<float>(first);
    // A joint named for its turn alone gets its move set back to zero, and the other way round.
    // Scale is left as it was.
    for (const Samples& s : joints) {
        JointPose& joint = pose[static_cast<std::size_t>(s.joint)];
        joint.turn = s.turn.empty() ? noTurn : Sample(s.turn, first, share, Between);
        joint.move = s.move.empty()
                         ? Vec3(0)
                         : Sample(s.move, first, share, [](Vec3 a, Vec3 b, float t) { return glm::mix(a, b, t); });
    }
}

// `other` must have at least as many joints as `pose`.
void Mix(Pose& pose, const Pose& other, float share) {
    for (std::size_t i = 0; i < pose.size(); ++i) {
        pose[i].turn = Between(pose[i].turn, other[i].turn, share);
        pose[i].move = glm::mix(pose[i].move, other[i].move, share);
        pose[i].scale = glm::mix(pose[i].scale, other[i].scale, share);
    }
}

void Carry(const Skeleton& skeleton, const Pose& pose, std::vector<Mat4>& carried) {
    carried.resize(skeleton.Size());
    std::array<Quat, 256> turns;  // in the figure; Vertex::joint holds no more
    for (std::size_t i = 0; i < skeleton.joints.size(); ++i) {
        const Skeleton::Joint& joint = skeleton.joints[i];
        const JointPose& p = pose[i];
        Vec3 place = joint.at + p.move;
        turns[i] = p.turn;
        if (joint.parent >= 0) {
            const auto parent = static_cast<std::size_t>(joint.parent);
            // The parent's matrix takes points of the rest pose, so the joint's rest place goes in
            // as it is, without being made relative to the parent.
            place = TransformPoint(carried[parent], place);
            // Turns are gathered apart from the matrices, so a parent's scale shifts where its
            // children sit but doesn't resize them.
            turns[i] = turns[parent] * p.turn;
        }
        carried[i] = Compose(place, turns[i], p.scale);
        // Takes the rest place out again, so that the matrix applies directly to corners in the
        // rest pose. A joint at (0, 1, 0) that neither turns nor moves gets the identity.
        carried[i][3] -= Vec4(glm::mat3(carried[i]) * joint.at, 0);
    }
    // Runs after the joints and in order, because a blend may lie between earlier blends.
    for (std::size_t b = 0, i = skeleton.joints.size(); b < skeleton.blends.size(); ++b, ++i) {
        const Skeleton::Blend& blend = skeleton.blends[b];
        const auto first = static_cast<std::size_t>(blend.first), second = static_cast<std::size_t>(blend.second);
        // Both neighbours carry the same rest point, and the blend sits midway between the
        // results.
        const Vec3 place =
            (TransformPoint(carried[first], blend.at) + TransformPoint(carried[second], blend.at)) * 0.5f;
        turns[i] = Between(turns[first], turns[second], 0.5f);
        const float bent = blend.flatten < 1 ? std::min(AngleBetween(turns[0], turns[i]) / 90, 1.0f) : 0;
        // Only the depth shrinks: with flatten 0.6 and `bent` 0.5 it is 0.8.
        carried[i] = Compose(place, turns[i], {1, 1, Lerp(1, blend.flatten, bent)});
        carried[i][3] -= Vec4(glm::mat3(carried[i]) * blend.at, 0);
    }
}

// Reading

namespace {

struct JointData {
    std::string name, parent;
    Vec3 at{0};
};
BOOST_DESCRIBE_STRUCT(JointData, (), (name, parent, at))

struct BlendData {
    std::string name;
    std::array<std::string, 2> between;
    Vec3 at{0};
    float flatten = 1;
};
BOOST_DESCRIBE_STRUCT(BlendData, (), (name, between, at, flatten))

struct MotionData {
    float length = 1, rate = 1;
    bool loop = false;
    float speed = 0;
    std::map<std::string, std::vector<Vec3>> turn, move;
};
BOOST_DESCRIBE_STRUCT(MotionData, (), (length, rate, loop, speed, turn, move))

int FindJoint(const Skeleton& skeleton, const std::string& name, DataReader& reader) {
    const int found = skeleton.Find(name);
    // After the report, index 0 stands in, so that callers get no -1.
    if (found < 0) reader.Problem("there is no joint '" + name + "' before this");
    return std::max(found, 0);
}

}  // namespace

Skeleton ReadSkeleton(const Json& joints, const Json& blends, DataReader& reader) {
    Skeleton skeleton;
    std::vector<JointData> all;
    std::vector<BlendData> between;
    ReadData(joints, all, reader);
    ReadData(blends, between, reader);
    for (JointData& joint : all) {
        // Searches just the joints read so far, which holds data to the order that Carry needs:
        // parents first.
        const int parent = joint.parent.empty() ? -1 : FindJoint(skeleton, joint.parent, reader);
        skeleton.joints.push_back({std::move(joint.name), parent, joint.at});
    }
    for (BlendData& blend : between)
        skeleton.blends.push_back({std::move(blend.name), FindJoint(skeleton, blend.between[0], reader),
                                   FindJoint(skeleton, blend.between[1], reader), blend.at, blend.flatten});
    return skeleton;
}

Motions ReadMotions(const Json& motions, const Skeleton& skeleton, DataReader& reader) {
    std::map<std::string, MotionData> all;
    ReadData(motions, all, reader);
    Motions result;
    for (const auto& [name, data] : all) {
        const DataReader::Inside inside(reader, name);
        Motion motion{data.length, data.rate, data.loop, data.speed, {}};
        // Finds the entry of a joint or appends one, so that its turns and moves end up together.
        // The reference is good until the next append.
        const auto samples = [&](const std::string& joint) -> Motion::Samples& {
            const int index = FindJoint(skeleton, joint, reader);
            for (Motion::Samples& s : motion.joints)
                if (s.joint == index) return s;
            return motion.joints.emplace_back(Motion::Samples{index, {}, {}});
        };
        // The length of the vector is the angle: (0, 90, 0) turns 90 degrees about y.
        for (const auto& [joint, turns] : data.turn)
            for (const Vec3 turn : turns) samples(joint).turn.push_back(AngleAxis(glm::length(turn), turn));
        for (const auto& [joint, moves] : data.move) samples(joint).move = moves;
        result[name] = std::move(motion);
    }
    return result;
}

}  // namespace engine
