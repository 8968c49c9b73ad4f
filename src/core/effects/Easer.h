#pragma once

#include <boost/describe/enum.hpp>

namespace core {

// clang-format off
/// The curves of value tweens. Authored settings store the numbers.
enum class EaseType {
    Linear = 0,
    SineIn = 10, SineOut, SineInOut,
    QuadIn = 20, QuadOut, QuadInOut,
    CubicIn = 30, CubicOut, CubicInOut,
    QuartIn = 40, QuartOut, QuartInOut,
    QuintIn = 50, QuintOut, QuintInOut,
    ExpoIn = 60, ExpoOut, ExpoInOut,
    CircIn = 70, CircOut, CircInOut,
    BackIn = 80, BackOut, BackInOut,
    ElasticIn = 90, ElasticOut, ElasticInOut,
    BounceIn = 100, BounceOut, BounceInOut
};
// clang-format on
BOOST_DESCRIBE_ENUM(EaseType, Linear, SineIn, SineOut, SineInOut, QuadIn, QuadOut, QuadInOut, CubicIn, CubicOut,
                    CubicInOut, QuartIn, QuartOut, QuartInOut, QuintIn, QuintOut, QuintInOut, ExpoIn, ExpoOut,
                    ExpoInOut, CircIn, CircOut, CircInOut, BackIn, BackOut, BackInOut, ElasticIn, ElasticOut,
                    ElasticInOut, BounceIn, BounceOut, BounceInOut)

namespace Easer {
/// Progress at `time` (0..1); an unknown type gives 0.
float Apply(EaseType ease, float time);
}  // namespace Easer

/// The curves of camera and motion effects. They differ from the others in back, bounce and sine.
namespace Easings {

// clang-format off
enum class Function {
    Linear,
    QuadraticEaseIn, QuadraticEaseOut, QuadraticEaseInOut,
    CubicEaseIn, CubicEaseOut, CubicEaseInOut,
    QuarticEaseIn, QuarticEaseOut, QuarticEaseInOut,
    QuinticEaseIn, QuinticEaseOut, QuinticEaseInOut,
    SineEaseIn, SineEaseOut, SineEaseInOut,
    CircularEaseIn, CircularEaseOut, CircularEaseInOut,
    ExponentialEaseIn, ExponentialEaseOut, ExponentialEaseInOut,
    ElasticEaseIn, ElasticEaseOut, ElasticEaseInOut,
    BackEaseIn, BackEaseOut, BackEaseInOut,
    BounceEaseIn, BounceEaseOut, BounceEaseInOut
};
// clang-format on
BOOST_DESCRIBE_ENUM(Function, Linear, QuadraticEaseIn, QuadraticEaseOut, QuadraticEaseInOut, CubicEaseIn, CubicEaseOut,
                    CubicEaseInOut, QuarticEaseIn, QuarticEaseOut, QuarticEaseInOut, QuinticEaseIn, QuinticEaseOut,
                    QuinticEaseInOut, SineEaseIn, SineEaseOut, SineEaseInOut, CircularEaseIn, CircularEaseOut,
                    CircularEaseInOut, ExponentialEaseIn, ExponentialEaseOut, ExponentialEaseInOut, ElasticEaseIn,
                    ElasticEaseOut, ElasticEaseInOut, BackEaseIn, BackEaseOut, BackEaseInOut, BounceEaseIn,
                    BounceEaseOut, BounceEaseInOut)

/// Progress at `p`; an unknown function is linear.
float Interpolate(float p, Function function);
/// Moves a stored 0..1 time on by one frame (back when `reverse`), then eases it.
float Interpolate(float& currentTime, float duration, float deltaTime, bool reverse, Function function);

}  // namespace Easings
}  // namespace core
