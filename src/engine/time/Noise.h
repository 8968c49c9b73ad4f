#pragma once

namespace engine {

/// Smooth noise over the plane (gradient noise): the same place always gives the same value, 0..1, and neighbours less
/// than one apart are alike. It is 0.5 wherever both coordinates are whole numbers.
float Noise(float x, float y);

}  // namespace engine
