#pragma once

#include "engine/graphics/Bake.h"
#include "engine/graphics/SolidTree.h"

#include <vector>

namespace engine {

/// How much light reaches a point: rays in fixed directions find sky, sunlit ground, lamps and dark corners. Many
/// threads may ask at once.
class LightRecipe {
public:
    SolidTree solids;
    std::vector<BakeLamp> lamps;
    std::vector<Bounds> rooms;

    struct Gathered {
        Vec3 day{0}, lamps{0};
        int free = 0;  // rays that get away from the spot at all
    };
    /// For a spot on a surface. `fromAfar` is rougher and takes a third of the time.
    Gathered AtSurface(Vec3 point, Vec3 normal, bool fromAfar) const;
    /// For something small in the air, from all sides.
    Gathered InTheAir(Vec3 point) const;
    bool IsSunny(Vec3 point, Vec3 normal) const;
    /// Whether a spot lies against or inside something solid.
    bool IsBuried(Vec3 point, Vec3 normal) const { return Free(point, normal) < fewestFree; }
    /// Whether nobody can look between the spot and what stands before it, however thin the slit.
    bool IsCovered(Vec3 point, Vec3 normal) const { return Touched(point, normal) >= 0 && IsBuried(point, normal); }
    /// The solid body that lies so close before a spot, -1: there is none.
    int Touched(Vec3 point, Vec3 normal) const {
        constexpr float above = 0.0003f, slit = 0.001f;
        return solids.Nearest(point + normal * above, normal, slit).body;
    }

    static constexpr int fewestFree = 4;  // rays; with less the spot counts as buried
    static constexpr int version = 4;     // to be raised whenever results change, so that stored ones are dropped

private:
    void Follow(Vec3 from, Vec3 way, Gathered& sum) const;
    Vec3 FromLamps(Vec3 point, Vec3 normal, bool onlyStrongest) const;
    bool InRoom(Vec3 point) const;
    int Free(Vec3 point, Vec3 normal) const;
};

}  // namespace engine
