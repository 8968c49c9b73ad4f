#pragma once

#include "engine/base/math.h"

#include <cstddef>
#include <cstdint>
#include <utility>
#include <vector>

namespace engine {

/// Chance, from one generator for the whole game: after Seed everything repeats. Main thread only.
class Random {
public:
    static void Seed(std::uint32_t seed);

    static float Float();                      // 0..1, both included
    static float Float(float from, float to);  // both included
    /// From `from` up to, but without, `end`; `from` itself when there is nothing in between.
    static int Int(int from, int end);

    /// Any of a list that isn't empty.
    template <class List>
    static auto& Pick(List& list) {
        return list[Index(list.size())];
    }
    template <class List>
    static void Shuffle(List& list) {
        for (std::size_t i = list.size(); i > 1; --i) std::swap(list[i - 1], list[Index(i)]);
    }

    static Vec3 OnSphere();  // at distance 1
    static Vec3 InSphere();  // up to 1 away
    static Vec2 InCircle();  // up to 1 away

private:
    static std::size_t Index(std::size_t count);  // throws std::out_of_range when there is nothing to choose from
    static std::uint32_t Below(std::uint32_t end);
};

}  // namespace engine
