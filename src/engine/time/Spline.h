#pragma once

#include "engine/object/Component.h"

#include <string>
#include <vector>

namespace engine {

/// A line through points, straight from one to the next or smooth, and measured, so that one can go along it evenly.
class Spline {
public:
    Spline() = default;
    Spline(std::vector<Vec3> points, bool smooth, bool closed);

    float Length() const { return length; }
    /// `share` of the length, 0..1. Beyond the ends a closed one goes round and an open one stays at the end.
    Vec3 At(float share) const;
    Vec3 Direction(float share) const;  // of length 1, or zero when all points are the same
    bool IsClosed() const { return closed; }

private:
    std::vector<Vec3> samples;     // close together
    std::vector<float> distances;  // of each from the start
    float length = 0;
    float reach = 0;  // how far to both sides Direction looks
    bool closed = false;
};

class SplineFollower;

/// A place along a track that reports who drives over it.
struct SplineMarker {
    std::string name;
    float at = 0;                                // share of the track's length, 0..1
    Event<Ref<SplineFollower>, bool> onCrossed;  // who, and whether forwards

    BOOST_DESCRIBE_CLASS(SplineMarker, (), (name, at, onCrossed), (), ())
};

/// A line in the scene that things drive along. It moves, turns and grows with its object.
class SplineTrack : public Component {
public:
    std::vector<Vec3> points;  // within the object
    bool smooth = true, closed = true;
    float laneWidth = 1;  // metres to the side for a lane offset of 1
    std::vector<SplineMarker> markers;

    const Spline& Line();
    /// After a change of points, smooth or closed.
    void Rebuild() { built = false; }

private:
    Spline line;
    bool built = false;

    BOOST_DESCRIBE_CLASS(SplineTrack, (Component), (points, smooth, closed, laneWidth, markers), (), ())
};

/// Moves its object along a track.
///
///     follower->speed = -0.35f;      // backwards
///     follower->turn = {0, 180, 0};  // and looking backwards
class SplineFollower : public Component {
public:
    Ref<SplineTrack> track;
    bool following = false;
    float speed = 0;   // metres a second; backwards below 0
    bool loop = true;  // at an end: go on at the other, or stay there
    Vec2 offset{0};    // lanes to the right, metres up
    Vec3 turn{0};      // degrees, added to the direction of the track

    float Place() const { return place; }  // share of the track's length, 0..1
    /// Puts it there; markers in between don't notice.
    void SetPlace(float share);
    /// Drives on by that many metres, over markers.
    void Advance(float metres);

protected:
    void EachFrame() override;

private:
    void Stand();

    float place = 0;

    BOOST_DESCRIBE_CLASS(SplineFollower, (Component), (track, following, speed, loop, offset, turn, SetPlace), (),
                         (place))
};

}  // namespace engine
