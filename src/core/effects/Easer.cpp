/*
 * Turns a time from 0 to 1 into eased progress for two sets of curves with different numbering.
 * Both split the enum's number into a family and a way (0 in, 1 out, 2 both) and clamp the time,
 * except for linear. Most families then come from the shared table through Along, while bounce,
 * and the back curve of Easings, are built by InOrOut from their way in.
 */
#include "core/effects/Easer.h"

#define GLM_ENABLE_EXPERIMENTAL
#include <glm/gtx/easing.hpp>

#include <algorithm>
#include <cmath>

namespace core {
namespace {

using Curve = float (*)(const float&);
constexpr Curve curves[][3] = {
    // in, out, both, in the order of Easings::Function
    {glm::quadraticEaseIn<float>, glm::quadraticEaseOut<float>, glm::quadraticEaseInOut<float>},
    {glm::cubicEaseIn<float>, glm::cubicEaseOut<float>, glm::cubicEaseInOut<float>},
    {glm::quarticEaseIn<float>, glm::quarticEaseOut<float>, glm::quarticEaseInOut<float>},
    {glm::quinticEaseIn<float>, glm::quinticEaseOut<float>, glm::quinticEaseInOut<float>},
    {glm::sineEaseIn<float>, glm::sineEaseOut<float>, glm::sineEaseInOut<float>},
    {glm::circularEaseIn<float>, glm::circularEaseOut<float>, glm::circularEaseInOut<float>},
    {glm::exponentialEaseIn<float>, glm::exponentialEaseOut<float>, glm::exponentialEaseInOut<float>},
    {glm::elasticEaseIn<float>, glm::elasticEaseOut<float>, glm::elasticEaseInOut<float>},
    {glm::backEaseIn<float>, glm::backEaseOut<float>, glm::backEaseInOut<float>},
};
// Row numbers in the table above; they must change with its order.
enum Family { Sine = 4, Exponential = 6, Back = 8 };

float Along(int family, int way, float t) {
    return t == 0 || t == 1 ? t : curves[family][way](t);  // one of them is a little off at its ends
}

/// Out of a way in, the way out and both.
template <class In>
float InOrOut(int way, float t, In in) {
    if (way == 0) return in(t);
    if (way == 1) return 1 - in(1 - t);
    // Where in(1) is 1, both halves give 0.5 in the middle and so meet.
    return t < 0.5f ? in(2 * t) / 2 : 1 - in(2 - 2 * t) / 2;
}

// Four parabolas that meet at 1; the dips between go down to 0.75, 0.9375 and 0.984375.
float BounceOut(float t) {
    constexpr float factor = 7.5625f, part = 2.75f;
    if (t < 1 / part) return factor * t * t;
    if (t < 2 / part) return factor * (t - 1.5f / part) * (t - 1.5f / part) + 0.75f;
    if (t < 2.5f / part) return factor * (t - 2.25f / part) * (t - 2.25f / part) + 0.9375f;
    return factor * (t - 2.625f / part) * (t - 2.625f / part) + 0.984375f;
}

}  // namespace

float Easer::Apply(EaseType ease, float time) {
    if (ease == EaseType::Linear) return time;
    // QuartOut, 41, is family 4 and way 1; rows[3] then leads to row 2, the quartic one.
    const int family = static_cast<int>(ease) / 10, way = static_cast<int>(ease) % 10;
    // Catches gaps in the numbers, such as 5 or 13, before they could index the tables.
    if (way > 2 || family < 1 || family > 10) return 0;
    const float t = std::clamp(time, 0.0f, 1.0f);
    if (family == 10) return InOrOut(way, t, [](float x) { return 1 - BounceOut(1 - x); });
    if (family == 6 && way != 0 && std::abs(t - 1) < 0.001f) return 1;
    constexpr int rows[] = {Sine, 0, 1, 2, 3, Exponential, 5, Back, 7};
    return Along(rows[family - 1], way, t);
}

float Easings::Interpolate(float p, Function function) {
    const int number = static_cast<int>(function);
    if (number < 1 || number > 30) return p;
    // SineEaseOut is 14: 13 / 3 gives row 4 and 13 % 3 gives way 1.
    const int family = (number - 1) / 3, way = (number - 1) % 3;
    const float t = std::clamp(p, 0.0f, 1.0f);
    if (family < Back) return Along(family, way, t);
    if (family == Back) return InOrOut(way, t, [](float x) { return x * x * x - x * std::sin(x * 3.1415927f); });
    return InOrOut(way, t, glm::bounceEaseIn<float>);
}

float Easings::Interpolate(float& currentTime, float duration, float deltaTime, bool reverse, Function function) {
    // Without a duration the time jumps to its end in one call; with 2 seconds and a frame of 0.5
    // it moves by 0.25.
    const float step = duration > 0 ? deltaTime / duration : 1;
    currentTime = std::clamp(currentTime + (reverse ? -step : step), 0.0f, 1.0f);
    return Interpolate(currentTime, function);
}

}  // namespace core
