#pragma once

#include "engine/graphics/mesh.h"

namespace collection {

/// Where a car of this size stands in its pack, turned by 180 degrees; metres.
engine::Vec3 PlaceInBlister(const engine::Bounds& car);

}  // namespace collection
