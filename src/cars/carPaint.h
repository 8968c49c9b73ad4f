#pragma once

#include "cars/CarPlan.h"
#include "engine/graphics/Picture.h"

#include <string>

namespace cars {

/// Where the places of a car lie on the square picture that it is painted with: on the left its right side, its left
/// side and its top, one below the other, on the right its nose and below it its tail. It holds for all versions of a
/// car, so that paint from the bench fits the car on the shelf. Don't change it: saved games hold such pictures.
struct PaintLayout {
    Vec3 room{0};  // mm along x, y, z; in whole centimetres, so that a longer bumper moves nothing

    static PaintLayout Of(const CarPlan& plan);
    float Side() const;  // mm
    Vec2 OnPicture(Vec3 place, Vec3 normal) const;
};

/// What the paint of a car looks like as it came, to begin from.
engine::Picture OriginalPaint(const CarPlan& plan, int size);

}  // namespace cars
