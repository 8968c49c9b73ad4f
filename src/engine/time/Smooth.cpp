#include "engine/time/Smooth.h"

#include <algorithm>
#include <cmath>

namespace engine {
namespace {

float Length(float v) { return std::abs(v); }
template <class V>
float Length(const V& v) {
    return glm::length(v);
}
float Dot(float a, float b) { return a * b; }
template <class V>
float Dot(const V& a, const V& b) {
    return glm::dot(a, b);
}

template <class V>
V Follow(V current, V goal, V& velocity, float time, float maxSpeed, float delta) {
    if (delta <= 0) return current;
    const float pull = 2 / std::max(time, 1e-4f);
    V away = current - goal;
    // Never further behind than the top speed can hold.
    if (const float most = maxSpeed * std::max(time, 1e-4f), far = Length(away); far > most) away *= most / far;
    const V end = current - away;
    // The motion of a critically damped spring, exact for a step of any length.
    const V push = velocity + away * pull;
    const float fade = std::exp(-pull * delta);
    V next = end + (away + push * delta) * fade;
    velocity = (velocity - push * (pull * delta)) * fade;
    if (Dot(goal - current, next - goal) > 0) {  // a velocity from before would carry it past
        next = goal;
        velocity = V(0);
    }
    return next;
}

}  // namespace

float Smooth(float current, float goal, float& velocity, float time, float maxSpeed, float delta) {
    return Follow(current, goal, velocity, time, maxSpeed, delta);
}
Vec2 Smooth(Vec2 current, Vec2 goal, Vec2& velocity, float time, float maxSpeed, float delta) {
    return Follow(current, goal, velocity, time, maxSpeed, delta);
}
Vec3 Smooth(Vec3 current, Vec3 goal, Vec3& velocity, float time, float maxSpeed, float delta) {
    return Follow(current, goal, velocity, time, maxSpeed, delta);
}
float Share(float rate, float delta) { return 1 - std::exp(-rate * delta); }

}  // namespace engine
