#pragma once

#include "cars/CarPlan.h"

#include <optional>

namespace cars {

/// What the body of a car measures at each place along it, from tail to nose.
class CarOutline {
public:
    CarOutline(const CarPlan& plan, bool hasArches);

    float Line(float x) const;      // height of its upper edge
    float Shoulder(float x) const;  // the same, raised where a wheel needs room
    float Sill(float x) const;      // height of its lower edge
    float HalfWidth(float x) const;
    float Flare(float x) const;     // how much wider it is at a wheel
    float DeckEdge(float x) const;  // half the width of its flat top

    float ArchRadius(std::size_t axle) const { return plan.wheels.radius[axle] + plan.wheels.gap; }
    bool IsInArch(float x) const;
    float ArchTop(float x) const;    // 0 outside of arches
    float WellDepth(float x) const;  // z of the wall behind the wheel

    bool IsUnderCabin(Vec3 place) const;

    const bool hasArches;
    std::optional<CarCabin> cabin;  // with its widths filled in

private:
    const CarPlan& plan;
};

}  // namespace cars
