#pragma once

#include "cars/CarPlan.h"
#include "engine/graphics/Shapes.h"

namespace cars {

/// The whole car in one mesh, in metres: it points along +x and stands on y = 0. Far is for shelves, Hand for what is
/// held before the eyes.
engine::Mesh BuildCar(const CarPlan& plan, engine::Detail detail, const PaintedPart& paint = {});

/// The car without its wheels, for races.
engine::Mesh BuildCarBody(const CarPlan& plan, engine::Detail detail, const PaintedPart& paint = {});

/// A wheel of a car: the mesh turns about its own z, and its outer side looks to -z.
struct CarWheel {
    int axle;             // from the rear
    bool left;            // it is turned round, by 180 degrees about y
    engine::Vec3 center;  // in the car, metres
    float radius;         // metres
};
std::vector<CarWheel> CarWheels(const CarPlan& plan);
engine::Mesh BuildCarWheel(const CarPlan& plan, int axle, engine::Detail detail);

}  // namespace cars
