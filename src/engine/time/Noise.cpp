#include "engine/time/Noise.h"

#include "engine/base/math.h"

#include <cmath>

namespace engine {
namespace {

/// How much the slope at a grid point, one of eight directions, has added `x`, `y` away from it.
float Slope(std::int64_t gridX, std::int64_t gridY, float x, float y) {
    auto hash = static_cast<std::uint64_t>(gridX) * 0x9E3779B97F4A7C15u ^
                static_cast<std::uint64_t>(gridY) * 0xC2B2AE3D27D4EB4Fu;
    hash = (hash ^ hash >> 32) * 0xD6E8FEB86659FD93u;
    constexpr float d = 0.70710678f;
    constexpr Vec2 directions[]{{1, 0}, {d, d}, {0, 1}, {-d, d}, {-1, 0}, {-d, -d}, {0, -1}, {d, -d}};
    const Vec2 slope = directions[hash >> 61];
    return slope.x * x + slope.y * y;
}

float Fade(float t) { return t * t * t * (t * (t * 6 - 15) + 10); }

}  // namespace

float Noise(float x, float y) {
    const float left = std::floor(x), top = std::floor(y);
    const auto gridX = static_cast<std::int64_t>(left), gridY = static_cast<std::int64_t>(top);
    x -= left;
    y -= top;
    const float above = glm::mix(Slope(gridX, gridY, x, y), Slope(gridX + 1, gridY, x - 1, y), Fade(x));
    const float below = glm::mix(Slope(gridX, gridY + 1, x, y - 1), Slope(gridX + 1, gridY + 1, x - 1, y - 1), Fade(x));
    return Clamp01(0.5f + glm::mix(above, below, Fade(y)) * 0.70710678f);  // the sum reaches 1 / sqrt(2)
}

}  // namespace engine
