#include "core/effects/Easer.h"

#include <algorithm>
#include <cmath>

namespace core {
namespace {

constexpr float pi = 3.1415927f, halfPi = 1.5707964f, elastic = 13 * halfPi;
constexpr float overshoot = 1.70158f, overshootBoth = 2.5949095f;

/// Out of a way in, the way out and both, as every family but the irregular ones defines them.
template <class In>
float InOrOut(int way, float t, In in) {
    if (way == 0) return in(t);
    if (way == 1) return 1 - in(1 - t);
    return t < 0.5f ? in(2 * t) / 2 : 1 - in(2 - 2 * t) / 2;
}

float BounceOut(float t) {
    constexpr float factor = 7.5625f, part = 2.75f;
    if (t < 1 / part) return factor * t * t;
    if (t < 2 / part) return factor * (t - 1.5f / part) * (t - 1.5f / part) + 0.75f;
    if (t < 2.5f / part) return factor * (t - 2.25f / part) * (t - 2.25f / part) + 0.9375f;
    return factor * (t - 2.625f / part) * (t - 2.625f / part) + 0.984375f;
}

}  // namespace

float Easer::Apply(EaseType ease, float t) {
    const int family = static_cast<int>(ease) / 10, way = static_cast<int>(ease) % 10;
    if (ease == EaseType::Linear) return t;
    if (way > 2) return 0;
    switch (family) {
        case 1:
            return InOrOut(way, t, [](float x) { return 1 - std::cos(x * halfPi); });
        case 2:
        case 3:
        case 4:
        case 5:
            return InOrOut(way, t, [&](float x) { return std::pow(x, static_cast<float>(family)); });
        case 6:
            if (way != 1 && t == 0) return 0;
            if (way != 0 && std::abs(t - 1) < 0.001f) return 1;
            return InOrOut(way, t, [](float x) { return std::exp2(10 * x - 10); });
        case 7:
            return InOrOut(way, t, [](float x) { return 1 - std::sqrt(std::max(1 - x * x, 0.0f)); });
        case 8: {
            const float c = way == 2 ? overshootBoth : overshoot;
            return InOrOut(way, t, [&](float x) { return x * x * ((c + 1) * x - c); });
        }
        case 9:
            if (way == 0) return std::sin(elastic * t) * std::exp2(10 * (t - 1));
            if (way == 1) return std::sin(-elastic * (t + 1)) * std::exp2(-10 * t) + 1;
            if (t < 0.5f) return std::sin(elastic * 2 * t) * std::exp2(10 * (2 * t - 1)) / 2;
            return (std::sin(-elastic * 2 * t) * std::exp2(-10 * (2 * t - 1)) + 2) / 2;
        case 10:
            return InOrOut(way, t, [](float x) { return 1 - BounceOut(1 - x); });
        default:
            return 0;
    }
}

float Easings::Interpolate(float p, Function function) {
    const int number = static_cast<int>(function);
    if (number < 1 || number > 30) return p;
    const int way = (number - 1) % 3;
    switch ((number - 1) / 3) {
        case 0:
            return Easer::Apply(static_cast<EaseType>(20 + way), p);
        case 1:
            return Easer::Apply(static_cast<EaseType>(30 + way), p);
        case 2:
            return Easer::Apply(static_cast<EaseType>(40 + way), p);
        case 3:
            return Easer::Apply(static_cast<EaseType>(50 + way), p);
        case 4:
            return Easer::Apply(static_cast<EaseType>(10 + way), p);
        case 5:
            return Easer::Apply(static_cast<EaseType>(70 + way), p);
        case 6:  // unlike the other set, exact at both ends only
            if (p == 0 || p == 1) return p;
            return InOrOut(way, p, [](float x) { return std::exp2(10 * (x - 1)); });
        case 7:
            return Easer::Apply(static_cast<EaseType>(90 + way), p);
        case 8:
            return InOrOut(way, p, [](float x) { return x * x * x - x * std::sin(x * pi); });
        default: {
            const auto out = [](float x) {
                if (x < 4 / 11.0f) return 121 * x * x / 16;
                if (x < 8 / 11.0f) return 363 / 40.0f * x * x - 99 / 10.0f * x + 17 / 5.0f;
                if (x < 9 / 10.0f) return 4356 / 361.0f * x * x - 35442 / 1805.0f * x + 16061 / 1805.0f;
                return 54 / 5.0f * x * x - 513 / 25.0f * x + 268 / 25.0f;
            };
            return InOrOut(way, p, [&](float x) { return 1 - out(1 - x); });
        }
    }
}

float Easings::Interpolate(float& currentTime, float duration, float deltaTime, bool reverse, Function function) {
    const float step = duration > 0 ? deltaTime / duration : 1;
    currentTime = std::clamp(currentTime + (reverse ? -step : step), 0.0f, 1.0f);
    return Interpolate(currentTime, function);
}

}  // namespace core
