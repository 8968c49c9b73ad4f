#pragma once

#include "engine/graphics/Picture.h"
#include "engine/graphics/mesh.h"

#include <string_view>

namespace engine {

/// A mesh whose paint has moved from its corners into a picture.
struct Unwrapped {
    Mesh mesh;
    Picture picture;
};

/// Gives every triangle of the part with this material ("" for all) a place of its own in a picture of the given size,
/// so that one can paint on it: it is cut where it bends into another direction and laid out flat, everything equally
/// large. The picture holds the colours that the corners had; those are white now. Other parts stay as they are.
Unwrapped Unwrap(const Mesh& mesh, std::string_view material, int width, int height);

}  // namespace engine
