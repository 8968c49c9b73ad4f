/*
 * Draws numbers, places and directions from one shared Mersenne Twister, so the order of calls
 * decides what each caller gets. Float keeps the top 24 bits of a draw; Int and Index scale a
 * whole draw through Below.
 */
#include "engine/time/Random.h"

#include <cmath>
#include <random>
#include <stdexcept>

namespace engine {
namespace {

std::mt19937 generator{std::random_device()()};

}  // namespace

void Random::Seed(std::uint32_t seed) { generator.seed(seed); }

float Random::Float() { return static_cast<float>(generator() >> 8) / 0xFFFFFF; }

float Random::Float(float from, float to) {
    const float share = Float();
    return from * (1 - share) + to * share;
}

int Random::Int(int from, int end) {
    return end > from ? static_cast<int>(from + static_cast<std::int64_t>(Below(static_cast<std::uint32_t>(end) -
                                                                                static_cast<std::uint32_t>(from))))
                      : from;
}

std::size_t Random::Index(std::size_t count) {
    if (count == 0) throw std::out_of_range("nothing to choose from");
    return Below(static_cast<std::uint32_t>(count));
}

// The high half of the 64-bit product is less than `end`: a draw of 0x80000000 with `end` 6 gives
// 3.
std::uint32_t Random::Below(std::uint32_t end) {
    return static_cast<std::uint32_t>(std::uint64_t(generator()) * end >> 32);
}

// An even height gives an even spread, as equally high slices of a sphere have equal surface.
Vec3 Random::OnSphere() {
    const float height = Float(-1, 1), angle = Float(0, 2 * pi), radius = std::sqrt(1 - height * height);
    return {radius * std::cos(angle), height, radius * std::sin(angle)};
}
// The cube root makes up for volume growing with the cube of the distance.
Vec3 Random::InSphere() { return OnSphere() * std::cbrt(Float()); }
Vec2 Random::InCircle() {
    const float angle = Float(0, 2 * pi), radius = std::sqrt(Float());
    return {radius * std::cos(angle), radius * std::sin(angle)};
}

}  // namespace engine
