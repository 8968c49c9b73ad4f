#pragma once

#include "engine/base/math.h"
#include "engine/time/Time.h"

#include <limits>

namespace engine {

/// Follows a goal that may move, as a critically damped spring does: fast, soft and without running past it.
///
///     height = Smooth(height, standing ? 1.7f : 1.1f, heightSpeed, 0.1f);
///
/// Keep `velocity` between the calls, starting at zero. `time` is about how many seconds it takes; `maxSpeed` limits
/// how fast it goes in units a second.
float Smooth(float current, float goal, float& velocity, float time, float maxSpeed = std::numeric_limits<float>::max(),
             float delta = Time::delta);
Vec2 Smooth(Vec2 current, Vec2 goal, Vec2& velocity, float time, float maxSpeed = std::numeric_limits<float>::max(),
            float delta = Time::delta);
Vec3 Smooth(Vec3 current, Vec3 goal, Vec3& velocity, float time, float maxSpeed = std::numeric_limits<float>::max(),
            float delta = Time::delta);

/// What part of the way to a goal to go in this frame, so that the course is the same at any frame rate. The higher the
/// `rate`, the faster: after 1 / rate seconds about a third of the way is left.
///
///     speed = Lerp(speed, goal, Share(10));
float Share(float rate, float delta = Time::delta);

}  // namespace engine
