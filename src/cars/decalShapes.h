#pragma once

#include "cars/CarPlan.h"

#include <string_view>

namespace cars {

/// Where a decal lies: its middle, and the directions to its right and upper side, 1 mm long each. The third is the
/// way out of the surface.
struct DecalPlace {
    Vec3 middle, right, up, out;
};

/// How far a decal of size 1 reaches to each side of its middle. 0 when there is none of this kind.
Vec2 DecalReach(std::string_view kind);
void AddDecal(FaceBuilder& faces, const CarDecal& decal, const DecalPlace& place);
/// One or two digits in blocks.
void AddDigits(FaceBuilder& faces, const CarDecal& decal, const DecalPlace& place);

}  // namespace cars
