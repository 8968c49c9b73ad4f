#pragma once
// The bodies that cars are trimmed with. Lengths are millimetres, x to the front, y up, z to the right.

#include "cars/CarPlan.h"

namespace cars {

class CarOutline;

/// `sides` is that of round things. Closed bodies have an underside, which others save.
struct Fineness {
    int sides = 8;
    bool closed = false;
};

/// `bevel` is that of the upper edges; from 1.9 on the upright ones get it, too. `lean` moves x for each mm of height.
void AddBox(FaceBuilder& faces, Vec3 middle, Vec3 size, float bevel, float lean, const Coat& coat, Fineness fineness);
/// Along axis 0, 1 or 2 (x, y, z); the far end lies in its positive direction.
void AddCylinder(FaceBuilder& faces, Vec3 middle, int axis, float length, float radius, float farRadius,
                 const Coat& coat, Fineness fineness);
void AddBall(FaceBuilder& faces, Vec3 middle, Vec3 radii, const Coat& coat, Fineness fineness);
/// A domed lens in a ring that reaches back into the body.
void AddLamp(FaceBuilder& faces, Vec3 front, int axis, float radius, float length, const Coat& lens, const Coat& ring,
             Fineness fineness);
/// An upright blade whose tip is moved back by `sweep`.
void AddFin(FaceBuilder& faces, Vec3 foot, float length, float height, float thickness, float tip, float sweep,
            const Coat& coat, Fineness fineness);
/// A mudguard over the wheel that turns about `axle`; 0 degrees is in front, 90 above.
void AddGuard(FaceBuilder& faces, Vec3 axle, float radius, float width, float from, float to, const Coat& coat,
              Fineness fineness);
/// Roof, posts and windows, with mirrors where `fineness` is closed.
void AddCabin(FaceBuilder& faces, const CarPlan& plan, const CarOutline& outline, Fineness fineness);
/// A wheel that looks to +z.
void AddWheel(FaceBuilder& faces, Vec3 middle, float radius, float width, const CarPlan& plan, Fineness fineness);

}  // namespace cars
