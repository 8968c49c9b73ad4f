#pragma once

#include "engine/base/math.h"

#include <vector>

namespace engine {

constexpr float elbowRoom = 0.5f;  // metres that people leave each other, from middle to middle

/// Somebody near a walker.
struct Passer {
    Vec3 place{0}, velocity{0};
    bool gives = true;  // steps aside as well
    float room = elbowRoom;
};

/// The velocity with which somebody gets past the others who would like to walk with `wanted` for so many `seconds`.
/// The more `patience` is worn down from 1 to 0, the closer they go past.
Vec3 Evade(Vec3 place, Vec3 velocity, Vec3 wanted, float seconds, float patience, const std::vector<Passer>& others);

/// The same velocity without what would lead right into somebody.
Vec3 StopShort(Vec3 place, Vec3 velocity, const std::vector<Passer>& others);

/// How far a place has to give way within the frame so that nobody stands in anybody.
Vec3 GiveRoom(Vec3 place, const std::vector<Passer>& others);

}  // namespace engine
