/*
 * Turns control points into a dense row of samples with running distances, so that a share of the
 * length can be looked up evenly, however unevenly the points lie. SplineTrack builds such a line
 * when it is first asked for and keeps it; SplineFollower changes its share of it, raises the
 * markers it passes and places its object there.
 */
#include "engine/time/Spline.h"

#include "engine/data/describe.h"
#include "engine/object/Transform.h"
#include "engine/time/Time.h"

#include <algorithm>
#include <cmath>

namespace engine {
namespace {

constexpr int stepsPerPoint = 24;  // of a smooth line

// A cubic that is `a` at t = 0 and `b` at t = 1, with half the distance between the neighbours as
// slope at each end. Straight lines use just t = 0, which gives `a` itself.
Vec3 Between(Vec3 before, Vec3 a, Vec3 b, Vec3 after, float t) {  // Catmull-Rom
    const Vec3 out = (b - before) * 0.5f, in = (after - a) * 0.5f;
    return a + t * (out + t * (3.0f * (b - a) - 2.0f * out - in + t * (2.0f * (a - b) + out + in)));
}

}  // namespace

Spline::Spline(std::vector<Vec3> points, bool smooth, bool isClosed) : closed(isClosed) {
    const int count = static_cast<int>(points.size()), stretches = closed ? count : count - 1;
    const auto point = [&](int i) {
        return points[static_cast<std::size_t>(closed ? (i + count) % count : std::clamp(i, 0, count - 1))];
    };
    const int steps = smooth ? stepsPerPoint : 1;
    // Half a sample step to both sides: four closed smooth points make 96 steps, so 0.5 / 96 of
    // the length.
    reach = smooth ? 0.5f / static_cast<float>(std::max(stretches, 1) * steps) : 1e-3f;
    for (int i = 0; i < stretches; ++i)
        for (int step = 0; step < steps; ++step)
            samples.push_back(Between(point(i - 1), point(i), point(i + 1), point(i + 2),
                                      static_cast<float>(step) / static_cast<float>(steps)));
    if (count > 0) samples.push_back(closed ? points.front() : points.back());
    for (std::size_t i = 0; i < samples.size(); ++i) {
        if (i > 0) length += glm::distance(samples[i - 1], samples[i]);
        distances.push_back(length);
    }
}

Vec3 Spline::At(float share) const {
    if (samples.empty()) return Vec3(0);
    const float place = (closed ? share - std::floor(share) : Clamp01(share)) * length;
    // The first distance beyond `place`, not equal to it, so the stretch before it is longer than
    // zero and the division below holds even where samples coincide.
    const auto next = std::upper_bound(distances.begin(), distances.end(), place);
    if (next == distances.end()) return samples.back();
    const auto i = static_cast<std::size_t>(next - distances.begin());
    return glm::mix(samples[i - 1], samples[i], (place - distances[i - 1]) / (distances[i] - distances[i - 1]));
}

Vec3 Spline::Direction(float share) const { return Normalized(At(share + reach) - At(share - reach)); }

// Changed points have no effect until Rebuild clears `built`.
const Spline& SplineTrack::Line() {
    if (!built) line = Spline(points, smooth, closed);
    built = true;
    return line;
}

void SplineFollower::SetPlace(float share) {
    place = loop ? Repeat(share, 1) : Clamp01(share);
    Stand();
}

void SplineFollower::Advance(float metres) {
    const float length = track->Line().Length() * track->GetTransform().WorldScale().x;
    if (length <= 0) return;
    const float from = place;
    float to = place + metres / length;
    if (!loop) to = Clamp01(to);
    SetPlace(to);

    // A follower that stands exactly on a marker counts as past it.
    struct Crossing {
        float way;
        std::size_t marker;
    };
    // `to` isn't wrapped here, so a marker is tried once per round: from 0.9 to 1.2, one at 0.1 is
    // met as 1.1, after a way of 0.2.
    std::vector<Crossing> crossings;
    const float low = std::min(from, to), high = std::max(from, to);
    for (std::size_t i = 0; i < track->markers.size(); ++i)
        for (float at = track->markers[i].at + std::floor(low) - 1; at <= high; ++at)
            if (at > low) crossings.push_back({std::abs(at - from), i});
    std::stable_sort(crossings.begin(), crossings.end(), [](Crossing a, Crossing b) { return a.way < b.way; });
    // A handler may change the track or its markers, hence this reference and the checks before
    // each event.
    const Ref<SplineTrack> crossed = track;
    for (const Crossing& crossing : crossings)
        if (crossed && crossing.marker < crossed->markers.size())
            crossed->markers[crossing.marker].onCrossed.Raise(this, to > from);
}

void SplineFollower::EachFrame() {
    if (following && track) Advance(speed * Time::delta);
}

void SplineFollower::Stand() {
    const Transform& along = track->GetTransform();
    const Spline& line = track->Line();
    const Vec3 above = along.Up(), ahead = along.DirectionToWorld(line.Direction(place));
    const Vec3 aside = Normalized(glm::cross(above, ahead));
    GetTransform().SetPositionAndRotation(
        along.PointToWorld(line.At(place)) +
            (aside * (offset.x * track->laneWidth) + above * offset.y) * along.WorldScale().x,
        LookRotation(ahead, above) * FromEuler(turn));
}

REGISTER_COMPONENT(SplineTrack)
REGISTER_COMPONENT(SplineFollower)

}  // namespace engine
