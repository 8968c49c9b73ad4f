#include "engine/time/Ease.h"

#include "engine/base/math.h"

#include <algorithm>
#include <cmath>

namespace engine {
namespace {

enum Way { In, Out, Both };

float InBounce(float t) {  // hops that grow, each a parabola
    struct Hop {
        float until, middle, height;
    };
    constexpr Hop hops[]{
        {0.25f, 0.125f, 1 / 64.0f}, {0.75f, 0.5f, 1 / 16.0f}, {1.75f, 1.25f, 0.25f}, {2.75f, 2.75f, 1}};
    const float x = t * 2.75f;
    const Hop& hop = *std::find_if(std::begin(hops), std::end(hops) - 1, [&](const Hop& h) { return x < h.until; });
    return hop.height - (x - hop.middle) * (x - hop.middle);
}

float InElastic(float t) {
    constexpr float period = 0.3f;  // of the swing, as a share of the whole time
    return t <= 0 || t >= 1 ? t : -std::exp2(10 * (t - 1)) * std::sin((t - 1 - period / 4) * 2 * pi / period);
}

float InBack(float t, Way way) {
    const float overshoot = way == Both ? 2.5949f : 1.70158f;  // a tenth of the way
    return t * t * ((overshoot + 1) * t - overshoot);
}

float Flash(float t, int flashes) {
    const float ways = t * static_cast<float>(std::max(flashes, 1));
    const float turn = std::fmod(ways, 2.0f);
    return turn <= 1 ? turn : 2 - turn;
}

float Into(int family, Way way, float t) {
    switch (family) {
        case 0:
            return 1 - std::cos(t * pi / 2);
        case 1:
            return t * t;
        case 2:
            return t * t * t;
        case 3:
            return t * t * t * t;
        case 4:
            return t * t * t * t * t;
        case 5:
            return (std::exp2(10 * t) - 1) / 1023;
        case 6:
            return InBack(t, way);
        case 7:
            return InElastic(t);
        default:
            return InBounce(t);
    }
}

float InWay(int family, Way way, float t) {
    switch (way) {
        case Way::In:
            return Into(family, way, t);
        case Way::Out:
            return 1 - Into(family, way, 1 - t);
        default:
            return t < 0.5f ? Into(family, way, 2 * t) / 2 : 1 - Into(family, way, 2 - 2 * t) / 2;
    }
}

}  // namespace

float Eased(Ease ease, float time, int flashes) {
    const float t = Clamp01(time);
    if (ease == Ease::Linear) return t;
    if (ease == Ease::Flash) return Flash(t, flashes);
    if (ease > Ease::Flash) {  // the flashes come ever faster, ever slower, or both
        const int way = static_cast<int>(ease) - static_cast<int>(Ease::InFlash);
        return Flash(InWay(1, static_cast<Way>(way), t), flashes);
    }
    const int number = static_cast<int>(ease) - 1;
    return InWay(number / 3, static_cast<Way>(number % 3), t);
}

}  // namespace engine
